#pragma once

#include "engine/base/CCGeometry.h"
#include "extensions/Studio/GUI/Widget.h"

#include <string>

namespace orvel2d {
class CCSprite;
}
namespace orvel2d::extension {
class CCScale9Sprite;
}

namespace orvel2d::ui {

// One picture of a widget: a plain sprite, which stretches as a whole, or a nine-slice sprite, whose border keeps its
// shape. The widget puts the node into its tree and takes it out again; the node lives by being there.
class ImageRenderer {
public:
    // A new, empty node of one kind; name, type and insets stay for `reload`.
    CCNode *makeNode(bool scale9);
    CCNode *node() const { return m_node; }
    CCSprite *sprite() const;                        // of a plain picture
    extension::CCScale9Sprite *scale9Sprite() const; // of a nine-slice one

    // False without a name, and then nothing changes. A picture that isn't there leaves the old one showing.
    bool load(const char *name, TextureResType type);
    bool reload() { return load(m_name.c_str(), m_type); }
    const char *name() const { return m_name.c_str(); }
    TextureResType type() const { return m_type; }
    const CCSize &textureSize() const { return m_textureSize; } // as loaded

    void setCapInsets(const CCRect &insets); // shown by a nine-slice picture only
    const CCRect &capInsets() const { return m_capInsets; }

    // Makes the picture as large as `size`; answers the scale that a plain one needs for it.
    CCPoint fill(const CCSize &size);
    void setFlipX(bool flip);
    void setFlipY(bool flip);

private:
    bool initWithSpriteFrame();

    CCNode *m_node = nullptr;
    bool m_scale9 = false;
    std::string m_name;
    TextureResType m_type = TextureResType::file;
    CCRect m_capInsets;
    CCSize m_textureSize;
};

// The scale at which something of one size covers another; 1 for what has no extent.
CCPoint fillingScale(const CCSize &natural, const CCSize &size);

} // namespace orvel2d::ui
