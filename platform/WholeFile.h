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

bool isThere(const std::string &path); // whatever it is, and whether it can be read or not

// For what is damaged or can't be read: it makes room for a new file, and stays beside it as ".damaged", of which the
// log tells. False when it can't be moved.
bool putAside(const std::string &path);

} // namespace platform
