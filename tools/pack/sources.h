#pragma once

#include "tools/pack/Recipe.h"

namespace pack {

// What the whole source folder asks for.
std::vector<Recipe> readSources(const std::filesystem::path &source);

} // namespace pack
