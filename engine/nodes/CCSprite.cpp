/*
 * Shows a piece of a texture as one quad, whose corner positions, texture coordinates and colours
 * are each refreshed when their source changes. The init methods lead to the initWithTexture with
 * three arguments, and a new frame, flip or rectangle goes through setTextureRect. Outside a batch
 * the quad stays in the node's own space and draw() passes it to the canvas. Inside a batch,
 * changes of place mark the sprite and its sprite children dirty, and updateTransform() later
 * writes the moved quads to the shared atlas, parents before children.
 */
#include "engine/nodes/CCSprite.h"

#include "engine/base/CCArray.h"
#include "engine/director/CCDirector.h"
#include "engine/nodes/CCAnimation.h"
#include "engine/nodes/CCAnimationCache.h"
#include "engine/nodes/CCSpriteBatchNode.h"
#include "engine/nodes/CCSpriteFrame.h"
#include "engine/nodes/CCSpriteFrameCache.h"
#include "engine/nodes/ChildWalk.h"
#include "engine/rendering/CCShaderCache.h"
#include "engine/rendering/CCTextureAtlas.h"
#include "engine/rendering/CCTextureCache.h"
#include "engine/rendering/Canvas.h"

#include <utility>

namespace orvel2d {

namespace {

// Gives an empty rectangle for null, so a sprite can be set up before it has a texture.
CCRect wholeOf(const CCTexture2D *texture) {
    const CCSize size = texture ? texture->getContentSize() : CCSizeZero;
    return CCRect(0, 0, size.width, size.height);
}

} // namespace

CCSprite::CCSprite() = default;
CCSprite::~CCSprite() = default;

CCSprite *CCSprite::create() {
    return createObject<CCSprite>();
}

CCSprite *CCSprite::create(const char *fileName) {
    // initWithFile is overloaded, so the pointer type has to be spelled out to pick the one that
    // takes just a file name.
    return createWith<CCSprite, bool (CCSprite::*)(const char *)>(&CCSprite::initWithFile, fileName);
}

CCSprite *CCSprite::createWithSpriteFrame(CCSpriteFrame *frame) {
    return createWith<CCSprite>(&CCSprite::initWithSpriteFrame, frame);
}

CCSprite *CCSprite::createWithSpriteFrameName(const char *frameName) {
    return createWith<CCSprite>(&CCSprite::initWithSpriteFrameName, frameName);
}

bool CCSprite::init() {
    return initWithTexture(nullptr, CCRectZero);
}

bool CCSprite::initWithTexture(CCTexture2D *texture) {
    return initWithTexture(texture, wholeOf(texture));
}

bool CCSprite::initWithTexture(CCTexture2D *texture, const CCRect &rect) {
    return initWithTexture(texture, rect, false);
}

bool CCSprite::initWithTexture(CCTexture2D *texture, const CCRect &rect, bool rotated) {
    if (!CCNodeRGBA::init())
        return false;
    // Cleared first: with a batch node still set, setTexture would return at once and
    // setTextureRect would not place the quad.
    m_batchNode = nullptr;
    m_opacityModifyRGB = true;
    m_flipX = m_flipY = false;
    m_blendFunc = kBlendPremultiplied;
    setAnchorPoint(CCPoint(0.5f, 0.5f));
    // setTextureRect adds this offset, so one left from an earlier frame would shift the new
    // picture.
    m_offsetPosition = m_unflippedOffsetPositionFromCenter = CCPointZero;
    m_quad = {};
    m_quad.tl.colors = m_quad.bl.colors = m_quad.tr.colors = m_quad.br.colors = ccc4(255, 255, 255, 255);
    setShaderProgram(CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTextureColor));
    // Comes before setTextureRect, which divides by the texture's size to get the coordinates. It
    // may also replace the blend function and the opacity mode set above.
    setTexture(texture);
    setTextureRect(rect, rotated, rect.size);
    setBatchNode(nullptr);
    return true;
}

bool CCSprite::initWithSpriteFrame(CCSpriteFrame *frame) {
    if (!frame || !initWithTexture(frame->getTexture(), frame->getRect()))
        return false;
    // The init above knew only the texture and the rectangle. This adds the frame's offset,
    // rotation and untrimmed size.
    setDisplayFrame(frame);
    return true;
}

