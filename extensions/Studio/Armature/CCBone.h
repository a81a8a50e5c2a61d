#pragma once

#include "extensions/Studio/Armature/animation/CCTween.h"
#include "extensions/Studio/Armature/displays/CCDisplayManager.h"

#include <string>
#include <vector>

namespace orvel2d::extension {

class CCArmature;

// One bone of an armature. Its tween writes a pose each frame; from that, its rest pose, its place as a node and the
// pose of its parent bone comes where it is in the armature, and what it shows goes along.
//
// Every bone is a child node of its armature. The tree of the bones is beside that: it tells who moves with whom.
class CCBone final : public CCNodeRGBA {
public:
    static CCBone *create(const char *name);
    CCBone();
    ~CCBone() override;

    using CCNodeRGBA::init;
    bool init(const char *name);
    const std::string &getName() const { return m_name; }
    void setName(const std::string &name) { m_name = name; }
    CCBoneData *getBoneData() const { return m_boneData; }
    void setBoneData(CCBoneData *data); // makes all displays
    CCArmature *getArmature() const { return m_armature; }
    void setArmature(CCArmature *armature);

    // The tree
    void addChildBone(CCBone *child) { child->setParentBone(this); }
    // With `recursion` the tree below the child is taken apart too.
    void removeChildBone(CCBone *child, bool recursion);
    void removeFromParent(bool recursion);
    using CCNodeRGBA::removeFromParent;
    CCBone *getParentBone() const { return m_parentBone; }
    void setParentBone(CCBone *parent); // null: none
    const std::vector<CCBone *> &getChildBones() const { return m_childBones; }

    // What it shows
    void addDisplay(CCNode *display, int index) { m_displayManager.addDisplay(display, index); }
    void changeDisplayWithIndex(int index, bool force) { m_displayManager.changeDisplayWithIndex(index, force); }
    CCDisplayManager *getDisplayManager() { return &m_displayManager; }
    CCNode *getDisplayRenderNode() const { return m_displayManager.getDisplayRenderNode(); }
    int getDisplayRenderNodeType() const { return m_displayManager.getCurrentDisplayType(); }
    const std::vector<ColliderBody> *getColliderBodyList() const; // null without contours
    CCArmature *getChildArmature() const { return m_childArmature; }
    void setChildArmature(CCArmature *armature);

    // How it moves
    void update(float dt) override;
    CCTween *getTween() { return &m_tween; }
    CCFrameData *getTweenData() { return &m_tweenData; }
    // A movement without a track for the bone leaves it as it is, instead of hiding it.
    bool isIgnoreMovementBoneData() const { return m_ignoreMovementBoneData; }
    void setIgnoreMovementBoneData(bool ignore) { m_ignoreMovementBoneData = ignore; }
    bool isTransformDirty() const { return m_boneTransformDirty; }
    void setTransformDirty(bool dirty) { m_boneTransformDirty = dirty; }
    const CCBaseData &getWorldInfo() const { return m_worldInfo; }
    CCAffineTransform getNodeToArmatureTransform() const;
    CCAffineTransform nodeToWorldTransform() override;

    // How it is drawn
    ccBlendFunc getBlendFunc() const { return m_blendFunc; }
    void setBlendFunc(ccBlendFunc blendFunc);
    bool isBlendDirty() const { return m_blendDirty; } // changed since somebody last said no
    void setBlendDirty(bool dirty) { m_blendDirty = dirty; }
    void setZOrder(int z) override;
    void updateZOrder();
    void setOpacity(std::uint8_t opacity) override;
    void updateDisplayedOpacity(std::uint8_t parentOpacity) override;
    void setColor(const ccColor3B &color) override;
    void updateDisplayedColor(const ccColor3B &parentColor) override;
    void updateColor(); // shown is what comes from the armature, tinted by the tween

protected:
    void markTransformDirty() override;

private:
    const CCBone *getBoneAbove() const { return m_parentBone ? m_parentBone : m_armatureParentBone; }
    void updateWorldTransform();
    void applyParentTransform(const CCBone &parent);

    CCArmature *m_armature = nullptr;
    CCBone *m_parentBone = nullptr;
    CCBone *m_armatureParentBone = nullptr; // of another armature, which shows this one
    bool m_boneTransformDirty = true;       // until the next update
    bool m_hasMoved = false;                // in the last one, by itself or with others
    bool m_hasRestPose = false;             // the tween data tell the way from there
    bool m_ignoreMovementBoneData = false;
    ccBlendFunc m_blendFunc = kBlendPremultiplied;
    bool m_blendDirty = false;
    StrongRef<CCBoneData> m_boneData;
    CCAffineTransform m_worldTransform = CCAffineTransformIdentity;
    CCBaseData m_worldInfo;
    CCTween m_tween;
    CCFrameData m_tweenData;
    StrongRef<CCArmature> m_childArmature;
    std::vector<CCBone *> m_childBones;
    std::string m_name;
    CCDisplayManager m_displayManager; // goes first: it takes leave of the rest
};

} // namespace orvel2d::extension
