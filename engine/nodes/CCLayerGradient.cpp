/*
 * Colours the four corners of the inherited quad differently, so that interpolation between them
 * makes the gradient. The start colour is the layer's own colour; end colour, opacities and
 * direction are kept beside it. Each setter stores its value and leads to updateColor, which works
 * out all corners anew.
 */
#include "engine/nodes/CCLayerGradient.h"

#include <cmath>

namespace orvel2d {

CCLayerGradient *CCLayerGradient::create() {
    return createObject<CCLayerGradient>();
}

bool CCLayerGradient::init() {
    return initWithColor(ccc4(0, 0, 0, 255), ccc4(0, 0, 0, 255));
}

bool CCLayerGradient::initWithColor(const ccColor4B &start, const ccColor4B &end) {
    return initWithColor(start, end, CCPoint(0, -1));
}

bool CCLayerGradient::initWithColor(const ccColor4B &start, const ccColor4B &end, const CCPoint &vector) {
    // These come first, because the base initialiser calls updateColor, which reads them.
    m_endColor = ccc3(end.r, end.g, end.b);
    m_startOpacity = start.a;
    m_endOpacity = end.a;
    m_alongVector = vector;
    m_compressedInterpolation = true;
    // The layer's own opacity starts at 255, since updateColor multiplies it into both end
    // opacities.
    return CCLayerColor::initWithColor(ccc4(start.r, start.g, start.b, 255));
}

void CCLayerGradient::setStartColor(const ccColor3B &color) {
    setColor(color);
}

void CCLayerGradient::setEndColor(const ccColor3B &color) {
    m_endColor = color;
    updateColor();
}

void CCLayerGradient::setStartOpacity(std::uint8_t opacity) {
    m_startOpacity = opacity;
    updateColor();
}

void CCLayerGradient::setEndOpacity(std::uint8_t opacity) {
    m_endOpacity = opacity;
    updateColor();
}

void CCLayerGradient::setVector(const CCPoint &vector) {
    m_alongVector = vector;
    updateColor();
}

void CCLayerGradient::setCompressedInterpolation(bool compressed) {
    m_compressedInterpolation = compressed;
    updateColor();
}

void CCLayerGradient::updateColor() {
    // Gives every corner the start colour, which is the final result if the direction has no
    // length to divide by.
    CCLayerColor::updateColor();
    const float length = pointLength(m_alongVector);
    if (length == 0)
        return;

    constexpr float kDiagonal = 1.4142135f; // the longest that |x| + |y| of a direction gets
    CCPoint along = m_alongVector / length;
    // Stretches the direction until two opposite extremes get weights 1 and 0. Downwards, (0, -1)
    // becomes (0, -1.414), so the top is all start colour and the bottom all end colour;
    // unstretched, the weights would be about 0.85 and 0.15.
    if (m_compressedInterpolation)
        along = along * (kDiagonal / (std::abs(along.x) + std::abs(along.y)));

    const float opacity = m_displayedOpacity / 255.0f;
    const auto mixed = [&](float towardsStart) {
        const float weight = (kDiagonal + towardsStart) / (2 * kDiagonal);
        const auto part = [weight](float start, float end) {
            return std::uint8_t(std::lround(end + (start - end) * weight));
        };
        return ccc4(part(m_displayedColor.r, m_endColor.r), part(m_displayedColor.g, m_endColor.g),
                    part(m_displayedColor.b, m_endColor.b), part(m_startOpacity * opacity, m_endOpacity * opacity));
    };
    m_square.bl.colors = mixed(along.x + along.y);
    m_square.br.colors = mixed(-along.x + along.y);
    m_square.tl.colors = mixed(along.x - along.y);
    m_square.tr.colors = mixed(-along.x - along.y);
}

} // namespace orvel2d