bool CCSprite::initWithSpriteFrameName(const char *frameName) {
    return initWithSpriteFrame(CCSpriteFrameCache::sharedSpriteFrameCache()->spriteFrameByName(frameName));
}

bool CCSprite::initWithFile(const char *fileName) {
    CCTexture2D *texture = CCTextureCache::sharedTextureCache()->addImage(fileName);
    // A failed load has to stop here, since initWithTexture accepts null and would show a white
    // image instead.
    return texture && initWithTexture(texture, wholeOf(texture));
}

bool CCSprite::initWithFile(const char *fileName, const CCRect &rect) {
    CCTexture2D *texture = CCTextureCache::sharedTextureCache()->addImage(fileName);
    return texture && initWithTexture(texture, rect);
}

// What it shows

void CCSprite::setTexture(CCTexture2D *texture) {
    if (m_batchNode)
        return;
    // Without a texture the sprite uses a plain white image, so that draw() has something to bind
    // and the sprite's colour shows unchanged.
    if (!texture)
        texture = CCTextureCache::sharedTextureCache()->addPlainImage("cc_2x2_white_image", 0xFF);
    if (texture == m_texture)
        return;
    m_texture = texture;
    // Picks the blend function anew, so a caller's own setBlendFunc has to come after a change of
    // texture.
    updateBlendFunc();
}

void CCSprite::updateBlendFunc() {
    const bool premultiplied = m_texture && m_texture->hasPremultipliedAlpha();
    m_blendFunc = premultiplied ? kBlendPremultiplied : kBlendNonPremultiplied;
    // Premultiplied texels already contain their alpha. The vertex colour must then be scaled by
    // the opacity as well, or a faded sprite would come out too bright.
    setOpacityModifyRGB(premultiplied);
}

void CCSprite::setTextureRect(const CCRect &rect) {
    setTextureRect(rect, false, rect.size);
}

void CCSprite::setTextureRect(const CCRect &rect, bool rotated, const CCSize &untrimmedSize) {
    // Stored before setTextureCoords runs, as that reads the member and gets only the rectangle.
    m_rectRotated = rotated;
    setContentSize(untrimmedSize);
    setVertexRect(rect);
    setTextureCoords(rect);

    const CCPoint offset(m_flipX ? -m_unflippedOffsetPositionFromCenter.x : m_unflippedOffsetPositionFromCenter.x,
                         m_flipY ? -m_unflippedOffsetPositionFromCenter.y : m_unflippedOffsetPositionFromCenter.y);
    // Centres the trimmed rectangle in the full size and then shifts it. With a width of 100, a
    // rectangle 60 wide and an offset of 5, the quad starts at 5 + 20 = 25, leaving 15 on the
    // right; flipped, it starts at -5 + 20 = 15.
    m_offsetPosition = offset + CCPoint((m_contentSize.width - m_rect.size.width) / 2,
                                        (m_contentSize.height - m_rect.size.height) / 2);
    // The atlas needs corners in the batch's space, which updateTransform works out later. A
    // sprite that draws itself can have its corners placed now.
    if (m_batchNode)
        setDirty(true);
    else
        placeQuad(CCAffineTransformIdentity, 0);
}

void CCSprite::placeQuad(const CCAffineTransform &transform, float z) {
    const float left = m_offsetPosition.x, right = left + m_rect.size.width;
    const float bottom = m_offsetPosition.y, top = bottom + m_rect.size.height;
    const auto place = [&](ccV3F_C4B_T2F &corner, float x, float y) {
        corner.vertices = {transform.a * x + transform.c * y + transform.tx,
                           transform.b * x + transform.d * y + transform.ty, z};
    };
    place(m_quad.bl, left, bottom);
    place(m_quad.br, right, bottom);
    place(m_quad.tl, left, top);
    place(m_quad.tr, right, top);
}

