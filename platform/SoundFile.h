#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace platform {

// A sound file as it is read, a piece at a time: WAV, Ogg, FLAC or MP3, mono or stereo. A frame is one sample for each
// channel.
class SoundFile {
public:
    // Null for what can't be read as such a file.
    static std::unique_ptr<SoundFile> open(const std::string &path);
    ~SoundFile();

    int channels() const;
    int rate() const; // frames a second
    // How a WAV file holds its samples: 8 for unsigned bytes, 16 for little-endian words, 0 for anything else.
    int plainBits() const;

    // As many frames as there still are, as 16-bit samples, whatever the file holds.
    std::size_t read(std::int16_t *samples, std::size_t frames);
    // The same as they lie in the file.
    std::size_t readPlain(std::uint8_t *bytes, std::size_t count);
    void rewind();

private:
    struct Handle;

    explicit SoundFile(std::unique_ptr<Handle> handle);

    std::unique_ptr<Handle> m_handle;
};

} // namespace platform
