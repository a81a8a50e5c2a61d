#pragma once

#include <string>

namespace CDUtilities {

// A relative path becomes that of a file in the package, if there is one.
std::string fullPathFromRelativePath(const std::string &path);

} // namespace CDUtilities
