#pragma once

#include "tools/pack/Recipe.h"

namespace pack {

// texts/NAME.csv, a key and a text a line, becomes the property list localization/chs/fonts/NAME.xml. Where the keys
// are numbers, the list's "Number" is the highest of them. The files of a folder texts/NAME/ make one list together.
std::vector<Recipe> readTexts(const std::filesystem::path &source);

} // namespace pack
