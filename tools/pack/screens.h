#pragma once

#include "tools/pack/Recipe.h"

namespace pack {

// screens/NAME.ui becomes the layout json/NAME.json; kinds.ui holds the kinds of widget that all of them know.
// resources/README.md tells the language.
std::vector<Recipe> readScreens(const std::filesystem::path &source);

} // namespace pack
