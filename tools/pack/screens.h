#pragma once

#include "tools/pack/Recipe.h"

namespace pack {

// screens/FEATURE/NAME.ui becomes the layout json/NAME.json; a kinds.ui holds the kinds of widget for its folder.
// resources/README.md tells the language.
std::vector<Recipe> readScreens(const std::filesystem::path &source);

} // namespace pack
