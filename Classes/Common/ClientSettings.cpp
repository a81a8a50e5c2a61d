/*
 * Holds the sound settings and what the program knows of its versions and store as globals, and
 * moves them between memory and files. Music.bin is four 32-bit integers in a fixed order, which
 * the reader and the writer must share. The JSON file is only read.
 */
#include "Classes/Common/ClientSettings.h"

#include "Classes/Common/Paths.h"
#include "Classes/Common/SettingsObject.h"
#include "engine/base/CCLog.h"
#include "platform/WholeFile.h"

#include <algorithm>
#include <cstddef>
#include <cstdio>
#include <cstring>

using orvel2d::CCLog;

std::int32_t MusicEnabled = 1;
std::int32_t EffectsEnabled = 1;
std::int32_t MusicVolume = 50;
std::int32_t EffectsVolume = 50;

SClientVersions ClientVersions;
std::string IosURL;
std::string IosAppId;
std::string StoreURL;
std::string BundleId;

static std::string musicPath() {
    return RootWritePath + "Music.bin";
}

void readMusicSettings() {
    std::size_t size = 0;
    if (const auto bytes = platform::readWholeFile(musicPath(), size)) {
        // Starts from the present values, so whatever a short file lacks stays as it is.
        std::array values{MusicEnabled, EffectsEnabled, MusicVolume, EffectsVolume};
        // Only whole numbers are taken: 10 bytes give 10 / 4 * 4 = 8, so two values. Bytes past
        // the sixteenth are ignored.
        std::memcpy(values.data(), bytes.get(), std::min(size, sizeof values) / sizeof values[0] * sizeof values[0]);
        MusicEnabled = values[0];
        EffectsEnabled = values[1];
        MusicVolume = std::clamp(values[2], 0, 100);
        EffectsVolume = std::clamp(values[3], 0, 100);
        if (size < sizeof values)
            CCLog("%s is cut short; what it lacks keeps its value", musicPath().c_str());
    } else {
        platform::putAside(musicPath());
    }
}

void writeMusicSettings() {
    const std::array values{MusicEnabled, EffectsEnabled, MusicVolume, EffectsVolume};
    if (!platform::replaceFile(musicPath(), {reinterpret_cast<const char *>(values.data()), sizeof values}))
        CCLog("%s could not be written; the sound settings are kept for this run only", musicPath().c_str());
}

// "2.1" is 2.1.0.
static void readVersion(const SettingsObject &settings, const char *key, const char *name,
                        std::array<std::int32_t, 3> &version) {
    char text[24];
    if (!settings.read(key, text))
        return;
    // Cleared only once the key is found, so parts that the text lacks become 0: "3" gives 3.0.0.
    version = {};
    std::sscanf(text, "%d.%d.%d", &version[0], &version[1], &version[2]);
    CCLog("%s version=%d.%d.%d", name, version[0], version[1], version[2]);
}

void readAppInternalConfig() {
    const auto settings = SettingsObject::fromFile("app_internal.json");
    // BinaryVersion and ResourceVersion refer into ClientVersions, so these two calls fill that
    // struct.
    readVersion(settings, "ios_version", "binary", BinaryVersion);
    readVersion(settings, "res_version", "resource", ResourceVersion);
    settings.read("IosURL", IosURL);
    settings.read("IosAppId", IosAppId);
    settings.read("StoreURL", StoreURL);
    settings.read("BundleId", BundleId);
}
