/*
 * Shows a text through one label and lets it grow while pressed. Changes of text, font or
 * alignment end in fit, which lays the text out and scales down a line that is too long. It leaves
 * the resting scale in m_normalScale, from which the press handlers start and to which they
 * return.
 */
#include "extensions/Studio/GUI/Label.h"

#include "extensions/Studio/Reader/ObjectFactory.h"

#include <cstring>

namespace orvel2d::ui {

namespace {

const extension::ObjectFactory::TInfo s_type("Label", &Label::createInstance);

// Added to the resting scale: 1 becomes 1.5, and a line scaled down to 0.5 becomes 1.
constexpr float kPressedZoom = 0.5f;

} // namespace

Label *Label::create() {
    return createObject<Label>();
}

void Label::setText(const std::string &text) {
    m_label->setString(text.c_str());
    fit();
}

const char *Label::getStringValue() const {
    return m_label->getString();
}

void Label::setFontSize(int size) {
    m_label->setFontSize(static_cast<float>(size));
    fit();
}

void Label::setFontName(const std::string &name) {
    m_label->setFontName(name.c_str());
    fit();
}

void Label::setTextAreaSize(const CCSize &) {
    fit();
}

const CCSize &Label::getTextAreaSize() const {
    return m_label->getDimensions();
}

void Label::setTextHorizontalAlignment(CCTextAlignment alignment) {
    m_label->setHorizontalAlignment(alignment);
    fit();
}

void Label::setTextVerticalAlignment(CCVerticalTextAlignment alignment) {
    m_label->setVerticalAlignment(alignment);
    fit();
}

void Label::setFitWidth(float width) {
    m_fitWidth = width;
    fit();
}

void Label::fit() {
    m_normalScale = fitText(m_label);
    // Applies to a label without a custom size only. With a fit width of 100, a line of 200 by 30
    // gets scale 0.5 and the widget a size of 100 by 15; a shorter line is not enlarged.
    if (m_ignoreSize && m_fitWidth > 0 && m_size.width > m_fitWidth) {
        const float scale = m_fitWidth / m_size.width;
        m_size = CCSize(m_fitWidth, m_size.height * scale);
        m_normalScale = CCPoint(scale, scale);
        m_label->setScale(scale);
    }
}

void Label::onPressStateChangedToNormal() {
    if (m_touchScaleChangeEnabled)
        m_label->setScale(m_normalScale.x, m_normalScale.y);
}

void Label::onPressStateChangedToPressed() {
    if (m_touchScaleChangeEnabled)
        m_label->setScale(m_normalScale.x + kPressedZoom, m_normalScale.y + kPressedZoom);
}

void Label::updateFlippedX() {
    m_label->setFlipX(m_flippedX);
}

void Label::updateFlippedY() {
    m_label->setFlipY(m_flippedY);
}

void Label::copySpecialProperties(Widget *model) {
    const auto *label = dynamic_cast<Label *>(model);
    if (!label)
        return;
    // An equal font name is not set again, which spares a layout.
    if (std::strcmp(m_label->getFontName(), label->m_label->getFontName()) != 0)
        setFontName(label->m_label->getFontName());
    setFontSize(static_cast<int>(label->m_label->getFontSize()));
    // Written straight to the field, since setText on the next line calls fit and so applies it.
    m_fitWidth = label->m_fitWidth;
    setText(label->getStringValue());
    setTouchScaleChangeEnabled(label->m_touchScaleChangeEnabled);
    setTextHorizontalAlignment(label->m_label->getHorizontalAlignment());
    setTextVerticalAlignment(label->m_label->getVerticalAlignment());
}

} // namespace orvel2d::ui
