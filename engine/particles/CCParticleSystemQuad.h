#pragma once

#include "engine/particles/CCParticleSystem.h"

namespace orvel2d {

// Draws each particle as a textured square, all of them in one call.
class CCParticleSystemQuad : public CCParticleSystem {
public:
    static CCParticleSystemQuad *create(const char *plistFile); // null when it can't be read

    bool initWithTotalParticles(unsigned count) override;
    void setTotalParticles(unsigned count) override;
    void setTexture(CCTexture2D *texture) override;
    void setTextureWithRect(CCTexture2D *texture, const CCRect &rect); // in points
    void draw() override;

protected:
    void updateQuadWithParticle(const tCCParticle &particle, const CCPoint &position) override;

private:
    void makeQuads(); // one for each particle
    void initTexCoordsWithRect(const CCRect &rect);

    std::vector<ccV3F_C4B_T2F_Quad> m_quads;
    CCRect m_textureRect; // points
};

} // namespace orvel2d
