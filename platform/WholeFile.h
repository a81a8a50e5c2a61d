#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

namespace platform {

// Null for anything but a regular file that can be read; an empty one gives a buffer of no bytes.
std::unique_ptr<unsigned char[]> readWholeFile(const std::string &path, std::size_t &size);

// Writes beside the file and renames, so that whoever reads it finds the old content or the new one, whole. Only the
// player's own account may read it.
bool replaceFile(const std::string &path, std::string_view content);

} // namespace platform
