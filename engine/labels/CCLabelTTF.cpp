/*
 * Draws a text into a texture of its own and shows it as a sprite. The setters store a changed
 * style and call updateTexture, which collects the members through _prepareTextDefinition, in
 * pixels, and renders them anew. Each rendering makes a new texture, so values are compared first,
 * and a style of several parts is stored whole before one redraw.
 */
#include "engine/labels/CCLabelTTF.h"

#include "engine/base/CCLog.h"
#include "engine/director/CCDirector.h"
#include "engine/rendering/CCTexture2D.h"
#include "engine/rendering/CCTextureCache.h"

namespace orvel2d {

namespace {

constexpr char kTextFace[] = "FZZhunYuan-M02S";

// Every label's style until it is told otherwise. A stroke in the text's own colour shows nothing,
// but the text has its room.
ccFontDefinition firstStyle() {
    ccFontDefinition style;
    style.fontName = "Marker Felt";
    style.fontSize = 20;
    style.strokeEnabled = true;
    style.strokeColor = ccWHITE;
    style.strokeSize = 1.5f;
    return style;
}

bool sameSize(const CCSize &one, const CCSize &other) {
    return one.width == other.width && one.height == other.height;
}

} // namespace

CCLabelTTF *CCLabelTTF::create() {
    return createObject<CCLabelTTF>();
}

CCLabelTTF *CCLabelTTF::create(const char *text, const char *fontName, float fontSize) {
    return create(text, fontName, fontSize, CCSizeZero, kCCTextAlignmentCenter, kCCVerticalTextAlignmentTop);
}

CCLabelTTF *CCLabelTTF::create(const char *text, const char *fontName, float fontSize, const CCSize &dimensions,
                               CCTextAlignment horizontal, CCVerticalTextAlignment vertical) {
    using Init = bool (CCLabelTTF::*)(const char *, const char *, float, const CCSize &, CCTextAlignment,
                                      CCVerticalTextAlignment);
    // initWithString is overloaded, so the member pointer's type has to be spelled out to pick
    // this form.
    return createWith<CCLabelTTF, Init>(&CCLabelTTF::initWithString, text, fontName, fontSize, dimensions, horizontal,
                                        vertical);
}

bool CCLabelTTF::init() {
    // The name may be null, as initWithString does not read it.
    return initWithString("", nullptr, 12);
}

bool CCLabelTTF::initWithString(const char *text, const char *fontName, float fontSize) {
    return initWithString(text, fontName, fontSize, CCSizeZero, kCCTextAlignmentLeft, kCCVerticalTextAlignmentTop);
}

bool CCLabelTTF::initWithString(const char *text, const char *, float fontSize, const CCSize &dimensions,
                                CCTextAlignment horizontal, CCVerticalTextAlignment vertical) {
    if (!CCSprite::init())
        return false;
    m_dimensions = dimensions;
    m_horizontalAlignment = horizontal;
    m_verticalAlignment = vertical;
    m_fontName = kTextFace;
    m_fontSize = fontSize;
    setString(text);
    return true;
}

void CCLabelTTF::setString(const char *text) {
    const std::string_view newText = text ? text : "";
    const bool changed = newText != m_string;
    // While no stroke is on, the whole first style is laid over the label's present one. It turns
    // the stroke on itself, so later calls pass this by. It draws at once only when the text is
    // unchanged, as for a new label given an empty text; otherwise updateTexture below draws once
    // for both.
    if (!m_strokeEnabled)
        _updateWithTextDefinition(firstStyle(), !changed);
    if (!changed)
        return;
    m_string = newText;
    updateTexture();
}

// Style

template <class T>
void CCLabelTTF::change(T &member, const T &value) {
    // An equal value costs no redraw. With an empty text the value is only stored for a later
    // drawing.
    if (member == value)
        return;
    member = value;
    if (!m_string.empty())
        updateTexture();
}

void CCLabelTTF::setHorizontalAlignment(CCTextAlignment alignment) {
    change(m_horizontalAlignment, alignment);
}

void CCLabelTTF::setVerticalAlignment(CCVerticalTextAlignment alignment) {
    change(m_verticalAlignment, alignment);
}

void CCLabelTTF::setDimensions(const CCSize &dimensions) {
    if (sameSize(dimensions, m_dimensions))
        return;
    m_dimensions = dimensions;
    if (!m_string.empty())
        updateTexture();
}

void CCLabelTTF::setFontSize(float size) {
    change(m_fontSize, size);
}

void CCLabelTTF::setFontName(const char *) {
    // Whatever name is given, kTextFace is stored; a redraw can follow only if another name was
    // held.
    change(m_fontName, std::string(kTextFace));
}

void CCLabelTTF::enableShadow(const CCSize &offset, float opacity, float blur, bool mustUpdateTexture) {
    // Compared before the members are overwritten. Without mustUpdateTexture a change is stored
    // and shows at the next updateTexture; with it an empty text is updated too, unlike in the
    // setters above.
    const bool changed =
        !m_shadowEnabled || !sameSize(offset, m_shadowOffset) || opacity != m_shadowOpacity || blur != m_shadowBlur;
    m_shadowEnabled = true;
    m_shadowOffset = offset;
    m_shadowOpacity = opacity;
    m_shadowBlur = blur;
    if (changed && mustUpdateTexture)
        updateTexture();
}

void CCLabelTTF::enableStroke(const ccColor3B &color, float size, bool mustUpdateTexture) {
    const bool changed = !m_strokeEnabled || color != m_strokeColor || size != m_strokeSize;
    m_strokeEnabled = true;
    m_strokeColor = color;
    m_strokeSize = size;
    if (changed && mustUpdateTexture)
        updateTexture();
}

// Drawing the text

void CCLabelTTF::_updateWithTextDefinition(const ccFontDefinition &definition, bool mustUpdateTexture) {
    m_dimensions = definition.dimensions;
    m_horizontalAlignment = definition.horizontalAlignment;
    m_verticalAlignment = definition.verticalAlignment;
    m_fontName = definition.fontName;
    m_fontSize = float(definition.fontSize);
    // This only switches on: a definition without shadow or stroke leaves the label's present ones
    // as they are. Both calls are told not to draw, so that one redraw at the end covers
    // everything.
    if (definition.shadowEnabled)
        enableShadow(definition.shadowOffset, definition.shadowOpacity, definition.shadowBlur, false);
    if (definition.strokeEnabled)
        enableStroke(definition.strokeColor, definition.strokeSize, false);
    m_textFillColor = definition.fillColor;
    if (mustUpdateTexture)
        updateTexture();
}

ccFontDefinition CCLabelTTF::_prepareTextDefinition(bool adjustForResolution) const {
    // Members are in points. At scale 2 a size of 20 becomes 40 and a stroke of 1.5 becomes 3,
    // while blur and opacity stay as they are.
    const float scale = adjustForResolution ? CCDirector::sharedDirector()->getContentScaleFactor() : 1;
    ccFontDefinition definition;
    definition.fontName = m_fontName;
    // Cut to a whole number: 12.5 at scale 1.5 is 18.75 and gives 18.
    definition.fontSize = int(m_fontSize * scale);
    definition.horizontalAlignment = m_horizontalAlignment;
    definition.verticalAlignment = m_verticalAlignment;
    definition.dimensions = CCSize(m_dimensions.width * scale, m_dimensions.height * scale);
    definition.fillColor = m_textFillColor;
    definition.shadowEnabled = m_shadowEnabled;
    definition.shadowOffset = CCSize(m_shadowOffset.width * scale, m_shadowOffset.height * scale);
    definition.shadowBlur = m_shadowBlur;
    definition.shadowOpacity = m_shadowOpacity;
    definition.strokeEnabled = m_strokeEnabled;
    definition.strokeColor = m_strokeColor;
    definition.strokeSize = m_strokeSize * scale;
    return definition;
}

bool CCLabelTTF::updateTexture() {
    // An empty text without dimensions is not rendered; such labels ask the cache for one plain
    // image under a common key and show it 2 by 2. With dimensions set, even an empty text goes on
    // to be drawn.
    if (m_string.empty() && sameSize(m_dimensions, CCSizeZero)) { // as every label begins
        constexpr CCSize kStrokeRoom(2, 2);
        setTexture(CCTextureCache::sharedTextureCache()->addPlainImage("cc_empty_text", 0));
        setTextureRect(CCRect(0, 0, kStrokeRoom.width, kStrokeRoom.height));
        return true;
    }
    const auto texture = StrongRef<CCTexture2D>::adopt(new CCTexture2D());
    const bool drawn = texture->initWithString(m_string.c_str(), _prepareTextDefinition(true));
    if (!drawn)
        CCLogError("A text of %zu bytes in size %g can't be drawn", m_string.size(), m_fontSize);
    // After a failed drawing the sprite gets null and an empty rectangle and does not keep the
    // earlier text; the result is true even then.
    setTexture(drawn ? texture.get() : nullptr);
    const CCSize size = drawn ? texture->getContentSize() : CCSizeZero;
    setTextureRect(CCRect(0, 0, size.width, size.height));
    return true;
}

} // namespace orvel2d
