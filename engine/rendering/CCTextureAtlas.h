#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"
#include "engine/base/ccTypes.h"
#include "engine/rendering/CCTexture2D.h"

#include <memory>

namespace orvel2d {

// The quads of one texture, drawn in one call. Whoever draws has made a program and a blend function current. An index
// or a count outside the atlas is refused: nothing changes.
class CCTextureAtlas : public CCObject {
public:
    static CCTextureAtlas *createWithTexture(CCTexture2D *texture, unsigned capacity);
    bool initWithTexture(CCTexture2D *texture, unsigned capacity);

    virtual unsigned getTotalQuads() const { return m_totalQuads; }
    virtual unsigned getCapacity() const { return m_capacity; }
    virtual CCTexture2D *getTexture() const { return m_texture; }
    virtual void setTexture(CCTexture2D *texture) { m_texture = texture; }
    virtual ccV3F_C4B_T2F_Quad *getQuads() { return m_quads; }
    virtual void setQuads(ccV3F_C4B_T2F_Quad *quads) { m_quads = quads; } // `capacity` of them; they stay the caller's

    void updateQuad(const ccV3F_C4B_T2F_Quad *quad, unsigned index);
    void insertQuad(const ccV3F_C4B_T2F_Quad *quad, unsigned index);
    void removeQuadAtIndex(unsigned index);
    void removeAllQuads() { m_totalQuads = 0; }
    void increaseTotalQuadsWith(unsigned amount); // those that were written through getQuads
    bool resizeCapacity(unsigned capacity);       // false, and all as it was, where there is no memory
    void drawQuads() { drawNumberOfQuads(m_totalQuads, 0); }
    void drawNumberOfQuads(unsigned count, unsigned start);

private:
    StrongRef<CCTexture2D> m_texture;
    std::unique_ptr<ccV3F_C4B_T2F_Quad[]> m_ownQuads;
    ccV3F_C4B_T2F_Quad *m_quads = nullptr;
    unsigned m_totalQuads = 0;
    unsigned m_capacity = 0;
};

} // namespace orvel2d
