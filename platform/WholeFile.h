#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace platform {

// Writes beside the file and renames, so that whoever reads it finds the old content or the new one, whole. Only the
// player's own account may read a private file.
bool replaceFile(const std::string &path, std::string_view content, bool isPrivate = false);

} // namespace platform
