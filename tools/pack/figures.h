#pragma once

#include "tools/pack/Recipe.h"

namespace pack {

// figures/NAME.fig become the game's skeletal animations, each with its sheet; resources/README.md says how they are
// written.
std::vector<Recipe> readFigures(const std::filesystem::path &source);

} // namespace pack
