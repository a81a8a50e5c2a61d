/*
 * Keeps a textured quad for each place in the particle array and draws the live ones together. The
 * base class calls updateQuadWithParticle for each live particle, which writes colours and corners
 * only. Texture coordinates are the same for every quad, so they are written just when the quads,
 * the texture or its rectangle change.
 */
#include "engine/particles/CCParticleSystemQuad.h"

#include "engine/director/CCDirector.h"
#include "engine/rendering/CCShaderCache.h"
#include "engine/rendering/Canvas.h"

#include <cmath>

namespace orvel2d {

CCParticleSystemQuad *CCParticleSystemQuad::create(const char *plistFile) {
    return createWith<CCParticleSystemQuad>(&CCParticleSystemQuad::initWithFile, plistFile);
}

bool CCParticleSystemQuad::initWithTotalParticles(unsigned count) {
    // Goes first, since makeQuads takes its number from m_particles.
    if (!CCParticleSystem::initWithTotalParticles(count))
        return false;
    makeQuads();
    setShaderProgram(CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTextureColor));
    return true;
}

void CCParticleSystemQuad::setTotalParticles(unsigned count) {
    CCParticleSystem::setTotalParticles(count);
    // Quads are only ever added. Going from 100 particles to 50 keeps all 100, and the spare ones
    // aren't drawn because draw stops at m_particleIdx.
    if (m_particles.size() > m_quads.size())
        makeQuads();
}

void CCParticleSystemQuad::makeQuads() {
    // This wipes the texture coordinates too, so they are written again from the remembered
    // rectangle.
    m_quads.assign(m_particles.size(), {});
    initTexCoordsWithRect(m_textureRect);
}

void CCParticleSystemQuad::setTexture(CCTexture2D *texture) {
    if (!texture)
        return CCParticleSystem::setTexture(nullptr);
    const CCSize size = texture->getContentSize();
    setTextureWithRect(texture, CCRect(0, 0, size.width, size.height));
}

void CCParticleSystemQuad::setTextureWithRect(CCTexture2D *texture, const CCRect &rect) {
    // Compares the GL names and not the objects: a second object for the same GL texture doesn't
    // replace the first. The rectangle is applied either way.
    if (!m_texture || texture->getName() != m_texture->getName())
        CCParticleSystem::setTexture(texture);
    initTexCoordsWithRect(rect);
}

void CCParticleSystemQuad::initTexCoordsWithRect(const CCRect &rect) {
    // Stored before the check, so that it is kept even while there is no texture.
    m_textureRect = rect;
    if (!m_texture)
        return;
    // From points to pixels, then to a fraction of the texture. At scale 2, x from 16 to 48
    // becomes 32 to 96 pixels, which in a texture 128 wide is 0.25 to 0.75.
    const float scale = CCDirector::sharedDirector()->getContentScaleFactor();
    const float width = m_texture->getPixelsWide(), height = m_texture->getPixelsHigh();
    const float left = rect.getMinX() * scale / width, right = rect.getMaxX() * scale / width;
    const float top = rect.getMinY() * scale / height, bottom = rect.getMaxY() * scale / height;
    for (ccV3F_C4B_T2F_Quad &quad : m_quads) {
        quad.tl.texCoords = {left, top};
        quad.bl.texCoords = {left, bottom};
        quad.tr.texCoords = {right, top};
        quad.br.texCoords = {right, bottom};
    }
}

void CCParticleSystemQuad::updateQuadWithParticle(const tCCParticle &particle, const CCPoint &position) {
    ccColor4F color = particle.color;
    if (m_opacityModifyRGB)
        color = {color.r * color.a, color.g * color.a, color.b * color.a, color.a};
    ccV3F_C4B_T2F_Quad &quad = m_quads[m_particleIdx];
    quad.tl.colors = quad.bl.colors = quad.tr.colors = quad.br.colors = colorBytes(color);

    // From the middle to the top right corner; the others lie a quarter turn apart.
    const float half = particle.size / 2;
    CCPoint corner(half, half);
    if (particle.rotation != 0) {
        // Negative because rotation counts clockwise, while sine and cosine turn the other way. At
        // size 10 and 90 degrees the corner (5, 5) goes to (5, -5).
        const float angle = -particle.rotation * 0.017453292f;
        const float c = std::cos(angle) * half, s = std::sin(angle) * half;
        corner = {c - s, s + c};
    }
    quad.tr.vertices = {position.x + corner.x, position.y + corner.y, 0};
    quad.tl.vertices = {position.x - corner.y, position.y + corner.x, 0};
    quad.bl.vertices = {position.x - corner.x, position.y - corner.y, 0};
    quad.br.vertices = {position.x + corner.y, position.y - corner.x, 0};
}

void CCParticleSystemQuad::draw() {
    if (!m_texture)
        return;
    setUpDraw();
    ccGLBindTexture2D(m_texture->getName());
    ccGLBlendFunc(m_blendFunc.src, m_blendFunc.dst);
    Canvas::draw({m_quads.data(), m_particleIdx});
}

} // namespace orvel2d
