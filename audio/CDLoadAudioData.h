#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// A whole sound as OpenAL takes it.
struct CDAudioData {
    std::vector<std::uint8_t> samples;
    std::int32_t format; // AL_FORMAT_MONO8, MONO16, STEREO8 or STEREO16
    std::int32_t frequency;
};

// Nothing for a file that can't be read, has more than two channels, or holds more than is sensible for an effect.
// Files named .wav, or without an extension, are taken as they are: 8-bit or little-endian 16-bit samples; every other
// one becomes 16-bit samples.
std::optional<CDAudioData> CDLoadAudioData(const std::string &path);
std::optional<CDAudioData> CDLoadWaveData(const std::string &path);
std::optional<CDAudioData> CDLoadConvertedData(const std::string &path);
