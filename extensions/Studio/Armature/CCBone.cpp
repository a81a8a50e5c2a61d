/*
 * Turns the pose that a bone's tween has written into a place within the armature and hands it on
 * to what the bone shows. update() takes the dirty flag, rebuilds the transform if this bone or
 * the one above has moved, then updates the display. A bone reads m_hasMoved, m_worldInfo and
 * m_worldTransform of the one above, so that one has to be updated first. Parent and child bones
 * hold plain pointers to each other, which have to change together.
 */
#include "extensions/Studio/Armature/CCBone.h"

#include "extensions/Studio/Armature/CCArmature.h"
#include "extensions/Studio/Armature/colliders/CCTransformHelp.h"
#include "extensions/Studio/Armature/displays/CCDisplayFactory.h"

#include <algorithm>

namespace orvel2d::extension {

CCBone::CCBone()
    : m_boneData(StrongRef<CCBoneData>::adopt(new CCBoneData())), m_tween(*this), m_displayManager(*this) {}

// Neither side owns the other, so both links are cut by hand; one left behind would point to a
// bone that is gone.
CCBone::~CCBone() {
    for (CCBone *child : m_childBones)
        child->m_parentBone = nullptr;
    if (m_parentBone)
        std::erase(m_parentBone->m_childBones, this);
}

CCBone *CCBone::create(const char *name) {
    return createWith<CCBone, bool (CCBone::*)(const char *)>(&CCBone::init, name);
}

bool CCBone::init(const char *name) {
    if (name)
        m_name = name;
    return CCNodeRGBA::init();
}

// The data must not be null. The name given to create() gives way to the one in the data.
void CCBone::setBoneData(CCBoneData *data) {
    m_boneData = data;
    m_name = data->name;
    m_zOrder = data->zOrder;
    m_displayManager.initDisplayList(*data);
}

void CCBone::setArmature(CCArmature *armature) {
    m_armature = armature;
    m_armatureParentBone = armature ? armature->getParentBone() : nullptr;
    // Reads the armature's data, so these have to be set before the bones join. Without an
    // armature the flag keeps its last value.
    if (armature)
        m_hasRestPose = armature->getArmatureData()->hasRestPoses();
    // Particles have the armature as their parent, and the bone may outlive it.
    for (int i = 0; const CCDecorativeDisplay *display = m_displayManager.getDecorativeDisplayByIndex(i); ++i)
        if (display->getDisplayType() == kDisplayParticle)
            display->getDisplay()->setParent(armature);
}

void CCBone::setChildArmature(CCArmature *armature) {
    if (armature == m_childArmature)
        return;
    // Told while m_childArmature still holds it: after the assignment it may be gone.
    if (m_childArmature && !armature)
        m_childArmature->setParentBone(nullptr);
    m_childArmature = armature;
}

const std::vector<ColliderBody> *CCBone::getColliderBodyList() const {
    const CCDecorativeDisplay *display = m_displayManager.getCurrentDecorativeDisplay();
    const CCColliderDetector *detector = display ? display->getColliderDetector() : nullptr;
    return detector ? &detector->getColliderBodyList() : nullptr;
}

// The tree

void CCBone::setParentBone(CCBone *parent) {
    // With A above B above C, B.setParentBone(C) walks C, then B, and finds itself: B leaves A and
    // has no parent afterwards. A ring would keep this walk, and others like it, from ending.
    for (const CCBone *above = parent; above; above = above->m_parentBone)
        if (above == this) // it can't hang on what hangs on it
            parent = nullptr;
    if (parent == m_parentBone)
        return;
    if (m_parentBone)
        std::erase(m_parentBone->m_childBones, this);
    m_parentBone = parent;
    if (parent)
        parent->m_childBones.push_back(this);
    m_boneTransformDirty = true;
    if (m_armature)
        m_armature->treeChanged();
}

void CCBone::removeChildBone(CCBone *child, bool recursion) {
    if (child->m_parentBone != this)
        return;
    // Each call takes the first child off the list, so the loop ends; the deepest bones go first.
    while (recursion && !child->m_childBones.empty())
        child->removeChildBone(child->m_childBones.front(), true);
    child->m_displayManager.setCurrentDecorativeDisplay(nullptr);
    child->setParentBone(nullptr);
}

void CCBone::removeFromParent(bool recursion) {
    if (m_parentBone)
        m_parentBone->removeChildBone(this, recursion);
}

// Movement

void CCBone::update(float dt) {
    const CCBone *above = getBoneAbove();
    // The flag is used up here, while m_hasMoved stays until the next update, for the bones below
    // to read.
    m_hasMoved = std::exchange(m_boneTransformDirty, false) || (above && above->m_hasMoved);
    if (m_hasMoved)
        updateWorldTransform();
    // Called in each update, moved or not, since the display gets its time here too. The bone
    // needs an armature by now.
    CCDisplayFactory::updateDisplay(*this, dt, m_hasMoved || m_armature->getArmatureTransformDirty());
}

// The order counts: tween and node first, then the rest pose, the node's scale, the bone above,
// and the matrix from the result.
void CCBone::updateWorldTransform() {
    constexpr float kRadiansPerDegree = 0.017453292f;
    CCBaseData &world = m_worldInfo;
    world.x = m_tweenData.x + m_position.x;
    world.y = m_tweenData.y + m_position.y;
    world.skewX = m_tweenData.skewX + (m_skewX + m_rotationX) * kRadiansPerDegree;
    world.skewY = m_tweenData.skewY + (m_skewY - m_rotationY) * kRadiansPerDegree;
    world.scaleX = m_tweenData.scaleX;
    world.scaleY = m_tweenData.scaleY;
    if (m_hasRestPose) {
        CCTransformHelp::nodeConcat(world, *m_boneData);
        // Both scales count from 1, so one of the two is taken off the sum: 1.2 from the tween and
        // 1 at rest give 2.2, then 1.2.
        world.scaleX -= 1;
        world.scaleY -= 1;
    }
    world.scaleX *= m_scaleX;
    world.scaleY *= m_scaleY;
    if (const CCBone *above = getBoneAbove())
        applyParentTransform(*above);
    m_worldTransform = CCTransformHelp::nodeToMatrix(world);
}

void CCBone::applyParentTransform(const CCBone &parent) {
    const CCAffineTransform &transform = parent.m_worldTransform;
    const CCBaseData &above = parent.m_worldInfo;
    // Copied first, as the line for y needs the x from before. With a = d = 2, b = c = 0 and the
    // parent at (100, 50), a child at (10, 5) comes to (120, 60).
    const float x = m_worldInfo.x, y = m_worldInfo.y;
    m_worldInfo.x = x * transform.a + y * transform.c + above.x;
    m_worldInfo.y = x * transform.b + y * transform.d + above.y;
    m_worldInfo.skewX += above.skewX;
    m_worldInfo.skewY += above.skewY;
    m_worldInfo.scaleX *= above.scaleX;
    m_worldInfo.scaleY *= above.scaleY;
}

CCAffineTransform CCBone::getNodeToArmatureTransform() const {
    if (!m_armatureParentBone)
        return m_worldTransform;
    // The outer bone's pose is in m_worldTransform already; what is added is the place of the
    // inner armature as a node. m_armatureParentBone is set only along with an armature, so there
    // is one here.
    return CCAffineTransformConcat(m_worldTransform, m_armature->nodeToParentTransform());
}

CCAffineTransform CCBone::nodeToWorldTransform() {
    const CCAffineTransform transform = getNodeToArmatureTransform();
    return m_armature ? CCAffineTransformConcat(transform, m_armature->getTopArmature().nodeToWorldTransform())
                      : transform;
}

// A change to the bone as a node counts as movement, so the next update works it in.
void CCBone::markTransformDirty() {
    CCNodeRGBA::markTransformDirty();
    m_boneTransformDirty = true;
}

// Looks

void CCBone::setBlendFunc(ccBlendFunc blendFunc) {
    if (blendFunc == m_blendFunc)
        return;
    m_blendFunc = blendFunc;
    m_blendDirty = true;
}

void CCBone::setZOrder(int z) {
    if (z != m_zOrder)
        CCNodeRGBA::setZOrder(z);
}

void CCBone::updateZOrder() {
    // With a rest pose the tween's order is an offset: 2 on top of 5 gives 7.
    setZOrder(m_tweenData.zOrder + (m_hasRestPose ? m_boneData->zOrder : 0));
}

void CCBone::setOpacity(std::uint8_t opacity) {
    CCNodeRGBA::setOpacity(opacity);
    updateColor();
}

void CCBone::updateDisplayedOpacity(std::uint8_t parentOpacity) {
    // The bone's own opacity goes back to full when one comes from above, so a value from
    // setOpacity() lasts only until then. updateDisplayedColor() does the same with white.
    m_realOpacity = 255;
    CCNodeRGBA::updateDisplayedOpacity(parentOpacity);
    updateColor();
}

void CCBone::setColor(const ccColor3B &color) {
    CCNodeRGBA::setColor(color);
    updateColor();
}

void CCBone::updateDisplayedColor(const ccColor3B &parentColor) {
    m_realColor = ccWHITE;
    CCNodeRGBA::updateDisplayedColor(parentColor);
    updateColor();
}

void CCBone::updateColor() {
    const CCDecorativeDisplay *display = m_displayManager.getCurrentDecorativeDisplay();
    CCRGBAProtocol *node = display ? display->getColored() : nullptr;
    if (!node)
        return;
    // Some easings swing beyond the ends of a tint.
    const auto tinted = [](std::uint8_t part, int tint) {
        // A part of 200 with a tint of 128 gives 100; a tint of 300 counts as 255 and leaves 200.
        // Without the clamp the result could overflow the byte.
        return static_cast<std::uint8_t>(part * std::clamp(tint, 0, 255) / 255);
    };
    node->setColor({tinted(m_displayedColor.r, m_tweenData.r), tinted(m_displayedColor.g, m_tweenData.g),
                    tinted(m_displayedColor.b, m_tweenData.b)});
    node->setOpacity(tinted(m_displayedOpacity, m_tweenData.a));
}

} // namespace orvel2d::extension
