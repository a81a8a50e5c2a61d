/*
 * Builds a figure of bones from loaded data, moves it frame by frame and draws it in batches.
 * init() makes the bones, puts them in their first pose and takes size and anchor point from the
 * result. update() moves the animation on and then updates the bones from a list with parents
 * first, which is made anew once the tree has changed. In draw() the outermost armature collects
 * pictures as long as atlas and blend function stay the same, and sends them off when either
 * changes or another kind of node comes between.
 */
#include "extensions/Studio/Armature/CCArmature.h"

#include "engine/base/CCArray.h"
#include "engine/base/CCLog.h"
#include "engine/director/CCGrid.h"
#include "engine/matrix/matrixStack.h"
#include "engine/rendering/CCDrawingPrimitives.h"
#include "engine/rendering/CCShaderCache.h"
#include "engine/rendering/CCTextureAtlas.h"
#include "extensions/Studio/Armature/displays/CCSkin.h"
#include "extensions/Studio/Armature/reader/CCArmatureDataManager.h"

#include <algorithm>
#include <iterator>
#include <limits>
#include <ranges>
#include <typeinfo>

namespace orvel2d::extension {

CCArmature::CCArmature() : m_animation(*this) {}

// The bones go first, while what they show can still ask for its parent.
CCArmature::~CCArmature() {
    dropBones();
}

// Making

CCArmature *CCArmature::create(const char *name) {
    return create(name, nullptr);
}

CCArmature *CCArmature::create(const char *name, CCBone *parentBone) {
    // The type of the method is spelled out because init() is overloaded, and its bare address
    // would be ambiguous.
    return createWith<CCArmature, bool (CCArmature::*)(const char *, CCBone *)>(&CCArmature::init, name, parentBone);
}

bool CCArmature::init(const char *name, CCBone *parentBone) {
    if (!CCNodeRGBA::init())
        return false;
    CCArmatureDataManager *manager = CCArmatureDataManager::sharedArmatureDataManager();
    // init() may be called on an armature already in use, so the old movement and bones go before
    // anything new is read.
    m_animation.stop();
    dropBones();
    m_parentBone = parentBone;
    setShaderProgram(CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTextureColor));
    setCascadeOpacityEnabled(true);
    setCascadeColorEnabled(true);
    if (!name || !*name) {
        m_name = "new_armature";
        m_armatureData = CCArmatureData::create();
        CCAnimationData *animationData = CCAnimationData::create();
        m_armatureData->name = animationData->name = m_name;
        manager->addArmatureData(m_name, m_armatureData, "");
        manager->addAnimationData(m_name, animationData, "");
        m_animation.setAnimationData(animationData);
        return true;
    }

    m_name = name;
    m_armatureData = manager->getArmatureData(m_name);
    m_animation.setAnimationData(manager->getAnimationData(m_name));
    // An armature without movements is refused as well: showFirstPose() takes the front of
    // movementNames, which must not be empty.
    if (!m_armatureData || !m_animation.getAnimationData() || m_animation.getAnimationData()->movementNames.empty()) {
        CCLogError("There is no armature %s", name);
        return false;
    }
    // A bone may be there already, made as the parent of an earlier one; createBone() then just
    // returns it.
    for (CCDictElement *element : m_armatureData->boneDataDic)
        showFirstPose(*createBone(*static_cast<CCBoneData *>(element->getObject())));
    // Puts the bones in their places without any time passing. The box is only measured after
    // that, since it depends on where they stand.
    update(0);
    updateOffsetPoint();
    return true;
}

// With all the bones above it that aren't there yet. Where those lead nowhere, or back to itself, it is a root.
CCBone *CCArmature::createBone(CCBoneData &boneData) {
    CCBone *bone = getBone(boneData.name);
    std::vector<CCBoneData *> missing;
    // Climbs from the bone towards the root until it meets a bone that exists or a parent without
    // data. The limit on the size ends the climb when the parents form a circle. For a hand on an
    // arm on a body the list is hand, arm, body, and it is worked off backwards, so that each
    // parent is there before its child.
    for (CCBoneData *data = &boneData;
         data && !getBone(data->name) && missing.size() < m_armatureData->boneDataDic.count();
         data = m_armatureData->getBoneData(data->parentName))
        missing.push_back(data);
    for (CCBoneData *data : missing | std::views::reverse) {
        // A circle can put a bone in the list more than once. One that names itself as parent,
        // among three bones, is listed three times, made once as a root and then skipped twice.
        if (getBone(data->name))
            continue;
        if (!data->parentName.empty() && !getBone(data->parentName))
            CCLogError("In the armature %s the bone %s hangs on nothing", m_name.c_str(), data->name.c_str());
        bone = CCBone::create(data->name.c_str());
        addBone(bone, data->parentName);
        bone->setBoneData(data);
    }
    return bone;
}

