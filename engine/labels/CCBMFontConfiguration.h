#pragma once

#include "engine/base/CCGeometry.h"
#include "engine/base/CCObject.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>

namespace orvel2d {

// A glyph's rectangle in the page picture and how it sits on its line, in pixels.
struct ccBMFontDef {
    unsigned charID = 0;
    CCRect rect;
    std::int16_t xOffset = 0;
    std::int16_t yOffset = 0;
    std::int16_t xAdvance = 0;
};

// What a .fnt file says: which glyph is where in the page picture, and which pairs stand closer or further apart. A
// line that lacks one of its values is passed over.
class CCBMFontConfiguration : public CCObject {
public:
    static CCBMFontConfiguration *create(const char *fontFile); // null when the file cannot be read

    int getCommonHeight() const { return m_commonHeight; }          // of a line, in pixels
    const std::string &getAtlasName() const { return m_atlasName; } // the page picture
    const ccBMFontDef *glyph(unsigned character) const;             // null when the font lacks it
    int kerningAmountForFirst(unsigned first, unsigned second) const;

private:
    bool parseConfigFile(const char *fontFile);
    void parseLine(std::string_view line, const char *fontFile);
    void parseGlyph(std::string_view line);
    void parseKerning(std::string_view line);

    std::unordered_map<unsigned, ccBMFontDef> m_glyphs;
    std::unordered_map<std::uint32_t, std::int16_t> m_kernings; // by both characters, the first in the high half
    std::int16_t m_commonHeight = 0;
    std::string m_atlasName;
};

// Each font file is read once; the cache knows it by the name it was asked for.
CCBMFontConfiguration *FNTConfigLoadFile(const char *fontFile);
void FNTConfigRemoveCache();

} // namespace orvel2d
