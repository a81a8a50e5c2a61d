#pragma once

#include "tests/support/TemporaryFolder.h"

#include <sndfile.h>
#include <string>
#include <vector>

// Writes a sound file of which `sample(frame, channel)` tells each sample, from -1 to 1; gives its full path. The
// name's ending chooses the kind of file.
template <class Sample>
std::string writeSound(const TemporaryFolder &folder, const std::string &name, int frames, Sample sample,
                       int channels = 2, int rate = 44100, int format = 0) {
    if (format == 0)
        format = name.ends_with(".ogg")    ? SF_FORMAT_OGG | SF_FORMAT_VORBIS
                 : name.ends_with(".flac") ? SF_FORMAT_FLAC | SF_FORMAT_PCM_16
                 : name.ends_with(".mp3")  ? SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III
                                           : SF_FORMAT_WAV | SF_FORMAT_PCM_16;
    std::vector<float> samples;
    for (int frame = 0; frame < frames; ++frame)
        for (int channel = 0; channel < channels; ++channel)
            samples.push_back(float(sample(frame, channel)));
    const std::string path = folder.path() + name;
    SF_INFO info{.frames = 0, .samplerate = rate, .channels = channels, .format = format, .sections = 0, .seekable = 0};
    SNDFILE *file = sf_open(path.c_str(), SFM_WRITE, &info);
    sf_writef_float(file, samples.data(), frames);
    sf_close(file);
    return path;
}

// One level throughout, so that what is heard tells how loud it plays.
inline std::string writeLevel(const TemporaryFolder &folder, const std::string &name, double level, int frames,
                              int channels = 2) {
    return writeSound(
        folder, name, frames, [level](int, int) { return level; }, channels);
}
