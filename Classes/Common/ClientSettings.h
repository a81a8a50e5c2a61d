#pragma once

#include <array>
#include <cstdint>
#include <string>

// What the client keeps outside the tables: sound and version. A file that is missing or damaged
// leaves its values as they were.

// Music.bin. Switches are on when not 0; volumes go from 0 to 100.
extern std::int32_t MusicEnabled;
extern std::int32_t EffectsEnabled;
extern std::int32_t MusicVolume;
extern std::int32_t EffectsVolume;

// app_internal.json
struct SClientVersions {
    std::array<std::int32_t, 3> binary{1, 0, 0}; // major, minor, patch
    std::array<std::int32_t, 3> resource{1, 0, 0};
};
extern SClientVersions ClientVersions; // the login packets send the six numbers as one run
inline std::array<std::int32_t, 3> &BinaryVersion = ClientVersions.binary;
inline std::array<std::int32_t, 3> &ResourceVersion = ClientVersions.resource;
extern std::string IosURL;
extern std::string IosAppId;
extern std::string StoreURL; // of the application store's look-up service, which knows the program by its bundle id
extern std::string BundleId;

// Called once at start.
void readMusicSettings();
void readAppInternalConfig();

void writeMusicSettings();
