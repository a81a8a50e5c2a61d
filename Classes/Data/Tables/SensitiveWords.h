#pragma once

#include <string>
#include <string_view>
#include <vector>

// Appends the words that players may not use, from a file of lines with words between commas. True when every line was
// read; an empty line ends the reading.
bool InitSensitiveData(std::vector<std::string> &words, const std::string &path);

// Both look for these words and for the characters that no name may hold, among them the space.

// An empty text counts as one that can't be used either.
bool IsContainSensitiveWord(const char *text);
// Masks what it finds, in place; of a word that stands there several times, the first. The text never grows.
void ReplaceSensitiveWord(char *text, std::string_view spared = "");

// The same for what players write to each other, which can't do without blanks and apostrophes.
std::string maskedSentence(std::string text);
