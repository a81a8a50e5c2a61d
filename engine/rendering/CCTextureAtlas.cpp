/*
 * Keeps an array of quads that share a texture and hands runs of them to Canvas::draw. Edits
 * overwrite or shift the array in place, while m_totalQuads says how much of it is in use and
 * stays within m_capacity. The array is the atlas's own block or one lent through setQuads.
 */
#include "engine/rendering/CCTextureAtlas.h"

#include "engine/rendering/Canvas.h"

#include <algorithm>
#include <new>

namespace orvel2d {

CCTextureAtlas *CCTextureAtlas::createWithTexture(CCTexture2D *texture, unsigned capacity) {
    return createWith<CCTextureAtlas>(&CCTextureAtlas::initWithTexture, texture, capacity);
}

bool CCTextureAtlas::initWithTexture(CCTexture2D *texture, unsigned capacity) {
    m_texture = texture;
    m_totalQuads = 0;
    return resizeCapacity(capacity);
}

bool CCTextureAtlas::resizeCapacity(unsigned capacity) {
    if (capacity == m_capacity)
        return true;
    std::unique_ptr<ccV3F_C4B_T2F_Quad[]> quads(new (std::nothrow) ccV3F_C4B_T2F_Quad[capacity]());
    if (!quads)
        return false;
    // Copied before the old block is given up, since m_quads may point into it. A lent array is
    // copied too, and the atlas works on its own from then on.
    std::copy_n(m_quads, std::min(capacity, m_capacity), quads.get());
    m_ownQuads = std::move(quads);
    m_quads = m_ownQuads.get();
    m_capacity = capacity;
    m_totalQuads = std::min(m_totalQuads, capacity);
    return true;
}

void CCTextureAtlas::updateQuad(const ccV3F_C4B_T2F_Quad *quad, unsigned index) {
    if (index >= m_capacity)
        return;
    m_quads[index] = *quad;
    // With 2 quads in use, writing index 5 makes it 6, and quads 2 to 4 count as they stand.
    m_totalQuads = std::max(m_totalQuads, index + 1);
}

void CCTextureAtlas::insertQuad(const ccV3F_C4B_T2F_Quad *quad, unsigned index) {
    if (index > m_totalQuads || m_totalQuads == m_capacity)
        return;
    const ccV3F_C4B_T2F_Quad inserted = *quad; // it may be one of those that move
    std::copy_backward(m_quads + index, m_quads + m_totalQuads, m_quads + m_totalQuads + 1);
    m_quads[index] = inserted;
    ++m_totalQuads;
}

void CCTextureAtlas::removeQuadAtIndex(unsigned index) {
    if (index >= m_totalQuads)
        return;
    std::copy(m_quads + index + 1, m_quads + m_totalQuads, m_quads + index);
    --m_totalQuads;
}

void CCTextureAtlas::increaseTotalQuadsWith(unsigned amount) {
    if (amount <= m_capacity - m_totalQuads)
        m_totalQuads += amount;
}

void CCTextureAtlas::drawNumberOfQuads(unsigned count, unsigned start) {
    // Compared by subtraction, since start + count could wrap around. Quads past m_totalQuads may
    // be drawn, up to the capacity.
    if (count == 0 || !m_texture || start > m_capacity || count > m_capacity - start)
        return;
    // Canvas::draw takes the texture from what is bound, so this comes first.
    ccGLBindTexture2D(m_texture->getName());
    Canvas::draw({m_quads + start, count});
}

} // namespace orvel2d
