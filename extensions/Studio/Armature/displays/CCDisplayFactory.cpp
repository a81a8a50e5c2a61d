/*
 * Makes the node for a bone's display record and later moves that node with the bone.
 * createDisplay chooses a maker by the record's type, and the maker puts its node into the
 * display. updateDisplay asks the bone's manager what is shown: a skin gets a new transform and
 * passes it on to its collider, while other nodes go to updateNode. Nothing is stored here, as all
 * state lies in the bone, its manager and the nodes.
 */
#include "extensions/Studio/Armature/displays/CCDisplayFactory.h"

#include "engine/base/CCLog.h"
#include "engine/particles/CCParticleSystemQuad.h"
#include "extensions/Studio/Armature/CCArmature.h"
#include "extensions/Studio/Armature/colliders/CCTransformHelp.h"
#include "extensions/Studio/Armature/displays/CCSkin.h"
#include "extensions/Studio/Armature/reader/CCArmatureDataManager.h"
#include "extensions/Studio/Armature/reader/readingRules.h"

namespace orvel2d::extension {

// Making

void CCDisplayFactory::createDisplay(CCBone &bone, CCDecorativeDisplay &display) {
    switch (display.getDisplayData()->displayType) {
    case kDisplaySprite:
        return createSpriteDisplay(bone, display);
    case kDisplayArmature:
        return createArmatureDisplay(bone, display);
    case kDisplayParticle:
        return createParticleDisplay(bone, display);
    }
}

void CCDisplayFactory::createSpriteDisplay(CCBone &bone, CCDecorativeDisplay &display) {
    const auto &data = static_cast<const CCSpriteDisplayData &>(*display.getDisplayData());
    const std::string name(withoutEnding(data.displayName));
    CCSkin *skin = name.empty() ? CCSkin::create() : CCSkin::createWithSpriteFrameName((name + ".png").c_str());
    // A missing frame gives null, and the display then counts as kDisplayOther.
    display.setDisplay(skin);
    if (!skin)
        return;
    // The bone comes first, the anchor point second and the skin data last, because setSkinData
    // fixes the skin's transform from the anchor point and joins it with the bone's.
    skin->setBone(&bone);
    initSpriteDisplay(bone, display, data.displayName, *skin);
    // Older files tell the skin's place as the bone's.
    if (const CCArmature *armature = bone.getArmature())
        skin->setSkinData(armature->getArmatureData()->hasRestPoses() ? data.skinData : *bone.getBoneData());
}

void CCDisplayFactory::initSpriteDisplay(CCBone &bone, CCDecorativeDisplay &display, const std::string &displayName,
                                         CCSkin &skin) {
    const auto texture =
        CCArmatureDataManager::sharedArmatureDataManager()->getTextureData(std::string(withoutEnding(displayName)));
    if (!texture)
        return;
    skin.setAnchorPoint(CCPoint(texture->pivotX, texture->pivotY));
    if (texture->contourDataList.empty())
        return;
    CCColliderDetector *detector = CCColliderDetector::create(&bone);
    detector->addContourDataList(texture->contourDataList);
    display.setColliderDetector(detector);
}

void CCDisplayFactory::createArmatureDisplay(CCBone &bone, CCDecorativeDisplay &display) {
    // The walk starts with the bone's own armature and counts outwards. From the seventh level it
    // counts to 7 and an eighth is made; from the eighth it counts to 8 and stops.
    constexpr int kDeepest = 8; // each level may double their number
    const std::string &name = display.getDisplayData()->displayName;
    int depth = 0;
    for (const CCBone *outer = &bone; outer && outer->getArmature(); outer = outer->getArmature()->getParentBone()) {
        // If A shows B and B shows A, making one would never end.
        if (outer->getArmature()->getName() == name) {
            CCLog("The armature %s shows itself", name.c_str());
            return;
        }
        if (++depth == kDeepest) {
            CCLog("The armature %s lies too deep in others", name.c_str());
            return;
        }
    }
    display.setDisplay(CCArmature::create(name.c_str(), &bone));
}

void CCDisplayFactory::createParticleDisplay(CCBone &bone, CCDecorativeDisplay &display) {
    CCParticleSystemQuad *system = CCParticleSystemQuad::create(display.getDisplayData()->displayName.c_str());
    if (system)
        placeParticles(bone, *system);
    display.setDisplay(system);
}

// The armature is no real parent: it only tells free particles where in the scene they are.
void CCDisplayFactory::placeParticles(CCBone &bone, CCNode &system) {
    // setParent only sets the pointer and enters the system in no list of children, so it has to
    // leave a former parent first. The manager's takeLeaveOf clears the pointer later.
    system.removeFromParentAndCleanup(true);
    if (bone.getArmature())
        system.setParent(bone.getArmature());
}

// Taking along

void CCDisplayFactory::updateDisplay(CCBone &bone, float dt, bool dirty) {
    CCDisplayManager &displays = *bone.getDisplayManager();
    // What other nodes do may end with somebody removing them, or the bone.
    if (displays.getCurrentDisplayType() != kDisplaySprite)
        return updateNode(bone, displays.getDisplayRenderNode(), displays.getCurrentDisplayType(), dt);
    // A resting skin keeps its transform, but armatures and particles need dt in every frame.
    if (!dirty)
        return;
    auto &skin = static_cast<CCSkin &>(*displays.getDisplayRenderNode());
    skin.updateArmatureTransform();
    if (CCColliderDetector *detector = displays.getCurrentDecorativeDisplay()->getColliderDetector())
        updateCollider(bone, skin, *detector);
}

void CCDisplayFactory::updateCollider(CCBone &bone, CCSkin &skin, CCColliderDetector &detector) {
    // Moves the offset from the skin's corner to its anchor point, which so becomes the origin for
    // the collider: a level skin with offset (90, 30) and anchor (10, 20) gets (100, 50). The bone
    // must have an armature here.
    CCAffineTransform transform = skin.nodeToParentTransform();
    const CCPoint anchor = CCPointApplyAffineTransform(skin.getAnchorPointInPoints(), transform);
    transform.tx = anchor.x;
    transform.ty = anchor.y;
    detector.updateTransform(
        CCAffineTransformConcat(transform, bone.getArmature()->getTopArmature().nodeToParentTransform()));
}

// The caller's raw pointer becomes a StrongRef on the way in, which holds the node until its
// update returns.
void CCDisplayFactory::updateNode(const CCBone &bone, const StrongRef<CCNode> &node, int type, float dt) {
    if (!node)
        return;
    // Read before the update, since the bone may be gone after it.
    const CCAffineTransform transform = bone.getNodeToArmatureTransform();
    if (type == kDisplayArmature) {
        node->sortAllChildren();
        node->update(dt);
    } else if (type == kDisplayParticle) {
        // The system takes position and scale from the bone; the turn in skewX and skewY is
        // dropped.
        CCBaseData place;
        CCTransformHelp::matrixToNode(transform, place);
        node->setPosition(place.x, place.y);
        node->setScale(place.scaleX, place.scaleY);
        node->update(dt);
    } else {
        node->setAdditionalTransform(transform);
    }
}

} // namespace orvel2d::extension
