#pragma once

#include <string>
#include <vector>

// Appends the words that players may not use, from a file of lines with words between commas. True when every line was
// read; an empty line ends the reading.
bool InitSensitiveData(std::vector<std::string> &words, const std::string &path);

// Whether a name can't be used: it is empty, or holds such a word, a blank, a sign of the kind that commands are made
// of, or "GM".
bool IsContainSensitiveWord(const char *name);

// What players write to each other, with a * for each letter of such a word, also where it stands inside another.
// Nothing else is changed.
std::string ReplaceSensitiveWord(std::string sentence);
