#pragma once

#include "tools/pack/Recipe.h"

#include <map>

namespace pack {

// The lists in pictures/ become PNG files, sheets with their property lists and bitmap fonts; the head of common.csv
// says how a line is written.
std::vector<Recipe> readPictures(const std::filesystem::path &source);

// How large each of them is, by its path; one in a sheet stands below the sheet's list.
struct PictureSize {
    int width = 0;
    int height = 0;
};
std::map<std::string, PictureSize> readPictureSizes(const std::filesystem::path &source);

} // namespace pack
