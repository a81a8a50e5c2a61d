#pragma once

#include "engine/nodes/CCNodeRGBA.h"
#include "engine/nodes/CCTextureProtocol.h"
#include "extensions/Studio/Armature/CCBone.h"
#include "extensions/Studio/Armature/animation/CCArmatureAnimation.h"

#include <string>
#include <unordered_map>
#include <vector>

namespace orvel2d {
class CCTextureAtlas;
}

namespace orvel2d::extension {

// A figure or an effect: bones that move, and pictures that hang on them.
//     CCArmatureDataManager::sharedArmatureDataManager()->addArmatureFileInfo("json/texture/hero.ExportJson");
//     CCArmature *hero = CCArmature::create("hero");
//     hero->getAnimation()->play("huxi");
//     layer->addChild(hero);
//
// It moves while it is in the running scene. It draws its bones itself: the pictures that share a texture go out in one
// call. An armature that a bone of another shows moves and draws with that one. Its origin is the lower left corner of
// the box around the bones as they stood when it was made.
class CCArmature final : public CCNodeRGBA, public CCBlendProtocol {
public:
    // Null where the data of that name isn't loaded. Without a name it is an empty one to which bones can be added.
    static CCArmature *create(const char *name = nullptr);
    static CCArmature *create(const char *name, CCBone *parentBone);
    CCArmature();
    ~CCArmature() override;

    bool init() override { return init(nullptr); }
    bool init(const char *name, CCBone *parentBone = nullptr);
    const std::string &getName() const { return m_name; }
    void setName(const std::string &name) { m_name = name; }
    CCArmatureData *getArmatureData() const { return m_armatureData; }
    CCArmatureAnimation *getAnimation() { return &m_animation; }
    float GetArmatureTotalTime() const; // the length of the current movement, in seconds

    // Bones
    CCBone *getBone(const std::string &name) const; // null for an unknown name
    CCDictionary *getBoneDic() { return &m_boneDic; }
    void addBone(CCBone *bone, const std::string &parentName); // an unknown parent makes it a root
    void removeBone(CCBone *bone, bool recursion);
    void changeBoneParent(CCBone *bone, const char *parentName); // null: it moves no more

    // As the display of a bone
    CCBone *getParentBone() const { return m_parentBone; }
    void setParentBone(CCBone *bone);
    CCArmature &getTopArmature(); // the one that is in the scene

    void onEnter() override;
    void onExit() override;
    void update(float dt) override;
    bool getArmatureTransformDirty() const { return m_armatureTransformDirty; }
    CCAffineTransform nodeToParentTransform() override;
    CCRect boundingBox() override;
    // Takes the box around the bones as it is now for the armature's size and origin.
    void updateOffsetPoint();
    const CCPoint &getOffsetOriginPoint() const { return m_offsetOriginPoint; } // the centre of that box

    void visit() override;
    void draw() override;
    void drawContour(); // the outlines for collisions
    ccBlendFunc getBlendFunc() const override { return m_blendFunc; }
    void setBlendFunc(ccBlendFunc blendFunc) override { m_blendFunc = blendFunc; }
    CCTextureAtlas *getTextureAtlasWithTexture(CCTexture2D *texture);
    CCTextureAtlas *getTextureAtlas() const { return m_textureAtlas; } // the one being filled

private:
    friend class CCBone;

    CCBone *createBone(const std::string &name);
    void orderBones();
    CCRect bonesBox();
    void setUpDraw();
    void drawBone(CCBone &bone);
    void drawSkin(CCBone &bone);
    void drawNode(CCNode &node);
    void drawAtlas();

    std::string m_name;
    StrongRef<CCArmatureData> m_armatureData;
    CCBone *m_parentBone = nullptr;
    CCDictionary m_boneDic;              // keeps the bones, in the order in which they were made
    std::vector<CCBone *> m_topBoneList; // the roots of their tree
    std::vector<CCBone *> m_updateOrder; // parents first
    bool m_updateOrderDirty = true;
    bool m_armatureTransformDirty = true;
    CCPoint m_offsetPoint; // from the armature's origin to that of the bones
    CCPoint m_offsetOriginPoint;
    ccBlendFunc m_blendFunc = kBlendPremultiplied;
    CCTextureAtlas *m_textureAtlas = nullptr;
    std::unordered_map<unsigned, StrongRef<CCTextureAtlas>> m_textureAtlasDic; // by texture name
    CCArmatureAnimation m_animation;
};

} // namespace orvel2d::extension
