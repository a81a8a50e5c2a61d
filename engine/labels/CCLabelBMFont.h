#pragma once

#include "engine/base/ccTypes.h"
#include "engine/labels/CCBMFontConfiguration.h"
#include "engine/labels/CCLabelProtocol.h"
#include "engine/nodes/CCNodeRGBA.h"
#include "engine/nodes/CCSpriteBatchNode.h"

#include <string>
#include <vector>

namespace orvel2d {

extern template class Colored<CCSpriteBatchNode>;

// A text of ready-made glyph pictures, all drawn in one call. Each character that the font has is a sprite, tagged with
// its index in the shown text, so that screens can move and colour characters one by one.
class CCLabelBMFont : public Colored<CCSpriteBatchNode>, public CCLabelProtocol {
public:
    static constexpr float kAutomaticWidth = -1; // no wrapping

    static CCLabelBMFont *create();
    static CCLabelBMFont *create(const char *text, const char *fontFile);
    static CCLabelBMFont *create(const char *text, const char *fontFile, float width,
                                 CCTextAlignment alignment = kCCTextAlignmentLeft, const CCPoint &imageOffset = {});
    static void purgeCachedData();

    bool init() override;
    // False without the font or its page picture. The image offset is added to every glyph's place in that picture.
    virtual bool initWithString(const char *text, const char *fontFile, float width = kAutomaticWidth,
                                CCTextAlignment alignment = kCCTextAlignmentLeft, const CCPoint &imageOffset = {});

    void setString(const char *text) override { setString(text, true); }
    // Without the update flag only what is shown changes, not the text that wrapping starts from.
    virtual void setString(const char *text, bool update);
    virtual void setString(const char16_t *text, bool update);
    virtual void setCString(const char *text) { setString(text); }
    const char *getString() const override { return m_initialStringUTF8.c_str(); }
    virtual void updateLabel();

    virtual void setAlignment(CCTextAlignment alignment);
    virtual void setWidth(float width); // where lines wrap, in points; not above 0 is nowhere
    virtual void setLineBreakWithoutSpace(bool breakWithoutSpace);
    const char *getFntFile() const { return m_fontFile.c_str(); }

    void setScale(float scale) override;
    void setScale(float scaleX, float scaleY) override;
    void setScaleX(float scaleX) override;

    void setOpacityModifyRGB(bool modify) override;
    bool isOpacityModifyRGB() const override { return m_opacityModifyRGB; }
    // The glyphs follow the label's colour and opacity; whatever else asks does not.
    bool isCascadeColorEnabled() const override { return false; }
    bool isCascadeOpacityEnabled() const override { return false; }

private:
    using Glyphs = std::vector<CCSprite *>; // by index in the shown text, null where there is none

    Glyphs createFontChars();
    CCSprite *addGlyph(const CCRect &rect, int index);
    std::u16string wrapped(const Glyphs &glyphs) const;
    void alignLines(const Glyphs &glyphs);

    std::u16string m_string;        // as shown
    std::u16string m_initialString; // as set
    std::string m_initialStringUTF8;
    std::string m_fontFile;
    CCTextAlignment m_alignment = kCCTextAlignmentCenter;
    float m_width = kAutomaticWidth;
    StrongRef<CCBMFontConfiguration> m_configuration;
    bool m_lineBreakWithoutSpaces = false;
    CCPoint m_imageOffset;
    bool m_opacityModifyRGB = false;
};

} // namespace orvel2d
