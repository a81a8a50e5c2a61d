/*
 * Converts UTF-8 into units of one, two or four bytes, and counts, cuts and trims text. Conversion
 * decodes one code point at a time and stops at the first malformed sequence. Counting and cutting
 * only look for bytes that begin a character and don't validate. The functions that take a bare
 * UTF-16 pointer find its end by a zero unit, while those that take a vector go by its size.
 */
#include "engine/files/textEncoding.h"

#include <cassert>

// The code point that a text starts with and how many bytes it takes; none for a malformed sequence.
static std::optional<std::pair<char32_t, std::size_t>> firstCodePoint(std::string_view text) {
    // The text must not be empty; the loop in ConvertUTF8toWide sees to that.
    const auto lead = static_cast<unsigned char>(text[0]);
    if (lead < 0x80)
        return std::pair(lead, 1);

    const std::size_t length = lead < 0xe0 ? 2 : lead < 0xf0 ? 3 : 4;
    // Bytes 0x80 to 0xbf can't lead, 0xc0 and 0xc1 would only start overlong forms, and those
    // above 0xf4 lead past the last code point.
    if (lead < 0xc2 || lead > 0xf4 || text.size() < length)
        return std::nullopt;
    // The mask keeps the lead's payload bits. For e2 82 ac the length is 3 and the mask 0x0f,
    // which gives 2, then 0x82, then 0x20ac.
    char32_t codePoint = lead & (0x7f >> length);
    for (const char c : text.substr(1, length - 1)) {
        if ((c & 0xc0) != 0x80)
            return std::nullopt;
        codePoint = codePoint << 6 | (c & 0x3f);
    }

    // Longer than need be, half of a surrogate pair, or past the last one.
    static constexpr char32_t least[] = {0, 0, 0x80, 0x800, 0x10000};
    if (codePoint < least[length] || (codePoint >= 0xd800 && codePoint <= 0xdfff) || codePoint > 0x10ffff)
        return std::nullopt;
    return std::pair(codePoint, length);
}

// Copies bytes because the place is a plain char pointer, which needn't be aligned for the unit.
template <class Unit>
static char *write(char *place, char32_t value) {
    const auto unit = static_cast<Unit>(value);
    std::memcpy(place, &unit, sizeof unit);
    return place + sizeof unit;
}

// The caller provides the room, as nothing is checked here: at most as many units as the text has
// bytes. The target moves on only after success; on failure, units before the error may already be
// written.
bool ConvertUTF8toWide(unsigned WideCharWidth, std::string_view text, char *&target,
                       const unsigned char *&errorPosition) {
    assert(WideCharWidth == 1 || WideCharWidth == 2 || WideCharWidth == 4);
    char *place = target;
    while (!text.empty()) {
        const auto first = firstCodePoint(text);
        if (!first) {
            errorPosition = reinterpret_cast<const unsigned char *>(text.data());
            return false;
        }
        const auto [codePoint, length] = *first;
        if (WideCharWidth == 1) {
            place = std::copy_n(text.data(), length, place);
        } else if (WideCharWidth == 4) {
            place = write<char32_t>(place, codePoint);
        } else if (codePoint < 0x10000) {
            place = write<char16_t>(place, codePoint);
        } else {
            // For 0x1f600 the remainder is 0xf600: its upper bits, 0x3d, give 0xd83d, and its
            // lower ten, 0x200, give 0xde00.
            place = write<char16_t>(place, 0xd800 + ((codePoint - 0x10000) >> 10));
            place = write<char16_t>(place, 0xdc00 + ((codePoint - 0x10000) & 0x3ff));
        }
        text.remove_prefix(length);
    }
    target = place;
    return true;
}

namespace orvel2d {

int countUtf8Chars(std::string_view text) {
    return static_cast<int>(std::ranges::count_if(text, beginsCharacter));
}

// The index drops only at bytes that begin a character. In "aéb" index 2 gives offset 3, since é
// takes two bytes. An index past the end gives the size.
static std::size_t offsetOfCharacter(std::string_view text, int index) {
    for (std::size_t i = 0; i < text.size(); ++i)
        if (beginsCharacter(text[i]) && index-- <= 0)
            return i;
    return text.size();
}

// The count is measured from the new start, and both offsets stop at the end, so an excessive
// start gives an empty view.
std::string_view utf8Substring(std::string_view text, int start, int count) {
    text.remove_prefix(offsetOfCharacter(text, start));
    return text.substr(0, offsetOfCharacter(text, count));
}

std::unique_ptr<char16_t[]> utf8ToUtf16(const char *text, int *length) {
    if (!text)
        return nullptr;
    // One unit per byte is enough, since even four bytes become just two units. The extra unit
    // stays zero and ends the text.
    auto units = std::make_unique<char16_t[]>(std::strlen(text) + 1);
    char *target = reinterpret_cast<char *>(units.get());
    const unsigned char *errorPosition = nullptr;
    if (!ConvertUTF8toWide(sizeof(char16_t), text, target, errorPosition))
        return nullptr;
    if (length)
        *length = utf16Length(units.get());
    return units;
}

// Counts units, so a surrogate pair is two. The text must be terminated and not null.
int utf16Length(const char16_t *text) {
    return static_cast<int>(std::char_traits<char16_t>::length(text));
}

std::vector<char16_t> utf16ToVector(const char16_t *text) {
    return {text, text + utf16Length(text)};
}

bool isUnicodeSpace(char16_t unit) {
    return (unit >= 9 && unit <= 13) || unit == 32 || unit == 133 || unit == 160 || unit == 5760 ||
           (unit >= 8192 && unit <= 8202) || unit == 8232 || unit == 8233 || unit == 8239 || unit == 8287 ||
           unit == 12288;
}

// Gives -1 for an empty text or one made up of the unit alone. The size is cast before the
// subtraction so that 0 can become -1.
int findLastNotChar(const std::vector<char16_t> &text, char16_t unit) {
    auto index = static_cast<int>(text.size()) - 1;
    while (index >= 0 && text[index] == unit)
        --index;
    return index;
}

void trimTrailingSpaces(std::vector<char16_t> &text) {
    while (!text.empty() && isUnicodeSpace(text.back()))
        text.pop_back();
}

} // namespace orvel2d
