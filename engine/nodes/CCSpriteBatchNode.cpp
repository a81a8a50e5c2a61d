/*
 * Keeps the quads of a tree of sprites in one texture atlas and draws them together. Sprites enter
 * through addChild, which checks their texture and has appendChild put them at the end of the
 * atlas; they leave through removeSpriteFromAtlas. m_descendants and the quads run in step: the
 * sprite at index i owns quad i and stores i as its atlas index, so the three must change
 * together. Adding only marks the order as stale; visit sorts before it draws, swapping quads into
 * drawing order.
 */
#include "engine/nodes/CCSpriteBatchNode.h"

#include "engine/base/CCArray.h"
#include "engine/base/CCLog.h"
#include "engine/director/CCGrid.h"
#include "engine/matrix/matrixStack.h"
#include "engine/nodes/CCSprite.h"
#include "engine/nodes/ChildWalk.h"
#include "engine/rendering/CCShaderCache.h"
#include "engine/rendering/CCTextureAtlas.h"
#include "engine/rendering/CCTextureCache.h"

#include <utility>

namespace orvel2d {

static constexpr unsigned kDefaultCapacity = 29;

CCSpriteBatchNode::CCSpriteBatchNode() = default;

CCSpriteBatchNode::~CCSpriteBatchNode() {
    freeSprites();
}

CCSpriteBatchNode *CCSpriteBatchNode::createWithTexture(CCTexture2D *texture, unsigned capacity) {
    return createWith<CCSpriteBatchNode>(&CCSpriteBatchNode::initWithTexture, texture, capacity);
}

CCSpriteBatchNode *CCSpriteBatchNode::create(const char *fileName, unsigned capacity) {
    CCTexture2D *texture = CCTextureCache::sharedTextureCache()->addImage(fileName);
    return texture ? createWithTexture(texture, capacity) : nullptr;
}

bool CCSpriteBatchNode::init() {
    const auto texture = StrongRef<CCTexture2D>::adopt(new CCTexture2D());
    return initWithTexture(texture, 0);
}

bool CCSpriteBatchNode::initWithTexture(CCTexture2D *texture, unsigned capacity) {
    // A capacity of 0 leaves the choice to this class; the atlas and both arrays then start with
    // room for 29.
    if (capacity == 0)
        capacity = kDefaultCapacity;
    m_textureAtlas = CCTextureAtlas::createWithTexture(texture, capacity);
    if (!m_textureAtlas)
        return false;
    m_blendFunc = texture->hasPremultipliedAlpha() ? kBlendPremultiplied : kBlendNonPremultiplied;
    m_children = CCArray::createWithCapacity(capacity);
    m_descendants = CCArray::createWithCapacity(capacity);
    setShaderProgram(CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTextureColor));
    return true;
}

CCTexture2D *CCSpriteBatchNode::getTexture() const {
    return m_textureAtlas->getTexture();
}

void CCSpriteBatchNode::setTexture(CCTexture2D *texture) {
    m_textureAtlas->setTexture(texture);
    if (texture && !texture->hasPremultipliedAlpha())
        m_blendFunc = kBlendNonPremultiplied;
}

// Children

bool CCSpriteBatchNode::accepts(CCNode *child) const {
    const auto *sprite = dynamic_cast<const CCSprite *>(child);
    const bool accepted = sprite && sprite->getTexture() && sprite->getTexture()->getName() == getTexture()->getName();
    if (!accepted)
        CCLogError("A batch node takes only sprites of its own texture; the child is left out");
    return accepted;
}

void CCSpriteBatchNode::addChild(CCNode *child, int z, int tag) {
    if (!accepts(child))
        return;
    // Holds the child through the call below, after which it may have left this node again; only
    // one that is still here gets a quad.
    const StrongRef<CCNode> kept = child;
    CCNode::addChild(child, z, tag);
    if (child->getParent() == this) // still
        appendChild(static_cast<CCSprite *>(child));
}

void CCSpriteBatchNode::removeChild(CCNode *child, bool cleanup) {
    if (!child || (child->getParent() && child->getParent() != this))
        return; // a sprite's own child is the sprite's to remove
    // The quad goes first, while the sprite still knows its batch node and index.
    removeSpriteFromAtlas(dynamic_cast<CCSprite *>(child));
    CCNode::removeChild(child, cleanup);
}

void CCSpriteBatchNode::removeAllChildrenWithCleanup(bool cleanup) {
    freeSprites();
    CCNode::removeAllChildrenWithCleanup(cleanup);
}

void CCSpriteBatchNode::freeSprites() {
    if (!m_textureAtlas)
        return;
    // Sprites may outlive the batch, so their pointer to it is cleared before the list lets go of
    // them.
    for (CCSprite *sprite : m_descendants->as<CCSprite>())
        sprite->setBatchNode(nullptr);
    m_descendants->removeAllObjects();
    m_textureAtlas->removeAllQuads();
}

// The atlas

// By a third at a time.
bool CCSpriteBatchNode::makeRoomForQuad() {
    const unsigned capacity = m_textureAtlas->getCapacity();
    // The 1 added before multiplying makes growth work from small sizes too: 29 becomes 30 * 4 / 3
    // = 40, 1 becomes 2 and 0 becomes 1.
    return m_textureAtlas->getTotalQuads() < capacity || m_textureAtlas->resizeCapacity((capacity + 1) * 4 / 3);
}

