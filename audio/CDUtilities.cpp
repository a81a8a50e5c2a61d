/*
 * Turns a relative path into a package path when that file exists; empty, absolute and missing
 * paths come back unchanged.
 */
#include "audio/CDUtilities.h"

#include "platform/Folders.h"

#include <filesystem>

std::string CDUtilities::fullPathFromRelativePath(const std::string &path) {
    if (path.empty() || path.starts_with('/'))
        return path;
    const std::string packaged = platform::Folders::package() + path;
    // With an error code, a failed check counts as missing instead of throwing.
    std::error_code error;
    return std::filesystem::exists(packaged, error) ? packaged : path;
}
