#pragma once

#include <string>
#include <vector>

// Appends the words that players may not use, from a file of lines with words between commas. True when every line was
// read; an empty line ends the reading.
bool InitSensitiveData(std::vector<std::string> &words, const std::string &path);
