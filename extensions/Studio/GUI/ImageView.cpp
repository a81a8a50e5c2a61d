/*
 * Shows a single picture and keeps it in step with the widget's size, anchor, flips and colour.
 * Loading is the common path: a new name, a new node and a copy all pass through loadTexture.
 */
#include "extensions/Studio/GUI/ImageView.h"

#include "extensions/Studio/Reader/ObjectFactory.h"

namespace orvel2d::ui {

namespace {

const extension::ObjectFactory::TInfo s_type("ImageView", &ImageView::createInstance);

constexpr int kImageZ = -1;

} // namespace

ImageView *ImageView::create() {
    return createObject<ImageView>();
}

void ImageView::initRenderer() {
    replaceImages();
}

// The new node gets the picture whose name and type m_image has kept. The first time there is no
// name, and the node stays empty.
void ImageView::replaceImages() {
    replaceImage(m_image, kImageZ);
    loadTexture(m_image.name(), m_image.type());
}

void ImageView::loadTexture(const char *name, TextureResType type) {
    if (!m_image.load(name, type))
        return;
    fit();
    updateAnchorPoint();
    updateFlippedX();
    updateFlippedY();
    updateTextureRGBA();
}

// A custom size stretches the picture; without one, a plain picture sets the widget's size. A
// nine-slice picture without a custom size changes neither.
void ImageView::fit() {
    if (!m_ignoreSize) {
        m_image.fill(m_size);
    } else if (!m_scale9Enabled) {
        m_image.node()->setScale(1);
        m_size = m_image.textureSize();
    }
}

void ImageView::setAnchorPoint(const CCPoint &anchor) {
    Widget::setAnchorPoint(anchor);
    m_image.node()->setAnchorPoint(anchor);
}

void ImageView::onSizeChanged() {
    Widget::onSizeChanged();
    fit();
}

void ImageView::updateRenderers(RendererUpdate update) {
    (this->*update)(m_image.node());
}

void ImageView::updateFlippedX() {
    m_image.setFlipX(m_flippedX);
}

void ImageView::updateFlippedY() {
    m_image.setFlipY(m_flippedY);
}

void ImageView::copySpecialProperties(Widget *model) {
    const auto *view = dynamic_cast<ImageView *>(model);
    if (!view)
        return;
    Scale9Widget::copySpecialProperties(model);
    loadTexture(view->m_image.name(), view->m_image.type());
    // Loading does not carry the insets over, so they are set separately.
    setCapInsets(view->m_image.capInsets());
}

} // namespace orvel2d::ui
