#pragma once

#include <cstdint>
#include <string>

// Where the game's files are. The start fills these in.

extern std::string RootWritePath; // the folder for the game's own files, ending in "/"
extern std::string RootFullPath;  // "Res/" in it

enum PlatformKind : std::int32_t { WindowsPlatform = 1, AndroidPlatform, IosPlatform };
extern std::int32_t PlatformType; // chooses the folder of the sounds

std::string getBundlePath(); // the package's folder, ending in "/"