void CCSprite::setTextureCoords(const CCRect &rect) {
    // A batched sprite takes its coordinates from the atlas's texture, since that is the one its
    // quad is drawn with.
    const CCTexture2D *texture = m_batchNode ? m_textureAtlas->getTexture() : m_texture.get();
    if (!texture)
        return;
    // A turned rectangle lies in the texture with its width along the texture's height.
    const float scale = CCDirector::sharedDirector()->getContentScaleFactor();
    const float across = m_rectRotated ? rect.size.height : rect.size.width;
    const float down = m_rectRotated ? rect.size.width : rect.size.height;
    // Points become pixels, then fractions of the texture. A turned 30 x 40 rectangle at (10, 20),
    // at scale 1 in a texture of 100 x 200, covers 40 across and 30 down: left 0.1, right 0.5, top
    // 0.1, bottom 0.25.
    float left = rect.origin.x * scale / texture->getPixelsWide();
    float right = (rect.origin.x + across) * scale / texture->getPixelsWide();
    float top = rect.origin.y * scale / texture->getPixelsHigh();
    float bottom = (rect.origin.y + down) * scale / texture->getPixelsHigh();
    // In a turned rectangle the sprite's horizontal axis runs down the texture, so flipping X
    // swaps top and bottom, and flipping Y swaps left and right.
    if (m_rectRotated ? m_flipY : m_flipX)
        std::swap(left, right);
    if (m_rectRotated ? m_flipX : m_flipY)
        std::swap(top, bottom);

    const ccTex2F upperLeft{left, top}, upperRight{right, top}, lowerLeft{left, bottom}, lowerRight{right, bottom};
    // A turned picture lies a quarter turn clockwise in the texture, so its upper left corner is
    // found at the upper right there, and the other corners move round in the same way.
    m_quad.tl.texCoords = m_rectRotated ? upperRight : upperLeft;
    m_quad.bl.texCoords = m_rectRotated ? upperLeft : lowerLeft;
    m_quad.tr.texCoords = m_rectRotated ? lowerRight : upperRight;
    m_quad.br.texCoords = m_rectRotated ? lowerLeft : lowerRight;
}

void CCSprite::setFlipX(bool flip) {
    if (flip == m_flipX)
        return;
    m_flipX = flip;
    // The rectangle and size stay the same; the call is there to redo the offset and the texture
    // coordinates, which both depend on the flips.
    setTextureRect(m_rect, m_rectRotated, m_contentSize);
}

void CCSprite::setFlipY(bool flip) {
    if (flip == m_flipY)
        return;
    m_flipY = flip;
    setTextureRect(m_rect, m_rectRotated, m_contentSize);
}

void CCSprite::setDisplayFrame(CCSpriteFrame *frame) {
    if (!frame)
        return;
    // Has to be set before setTextureRect, which computes the quad's position from it.
    m_unflippedOffsetPositionFromCenter = frame->getOffset();
    CCTexture2D *texture = frame->getTexture();
    if (texture != m_texture)
        setTexture(texture);
    m_rectRotated = frame->isRotated();
    setTextureRect(frame->getRect(), m_rectRotated, frame->getUntrimmedSize());
}

bool CCSprite::isFrameDisplayed(CCSpriteFrame *frame) {
    const CCTexture2D *texture = frame->getTexture();
    // Textures are compared by their GL name, so two objects with the same name match. Rotation
    // and untrimmed size are not compared.
    return texture && m_texture && texture->getName() == m_texture->getName() && frame->getRect().equals(m_rect) &&
           frame->getOffset().equals(m_unflippedOffsetPositionFromCenter);
}

CCSpriteFrame *CCSprite::displayFrame() {
    const float scale = CCDirector::sharedDirector()->getContentScaleFactor();
    // The sprite keeps points, while the frame is built from pixels: at a content scale of 2, a
    // width of 50 is passed as 100.
    const CCRect rect(m_rect.origin.x * scale, m_rect.origin.y * scale, m_rect.size.width * scale,
                      m_rect.size.height * scale);
    return CCSpriteFrame::createWithTexture(m_texture, rect, m_rectRotated, m_unflippedOffsetPositionFromCenter * scale,
                                            CCSize(m_contentSize.width * scale, m_contentSize.height * scale));
}

void CCSprite::setDisplayFrameWithAnimationName(const char *animationName, int frameIndex) {
    const CCAnimation *animation = CCAnimationCache::sharedAnimationCache()->animationByName(animationName);
    // The negative index is ruled out before the cast, which would turn it into a huge unsigned
    // number. An unknown animation or an index past the end leaves the current picture in place.
    if (!animation || frameIndex < 0 || static_cast<unsigned>(frameIndex) >= animation->getFrames()->count())
        return;
    setDisplayFrame(
        static_cast<CCAnimationFrame *>(animation->getFrames()->objectAtIndex(frameIndex))->getSpriteFrame());
}

