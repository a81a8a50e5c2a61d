#pragma once

#include "tools/pack/Recipe.h"

namespace pack {

// sounds.csv becomes effects and loops of music; its head says how a line is written.
std::vector<Recipe> readSounds(const std::filesystem::path &source);

} // namespace pack
