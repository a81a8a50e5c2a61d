#pragma once

#include "engine/base/CCAffineTransform.h"
#include "engine/base/StrongRef.h"
#include "extensions/Studio/Armature/data/CCTextureData.h"

#include <vector>

namespace orvel2d::extension {

class CCBone;

// One contour of a skin, and where its corners are now.
class ColliderBody {
public:
    explicit ColliderBody(CCContourData *contourData);

    CCContourData *getContourData() const { return m_contourData; }
    const std::vector<CCContourVertex2> &getCalculatedVertexList() const { return m_calculatedVertexList; }
    void updateTransform(const CCAffineTransform &transform);

private:
    StrongRef<CCContourData> m_contourData;
    std::vector<CCContourVertex2> m_calculatedVertexList;
};

// Follows the contours of a skin while it is shown. Nothing collides by itself: whoever wants to know reads the
// bodies, whose corners are in the coordinates of the armature's parent.
class CCColliderDetector : public CCObject {
public:
    static CCColliderDetector *create(CCBone *bone);

    void addContourData(CCContourData *contourData);
    void addContourDataList(const std::vector<StrongRef<CCContourData>> &contours);
    void setActive(bool active) { m_active = active; }
    void updateTransform(const CCAffineTransform &transform);

    const std::vector<ColliderBody> &getColliderBodyList() const { return m_colliderBodyList; }
    CCBone *getBone() const { return m_bone; } // whose skin it is; not kept
    void setBone(CCBone *bone) { m_bone = bone; }

private:
    CCBone *m_bone = nullptr;
    bool m_active = false;
    std::vector<ColliderBody> m_colliderBodyList;
};

} // namespace orvel2d::extension