// As the first movement begins.
void CCArmature::showFirstPose(CCBone &bone) const {
    const CCAnimationData &animation = *m_animation.getAnimationData();
    const CCMovementData *movement = animation.getMovement(animation.movementNames.front());
    const CCMovementBoneData *track = movement ? movement->getMovementBoneData(bone.getName()) : nullptr;
    if (!track || track->frameList.empty())
        return;
    bone.getTweenData()->copy(track->getFrameData(0));
    bone.changeDisplayWithIndex(track->getFrameData(0).displayIndex, false);
}

float CCArmature::GetArmatureTotalTime() const {
    const float scale = m_animation.getMovementScale();
    // Counts 60 frames to the second: 90 frames at a scale of 0.5 last 3 seconds. A scale of 0
    // would divide by zero, so it yields 0.
    return scale == 0 ? 0 : m_animation.getFrameCount() / (scale * 60);
}

// Bones

CCBone *CCArmature::getBone(const std::string &name) const {
    return static_cast<CCBone *>(m_boneDic.objectForKey(name));
}

void CCArmature::addBone(CCBone *bone, const std::string &parentName) {
    // Names are unique here: another bone of the same name makes way, while the same bone may be
    // added again.
    CCBone *namesake = getBone(bone->getName());
    if (namesake && namesake != bone)
        removeBone(namesake, false);
    changeBoneParent(bone, parentName.c_str());
    bone->setArmature(this);
    m_boneDic.setObject(bone, bone->getName());
    addChild(bone);
}

void CCArmature::removeBone(CCBone *bone, bool recursion) {
    // It may be the one that is moving just now.
    bone->retain();
    // Puts off the release until the pool is drained, so the bone outlives this call and the
    // update that may have led to it.
    bone->autorelease();
    bone->removeFromParent(recursion);
    bone->setArmature(nullptr);
    m_animation.forgetBone(*bone);
    std::erase(m_topBoneList, bone);
    // The name may by now belong to another bone, whose entry has to stay.
    if (getBone(bone->getName()) == bone)
        m_boneDic.removeObjectForKey(bone->getName());
    removeChild(bone, true);
    treeChanged();
}

// One that somebody keeps is on its own from now on.
void CCArmature::dropBones() {
    // Both lists hold plain pointers, so they are emptied before the dictionary and the children
    // let go of the bones.
    m_topBoneList.clear();
    m_updateOrder.clear();
    for (CCDictElement *element : m_boneDic)
        static_cast<CCBone *>(element->getObject())->setArmature(nullptr);
    m_boneDic.removeAllObjects();
    removeAllChildrenWithCleanup(true);
}

void CCArmature::changeBoneParent(CCBone *bone, const char *parentName) {
    // A parent that is found takes the bone off the list of roots. A name that isn't found puts it
    // there, once. A null name leaves the list alone, so a bone that had a parent doesn't become a
    // root.
    bone->setParentBone(parentName ? getBone(parentName) : nullptr);
    if (bone->getParentBone())
        std::erase(m_topBoneList, bone);
    else if (parentName && std::ranges::find(m_topBoneList, bone) == m_topBoneList.end())
        m_topBoneList.push_back(bone);
    treeChanged();
}

void CCArmature::orderBones() {
    m_updateOrder.clear();
    std::ranges::copy_if(m_topBoneList, std::back_inserter(m_updateOrder),
                         [](const CCBone *bone) { return !bone->getParentBone(); });
    // The list is its own queue: children are appended while the index walks on, so it can't be a
    // loop over iterators. A root A with children B and C, and D below B, gives A, B, C, D.
    for (std::size_t i = 0; i < m_updateOrder.size(); ++i) {
        const std::vector<CCBone *> &children = m_updateOrder[i]->getChildBones();
        m_updateOrder.insert(m_updateOrder.end(), children.begin(), children.end());
    }
    m_updateOrderDirty = false;
}

void CCArmature::setParentBone(CCBone *bone) {
    m_parentBone = bone;
    for (CCDictElement *element : m_boneDic)
        static_cast<CCBone *>(element->getObject())->setArmature(this);
}

