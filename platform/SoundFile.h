#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace platform {

// A sound file, read a piece at a time: WAV, Ogg, FLAC or MP3. A frame is one sample for each channel.
class SoundFile {
public:
    // Null for what can't be read as such a file.
    static std::unique_ptr<SoundFile> open(const std::string &path);
    ~SoundFile();

    int channels() const;
    int rate() const; // frames a second
    // The plain samples of a WAV file have 8 bits, or 16 with the low byte first; 0 for everything else.
    int plainBits() const;

    // Appends up to so many frames, and gives how many; fewer only at the end.
    std::size_t read(std::size_t frames, std::vector<std::int16_t> &samples);
    void rewind();

private:
    struct Handle;

    explicit SoundFile(std::unique_ptr<Handle> handle);

    std::unique_ptr<Handle> m_handle;
};

} // namespace platform
