/*
 * Shows a box through five plain pictures lying on one another and decides anew, on every change
 * of look or selection, which of them are visible. That decision is made in showLook alone; the
 * press handlers and setSelectedState lead there. A finished touch flips the selection, tells the
 * listener and then the parents. Pictures are loaded through one private step, which fits them and
 * applies anchor, flips and colour, and needs the nodes that initRenderer makes.
 */
#include "extensions/Studio/GUI/CheckBox.h"

#include "engine/input/CCTouch.h"
#include "extensions/Studio/Reader/ObjectFactory.h"

namespace orvel2d::ui {

namespace {

const extension::ObjectFactory::TInfo s_type("CheckBox", &CheckBox::createInstance);

constexpr int kImageZ = -1;

} // namespace

CheckBox *CheckBox::create() {
    return createObject<CheckBox>();
}

bool CheckBox::init() {
    if (!Widget::init())
        return false;
    setTouchEnabled(true);
    return true;
}

// The order matters twice. All five are added at the same z, so each cross must come after the
// backgrounds it is shown with, to be drawn over them. And copies pair the pictures of two boxes
// by their place in this list.
std::array<ImageRenderer *, 5> CheckBox::images() {
    return {&m_backGround, &m_backGroundSelected, &m_frontCross, &m_backGroundDisabled, &m_frontCrossDisabled};
}

void CheckBox::initRenderer() {
    // These are plain sprites, so a custom size stretches each picture as a whole.
    for (ImageRenderer *image : images())
        addRenderer(image->makeNode(false), kImageZ);
}

// Pictures

void CheckBox::loadTextures(const char *backGround, const char *backGroundSelected, const char *cross,
                            const char *backGroundDisabled, const char *frontCrossDisabled, TextureResType type) {
    loadTextureBackGround(backGround, type);
    loadTextureBackGroundSelected(backGroundSelected, type);
    loadTextureFrontCross(cross, type);
    loadTextureBackGroundDisabled(backGroundDisabled, type);
    loadTextureFrontCrossDisabled(frontCrossDisabled, type);
}

void CheckBox::loadTextureBackGround(const char *name, TextureResType type) {
    load(m_backGround, name, type);
}

void CheckBox::loadTextureBackGroundSelected(const char *name, TextureResType type) {
    load(m_backGroundSelected, name, type);
}

void CheckBox::loadTextureFrontCross(const char *name, TextureResType type) {
    load(m_frontCross, name, type);
}

void CheckBox::loadTextureBackGroundDisabled(const char *name, TextureResType type) {
    load(m_backGroundDisabled, name, type);
}

void CheckBox::loadTextureFrontCrossDisabled(const char *name, TextureResType type) {
    load(m_frontCrossDisabled, name, type);
}

// A null or empty name leaves the picture as it is, so loadTextures can be called with some of its
// names missing.
void CheckBox::load(ImageRenderer &image, const char *name, TextureResType type) {
    if (!image.load(name, type))
        return;
    fit(image);
    updateAnchorPoint();
    updateFlippedX();
    updateFlippedY();
    updateRGBAToRenderer(image.node());
}

// With a custom size each picture is stretched to it separately: at 60 by 60, a background of 40
// by 40 gets scale 1.5 and a cross of 30 by 30 gets 2. Without one, all keep their own size, and
// the normal background alone decides how large the box is.
void CheckBox::fit(ImageRenderer &image) {
    if (!m_ignoreSize) {
        image.fill(m_size);
        return;
    }
    image.node()->setScale(1);
    if (&image == &m_backGround)
        m_size = image.node()->getContentSize();
}

void CheckBox::onSizeChanged() {
    Widget::onSizeChanged();
    for (ImageRenderer *image : images())
        fit(*image);
}

// State

void CheckBox::setSelectedState(bool selected) {
    m_selected = selected;
    showLook();
}

// The ended touch comes first, then the new state, and then the parents hear of the touch. Each may end the screen.
void CheckBox::onTouchEnded(CCTouch *touch, CCEvent *) {
    // Box and target are held until the return. A listener may drop the last other reference to
    // either, and members of the box are still used after each call.
    const StrongRef<CheckBox> kept = this;
    const StrongRef<CCObject> target = m_listener.target();
    m_touchEndPos = touch->getLocation();
    // A touch that ends while the box isn't focused leaves the selection alone, yet the parents
    // still hear of its end.
    if (m_focused) {
        callTouchListener(TouchEventType::ended);
        // This flips what the listener above has left behind: if that one selects the box itself,
        // the box ends up unselected. The event below names the state after the flip.
        setSelectedState(!m_selected);
        m_listener.call(this, m_selected ? CheckBoxEventType::selected : CheckBoxEventType::unselected);
    }
    setFocused(false);
    tellParent(TouchEventType::ended, m_touchEndPos);
}

// Not being bright wins over being pressed. A bright, pressed and selected box shows
// m_backGroundSelected and m_frontCross; one that is neither bright nor selected shows
// m_backGroundDisabled alone.
void CheckBox::showLook() {
    const bool isPressed = m_brightStyle == BrightStyle::highlight;
    const ImageRenderer &backGround = !m_bright   ? m_backGroundDisabled
                                      : isPressed ? m_backGroundSelected
                                                  : m_backGround;
    const ImageRenderer &cross = m_bright ? m_frontCross : m_frontCrossDisabled;
    for (ImageRenderer *image : images())
        image->node()->setVisible(image == &backGround || (image == &cross && m_selected));
}

// All three handlers do the same, because showLook reads m_bright and m_brightStyle itself. Both
// must therefore be up to date before a handler is called.
void CheckBox::onPressStateChangedToNormal() {
    showLook();
}

void CheckBox::onPressStateChangedToPressed() {
    showLook();
}

void CheckBox::onPressStateChangedToDisabled() {
    showLook();
}

void CheckBox::setAnchorPoint(const CCPoint &anchor) {
    Widget::setAnchorPoint(anchor);
    for (ImageRenderer *image : images())
        image->node()->setAnchorPoint(anchor);
}

// The background's own size, without the scale that a custom size puts on it.
const CCSize &CheckBox::getContentSize() const {
    return m_backGround.node()->getContentSize();
}

void CheckBox::updateRenderers(RendererUpdate update) {
    for (ImageRenderer *image : images())
        (this->*update)(image->node());
}

void CheckBox::updateFlippedX() {
    for (ImageRenderer *image : images())
        image->setFlipX(m_flippedX);
}

void CheckBox::updateFlippedY() {
    for (ImageRenderer *image : images())
        image->setFlipY(m_flippedY);
}

// Copies

void CheckBox::copySpecialProperties(Widget *model) {
    auto *box = dynamic_cast<CheckBox *>(model);
    if (!box)
        return;
    // The pictures are loaded again by name, and those without a name in the model are passed
    // over. The listener is not copied.
    const auto originals = box->images();
    for (std::size_t i = 0; i < originals.size(); ++i)
        load(*images()[i], originals[i]->name(), originals[i]->type());
    setSelectedState(box->m_selected);
}

} // namespace orvel2d::ui
