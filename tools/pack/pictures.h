#pragma once

#include "tools/pack/Recipe.h"

namespace pack {

// pictures.csv becomes PNG files, sheets with their property lists and bitmap fonts; its head says how a line is
// written.
std::vector<Recipe> readPictures(const std::filesystem::path &source);

} // namespace pack
