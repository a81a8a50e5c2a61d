/*
 * Puts a plain sprite and a nine-slice sprite behind one set of calls, which branch on m_scale9. A
 * node must be made before a picture is loaded, sized or flipped, as none of these asks for null.
 */
#include "extensions/Studio/GUI/ImageRenderer.h"

#include "engine/base/CCLog.h"
#include "engine/nodes/CCSprite.h"
#include "extensions/controls/CCScale9Sprite.h"

namespace orvel2d::ui {

using extension::CCScale9Sprite;

CCNode *ImageRenderer::makeNode(bool scale9) {
    m_scale9 = scale9;
    m_node = scale9 ? static_cast<CCNode *>(CCScale9Sprite::create()) : CCSprite::create();
    return m_node;
}

// The cast relies on m_scale9 telling the node's true kind, so the two are set together, in
// makeNode only.
CCSprite *ImageRenderer::sprite() const {
    return m_scale9 ? nullptr : static_cast<CCSprite *>(m_node);
}

CCScale9Sprite *ImageRenderer::scale9Sprite() const {
    return m_scale9 ? static_cast<CCScale9Sprite *>(m_node) : nullptr;
}

bool ImageRenderer::load(const char *name, TextureResType type) {
    if (!name || !*name)
        return false;
    // On a reload the name points into m_name itself, so it is copied whole before the old text
    // gives way.
    m_name = std::string(name);
    name = m_name.c_str(); // it may have been this one before
    m_type = type;
    if (type == TextureResType::file)
        m_scale9 ? scale9Sprite()->initWithFile(m_capInsets, name) : sprite()->initWithFile(name);
    else if (type == TextureResType::spriteFrame && !initWithSpriteFrame())
        CCLogError("There is no sprite frame %s", name);
    // Also reached when the sprite frame was not found; then this is the size of what the node
    // still holds.
    m_textureSize = m_node->getContentSize();
    return true;
}

bool ImageRenderer::initWithSpriteFrame() {
    return m_scale9 ? scale9Sprite()->initWithSpriteFrameName(name(), m_capInsets)
                    : sprite()->initWithSpriteFrameName(name());
}

void ImageRenderer::setCapInsets(const CCRect &insets) {
    m_capInsets = insets;
    if (m_scale9)
        scale9Sprite()->setCapInsets(insets);
}

CCPoint ImageRenderer::fill(const CCSize &size) {
    if (m_scale9) {
        scale9Sprite()->setPreferredSize(size);
        return {1, 1};
    }
    // The content size leaves out the node's scale, so filling twice gives the same result.
    const CCPoint scale = fillingScale(m_node->getContentSize(), size);
    m_node->setScale(scale.x, scale.y);
    return scale;
}

// A nine-slice picture is mirrored by its scale, which replaces the one set before; a plain one
// has its own flip and keeps the scale from fill.
void ImageRenderer::setFlipX(bool flip) {
    if (m_scale9)
        m_node->setScaleX(flip ? -1 : 1);
    else
        sprite()->setFlipX(flip);
}

void ImageRenderer::setFlipY(bool flip) {
    if (m_scale9)
        m_node->setScaleY(flip ? -1 : 1);
    else
        sprite()->setFlipY(flip);
}

// From 100 by 50 to 200 by 25 the answer is (2, 0.5). An extent of zero would be a division by
// zero.
CCPoint fillingScale(const CCSize &natural, const CCSize &size) {
    if (natural.width <= 0 || natural.height <= 0)
        return {1, 1};
    return {size.width / natural.width, size.height / natural.height};
}

} // namespace orvel2d::ui
