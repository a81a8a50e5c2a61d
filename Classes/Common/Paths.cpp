/*
 * Defines the shared path variables and takes the package's folder from platform::Folders.
 */
#include "Classes/Common/Paths.h"

#include "platform/Folders.h"

std::string RootWritePath;
std::string RootFullPath;
std::int32_t PlatformType = IosPlatform;

std::string getBundlePath() {
    return platform::Folders::package();
}
