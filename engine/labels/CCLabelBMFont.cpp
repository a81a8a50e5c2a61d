/*
 * Lays a text out as one child sprite for each character the font has. updateLabel starts from the
 * text as set: createFontChars places the sprites, wrapped reads their positions to put in line
 * feeds, a second createFontChars places them again and alignLines shifts the lines. Sprites are
 * matched to characters by tag, the index in m_string, so a change of that text needs a new
 * createFontChars.
 */
#include "engine/labels/CCLabelBMFont.h"

#include "engine/base/CCArray.h"
#include "engine/director/CCDirector.h"
#include "engine/files/textEncoding.h"
#include "engine/nodes/CCSprite.h"
#include "engine/rendering/CCTextureCache.h"

#include <algorithm>
#include <cstring>
#include <optional>

namespace orvel2d {

CCLabelBMFont *CCLabelBMFont::create() {
    return createObject<CCLabelBMFont>();
}

CCLabelBMFont *CCLabelBMFont::create(const char *text, const char *fontFile) {
    return create(text, fontFile, kAutomaticWidth);
}

CCLabelBMFont *CCLabelBMFont::create(const char *text, const char *fontFile, float width, CCTextAlignment alignment,
                                     const CCPoint &imageOffset) {
    return createWith<CCLabelBMFont>(&CCLabelBMFont::initWithString, text, fontFile, width, alignment, imageOffset);
}

void CCLabelBMFont::purgeCachedData() {
    FNTConfigRemoveCache();
}

bool CCLabelBMFont::init() {
    return initWithString(nullptr, nullptr);
}

bool CCLabelBMFont::initWithString(const char *text, const char *fontFile, float width, CCTextAlignment alignment,
                                   const CCPoint &imageOffset) {
    // Both are fetched before any member changes, so a missing font or picture leaves the label as
    // it was.
    StrongRef<CCBMFontConfiguration> configuration;
    StrongRef<CCTexture2D> page;
    if (fontFile) {
        configuration = FNTConfigLoadFile(fontFile);
        if (configuration)
            page = CCTextureCache::sharedTextureCache()->addImage(configuration->getAtlasName().c_str());
        if (!page)
            return false;
    } else {
        page = StrongRef<CCTexture2D>::adopt(new CCTexture2D());
    }

    // createFontChars would otherwise reuse these sprites by tag, though they were made with the
    // old page.
    if (m_textureAtlas)
        removeAllChildren(); // glyphs of the font it had before
    if (!initWithTexture(page, unsigned(text ? std::strlen(text) : 0)))
        return false;
    m_configuration = configuration;
    m_fontFile = fontFile ? fontFile : "";
    m_width = width;
    m_alignment = alignment;
    m_imageOffset = imageOffset;
    m_displayedOpacity = m_realOpacity = 255;
    m_displayedColor = m_realColor = ccWHITE;
    m_cascadeOpacityEnabled = m_cascadeColorEnabled = true;
    m_opacityModifyRGB = page->hasPremultipliedAlpha();
    setAnchorPoint(CCPoint(0.5f, 0.5f));
    // Comes last, because the layout needs the configuration, width, alignment, offset and colours
    // set above.
    setString(text, true);
    return true;
}

// Text

void CCLabelBMFont::setString(const char *text, bool update) {
    if (update)
        m_initialStringUTF8 = text ? text : "";
    setString(utf8ToUtf16(text).get(), update);
}

void CCLabelBMFont::setString(const char16_t *text, bool update) {
    (update ? m_initialString : m_string) = text ? text : u"";
    // Without update the text is shown as it stands, neither wrapped nor aligned, until the next
    // updateLabel brings back the set one.
    if (update)
        updateLabel();
    else
        createFontChars();
}

void CCLabelBMFont::updateLabel() {
    // Feeds put in by an earlier wrapping are thrown away here, so they do not pile up.
    m_string = m_initialString;
    Glyphs glyphs = createFontChars();
    if (m_width > 0) {
        m_string = wrapped(glyphs);
        // The feeds have moved the indexes, so sprites and text must be matched anew.
        glyphs = createFontChars();
    }
    if (m_alignment != kCCTextAlignmentLeft)
        alignLines(glyphs);
}

void CCLabelBMFont::setAlignment(CCTextAlignment alignment) {
    m_alignment = alignment;
    updateLabel();
}

void CCLabelBMFont::setWidth(float width) {
    m_width = width;
    updateLabel();
}

void CCLabelBMFont::setLineBreakWithoutSpace(bool breakWithoutSpace) {
    m_lineBreakWithoutSpaces = breakWithoutSpace;
    updateLabel();
}

// Layout

// Makes the sprites show the text. A character keeps the sprite that its index had before; sprites left over are
// hidden.
CCLabelBMFont::Glyphs CCLabelBMFont::createFontChars() {
    Glyphs glyphs(m_string.size());
    if (m_children) {
        // Each child must be a sprite. A negative tag becomes a huge index and matches no
        // character.
        for (CCSprite *sprite : m_children->as<CCSprite>()) {
            sprite->setVisible(false);
            if (const auto index = std::size_t(sprite->getTag()); index < glyphs.size())
                glyphs[index] = sprite;
        }
    }
    // Gives back nulls and not the sprites found above, which are hidden now. An empty text must
    // leave before m_string.end() - 1 below.
    if (m_string.empty() || !m_configuration) {
        setContentSize(CCSizeZero);
        return Glyphs(m_string.size());
    }

    // The layout counts in the font's pixels; rectangles, positions and the content size are
    // divided by the scale to get points.
    const float scale = CCDirector::sharedDirector()->getContentScaleFactor();
    const int lineHeight = m_configuration->getCommonHeight();
    // A feed at the very end adds no line: "ab\n" counts 0.
    const auto feeds = int(std::count(m_string.begin(), m_string.end() - 1, u'\n'));
    int nextX = 0;
    // y grows upwards, so with one feed and lines of 30 the first line is based at 30 and the
    // second at 0.
    int nextY = lineHeight * feeds;
    int longestLine = 0;
    unsigned previous = 0xffff;
    const ccBMFontDef *last = nullptr;
    for (std::size_t i = 0; i < m_string.size(); ++i) {
        const char16_t character = m_string[i];
        const ccBMFontDef *glyph = character == u'\n' ? nullptr : m_configuration->glyph(character);
        if (!glyph) {
            if (character == u'\n') {
                nextX = 0;
                nextY -= lineHeight;
            }
            // A character the font lacks takes no room, and a sprite that had its index stays
            // hidden.
            glyphs[i] = nullptr;
            continue;
        }
        const int kerning = m_configuration->kerningAmountForFirst(previous, character);
        const CCRect &pixels = glyph->rect;
        const CCRect rect(pixels.origin.x / scale + m_imageOffset.x, pixels.origin.y / scale + m_imageOffset.y,
                          pixels.size.width / scale, pixels.size.height / scale);
        CCSprite *&sprite = glyphs[i];
        if (!sprite)
            sprite = addGlyph(rect, int(i));
        sprite->setVisible(true);
        sprite->setTextureRect(rect);
        // A sprite is placed by its middle. A 10 by 20 glyph with offsets 1 and 4, at nextX 0 on a
        // single line of 30 and without kerning, lands at x 1 + 5 = 6 and y 30 - 4 - 10 = 16,
        // before the division by the scale.
        sprite->setPosition(CCPoint(float(nextX + glyph->xOffset + kerning) + pixels.size.width / 2,
                                    float(nextY + lineHeight - glyph->yOffset) - pixels.size.height / 2) /
                            scale);
        nextX += glyph->xAdvance + kerning;
        longestLine = std::max(longestLine, nextX);
        previous = character;
        last = glyph;
    }
    // A last glyph may be wider than its step.
    const float beyond = last ? std::max(0.0f, last->rect.size.width - last->xAdvance) : 0;
    setContentSize(CCSize((float(longestLine) + beyond) / scale, float(lineHeight * (feeds + 1)) / scale));
    return glyphs;
}

CCSprite *CCLabelBMFont::addGlyph(const CCRect &rect, int index) {
    const auto sprite = StrongRef<CCSprite>::adopt(new CCSprite());
    sprite->initWithTexture(getTexture(), rect);
    // The index serves as drawing order and as the tag by which createFontChars finds the sprite
    // again. The children hold the sprite once the local reference is gone.
    addChild(sprite, index, index);
    sprite->setOpacityModifyRGB(m_opacityModifyRGB);
    sprite->updateDisplayedColor(m_displayedColor);
    sprite->updateDisplayedOpacity(m_displayedOpacity);
    return sprite;
}

// The shown text with line feeds where a line passes the width: before the word that does, or, without regard to
// spaces, before the character. Every line holds one character at least.
std::u16string CCLabelBMFont::wrapped(const Glyphs &glyphs) const {
    // Text already settled, feeds included; word holds what may still move to the next line.
    std::vector<char16_t> lines;
    std::vector<char16_t> word; // the one under way
    const auto endWord = [&] {
        lines.insert(lines.end(), word.begin(), word.end());
        word.clear();
    };
    const auto endLine = [&] {
        trimTrailingSpaces(word);
        word.push_back(u'\n');
        endWord();
    };

    std::optional<float> wordStart;
    std::optional<float> lineStart;
    bool afterFeed = false;
    for (std::size_t i = 0; i < m_string.size(); ++i) {
        const char16_t character = m_string[i];
        if (character == u'\n') {
            endLine();
            wordStart = lineStart = std::nullopt;
            afterFeed = true;
            continue;
        }
        const CCSprite *sprite = glyphs[i];
        // The scale is counted in, so the width limits the label as it appears and not its
        // unscaled glyphs.
        const float middle = sprite ? sprite->getPositionX() * m_scaleX : 0;
        const float half = sprite ? sprite->getContentSize().width * m_scaleX / 2 : 0;
        // Taken before lineStart is set below, or no glyph would ever count as the first.
        const bool firstOfLine = !lineStart;
        // After a line feed the line is measured from its second character on.
        if (sprite && !std::exchange(afterFeed, false)) {
            wordStart = wordStart.value_or(middle - half);
            lineStart = lineStart.value_or(*wordStart);
        }

        if (isUnicodeSpace(character)) {
            word.push_back(character);
            endWord();
            wordStart = std::nullopt;
        } else if (!sprite || middle + half - lineStart.value_or(-1) <= m_width) {
            word.push_back(character);
        } else if (!m_lineBreakWithoutSpaces) {
            // Take width 50, glyphs 10 wide with a step of 10, the space included, and "aaa bbb":
            // the second b ends at 60, so the space is trimmed, a feed follows "aaa" and "bb"
            // waits in word. The third b is measured from the word's start at 40, and 70 - 40 = 30
            // fits.
            word.push_back(character);
            lineStart = std::nullopt; // the word under way opens the new line
            // When nothing but spaces comes before the word, they go and no feed is put in, so a
            // first word that is too wide stays whole.
            if (findLastNotChar(lines, u' ') < 0)
                lines.clear();
            else
                trimTrailingSpaces(lines);
            if (!lines.empty())
                lines.push_back(u'\n');
        } else {
            if (!firstOfLine) {
                endLine();
                wordStart = lineStart = middle - half;
            }
            word.push_back(character);
        }
    }
    endWord();
    return std::u16string(lines.begin(), lines.end());
}

// Moves each line so that its last glyph ends at the label's right edge, or half as far.
void CCLabelBMFont::alignLines(const Glyphs &glyphs) {
    const float part = m_alignment == kCCTextAlignmentCenter ? 0.5f : 1;
    for (std::size_t begin = 0; begin < m_string.size();) {
        const std::size_t end = std::min(m_string.find(u'\n', begin), m_string.size());
        const std::span line(glyphs.begin() + std::ptrdiff_t(begin), end - begin);
        const auto last = std::find_if(line.rbegin(), line.rend(), [](const CCSprite *sprite) { return sprite; });
        if (last != line.rend()) {
            // Lines start near 0, so the right edge of the last glyph is the line's width. With a
            // label 100 wide and an edge at 60, right alignment shifts by 40 and centring by 20.
            // Centring the same layout twice would shift it by 10 more, so the positions must be
            // fresh from createFontChars.
            const float lineWidth = (*last)->getPositionX() + (*last)->getContentSize().width / 2;
            const float shift = (m_contentSize.width - lineWidth) * part;
            for (CCSprite *sprite : line)
                if (sprite)
                    sprite->setPositionX(sprite->getPositionX() + shift);
        }
        begin = end + 1;
    }
}

// Only wrapping depends on the scale.

void CCLabelBMFont::setScale(float scale) {
    // The base goes first, since wrapped reads m_scaleX.
    Colored::setScale(scale);
    if (m_width > 0)
        updateLabel();
}

void CCLabelBMFont::setScale(float scaleX, float scaleY) {
    Colored::setScale(scaleX, scaleY);
    if (m_width > 0)
        updateLabel();
}

void CCLabelBMFont::setScaleX(float scaleX) {
    Colored::setScaleX(scaleX);
    if (m_width > 0)
        updateLabel();
}

void CCLabelBMFont::setOpacityModifyRGB(bool modify) {
    // Kept as well for sprites that addGlyph makes later.
    m_opacityModifyRGB = modify;
    if (!m_children)
        return;
    for (CCSprite *sprite : m_children->as<CCSprite>())
        sprite->setOpacityModifyRGB(modify);
}

} // namespace orvel2d
