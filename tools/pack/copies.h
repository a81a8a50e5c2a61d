#pragma once

#include "tools/pack/Recipe.h"

namespace pack {

// files/… is copied as it is, to the same place in the package.
std::vector<Recipe> readCopies(const std::filesystem::path &source);

} // namespace pack
