#pragma once

#include "tools/pack/SourceError.h"

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

namespace pack {

// How one or more files of the package are made. The files are made anew whenever `from` changes, so it holds all that
// they depend on.
struct Recipe {
    std::vector<std::string> files; // their paths in the package
    Place place;                    // where the sources ask for them
    std::string from;
    std::function<std::vector<std::string>()> make; // gives the files' contents
};

// Reads one kind of source below the source folder. Each kind has a file pair of its own; sources.cpp lists them.
using ReadSources = std::vector<Recipe> (*)(const std::filesystem::path &source);

} // namespace pack
