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

class CCSkin;

// A figure or an effect: bones that move, and pictures that hang on them.
//     CCArmatureDataManager::sharedArmatureDataManager()->addArmatureFileInfo("json/texture/hero.ExportJson");
//     CCArmature *hero = CCArmature::create("hero");
//     hero->getAnimation()->play("huxi");
//     layer->addChild(hero);
//
// It moves while it is in the running scene. It draws its bones itself: pictures that share a texture go out in one
// call. An armature that a bone of another shows moves and is drawn with that one. The size is that of the box around
// the bones as they stood at first, and the anchor point is where they have their origin.
class CCArmature final : public CCNodeRGBA, public CCBlendProtocol {
public:
    // Null where no data of that name is loaded. Without a name it is empty, and bones can be added.
    static CCArmature *create(const char *name = nullptr);
    static CCArmature *create(const char *name, CCBone *parentBone);
    CCArmature();
    ~CCArmature() override;

    bool init() override { return init(nullptr); }
    bool init(const char *name, CCBone *parentBone = nullptr); // again: becomes another one
    const std::string &getName() const { return m_name; }
    void setName(const std::string &name) { m_name = name; }
    CCArmatureData *getArmatureData() const { return m_armatureData; }
    CCArmatureAnimation *getAnimation() { return &m_animation; }
    float GetArmatureTotalTime() const; // seconds of the current movement, at its own speed

    // Bones
    CCBone *getBone(const std::string &name) const; // null for an unknown name
    CCDictionary *getBoneDic() { return &m_boneDic; }
    void addBone(CCBone *bone, const std::string &parentName = ""); // without such a parent it is a root
    void removeBone(CCBone *bone, bool recursion);                  // with `recursion` the tree below it falls apart
    void changeBoneParent(CCBone *bone, const char *parentName);    // without a name it hangs on nothing, and stays
    void treeChanged() { m_updateOrderDirty = true; }

    // As the display of a bone
    CCBone *getParentBone() const { return m_parentBone; }
    void setParentBone(CCBone *bone);
    CCArmature &getTopArmature(); // the outermost one, which is in the scene

    void onEnter() override;
    void onExit() override;
    void update(float dt) override;
    bool getArmatureTransformDirty() const { return m_armatureTransformDirty; }
    CCAffineTransform nodeToParentTransform() override;
    CCRect boundingBox() override;
    void updateOffsetPoint(); // takes size and origin anew, from the box around the bones
    const CCPoint &getOffsetOriginPoint() const { return m_offsetOriginPoint; } // the centre of that box

    void visit() override;
    void draw() override;
    void drawContour(); // the outlines for collisions
    ccBlendFunc getBlendFunc() const override { return m_blendFunc; }
    void setBlendFunc(ccBlendFunc blendFunc) override { m_blendFunc = blendFunc; }
    CCTextureAtlas *getTextureAtlasWithTexture(CCTexture2D *texture);  // the outermost armature's
    CCTextureAtlas *getTextureAtlas() const { return m_textureAtlas; } // being filled; null between frames

private:
    CCBone *createBone(CCBoneData &boneData);
    void dropBones();
    void showFirstPose(CCBone &bone) const;
    void orderBones();
    CCRect boneBox() const;
    void beginDraw();
    void drawBone(CCBone &bone, CCArmature &top);
    void drawSkin(CCSkin &skin, const ccBlendFunc &boneBlendFunc);
    void drawNode(const StrongRef<CCNode> &node);
    void drawAtlas();

    std::string m_name;
    StrongRef<CCArmatureData> m_armatureData;
    CCBone *m_parentBone = nullptr;
    CCDictionary m_boneDic;              // keeps the bones, as they were made
    std::vector<CCBone *> m_topBoneList; // where their tree begins
    std::vector<CCBone *> m_updateOrder; // all that hang on it, parents first
    bool m_updateOrderDirty = true;
    bool m_armatureTransformDirty = true;
    CCPoint m_offsetPoint; // from the lower left corner of the bones' box to their origin
    CCPoint m_offsetOriginPoint;
    CCArmatureAnimation m_animation;

    // Drawing
    ccBlendFunc m_blendFunc = kBlendPremultiplied;
    ccBlendFunc m_currentBlendFunc = kBlendPremultiplied;
    CCTextureAtlas *m_textureAtlas = nullptr;
    std::unordered_map<unsigned, StrongRef<CCTextureAtlas>> m_textureAtlasDic; // by texture name
};

} // namespace orvel2d::extension
