#pragma once

#include "tools/pack/Recipe.h"

namespace pack {

// tables/NAME.csv becomes data/NAME.dat. The first line names the columns; 'name:text' and 'name:real' hold those,
// every other column whole numbers. 'name[12]' stands for twelve columns, whose values share a cell, 'name[12]:iirt'
// for twelve of which every third is real and every fourth an empty text; 'name=0' has no cells, but 0 in every row.
std::vector<Recipe> readTables(const std::filesystem::path &source);

} // namespace pack
