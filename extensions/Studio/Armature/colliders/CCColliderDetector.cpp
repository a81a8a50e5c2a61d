/*
 * Keeps transformed copies of a skin's contours for others to read. Contours are added as bodies,
 * and each transform passed to an active detector recalculates their corners from the unchanged
 * contour data, so errors don't add up.
 */
#include "extensions/Studio/Armature/colliders/CCColliderDetector.h"

namespace orvel2d::extension {

// The contour must not be null. The number of corners is fixed here, and updateTransform() reads
// that many from the contour, so its list must not shrink afterwards.
ColliderBody::ColliderBody(CCContourData *contourData)
    : m_contourData(contourData), m_calculatedVertexList(contourData->vertexList.size()) {}

void ColliderBody::updateTransform(const CCAffineTransform &transform) {
    for (std::size_t i = 0; i < m_calculatedVertexList.size(); ++i) {
        const CCContourVertex2 &vertex = m_contourData->vertexList[i];
        const CCPoint point = CCPointApplyAffineTransform({vertex.x, vertex.y}, transform);
        m_calculatedVertexList[i] = {point.x, point.y};
    }
}

CCColliderDetector *CCColliderDetector::create(CCBone *bone) {
    auto *detector = new CCColliderDetector();
    // The caller has to retain the detector to keep it beyond the autorelease pool.
    detector->autorelease();
    detector->setBone(bone);
    return detector;
}

void CCColliderDetector::addContourData(CCContourData *contourData) {
    m_colliderBodyList.emplace_back(contourData);
}

void CCColliderDetector::addContourDataList(const std::vector<StrongRef<CCContourData>> &contours) {
    // Appends to the bodies already there; a contour given twice gets two bodies.
    for (CCContourData *contour : contours)
        addContourData(contour);
}

void CCColliderDetector::updateTransform(const CCAffineTransform &transform) {
    // Inactive, as a new detector is, the bodies keep the corners they had last.
    if (!m_active)
        return;
    for (ColliderBody &body : m_colliderBodyList)
        body.updateTransform(transform);
}

} // namespace orvel2d::extension
