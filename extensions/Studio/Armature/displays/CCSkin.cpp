/*
 * Joins a sprite's transform with its bone's and writes the result as a quad into an atlas.
 * setBone picks the atlas, setSkinData fixes the skin's own share, updateArmatureTransform joins
 * it with the bone's, and updateTransform adds the quad.
 */
#include "extensions/Studio/Armature/displays/CCSkin.h"

#include "engine/rendering/CCTextureAtlas.h"
#include "extensions/Studio/Armature/CCArmature.h"

namespace orvel2d::extension {

CCSkin::CCSkin() = default;
CCSkin::~CCSkin() = default;

CCSkin *CCSkin::create() {
    return createObject<CCSkin>();
}

CCSkin *CCSkin::createWithSpriteFrameName(const char *frameName) {
    return createWith<CCSkin>(&CCSkin::initWithSpriteFrameName, frameName);
}

bool CCSkin::initWithSpriteFrameName(const char *frameName) {
    if (!CCSprite::initWithSpriteFrameName(frameName))
        return false;
    m_displayName = frameName;
    return true;
}

bool CCSkin::initWithFile(const char *fileName) {
    m_displayName = fileName;
    return CCSprite::initWithFile(fileName);
}

// Needs the texture first, as the atlas is chosen by it. Without a bone the old atlas stays held.
void CCSkin::setBone(CCBone *bone) {
    m_bone = bone;
    if (!bone || !bone->getArmature())
        return;
    m_atlas = bone->getArmature()->getTextureAtlasWithTexture(getTexture());
    setTextureAtlas(m_atlas);
}

void CCSkin::setSkinData(const CCBaseData &data) {
    constexpr float kDegreesPerRadian = 57.29578f;
    m_skinData = data;
    setScale(data.scaleX, data.scaleY);
    // A clockwise turn of 0.5 has the skews (0.5, -0.5); the minus below makes both rotations 28.6
    // degrees.
    setRotationX(data.skewX * kDegreesPerRadian);
    setRotationY(-data.skewY * kDegreesPerRadian);
    setPosition(data.x, data.y);
    // Taken before updateArmatureTransform overwrites m_transform with the joined one.
    m_skinTransform = nodeToParentTransform();
    updateArmatureTransform();
}

// From here on the node's own place only counts as a part of this one.
void CCSkin::updateArmatureTransform() {
    m_transform =
        m_bone ? CCAffineTransformConcat(m_skinTransform, m_bone->getNodeToArmatureTransform()) : m_skinTransform;
    // Marked clean, or else the next nodeToParentTransform would work it out anew from the node's
    // own place.
    m_transformDirty = false;
    m_inverseDirty = true;
}

void CCSkin::updateTransform() {
    // A hidden skin still adds a quad, shrunk to a point.
    placeQuad(m_visible ? m_transform : CCAffineTransformMake(0, 0, 0, 0, 0, 0), m_visible ? m_vertexZ : 0);
    if (m_textureAtlas)
        m_textureAtlas->updateQuad(&m_quad, m_textureAtlas->getTotalQuads());
}

CCAffineTransform CCSkin::nodeToWorldTransform() {
    CCArmature *armature = m_bone ? m_bone->getArmature() : nullptr;
    return armature ? CCAffineTransformConcat(m_transform, armature->getTopArmature().nodeToWorldTransform())
                    : m_transform;
}

} // namespace orvel2d::extension
