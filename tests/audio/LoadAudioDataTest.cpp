/*
 * Writes small sound files into a temporary folder and checks what CDLoadAudioData makes of them:
 * OpenAL format, rate and bytes, or nothing for a file it refuses. A tiny FLAC file that unpacks
 * to a huge sound checks the limit on size. The last test checks how relative paths become full
 * ones.
 */
#include "audio/CDLoadAudioData.h"

#include "audio/CDUtilities.h"
#include "platform/Folders.h"
#include "tests/support/writeSound.h"

#include <AL/al.h>
#include <gmock/gmock.h>

// In mono the three frames are 0, 0.25 and 0.5. A second channel lies 0.5 lower.
static double step(int frame, int channel) {
    return frame * 0.25 - channel * 0.5;
}

TEST(LoadAudioData, takesWavesAsTheyAreAndConvertsTheRest) {
    const TemporaryFolder folder;
    const struct {
        const char *name;
        int channels, rate, format;
        std::optional<int> result;
        std::size_t size;
    } cases[] = {
        {"a.wav", 2, 44100, SF_FORMAT_WAV | SF_FORMAT_PCM_16, AL_FORMAT_STEREO16, 12},
        {"b.WAV", 1, 22050, SF_FORMAT_WAV | SF_FORMAT_PCM_U8, AL_FORMAT_MONO8, 3},
        {"c", 2, 8000, SF_FORMAT_WAV | SF_FORMAT_PCM_U8, AL_FORMAT_STEREO8, 6},
        {"d.wav", 1, 44100, SF_FORMAT_WAV | SF_FORMAT_PCM_24, {}, 0},
        {"e.wav", 1, 44100, SF_FORMAT_WAV | SF_FORMAT_PCM_16 | SF_ENDIAN_BIG, {}, 0},
        {"f.wav", 3, 44100, SF_FORMAT_WAV | SF_FORMAT_PCM_16, {}, 0},
        {"g.wav", 1, 44100, SF_FORMAT_FLAC | SF_FORMAT_PCM_16, {}, 0},
        {"h.flac", 1, 48000, SF_FORMAT_FLAC | SF_FORMAT_PCM_24, AL_FORMAT_MONO16, 6},
        {"i.aif", 2, 44100, SF_FORMAT_AIFF | SF_FORMAT_PCM_16, AL_FORMAT_STEREO16, 12},
        {"j.flac", 3, 44100, SF_FORMAT_FLAC | SF_FORMAT_PCM_16, {}, 0},
    };
    // With 3 frames, the size is 3 * channels * bytes per sample, so 12 for 16-bit stereo. h.flac
    // has 24 bits and still gives 6 bytes, as it is converted to 16.
    for (const auto &[name, channels, rate, format, result, size] : cases) {
        const auto data = CDLoadAudioData(writeSound(folder, name, 3, step, channels, rate, format));
        ASSERT_EQ(data.has_value(), result.has_value()) << name;
        if (!data)
            continue;
        EXPECT_EQ(data->format, *result) << name;
        EXPECT_EQ(data->frequency, rate) << name;
        EXPECT_EQ(data->samples.size(), size) << name;
    }
    // Eight-bit waves have their zero at 128, so 0.25 is 128 + 32 = 160. In 16 bits it is 0x2000,
    // low byte first.
    EXPECT_THAT(CDLoadAudioData(folder.path() + "b.WAV")->samples, testing::ElementsAre(128, 160, 192));
    EXPECT_THAT(CDLoadAudioData(folder.path() + "h.flac")->samples, testing::ElementsAre(0, 0, 0, 0x20, 0, 0x40));
    EXPECT_FALSE(CDLoadAudioData(folder.path() + "missing.wav"));
}

// A small file that holds more than an hour of silence.
TEST(LoadAudioData, refusesWhatFillsTheMemory) {
    const TemporaryFolder folder;
    const std::string path = folder.path() + "hours.flac";
    SF_INFO info{0, 8000, 1, SF_FORMAT_FLAC | SF_FORMAT_PCM_16, 0, 0};
    SNDFILE *file = sf_open(path.c_str(), SFM_WRITE, &info);
    // 80 such minutes are 38.4 million samples, or 76.8 million bytes at 16 bits.
    const std::vector<short> minute(60 * 8000);
    for (int i = 0; i < 80; ++i)
        sf_writef_short(file, minute.data(), std::ssize(minute));
    sf_close(file);
    EXPECT_LT(std::filesystem::file_size(path), 1'000'000);
    EXPECT_FALSE(CDLoadAudioData(path));
}

TEST(LoadAudioData, looksForRelativePathsInThePackage) {
    const TemporaryFolder folder;
    const std::string there = folder.write("sound/there.wav", "");
    platform::Folders::setPackage(folder.path());
    EXPECT_EQ(CDUtilities::fullPathFromRelativePath("sound/there.wav"), there);
    for (const char *path : {"sound/missing.wav", "/sound/there.wav", ""})
        EXPECT_EQ(CDUtilities::fullPathFromRelativePath(path), path);
    // The package folder is static state that outlasts this test, so it must not go on naming this
    // folder.
    platform::Folders::setPackage("");
}
