#pragma once

#include "engine/labels/CCLabelProtocol.h"
#include "engine/labels/ccFontDefinition.h"
#include "engine/nodes/CCSprite.h"

#include <string>

namespace orvel2d {

// A text drawn with the system's fonts into a texture of its own; each change of text or style draws it anew.
//
// The game has two faces and chooses between them itself, so font names given from outside are not used. Its first text
// gives every label the game's own style, white and stroked in 20, and the setters change it from there.
class CCLabelTTF : public CCSprite, public CCLabelProtocol {
public:
    static CCLabelTTF *create();
    static CCLabelTTF *create(const char *text, const char *fontName, float fontSize);
    static CCLabelTTF *create(const char *text, const char *fontName, float fontSize, const CCSize &dimensions,
                              CCTextAlignment horizontal,
                              CCVerticalTextAlignment vertical = kCCVerticalTextAlignmentTop);

    bool init() override;
    bool initWithString(const char *text, const char *fontName, float fontSize);
    bool initWithString(const char *text, const char *fontName, float fontSize, const CCSize &dimensions,
                        CCTextAlignment horizontal, CCVerticalTextAlignment vertical = kCCVerticalTextAlignmentTop);

    void setString(const char *text) override;
    const char *getString() const override { return m_string.c_str(); }

    // A setter draws the text again when its value is new.
    CCTextAlignment getHorizontalAlignment() const { return m_horizontalAlignment; }
    void setHorizontalAlignment(CCTextAlignment alignment);
    CCVerticalTextAlignment getVerticalAlignment() const { return m_verticalAlignment; }
    void setVerticalAlignment(CCVerticalTextAlignment alignment);
    const CCSize &getDimensions() const { return m_dimensions; }
    void setDimensions(const CCSize &dimensions); // the box that the text wraps in; (0, 0) is none
    float getFontSize() const { return m_fontSize; }
    void setFontSize(float size);
    const char *getFontName() const { return m_fontName.c_str(); }
    void setFontName(const char *name); // the game's text face, whatever the name

    // Once on, both stay on.
    void enableShadow(const CCSize &offset, float opacity, float blur, bool mustUpdateTexture = true);
    void enableStroke(const ccColor3B &color, float size, bool mustUpdateTexture = true);

private:
    void _updateWithTextDefinition(const ccFontDefinition &definition, bool mustUpdateTexture = true);
    ccFontDefinition _prepareTextDefinition(bool adjustForResolution = false) const;
    bool updateTexture();
    template <class T>
    void change(T &member, const T &value);

    CCSize m_dimensions; // sizes are points
    CCTextAlignment m_horizontalAlignment = kCCTextAlignmentCenter;
    CCVerticalTextAlignment m_verticalAlignment = kCCVerticalTextAlignmentTop;
    std::string m_fontName;
    float m_fontSize = 0;
    std::string m_string;
    bool m_shadowEnabled = false;
    CCSize m_shadowOffset;
    float m_shadowOpacity = 0;
    float m_shadowBlur = 0;
    bool m_strokeEnabled = false;
    ccColor3B m_strokeColor{};
    float m_strokeSize = 0;
    ccColor3B m_textFillColor = ccWHITE;
};

} // namespace orvel2d