// Adds the sprite and then, in turn, its children at the end of the atlas. A parent thus lies
// before its children whatever their z, until sortAllChildren puts that right. Without room the
// sprite and those below it stay out.
void CCSpriteBatchNode::appendChild(CCSprite *sprite) {
    m_reorderChildDirty = true;
    if (!makeRoomForQuad())
        return;
    sprite->setBatchNode(this);
    sprite->setDirty(true);
    sprite->setAtlasIndex(m_descendants->count());
    m_descendants->addObject(sprite);
    m_textureAtlas->insertQuad(&sprite->getQuad(), sprite->getAtlasIndex());
    for (CCNode *child : ChildWalk(sprite))
        if (accepts(child))
            appendChild(static_cast<CCSprite *>(child));
}

void CCSpriteBatchNode::insertQuadFromSprite(CCSprite *sprite, unsigned index) {
    if (!makeRoomForQuad())
        return;
    sprite->setBatchNode(this);
    sprite->setAtlasIndex(index);
    m_textureAtlas->insertQuad(&sprite->getQuad(), index);
    sprite->setDirty(true);
    sprite->updateTransform();
}

void CCSpriteBatchNode::removeSpriteFromAtlas(CCSprite *sprite) {
    if (!sprite || sprite->getBatchNode() != this)
        return;
    // Leaving m_descendants could release the last reference while the sprite is still needed for
    // the walk over its children.
    const StrongRef<CCSprite> kept = sprite;
    const unsigned index = sprite->getAtlasIndex();
    m_textureAtlas->removeQuadAtIndex(index);
    sprite->setBatchNode(nullptr);
    // The tiles of a map have quads but are no descendants.
    if (index < m_descendants->count() && m_descendants->objectAtIndex(index) == sprite) {
        m_descendants->removeObjectAtIndex(index);
        // Those behind the gap move up by one: with index 2 of 5 removed, the sprites at 3 and 4
        // become 2 and 3. The recursion below relies on these new indices.
        for (unsigned i = index; i < m_descendants->count(); ++i)
            descendantAt(i)->setAtlasIndex(i);
    }
    for (CCNode *child : ChildWalk(sprite))
        removeSpriteFromAtlas(dynamic_cast<CCSprite *>(child));
}

CCSprite *CCSpriteBatchNode::descendantAt(unsigned index) const {
    return static_cast<CCSprite *>(m_descendants->objectAtIndex(index));
}

// Drawing order

void CCSpriteBatchNode::sortAllChildren() {
    if (!m_reorderChildDirty)
        return;
    sortInDrawingOrder(*m_children);
    unsigned index = 0;
    for (CCSprite *child : m_children->as<CCSprite>()) {
        child->sortAllChildren();
        updateAtlasIndex(child, index);
    }
    m_reorderChildDirty = false;
}

// Gives a sprite and those below it the next places in the atlas, in the order in which they are drawn.
void CCSpriteBatchNode::updateAtlasIndex(CCSprite *sprite, unsigned &index) {
    if (!sprite || sprite->getBatchNode() != this)
        return;
    // The sprite goes just before its first child with a z of 0 or more. With children of z -1, 0
    // and 2 and index at 5, the first child gets 5, the sprite 6 and the others 7 and 8. This
    // needs the children sorted already, which sortAllChildren sees to.
    bool placed = false;
    if (const CCArray *children = sprite->getChildren()) {
        for (CCNode *child : children->as<CCNode>()) {
            if (!placed && child->getZOrder() >= 0) {
                placeInAtlas(sprite, index++);
                placed = true;
            }
            updateAtlasIndex(dynamic_cast<CCSprite *>(child), index);
        }
    }
    if (!placed)
        placeInAtlas(sprite, index++);
}

void CCSpriteBatchNode::placeInAtlas(CCSprite *sprite, unsigned index) {
    const unsigned old = sprite->getAtlasIndex();
    sprite->setOrderOfArrival(0);
    if (old == index)
        return;
    // Places below index are settled, so the sprite found here is still waiting for its own; it
    // takes the old place until its turn comes.
    descendantAt(index)->setAtlasIndex(old);
    sprite->setAtlasIndex(index);
    std::swap(m_descendants->slots()[old], m_descendants->slots()[index]);
    ccV3F_C4B_T2F_Quad *quads = m_textureAtlas->getQuads();
    std::swap(quads[old], quads[index]);
}

// Drawing

void CCSpriteBatchNode::visit() {
    if (!m_visible)
        return;
    kmGLPushMatrix();
    if (hasActiveGrid()) {
        m_grid->beforeDraw();
        transformAncestors();
    }
    // Sorting moves quads about in the atlas, so it has to be done before draw sends them off.
    sortAllChildren();
    transform();
    draw();
    if (hasActiveGrid())
        m_grid->afterDraw(this);
    kmGLPopMatrix();
    setOrderOfArrival(0);
}

void CCSpriteBatchNode::draw() {
    if (m_textureAtlas->getTotalQuads() == 0)
        return;
    setUpDraw();
    updateTransform();
    ccGLBlendFunc(m_blendFunc.src, m_blendFunc.dst);
    m_textureAtlas->drawQuads();
}

} // namespace orvel2d
