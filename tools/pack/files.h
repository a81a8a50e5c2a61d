#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace pack {

std::string readFile(const std::filesystem::path &path);

// Writes beside the old file and renames, so that a reader finds the old or the new one, never half of one.
void writeFile(const std::filesystem::path &path, std::string_view content);

// The files in a folder and below it, in order of their names; nothing for a folder that isn't there. Hidden files are
// left out.
std::vector<std::filesystem::path> filesBelow(const std::filesystem::path &folder, std::string_view extension = "");

} // namespace pack
