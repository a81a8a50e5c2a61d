/*
 * Reads a whole sound file into samples that OpenAL takes. The extension picks the route: plain
 * samples keep their width, others become 16-bit. Both routes end in readAll, which gathers 16-bit
 * samples first and narrows them afterwards if 8 bits are wanted.
 */
#include "audio/CDLoadAudioData.h"

#include "platform/SoundFile.h"

#include <AL/al.h>
#include <cstring>
#include <filesystem>
#include <strings.h>

// Six minutes of stereo; what is longer is music, and is played from its file. A small packed file may hold far more.
static constexpr std::size_t kMostSamples = std::size_t{1} << 25;

// `bits` is how the samples are to be held.
static std::optional<CDAudioData> readAll(platform::SoundFile &file, int bits) {
    std::vector<std::int16_t> samples;
    // Counted after each read, so that a file which unpacks to too much is given up early instead
    // of filling the memory.
    while (file.read(1 << 14, samples) > 0)
        if (samples.size() > kMostSamples)
            return std::nullopt;
    const bool isStereo = file.channels() > 1;
    CDAudioData data{.samples = {}, .format = 0, .frequency = file.rate()};
    if (bits == 8) {
        data.format = isStereo ? AL_FORMAT_STEREO8 : AL_FORMAT_MONO8;
        // OpenAL's 8-bit samples are unsigned with silence at 128: -32768 becomes 0, 0 becomes
        // 128, and 32767 becomes 255.
        for (const std::int16_t sample : samples)
            data.samples.push_back(static_cast<std::uint8_t>((sample >> 8) + 128));
    } else {
        data.format = isStereo ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16;
        data.samples.resize(samples.size() * sizeof samples[0]);
        // An empty vector may have a null data(), which memcpy must not get even for no bytes.
        if (!samples.empty())
            std::memcpy(data.samples.data(), samples.data(), data.samples.size());
    }
    return data;
}

std::optional<CDAudioData> CDLoadAudioData(const std::string &path) {
    const std::string extension = std::filesystem::path(path).extension();
    const bool isWave = extension.empty() || ::strcasecmp(extension.c_str(), ".wav") == 0;
    return isWave ? CDLoadWaveData(path) : CDLoadConvertedData(path);
}

std::optional<CDAudioData> CDLoadWaveData(const std::string &path) {
    const auto file = platform::SoundFile::open(path);
    if (!file || file->channels() > 2 || file->plainBits() == 0)
        return std::nullopt;
    return readAll(*file, file->plainBits());
}

std::optional<CDAudioData> CDLoadConvertedData(const std::string &path) {
    const auto file = platform::SoundFile::open(path);
    if (!file || file->channels() > 2)
        return std::nullopt;
    return readAll(*file, 16);
}