// Colour

void CCSprite::updateColor() {
    ccColor4B color = ccc4(m_displayedColor.r, m_displayedColor.g, m_displayedColor.b, m_displayedOpacity);
    if (m_opacityModifyRGB) {
        // Scales the three colour channels and leaves alpha alone: a red of 200 at opacity 128
        // becomes 100, with alpha still 128.
        const float opacity = m_displayedOpacity / 255.0f;
        color.r = static_cast<std::uint8_t>(color.r * opacity);
        color.g = static_cast<std::uint8_t>(color.g * opacity);
        color.b = static_cast<std::uint8_t>(color.b * opacity);
    }
    m_quad.tl.colors = m_quad.bl.colors = m_quad.tr.colors = m_quad.br.colors = color;
    if (!m_batchNode)
        return;
    // A sprite that has its place in the atlas writes the new colour there at once, with the
    // corners as last computed. Without a place there is nothing to write to, so updateTransform
    // has to do it.
    if (m_atlasIndex != kNotPlaced)
        m_textureAtlas->updateQuad(&m_quad, m_atlasIndex);
    else
        setDirty(true);
}

void CCSprite::setOpacity(std::uint8_t opacity) {
    CCNodeRGBA::setOpacity(opacity);
    // Needed when opacity does not cascade, because the base then sets the displayed value without
    // calling updateDisplayedOpacity.
    updateColor();
}

void CCSprite::updateDisplayedOpacity(std::uint8_t parentOpacity) {
    CCNodeRGBA::updateDisplayedOpacity(parentOpacity);
    updateColor();
}

void CCSprite::setColor(const ccColor3B &color) {
    CCNodeRGBA::setColor(color);
    updateColor();
}

void CCSprite::updateDisplayedColor(const ccColor3B &parentColor) {
    CCNodeRGBA::updateDisplayedColor(parentColor);
    updateColor();
}

void CCSprite::setOpacityModifyRGB(bool modify) {
    if (modify == m_opacityModifyRGB)
        return;
    m_opacityModifyRGB = modify;
    updateColor();
}

// Children

void CCSprite::addChild(CCNode *child, int z, int tag) {
    if (m_batchNode) {
        // A child that the batch refuses is not added at all. The cast below relies on accepts()
        // letting through nothing but sprites.
        if (!m_batchNode->accepts(child))
            return;
        m_batchNode->appendChild(static_cast<CCSprite *>(child));
        if (!m_reorderChildDirty)
            setReorderChildDirtyRecursively();
    }
    CCNodeRGBA::addChild(child, z, tag);
}

void CCSprite::removeChild(CCNode *child, bool cleanup) {
    // Done before the base lets go of the child, which may destroy it. The parent check keeps a
    // sprite that belongs elsewhere from losing its quad.
    if (m_batchNode && child && child->getParent() == this)
        m_batchNode->removeSpriteFromAtlas(dynamic_cast<CCSprite *>(child));
    CCNodeRGBA::removeChild(child, cleanup);
}

void CCSprite::removeAllChildrenWithCleanup(bool cleanup) {
    // The quads are taken out while the child list still holds the sprites.
    if (m_batchNode)
        for (CCNode *child : ChildWalk(this))
            m_batchNode->removeSpriteFromAtlas(dynamic_cast<CCSprite *>(child));
    CCNodeRGBA::removeAllChildrenWithCleanup(cleanup);
}

void CCSprite::reorderChild(CCNode *child, int z) {
    if (m_batchNode && !m_reorderChildDirty) {
        setReorderChildDirtyRecursively();
        m_batchNode->reorderBatch(true);
    }
    CCNodeRGBA::reorderChild(child, z);
}

void CCSprite::setReorderChildDirtyRecursively() {
    if (m_reorderChildDirty)
        return;
    m_reorderChildDirty = true;
    // Climbs to the topmost sprite and stops below the batch node, which is no CCSprite. The cast
    // holds only inside a batch, where the parents in between are sprites.
    if (m_parent && m_parent != m_batchNode)
        static_cast<CCSprite *>(m_parent)->setReorderChildDirtyRecursively();
}

void CCSprite::sortAllChildren() {
    // An unmarked sprite ends the descent, so a change deep down is reached only because the marks
    // were carried up through its ancestors.
    if (!m_reorderChildDirty)
        return;
    CCNodeRGBA::sortAllChildren();
    if (m_batchNode)
        for (CCNode *child : ChildWalk(this))
            child->sortAllChildren();
}