CCArmature &CCArmature::getTopArmature() {
    CCArmature *top = this;
    // Ends at an armature that no bone shows, or whose bone belongs to no armature.
    while (top->m_parentBone && top->m_parentBone->getArmature())
        top = top->m_parentBone->getArmature();
    return *top;
}

// Movement

void CCArmature::onEnter() {
    CCNodeRGBA::onEnter();
    scheduleUpdate();
}

void CCArmature::onExit() {
    CCNodeRGBA::onExit();
    unscheduleUpdate();
}

void CCArmature::update(float dt) {
    const StrongRef<CCArmature> kept = this; // those who listen may drop it
    m_animation.update(dt);
    // Only after the animation, since those who listen to it may just have changed the tree.
    if (m_updateOrderDirty)
        orderBones();
    // By index, because dropBones() may clear the list while the loop runs, and an index then
    // simply ends it. A bone removed in the meantime is still listed, but no longer names this
    // armature and is passed over.
    for (std::size_t i = 0; i < m_updateOrder.size(); ++i)
        if (m_updateOrder[i]->getArmature() == this)
            m_updateOrder[i]->update(dt);
    // Cleared last, so that the bones can still see during their update that the armature has
    // moved.
    m_armatureTransformDirty = false;
}

CCAffineTransform CCArmature::nodeToParentTransform() {
    if (m_transformDirty) {
        // The shift applies before the node's own transform and brings the corner of the bones'
        // box to the node's lower left corner. With a box that begins at (-30, -10), the bones'
        // origin lands at (30, 10).
        m_transform = CCAffineTransformTranslate(CCNodeRGBA::nodeToParentTransform(), m_offsetPoint.x, m_offsetPoint.y);
        m_armatureTransformDirty = true;
    }
    return m_transform;
}

CCRect CCArmature::boundingBox() {
    return CCRectApplyAffineTransform(boneBox(), nodeToParentTransform());
}

void CCArmature::updateOffsetPoint() {
    const CCRect box = boneBox();
    setContentSize(box.size);
    m_offsetPoint = CCPoint(-box.origin.x, -box.origin.y);
    m_offsetOriginPoint = CCPointZero;
    // An empty box leaves the anchor point as it was and avoids a division by zero. A box of 100
    // by 40 from (-30, -10) gives the anchor (0.3, 0.25) and the centre (20, 10).
    if (box.size.width != 0 && box.size.height != 0) {
        m_offsetOriginPoint = CCPoint(box.getMinX() + box.size.width / 2, box.getMinY() + box.size.height / 2);
        setAnchorPoint(CCPoint(m_offsetPoint.x / box.size.width, m_offsetPoint.y / box.size.height));
    }
    // The offset is part of the transform, which has to be worked out again even where size and
    // anchor stay the same.
    markTransformDirty();
}

// Around all that the bones show, in their own coordinates.
CCRect CCArmature::boneBox() const {
    constexpr float kFar = std::numeric_limits<float>::max();
    // Starts inside out, so that the first box sets all four edges. If least is still greater than
    // most at the end, no bone showed anything.
    CCPoint least(kFar, kFar), most(-kFar, -kFar);
    for (CCDictElement *element : m_boneDic) {
        const CCRect box = static_cast<CCBone *>(element->getObject())->getDisplayManager()->getBoundingBox();
        // A display without area would otherwise pull the box towards wherever it lies.
        if (box.size.width == 0 || box.size.height == 0)
            continue;
        least = CCPoint(std::min(least.x, box.getMinX()), std::min(least.y, box.getMinY()));
        most = CCPoint(std::max(most.x, box.getMaxX()), std::max(most.y, box.getMaxY()));
    }
    return least.x > most.x ? CCRectZero : CCRect(least.x, least.y, most.x - least.x, most.y - least.y);
}

// Drawing

void CCArmature::visit() {
    if (!m_visible)
        return;
    kmGLPushMatrix();
    if (hasActiveGrid())
        m_grid->beforeDraw();
    transform();
    sortAllChildren();
    // The children aren't visited one by one from here: draw() goes through them itself, so that
    // their pictures can share a call.
    draw();
    m_orderOfArrival = 0;
    if (hasActiveGrid())
        m_grid->afterDraw(this);
    kmGLPopMatrix();
}

