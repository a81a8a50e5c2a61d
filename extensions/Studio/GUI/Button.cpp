/*
 * Draws a push button from three pictures, one for each look, with a title over them. Every
 * picture is loaded through one private step, which fits it to the button and then applies anchor,
 * flips and colour again. Fitting records in the look the scale at which the picture rests, and
 * the press handlers zoom away from that record and back to it, not from whatever scale the node
 * has at the moment. The nodes are made in initRenderer, and nearly everything else uses them
 * without asking for null.
 */
#include "extensions/Studio/GUI/Button.h"

#include "engine/actions/CCActionProperties.h"
#include "engine/labels/CCLabelTTF.h"
#include "extensions/Studio/Reader/ObjectFactory.h"

namespace orvel2d::ui {

namespace {

const extension::ObjectFactory::TInfo s_type("Button", &Button::createInstance);

// The lower number is drawn first, so the title at -1 lies over the pictures at -2.
constexpr int kImageZ = -2;
constexpr int kTitleZ = -1;
constexpr float kZoomSeconds = 0.05f;
// Added to the resting scale, not multiplied with it: a picture resting at 2 grows to 2.1, one
// resting at 0.5 to 0.6.
constexpr CCPoint kZoom(0.1f, 0.1f);
constexpr ccColor3B kPressedGrey{166, 166, 166};

void setScaleAtOnce(CCNode *node, const CCPoint &scale) {
    // A zoom still running would write its own scale again on the next frame, so it has to stop
    // first.
    node->stopAllActions();
    node->setScale(scale.x, scale.y);
}

// One picture grows or shrinks; the other one, which is hidden, is where it should be at once. So are both where nobody
// sees them: an action that waits for the scene would keep its picture for ever if the button never came there.
void zoom(CCNode *shown, const CCPoint &scale, CCNode *hidden, const CCPoint &hiddenScale) {
    setScaleAtOnce(hidden, hiddenScale);
    if (!shown->isRunning())
        return setScaleAtOnce(shown, scale);
    // The new zoom starts from the scale at which the old one stopped, so a quick tap turns round
    // without a jump.
    shown->stopAllActions();
    shown->runAction(CCScaleTo::create(kZoomSeconds, scale.x, scale.y));
}

} // namespace

Button *Button::create() {
    return createObject<Button>();
}

bool Button::init() {
    if (!Widget::init())
        return false;
    setTouchEnabled(true);
    return true;
}

void Button::initRenderer() {
    // The title is still null here. That does no harm because the pictures have no names yet: load
    // returns before it comes to the anchor and the flips, which do use the title.
    replaceImages();
    m_title = CCLabelTTF::create();
    addRenderer(m_title, kTitleZ);
}

// Name, type and insets outlive the old node inside the ImageRenderer, so the new node gets the
// same picture again. A look that never had a name gets an empty node.
void Button::replaceImages() {
    for (Look *look : looks()) {
        replaceImage(look->image, kImageZ);
        load(*look, look->image.name(), look->image.type());
    }
}

// Pictures

void Button::loadTextures(const char *normal, const char *pressed, const char *disabled, TextureResType type) {
    loadTextureNormal(normal, type);
    loadTexturePressed(pressed, type);
    loadTextureDisabled(disabled, type);
}

void Button::loadTextureNormal(const char *name, TextureResType type) {
    load(m_normal, name, type);
}

void Button::loadTexturePressed(const char *name, TextureResType type) {
    load(m_pressed, name, type);
}

void Button::loadTextureDisabled(const char *name, TextureResType type) {
    load(m_disabled, name, type);
}

// A null or empty name changes nothing, so isLoaded stays false for a look that was never given
// one. It stands for a name that was given, not for a picture that was found: a missing sprite
// frame is logged and still counts as loaded.
void Button::load(Look &look, const char *name, TextureResType type) {
    if (!look.image.load(name, type))
        return;
    // This comes before the anchor, because it may change m_size, from which the title's position
    // is worked out.
    fit(look);
    updateAnchorPoint();
    updateFlippedX();
    updateFlippedY();
    updateRGBAToRenderer(look.image.node());
    look.isLoaded = true;
}

// With a custom size each picture is stretched to it: one of 100 by 50 in a button of 200 by 50
// rests at scale (2, 1). Without one, a plain picture keeps its own size, and the normal look
// alone decides how large the button is. A nine-slice picture without a custom size is left as it
// is.
void Button::fit(Look &look) {
    if (!m_ignoreSize) {
        look.scale = look.image.fill(m_size);
    } else if (!m_scale9Enabled) {
        look.image.node()->setScale(1);
        look.scale = CCPoint(1, 1);
        if (&look == &m_normal)
            m_size = look.image.textureSize();
    }
}

void Button::setScale9Enabled(bool enabled) {
    if (enabled == m_scale9Enabled)
        return;
    // The style is cleared before the switch, and setBright is called after it with the same flag,
    // so that the look is chosen anew. In between, a bright button has no virtual renderer.
    m_brightStyle = BrightStyle::none;
    Scale9Widget::setScale9Enabled(enabled);
    setBright(m_bright);
}

void Button::setCapInsets(const CCRect &insets) {
    for (Look *look : looks())
        look->image.setCapInsets(insets);
}

void Button::setCapInsetsNormalRenderer(const CCRect &insets) {
    m_normal.image.setCapInsets(insets);
}

void Button::setCapInsetsPressedRenderer(const CCRect &insets) {
    m_pressed.image.setCapInsets(insets);
}

void Button::setCapInsetsDisabledRenderer(const CCRect &insets) {
    m_disabled.image.setCapInsets(insets);
}

// Title

void Button::setTitleText(const char *text) {
    m_title->setString(text);
}

const char *Button::getTitleText() const {
    return m_title->getString();
}

void Button::setTitleColor(const ccColor3B &color) {
    // The label receives this as its displayed colour only, so the chosen one is kept here for
    // getTitleColor and for copies.
    m_titleColor = color;
    m_title->updateDisplayedColor(color);
}

void Button::setTitleFontSize(float size) {
    m_title->setFontSize(size);
}

float Button::getTitleFontSize() const {
    return m_title->getFontSize();
}

void Button::setTitleFontName(const char *name) {
    m_title->setFontName(name);
}

const char *Button::getTitleFontName() const {
    return m_title->getFontName();
}

void Button::setTitleRise(float rise) {
    m_titleRise = rise;
    // The rise enters the title's position in setAnchorPoint, so the anchor is applied again to
    // move the title.
    updateAnchorPoint();
}

// Looks

void Button::setEnabledAndVisible(bool enabled, bool visible) {
    setVisible(visible);
    setBright(enabled);
    setEnabled(enabled);
    setTouchEnabled(enabled);
}

// Looks are told apart by address, so the argument must be one of the three members, not a copy.
void Button::showOnly(const Look &shown) {
    for (Look *look : looks())
        look->image.node()->setVisible(look == &shown);
}

void Button::onPressStateChangedToNormal() {
    showOnly(m_normal);
    // Takes away the grey that a press without its own picture puts on a nine-slice one.
    if (m_scale9Enabled)
        updateTextureRGBA();
    // The press has left the normal picture at the enlarged scale of the pressed one, so it
    // shrinks from there to its resting scale.
    if (m_pressed.isLoaded && m_pressedActionEnabled)
        zoom(m_normal.image.node(), m_normal.scale, m_pressed.image.node(), m_pressed.scale);
    else if (!m_scale9Enabled)
        setScaleAtOnce(m_normal.image.node(), m_normal.scale);
}

void Button::onPressStateChangedToPressed() {
    if (!m_pressed.isLoaded) {
        showOnly(m_normal);
        m_pressed.image.node()->setVisible(true); // for a picture that comes under the finger
        if (m_scale9Enabled)
            dynamic_cast<CCRGBAProtocol &>(*m_normal.image.node()).setColor(kPressedGrey);
        else
            setScaleAtOnce(m_normal.image.node(), m_normal.scale + kZoom);
        return;
    }
    showOnly(m_pressed);
    if (m_pressedActionEnabled) {
        // A pressed picture resting at (1, 1) grows to (1.1, 1.1). The hidden normal one is put at
        // the same scale at once, so that it can take over at that size on release.
        const CCPoint scale = m_pressed.scale + kZoom;
        zoom(m_pressed.image.node(), scale, m_normal.image.node(), scale);
    }
}

void Button::onPressStateChangedToDisabled() {
    showOnly(m_disabled);
    m_normal.image.node()->setScale(m_normal.scale.x, m_normal.scale.y);
    m_pressed.image.node()->setScale(m_pressed.scale.x, m_pressed.scale.y);
}

// Null for a bright button whose style is neither normal nor highlight, so callers have to check.
// A button that isn't bright answers its disabled picture whatever the style.
CCNode *Button::getVirtualRenderer() {
    if (!m_bright)
        return m_disabled.image.node();
    switch (m_brightStyle) {
    case BrightStyle::normal:
        return m_normal.image.node();
    case BrightStyle::highlight:
        return m_pressed.image.node();
    default:
        return nullptr;
    }
}

void Button::setAnchorPoint(const CCPoint &anchor) {
    Widget::setAnchorPoint(anchor);
    for (Look *look : looks())
        look->image.node()->setAnchorPoint(anchor);
    // The pictures move with the anchor, so the title has to be moved after them. In a button of
    // 200 by 80 it stands at (100, 40) for anchor (0, 0) and at (0, 0) for anchor (0.5, 0.5), each
    // time with the rise added to the height.
    m_title->setPosition(CCPoint(m_size.width * (0.5f - anchor.x), m_size.height * (0.5f - anchor.y) + m_titleRise));
}

void Button::onSizeChanged() {
    Widget::onSizeChanged();
    for (Look *look : looks())
        fit(*look);
    updateAnchorPoint(); // the title stays in the middle
}

// The title is not among the looks, so what is handed on here reaches the three pictures only.
void Button::updateRenderers(RendererUpdate update) {
    for (Look *look : looks())
        (this->*update)(look->image.node());
}

void Button::updateFlippedX() {
    m_title->setFlipX(m_flippedX);
    for (Look *look : looks())
        look->image.setFlipX(m_flippedX);
}

void Button::updateFlippedY() {
    m_title->setFlipY(m_flippedY);
    for (Look *look : looks())
        look->image.setFlipY(m_flippedY);
}

// Copies

void Button::copySpecialProperties(Widget *model) {
    // A null model or a widget of another class copies nothing.
    auto *button = dynamic_cast<Button *>(model);
    if (!button)
        return;
    Scale9Widget::copySpecialProperties(model);
    // Both buttons list their looks in the same order, so equal places belong together. A look
    // without a name in the model is skipped by load and keeps the picture it has here.
    for (std::size_t i = 0; i < looks().size(); ++i) {
        const ImageRenderer &image = button->looks()[i]->image;
        load(*looks()[i], image.name(), image.type());
        looks()[i]->image.setCapInsets(image.capInsets());
    }
    setTitleText(button->getTitleText());
    setTitleFontName(button->getTitleFontName());
    setTitleFontSize(button->getTitleFontSize());
    setTitleColor(button->m_titleColor);
    setTitleRise(button->m_titleRise);
    setPressedActionEnabled(button->m_pressedActionEnabled);
}

} // namespace orvel2d::ui
