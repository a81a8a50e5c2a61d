/*
 * Decodes sound files with libsndfile into interleaved 16-bit samples. open() turns away what
 * isn't a regular file or can't be decoded, and complains of joined Ogg files but opens them.
 * After that, read() goes on from where it last stopped until it returns 0, and rewind() starts
 * over.
 */
#include "platform/SoundFile.h"
#include "platform/Complaint.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <numeric>
#include <sndfile.h>

namespace platform {

// Owns the open file: it is closed when the SoundFile goes.
struct SoundFile::Handle {
    ~Handle() { sf_close(file); }

    SNDFILE *file = nullptr;
    SF_INFO info{};
};

// Decoders may go beyond full volume; it is cut there, not turned over.
static std::int16_t toSample(float value) {
    // 0.5 becomes 16384 and -1 becomes -32768; 1 would be 32768, which doesn't fit and wraps round
    // to the lowest value unless it is cut to 32767.
    return static_cast<std::int16_t>(std::lrint(std::fmin(std::fmax(value * 32768, -32768), 32767)));
}

// Ogg files can be joined end to end; only the first of them is decoded.
static bool isJoined(const std::string &path) {
    // Places in an Ogg page header of 27 bytes: the flags, and the number of entries in the table
    // of lengths that follows it.
    constexpr int kKind = 5, kSegments = 26;
    constexpr std::uint8_t kBegins = 2;
    std::ifstream file(path, std::ios::binary);
    std::array<std::uint8_t, 27> page;
    std::array<std::uint8_t, 255> lengths;
    const auto read = [&file](std::uint8_t *bytes, int count) {
        return bool(file.read(reinterpret_cast<char *>(bytes), count));
    };
    for (bool isFirst = true; read(page.data(), page.size()) && std::memcmp(page.data(), "OggS", 4) == 0;
         isFirst = false) {
        // The first page of a file begins a stream in any case, so only a later one counts.
        if (!isFirst && page[kKind] & kBegins)
            return true;
        const int segments = page[kSegments];
        if (!read(lengths.data(), segments))
            break;
        // The lengths add up to the page's body: 255, 255 and 40 skip 550 bytes, to the next
        // header.
        file.seekg(std::accumulate(lengths.begin(), lengths.begin() + segments, 0), std::ios::cur);
    }
    return false;
}

std::unique_ptr<SoundFile> SoundFile::open(const std::string &path) {
    std::error_code error;
    if (!std::filesystem::is_regular_file(path, error)) // opening a pipe would wait for its writer
        return nullptr;
    auto handle = std::make_unique<Handle>();
    // libsndfile wants the format to be zero when it opens a file to read; info{} sees to that.
    handle->file = sf_open(path.c_str(), SFM_READ, &handle->info);
    if (!handle->file) {
        // There is no file to ask, and null stands for the last failure to open one.
        complain("The sound %s can't be played: %s", path.c_str(), sf_strerror(nullptr));
        return nullptr;
    }
    if (isJoined(path))
        complain("%s holds several sounds; only the first is played", path.c_str());
    return std::unique_ptr<SoundFile>(new SoundFile(std::move(handle)));
}

SoundFile::SoundFile(std::unique_ptr<Handle> handle) : m_handle(std::move(handle)) {}

SoundFile::~SoundFile() = default;

int SoundFile::channels() const {
    return m_handle->info.channels;
}

int SoundFile::rate() const {
    return m_handle->info.samplerate;
}

// The whole format must match, container and coding together; compressed files and 24-bit ones,
// for instance, give 0.
int SoundFile::plainBits() const {
    switch (m_handle->info.format) {
    case SF_FORMAT_WAV | SF_FORMAT_PCM_U8:
    case SF_FORMAT_WAVEX | SF_FORMAT_PCM_U8:
        return 8;
    case SF_FORMAT_WAV | SF_FORMAT_PCM_16:
    case SF_FORMAT_WAVEX | SF_FORMAT_PCM_16:
        return 16;
    default:
        return 0;
    }
}

// Appends to what samples holds and counts in frames: 100 frames of stereo add 200 samples. At the
// end of the file, and on an error, it returns 0 and leaves samples as it was.
std::size_t SoundFile::read(std::size_t frames, std::vector<std::int16_t> &samples) {
    const auto width = static_cast<std::size_t>(channels());
    std::vector<float> piece(frames * width);
    const sf_count_t count = sf_readf_float(m_handle->file, piece.data(), static_cast<sf_count_t>(frames));
    if (count <= 0)
        return 0;
    piece.resize(static_cast<std::size_t>(count) * width);
    // A position rather than an iterator, because resize() may move the samples.
    const auto before = std::ssize(samples);
    samples.resize(samples.size() + piece.size());
    std::ranges::transform(piece, samples.begin() + before, toSample);
    return static_cast<std::size_t>(count);
}

void SoundFile::rewind() {
    sf_seek(m_handle->file, 0, SEEK_SET);
}

} // namespace platform
