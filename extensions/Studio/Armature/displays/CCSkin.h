#pragma once

#include "engine/nodes/CCSprite.h"
#include "extensions/Studio/Armature/data/CCBaseData.h"

#include <string>

namespace orvel2d::extension {

class CCBone;

// The picture that a bone shows. Its place is the bone's, moved on by the skin data; in each frame it adds its quad to
// the armature's atlas for its texture. Its children are not drawn: they mark areas for touches.
class CCSkin final : public CCSprite {
public:
    static CCSkin *create(); // shows nothing
    static CCSkin *createWithSpriteFrameName(const char *frameName);
    CCSkin();
    ~CCSkin() override;

    bool initWithSpriteFrameName(const char *frameName) override;
    using CCSprite::initWithFile;
    bool initWithFile(const char *fileName) override;

    void setSkinData(const CCBaseData &data);
    const CCBaseData &getSkinData() const { return m_skinData; }
    void setBone(CCBone *bone);
    CCBone *getBone() const { return m_bone; }
    const std::string &getDisplayName() const { return m_displayName; } // of the frame or file

    void updateArmatureTransform(); // the bone has moved
    void updateTransform() override;
    CCAffineTransform nodeToWorldTransform() override;

private:
    CCBaseData m_skinData;
    CCBone *m_bone = nullptr;
    StrongRef<CCTextureAtlas> m_atlas; // kept for a skin that outlives the armature
    CCAffineTransform m_skinTransform = CCAffineTransformIdentity;
    std::string m_displayName;
};

} // namespace orvel2d::extension
