#pragma once

#include <cstdint>

// The texts that screens show by number, and those of the server's error codes. Filled once at start, then only read,
// from any thread.
void LoadStrings();
void LoadErrorTips();

// The text of an id; that of id 1 for an id that the file doesn't reach. Null where the file has no text.
const char *GetString(std::uint32_t id);
// A word or a format that the game has fixed in Chinese, in the package's language: the entry of the strings that has
// it as its key, or the word itself where there is none. formatString(GetWord("离线%d天"), days)
const char *GetWord(const char *word);
// Null for a code without a text.
const char *GetErrorTips(std::uint32_t code);