// The outermost armature keeps what is on its way to the screen, also for those that its bones show.
void CCArmature::draw() {
    CCArmature &top = getTopArmature();
    // An inner armature neither begins nor flushes. Its pictures join those the outermost one is
    // collecting, so a batch can run across both.
    if (&top == this)
        beginDraw();
    for (unsigned i = 0; i < getChildrenCount(); ++i) {
        CCNode *child = childAt(i);
        // Compares the exact type: an object of a class derived from CCBone is visited like any
        // other node.
        if (typeid(*child) == typeid(CCBone))
            drawBone(static_cast<CCBone &>(*child), top);
        else
            top.drawNode(child);
    }
    if (&top == this)
        drawAtlas();
}

void CCArmature::beginDraw() {
    // Also runs after each foreign node, which may have left another shader or blend function
    // behind.
    setUpDraw();
    m_currentBlendFunc = m_blendFunc;
    ccGLBlendFunc(m_blendFunc.src, m_blendFunc.dst);
}

void CCArmature::drawBone(CCBone &bone, CCArmature &top) {
    CCNode *node = bone.getDisplayRenderNode();
    if (!node || !bone.isVisible())
        return;
    // Skins are collected, other nodes are visited by the outermost armature. An inner armature is
    // drawn with draw() and not visit(), which skips visit()'s own check, so its visibility is
    // tested here.
    if (bone.getDisplayRenderNodeType() == kDisplaySprite)
        top.drawSkin(static_cast<CCSkin &>(*node), bone.getBlendFunc());
    else if (bone.getDisplayRenderNodeType() != kDisplayArmature)
        top.drawNode(node);
    else if (node->isVisible())
        node->draw();
}

void CCArmature::drawSkin(CCSkin &skin, const ccBlendFunc &boneBlendFunc) {
    CCTextureAtlas *atlas = skin.getTextureAtlas();
    if (!atlas)
        return;
    // A bone with the premultiplied function counts as having none of its own and takes that of
    // the outermost armature.
    const ccBlendFunc &blendFunc = boneBlendFunc == kBlendPremultiplied ? m_blendFunc : boneBlendFunc;
    if (atlas != m_textureAtlas || blendFunc != m_currentBlendFunc) {
        // What has been collected must go out before the blend function changes, or it would be
        // drawn with the new one.
        drawAtlas();
        m_textureAtlas = atlas;
        m_currentBlendFunc = blendFunc;
        ccGLBlendFunc(blendFunc.src, blendFunc.dst);
    }
    // A full atlas doubles, from 4 quads to 8 and then 16. If that fails, drawing empties it
    // instead, and it is set again because drawAtlas() clears the pointer.
    if (atlas->getTotalQuads() == atlas->getCapacity() && !atlas->resizeCapacity(atlas->getCapacity() * 2)) {
        drawAtlas();
        m_textureAtlas = atlas;
    }
    skin.updateTransform();
}

void CCArmature::drawNode(const StrongRef<CCNode> &node) {
    // The pictures collected so far lie below this node, so they are drawn first. The strong
    // reference keeps the node alive while it is visited.
    drawAtlas();
    node->visit();
    beginDraw();
}

void CCArmature::drawAtlas() {
    // Null means that nothing is waiting.
    if (!m_textureAtlas)
        return;
    m_textureAtlas->drawQuads();
    m_textureAtlas->removeAllQuads();
    m_textureAtlas = nullptr; // it may belong to an armature that goes before the next frame
}

CCTextureAtlas *CCArmature::getTextureAtlasWithTexture(CCTexture2D *texture) {
    // The outermost armature owns the atlases, so inner ones with the same texture fill the same
    // atlas. A new one begins small and grows in drawSkin().
    StrongRef<CCTextureAtlas> &atlas = getTopArmature().m_textureAtlasDic[texture->getName()];
    if (!atlas)
        atlas = CCTextureAtlas::createWithTexture(texture, 4);
    return atlas;
}

void CCArmature::drawContour() {
    for (CCDictElement *element : m_boneDic) {
        const auto *bodies = static_cast<CCBone *>(element->getObject())->getColliderBodyList();
        if (!bodies)
            continue;
        for (const ColliderBody &body : *bodies) {
            // The vertices are copied because the drawing call takes CCPoints; each body gives one
            // closed outline.
            std::vector<CCPoint> points;
            for (const CCContourVertex2 &vertex : body.getCalculatedVertexList())
                points.emplace_back(vertex.x, vertex.y);
            drawPolygon(points.data(), unsigned(points.size()), true);
        }
    }
}

} // namespace orvel2d::extension
