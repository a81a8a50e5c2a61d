/*
 * Turns a finger's place along a bar into a whole percentage, and the percentage into the ball's
 * position and the visible width of the progress picture. Positions are measured from the middle
 * of the bar, at x = 0. The bar's size settles m_barLength, which the progress and the ball depend
 * on, so fitBar runs before fitProgress, and both end in setPercent to lay out the current value
 * again. A touch takes the same way through followFinger, which then calls the listener.
 */
#include "extensions/Studio/GUI/Slider.h"

#include "engine/input/CCTouch.h"
#include "engine/nodes/CCSprite.h"
#include "extensions/Studio/Reader/ObjectFactory.h"
#include "extensions/controls/CCScale9Sprite.h"

#include <algorithm>

namespace orvel2d::ui {

namespace {

const extension::ObjectFactory::TInfo s_type("Slider", &Slider::createInstance);

constexpr int kBarZ = -3;
constexpr int kProgressZ = -2;
constexpr int kBallZ = -1;
constexpr CCPoint kLeftEnd(0, 0.5f);

} // namespace

Slider *Slider::create() {
    return createObject<Slider>();
}

bool Slider::init() {
    if (!Widget::init())
        return false;
    setTouchEnabled(true);
    return true;
}

void Slider::initRenderer() {
    // The holder and its three pictures must exist before replaceImages: a bar or progress that
    // loads there runs setPercent, which moves m_ball.
    m_ball = CCNode::create();
    for (ImageRenderer *ball : balls())
        m_ball->addChild(ball->makeNode(false));
    showOnlyBall(m_ballNormal);
    addRenderer(m_ball, kBallZ);
    replaceImages();
}

// Both nodes are replaced before either picture is loaded, because loading the bar fits the
// progress too. The anchor is set here as well as in loadProgressBarTexture, which returns before
// setting it if the load fails.
void Slider::replaceImages() {
    replaceImage(m_bar, kBarZ);
    replaceImage(m_progress, kProgressZ);
    m_progress.node()->setAnchorPoint(kLeftEnd);
    loadBarTexture(m_bar.name(), m_bar.type());
    loadProgressBarTexture(m_progress.name(), m_progress.type());
}

// Pictures

void Slider::loadBarTexture(const char *name, TextureResType type) {
    if (!m_bar.load(name, type))
        return;
    updateRGBAToRenderer(m_bar.node());
    fitBar();
    fitProgress();
}

void Slider::loadProgressBarTexture(const char *name, TextureResType type) {
    if (!m_progress.load(name, type))
        return;
    updateRGBAToRenderer(m_progress.node());
    m_progress.node()->setAnchorPoint(kLeftEnd);
    // Remembered at full width, since setPercent narrows what the node shows and the node can't be
    // asked for it later.
    m_progressSize = m_progress.textureSize();
    fitProgress();
}

void Slider::loadSlidBallTextures(const char *normal, const char *pressed, const char *disabled, TextureResType type) {
    loadSlidBallTextureNormal(normal, type);
    loadSlidBallTexturePressed(pressed, type);
    loadSlidBallTextureDisabled(disabled, type);
}

void Slider::loadSlidBallTextureNormal(const char *name, TextureResType type) {
    loadBall(m_ballNormal, name, type);
}

void Slider::loadSlidBallTexturePressed(const char *name, TextureResType type) {
    loadBall(m_ballPressed, name, type);
}

void Slider::loadSlidBallTextureDisabled(const char *name, TextureResType type) {
    loadBall(m_ballDisabled, name, type);
}

void Slider::loadBall(ImageRenderer &ball, const char *name, TextureResType type) {
    if (ball.load(name, type))
        updateRGBAToRenderer(ball.node());
}

// Size

void Slider::fitBar() {
    // With the size ignored, the picture decides the widget's size; otherwise the widget's size
    // stretches the picture.
    if (m_ignoreSize) {
        m_bar.node()->setScale(1);
        m_size = m_bar.node()->getContentSize();
    } else {
        m_bar.fill(m_size);
    }
    m_barLength = m_size.width;
    setPercent(m_percent);
}

void Slider::fitProgress() {
    // A plain sprite is scaled as a node, so m_progressSize stays in the texture's own measure,
    // which setPercent needs for its cut. A scale-9 sprite is resized instead, and m_progressSize
    // becomes the widget's size. With scale-9 and the size ignored, the picture keeps the height
    // of its texture.
    if (!m_scale9Enabled) {
        const CCPoint scale = fillingScale(m_progressSize, m_size);
        m_progress.node()->setScale(scale.x, scale.y);
    } else if (!m_ignoreSize) {
        m_progress.fill(m_size);
        m_progressSize = m_size;
    }
    // As the anchor is the left end, the progress starts where the bar starts and grows to the
    // right: for a bar of 200, at x = -100.
    m_progress.node()->setPosition(CCPoint(-m_barLength / 2, 0));
    setPercent(m_percent);
}

void Slider::onSizeChanged() {
    Widget::onSizeChanged();
    fitBar();
    fitProgress();
}

const CCSize &Slider::getContentSize() const {
    return m_bar.node()->getContentSize();
}

// Value

void Slider::setPercent(int percent) {
    // Values out of range are moved to the nearer end, so -5 becomes 0 and 130 becomes 100. On a
    // bar of 200, 75 gives a share of 0.75 and puts the ball at 200 * 0.25 = 50, right of the
    // middle.
    m_percent = std::clamp(percent, 0, 100);
    const float share = m_percent / 100.0f;
    m_ball->setPosition(CCPoint(m_barLength * (share - 0.5f), 0));
    if (m_scale9Enabled) {
        m_progress.scale9Sprite()->setPreferredSize(CCSize(m_barLength * share, m_progressSize.height));
    } else {
        CCSprite *progress = m_progress.sprite();
        CCRect shown = progress->getTextureRect();
        // The plain sprite is cut, not squeezed: the rectangle keeps its origin and only its width
        // changes. A texture 80 wide shows its first 20 at 25 percent. The rotated flag is handed
        // back unchanged, for pictures that lie turned in an atlas.
        shown.size.width = m_progressSize.width * share;
        progress->setTextureRect(shown, progress->isTextureRectRotated(), shown.size);
    }
}

bool Slider::onTouchBegan(CCTouch *touch, CCEvent *event) {
    const StrongRef<CCObject> target = m_listener.target(); // the other listener may end the screen
    const bool isClaimed = Widget::onTouchBegan(touch, event);
    if (m_hit)
        followFinger(m_touchStartPos);
    return isClaimed;
}

// Widget's own handler is not called. The slider goes on following a finger that has left the bar,
// and the clamp in setPercent holds the ball at the end.
void Slider::onTouchMoved(CCTouch *touch, CCEvent *) {
    m_touchMovePos = touch->getLocation();
    followFinger(m_touchMovePos);
}

void Slider::followFinger(const CCPoint &scenePoint) {
    // A bar without length would mean a division by zero, so the value then stays, though the
    // listener is still called. On a bar of 200, x = -50 gives -0.25 + 0.5 = 0.25, hence 25. The
    // cast drops the fraction: 25.9 is 25 too.
    if (m_barLength > 0)
        setPercent(static_cast<int>((convertToNodeSpace(scenePoint).x / m_barLength + 0.5f) * 100));
    m_listener.call(this, SliderEventType::percentChanged);
}

// Looks

void Slider::showOnlyBall(const ImageRenderer &shown) {
    // Compares addresses, so the argument must be one of this slider's own three; a copy would
    // hide them all.
    for (ImageRenderer *ball : balls())
        ball->node()->setVisible(ball == &shown);
}

void Slider::onPressStateChangedToNormal() {
    showOnlyBall(m_ballNormal);
}

void Slider::onPressStateChangedToPressed() {
    showOnlyBall(m_ballPressed);
}

void Slider::onPressStateChangedToDisabled() {
    showOnlyBall(m_ballDisabled);
}

void Slider::updateRenderers(RendererUpdate update) {
    // The hidden balls are included, so that they already look right when a change of state shows
    // them.
    for (const ImageRenderer *image : {&m_bar, &m_progress, &m_ballNormal, &m_ballPressed, &m_ballDisabled})
        (this->*update)(image->node());
}

// Copies

void Slider::copySpecialProperties(Widget *model) {
    // A model of another class changes nothing, not even the properties of the base.
    const auto *slider = dynamic_cast<Slider *>(model);
    if (!slider)
        return;
    Scale9Widget::copySpecialProperties(model);
    loadBarTexture(slider->m_bar.name(), slider->m_bar.type());
    loadProgressBarTexture(slider->m_progress.name(), slider->m_progress.type());
    loadSlidBallTextureNormal(slider->m_ballNormal.name(), slider->m_ballNormal.type());
    loadSlidBallTexturePressed(slider->m_ballPressed.name(), slider->m_ballPressed.type());
    loadSlidBallTextureDisabled(slider->m_ballDisabled.name(), slider->m_ballDisabled.type());
    // Comes last, for the loads above lay out this slider's old value.
    setPercent(slider->m_percent);
}

} // namespace orvel2d::ui
