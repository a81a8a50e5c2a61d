#pragma once

#include "engine/base/ccTypes.h"
#include "engine/labels/CCBMFontConfiguration.h"
#include "engine/labels/CCLabelProtocol.h"
#include "engine/nodes/CCNodeRGBA.h"
#include "engine/nodes/CCSpriteBatchNode.h"

#include <string>
#include <vector>

namespace orvel2d {

// A text of ready-made glyph pictures, all drawn in one call. Each character is a sprite, tagged with its index in the
// shown text, so that screens can move and colour characters one by one.
class CCLabelBMFont : public CCSpriteBatchNode, public CCLabelProtocol, public CCRGBAProtocol {
public:
    static constexpr float kAutomaticWidth = -1; // no wrapping

    static CCLabelBMFont *create();
    static CCLabelBMFont *create(const char *text, const char *fontFile);
    static CCLabelBMFont *create(const char *text, const char *fontFile, float width,
                                 CCTextAlignment alignment = kCCTextAlignmentLeft, const CCPoint &imageOffset = {});
    static void purgeCachedData();

    bool init() override;
    // The image offset is added to every glyph's place in the page picture.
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
    void setScaleY(float scaleY) override;
    void setAnchorPoint(const CCPoint &anchor) override;

    // The glyphs follow the label's colour; other nodes below it do not.
    void setColor(const ccColor3B &color) override;
    const ccColor3B &getColor() const override { return m_realColor; }
    const ccColor3B &getDisplayedColor() const override { return m_displayedColor; }
    void updateDisplayedColor(const ccColor3B &parentColor) override;
    bool isCascadeColorEnabled() const override { return false; }
    void setCascadeColorEnabled(bool enabled) override { m_cascadeColorEnabled = enabled; }
    void setOpacity(std::uint8_t opacity) override;
    std::uint8_t getOpacity() const override { return m_realOpacity; }
    std::uint8_t getDisplayedOpacity() const override { return m_displayedOpacity; }
    void updateDisplayedOpacity(std::uint8_t parentOpacity) override;
    bool isCascadeOpacityEnabled() const override { return false; }
    void setCascadeOpacityEnabled(bool enabled) override { m_cascadeOpacityEnabled = enabled; }
    void setOpacityModifyRGB(bool modify) override;
    bool isOpacityModifyRGB() const override { return m_opacityModifyRGB; }

private:
    void createFontChars();
    std::vector<char16_t> wrappedText();
    void alignLines();

    std::vector<char16_t> m_string;        // as shown
    std::vector<char16_t> m_initialString; // as set
    std::string m_initialStringUTF8;
    std::string m_fontFile;
    CCTextAlignment m_alignment = kCCTextAlignmentCenter;
    float m_width = kAutomaticWidth;
    StrongRef<CCBMFontConfiguration> m_configuration;
    bool m_lineBreakWithoutSpaces = false;
    CCPoint m_imageOffset;
    std::uint8_t m_displayedOpacity = 255;
    std::uint8_t m_realOpacity = 255;
    ccColor3B m_displayedColor = ccWHITE;
    ccColor3B m_realColor = ccWHITE;
    bool m_cascadeColorEnabled = true;
    bool m_cascadeOpacityEnabled = true;
    bool m_opacityModifyRGB = false;
};

} // namespace orvel2d
