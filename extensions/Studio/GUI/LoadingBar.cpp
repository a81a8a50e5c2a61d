/*
 * Shows part of a picture, held at the end it fills from: a plain sprite has its texture rectangle
 * cut, a scale-9 sprite is resized. Both measure against m_totalLength, which
 * barRendererScaleChangedWithSize() takes from the widget's size, so that step has to come before
 * a percentage has any effect. Whatever swaps the renderer or its texture must set anchor,
 * mirroring, scale and place anew.
 */
#include "extensions/Studio/GUI/LoadingBar.h"

#include "engine/nodes/CCSprite.h"
#include "extensions/Studio/Reader/ObjectFactory.h"
#include "extensions/controls/CCScale9Sprite.h"

namespace orvel2d::ui {

namespace {

const extension::ObjectFactory::TInfo s_type("LoadingBar", &LoadingBar::createInstance);

constexpr int kBarZ = -1;

} // namespace

LoadingBar *LoadingBar::create() {
    return createObject<LoadingBar>();
}

void LoadingBar::initRenderer() {
    replaceImages();
}

void LoadingBar::replaceImages() {
    // The new node knows nothing of the old one's anchor, mirroring or picture, so all of them are
    // applied again.
    replaceImage(m_bar, kBarZ);
    turnBar();
    loadTexture(m_bar.name(), m_bar.type());
}

void LoadingBar::setScale9Enabled(bool enabled) {
    if (enabled == m_scale9Enabled)
        return;
    Scale9Widget::setScale9Enabled(enabled);
    // The fresh renderer shows the whole picture. This has to follow the base call, since
    // m_scale9Enabled decides how the percentage is shown.
    setPercent(m_percent);
}

void LoadingBar::loadTexture(const char *name, TextureResType type) {
    if (!m_bar.load(name, type))
        return;
    updateTextureRGBA();
    turnBar();
    barRendererScaleChangedWithSize();
}

void LoadingBar::setCapInsets(const CCRect &insets) {
    m_bar.setCapInsets(insets);
    if (m_scale9Enabled)
        setScale9Scale();
}

void LoadingBar::setDirection(LoadingBarType direction) {
    if (direction == m_direction)
        return;
    m_direction = direction;
    turnBar();
    placeBar();
}

// The end that stays is the one that the bar is held by; filling from the right it is a mirror image.
void LoadingBar::turnBar() {
    const bool fromRight = m_direction == LoadingBarType::right;
    m_bar.node()->setAnchorPoint(CCPoint(fromRight ? 1 : 0, 0.5f));
    if (!m_scale9Enabled)
        m_bar.setFlipX(fromRight);
}

void LoadingBar::placeBar() {
    // Places count from the middle of the bar: a length of 200 puts the held end at -100 or 100.
    const float end = m_totalLength / 2;
    m_bar.node()->setPosition(CCPoint(m_direction == LoadingBarType::right ? end : -end, 0));
}

void LoadingBar::setPercent(int percent) {
    if (percent < 0 || percent > 100 || m_totalLength <= 0)
        return;
    m_percent = percent;
    if (m_scale9Enabled)
        return setScale9Scale();
    CCSprite *sprite = m_bar.sprite();
    CCRect rect = sprite->getTextureRect();
    // Cut from the full width, not from the last cut: a picture 200 wide at 25 percent shows 50.
    // The node's scale stays, so that is a quarter of the bar too. Filling from the right, the
    // mirrored sprite still shows the picture's own left part.
    rect.size.width = m_bar.textureSize().width * float(percent) / 100;
    sprite->setTextureRect(rect, sprite->isTextureRectRotated(), rect.size);
}

// Where there is no room for both caps, they are squeezed.
void LoadingBar::setScale9Scale() {
    extension::CCScale9Sprite *bar = m_bar.scale9Sprite();
    const float length = m_totalLength * float(m_percent) / 100, caps = bar->getCapsWidth();
    // With caps of 40 and a full length of 200, 5 percent asks for 10: the sprite stays 40 wide
    // and is scaled by 0.25. At 50 percent it is 100 wide, unscaled. Zero hides it.
    bar->setPreferredSize(CCSize(std::max(length, caps), m_size.height));
    bar->setScaleX(length < caps ? length / caps : 1);
    bar->setVisible(length > 0);
}

void LoadingBar::barRendererScaleChangedWithSize() {
    const CCSize &picture = m_bar.textureSize(); // all of it, not what the percentage shows
    if (m_ignoreSize && !m_scale9Enabled)
        m_size = picture;
    // Has to be set before setScale9Scale() and placeBar(), which both read it.
    m_totalLength = m_size.width;
    if (m_scale9Enabled) {
        setScale9Scale();
    } else {
        const CCPoint scale = fillingScale(picture, m_size);
        m_bar.node()->setScale(scale.x, scale.y);
    }
    placeBar();
}

void LoadingBar::onSizeChanged() {
    Scale9Widget::onSizeChanged();
    barRendererScaleChangedWithSize();
}

void LoadingBar::updateRenderers(RendererUpdate update) {
    (this->*update)(m_bar.node());
}

void LoadingBar::copySpecialProperties(Widget *model) {
    const auto *bar = dynamic_cast<LoadingBar *>(model);
    if (!bar)
        return;
    Scale9Widget::copySpecialProperties(model);
    loadTexture(bar->m_bar.name(), bar->m_bar.type());
    setCapInsets(bar->m_bar.capInsets());
    // Comes after the texture, as loading would show the whole picture again.
    setPercent(bar->m_percent);
    setDirection(bar->m_direction);
}

} // namespace orvel2d::ui
