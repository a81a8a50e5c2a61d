/*
 * Turns a text font description into lookup tables for glyphs and kerning pairs and caches the
 * result by file name. FNTConfigLoadFile answers from the cache or runs create, where
 * parseConfigFile cuts the file into lines and parseLine sorts them by their opening words. All
 * loads share one map, which lives until FNTConfigRemoveCache.
 */
#include "engine/labels/CCBMFontConfiguration.h"

#include "engine/base/CCString.h"
#include "engine/base/StrongRef.h"
#include "engine/files/CCFileUtils.h"

#include <charconv>

namespace orvel2d {

namespace {

// Made at first use and gone with FNTConfigRemoveCache.
std::unordered_map<std::string, StrongRef<CCBMFontConfiguration>> *s_configurations = nullptr;

// Reads the number that follows the key; false when there is none.
template <class Number>
bool readValue(std::string_view line, std::string_view key, Number &value) {
    // The equals sign belongs to the key, so that "x=" does not match inside "xoffset=".
    const std::size_t position = line.find(key);
    if (position == std::string_view::npos)
        return false;
    const char *begin = line.data() + position + key.size();
    // No blanks are skipped, so "x= 5" fails, as does a number out of the type's range; the value
    // then stays as it was.
    return std::from_chars(begin, line.data() + line.size(), value).ec == std::errc();
}

std::uint32_t pairKey(unsigned first, unsigned second) {
    // For 65 and 86 this gives 0x00410056. Bits of the first character above the lower 16 are
    // lost.
    return first << 16 | (second & 0xffff);
}

} // namespace

CCBMFontConfiguration *CCBMFontConfiguration::create(const char *fontFile) {
    return createWith<CCBMFontConfiguration>(&CCBMFontConfiguration::parseConfigFile, fontFile);
}

bool CCBMFontConfiguration::parseConfigFile(const char *fontFile) {
    const std::string path = CCFileUtils::sharedFileUtils()->fullPathForFilename(fontFile);
    const CCString *content = CCString::createWithContentsOfFile(path.c_str());
    if (!content)
        return false;
    for (std::string_view rest = content->str(); !rest.empty();) {
        // Without a feed find gives npos, and both minima stop at the end: for "ab\ncd" the second
        // round takes "cd" and leaves nothing.
        const std::size_t end = std::min(rest.find('\n'), rest.size());
        parseLine(rest.substr(0, end), fontFile);
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    return true;
}

void CCBMFontConfiguration::parseLine(std::string_view line, const char *fontFile) {
    if (line.starts_with("common lineHeight")) {
        readValue(line, "lineHeight=", m_commonHeight);
    } else if (line.starts_with("page id")) {
        const std::size_t first = line.find('"');
        const std::size_t second = line.find('"', first + 1);
        if (first != std::string_view::npos && second != std::string_view::npos)
            m_atlasName = CCFileUtils::sharedFileUtils()->fullPathFromRelativeFile(
                std::string(line.substr(first + 1, second - first - 1)), fontFile);
    } else if (line.starts_with("char") && !line.starts_with("chars c")) {
        // The "chars count=" line also begins with "char" and is kept out here.
        parseGlyph(line);
    } else if (line.starts_with("kerning first")) {
        parseKerning(line);
    }
}

void CCBMFontConfiguration::parseGlyph(std::string_view line) {
    ccBMFontDef glyph;
    // Reading stops at the first value missing, and the half-filled local is dropped. A repeated
    // id replaces the earlier glyph.
    if (readValue(line, "id=", glyph.charID) && readValue(line, "x=", glyph.rect.origin.x) &&
        readValue(line, "y=", glyph.rect.origin.y) && readValue(line, "width=", glyph.rect.size.width) &&
        readValue(line, "height=", glyph.rect.size.height) && readValue(line, "xoffset=", glyph.xOffset) &&
        readValue(line, "yoffset=", glyph.yOffset) && readValue(line, "xadvance=", glyph.xAdvance))
        m_glyphs.insert_or_assign(glyph.charID, glyph);
}

void CCBMFontConfiguration::parseKerning(std::string_view line) {
    unsigned first = 0;
    unsigned second = 0;
    std::int16_t amount = 0;
    if (readValue(line, "first=", first) && readValue(line, "second=", second) && readValue(line, "amount=", amount))
        m_kernings.insert_or_assign(pairKey(first, second), amount);
}

const ccBMFontDef *CCBMFontConfiguration::glyph(unsigned character) const {
    const auto found = m_glyphs.find(character);
    return found == m_glyphs.end() ? nullptr : &found->second;
}

int CCBMFontConfiguration::kerningAmountForFirst(unsigned first, unsigned second) const {
    const auto found = m_kernings.find(pairKey(first, second));
    return found == m_kernings.end() ? 0 : found->second;
}

CCBMFontConfiguration *FNTConfigLoadFile(const char *fontFile) {
    if (!s_configurations)
        s_configurations = new std::unordered_map<std::string, StrongRef<CCBMFontConfiguration>>();
    // The name must not be null, as a std::string key is made from it. Two spellings of one path
    // are two entries.
    if (const auto known = s_configurations->find(fontFile); known != s_configurations->end())
        return known->second;
    CCBMFontConfiguration *configuration = CCBMFontConfiguration::create(fontFile);
    // A failure is not stored, so the next request tries the file again.
    if (configuration)
        s_configurations->emplace(fontFile, configuration);
    return configuration;
}

void FNTConfigRemoveCache() {
    // The pointer is null before the map goes, so the next load starts a new one; without a cache
    // this does nothing.
    delete std::exchange(s_configurations, nullptr);
}

} // namespace orvel2d
