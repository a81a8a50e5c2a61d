#pragma once

#include <cstdint>
#include <string>

extern std::string RootWritePath; // the folder for the game's own files, ending in "/"
extern std::string RootFullPath;  // "Res/" in it
extern std::int32_t PlatformType; // 1 Windows, 2 Android, 3 iOS: chooses the folder of the sounds

// Looks for every resource in the folder of downloaded patches first, then in the package. Called once, before anything
// is loaded.
void initializePaths();

std::string getBundlePath(); // the package's folder, ending in "/"
