#pragma once

#include <memory>
#include <string_view>
#include <vector>

// Converts well-formed UTF-8 to units of 1, 2 or 4 bytes and moves `target` past them; it needs room for one unit for
// each byte of text. On failure `errorPosition` points at the sequence that cannot be converted.
bool ConvertUTF8toWide(unsigned WideCharWidth, std::string_view text, char *&target,
                       const unsigned char *&errorPosition);

namespace orvel2d {

// Characters of UTF-8 text. Every byte that doesn't continue one begins one, also where the text is damaged.
constexpr bool beginsCharacter(char byte) {
    return (byte & 0xC0) != 0x80;
}
int countUtf8Chars(std::string_view text);
std::string_view utf8Substring(std::string_view text, int start, int count); // at most so many characters

// UTF-16 with a terminator, and its length in units; null for a null or malformed text.
std::unique_ptr<char16_t[]> utf8ToUtf16(const char *text, int *length = nullptr);
int utf16Length(const char16_t *text);
std::vector<char16_t> utf16ToVector(const char16_t *text);

bool isUnicodeSpace(char16_t unit);
int findLastNotChar(const std::vector<char16_t> &text, char16_t unit); // -1 when there is none
void trimTrailingSpaces(std::vector<char16_t> &text);

} // namespace orvel2d