// In a batch

void CCSprite::setBatchNode(CCSpriteBatchNode *batchNode) {
    m_batchNode = batchNode;
    if (batchNode) {
        m_transformToBatch = CCAffineTransformIdentity;
        // Joining a batch assigns no place in the atlas; that comes separately through
        // setAtlasIndex.
        m_textureAtlas = batchNode->getTextureAtlas();
        return;
    }
    m_atlasIndex = kNotPlaced;
    m_textureAtlas = nullptr;
    m_recursiveDirty = false;
    setDirty(false);
    // The corners may still be in the batch's space. draw() needs them in the node's own.
    placeQuad(CCAffineTransformIdentity, 0);
}

void CCSprite::markTransformDirty() {
    CCNodeRGBA::markTransformDirty();
    markDirtyInBatch();
}

void CCSprite::setVertexZ(float z) {
    CCNodeRGBA::setVertexZ(z);
    markDirtyInBatch();
}

void CCSprite::setVisible(bool visible) {
    CCNodeRGBA::setVisible(visible);
    markDirtyInBatch();
}

void CCSprite::markDirtyInBatch() {
    // If the flag is set, the sprites below were marked along with this one, so moving it again
    // before the next update costs no second walk.
    if (m_batchNode && !m_recursiveDirty)
        setDirtyRecursively(true);
}

void CCSprite::setDirtyRecursively(bool dirty) {
    m_recursiveDirty = dirty;
    setDirty(dirty);
    if (!m_children)
        return;
    // Each child's place in the batch builds on its parent's transform, so a moved or hidden
    // parent puts all the quads below it out of date.
    for (CCNode *child : m_children->as<CCNode>())
        if (auto *sprite = dynamic_cast<CCSprite *>(child))
            sprite->setDirtyRecursively(true);
}

void CCSprite::updateTransform() {
    if (isDirty()) {
        // Null for a sprite directly under the batch node. Otherwise the parent's hidden flag and
        // transform are read here, so the parent has to be updated first.
        const auto *above = m_parent == m_batchNode ? nullptr : static_cast<const CCSprite *>(m_parent);
        m_shouldBeHidden = !m_visible || (above && above->m_shouldBeHidden);
        if (m_shouldBeHidden) {
            // An all-zero transform puts the four corners on one point. The quad keeps its place
            // in the atlas but covers no pixels.
            placeQuad(CCAffineTransformMake(0, 0, 0, 0, 0, 0), 0);
        } else {
            m_transformToBatch = nodeToParentTransform();
            // Applies the sprite's own transform first, then the parent's: with plain shifts, (10,
            // 0) inside a parent at (100, 50) ends at (110, 50).
            if (above)
                m_transformToBatch = CCAffineTransformConcat(m_transformToBatch, above->m_transformToBatch);
            placeQuad(m_transformToBatch, m_vertexZ);
        }
        if (m_textureAtlas)
            m_textureAtlas->updateQuad(&m_quad, m_atlasIndex);
        m_recursiveDirty = false;
        setDirty(false);
    }
    CCNodeRGBA::updateTransform();
}

void CCSprite::draw() {
    if (m_rect.size.width == 0 || m_rect.size.height == 0)
        return; // buttons without a title, texts still to come
    setUpDraw();
    // What hides all that is below it needs no blending, which is dear without a graphics chip.
    const bool blendsByAlpha = m_blendFunc == kBlendPremultiplied || m_blendFunc == kBlendNonPremultiplied;
    const bool isOpaque = m_texture->isOpaque() && m_quad.tl.colors.a == 255; // all corners have the same colour
    // At full alpha both standard blend functions yield just the source colour, so overwriting
    // gives the same picture. The shader must only tint, since another might lower the alpha, and
    // a blend function of the caller's own is kept as it is.
    if (blendsByAlpha && isOpaque && m_shaderProgram->onlyTints())
        ccGLBlendFunc(GL_ONE, GL_ZERO);
    else
        ccGLBlendFunc(m_blendFunc.src, m_blendFunc.dst);
    ccGLBindTexture2D(m_texture->getName());
    Canvas::draw({&m_quad, 1});
}

} // namespace orvel2d
