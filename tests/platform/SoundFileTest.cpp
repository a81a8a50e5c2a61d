/*
 * Writes short sounds in several formats, decodes them with SoundFile and compares the samples
 * with the function they were made from. readAll() drains a file until it gives no more, so the
 * number of samples shows whether anything was added or lost. The later tests hand over files that
 * are too loud, joined, missing, of the wrong kind or damaged.
 */
#include "platform/SoundFile.h"

#include "tests/support/writeSound.h"

#include <cmath>
#include <gmock/gmock.h>
#include <sys/stat.h>

namespace {

using namespace platform;

std::vector<std::int16_t> readAll(SoundFile &file) {
    std::vector<std::int16_t> samples;
    // Samples are appended in blocks of up to 1000 frames; zero or less ends the reading.
    while (file.read(1000, samples) > 0) {
    }
    return samples;
}

double wave(int frame, int channel) {
    // The right side is half as loud and upside down, so swapped or mixed channels can't pass.
    return 0.5 * std::sin(frame * 0.05) * (channel == 0 ? 1 : -0.5);
}

} // namespace

TEST(SoundFile, readsEveryKindAndStartsAgain) {
    const TemporaryFolder folder;
    for (const char *name : {"a.wav", "a.flac", "a.ogg", "a.mp3"}) {
        const auto file = SoundFile::open(writeSound(folder, name, 44100, wave));
        ASSERT_TRUE(file) << name;
        EXPECT_EQ(file->channels(), 2) << name;
        EXPECT_EQ(file->rate(), 44100) << name;
        EXPECT_EQ(file->plainBits(), std::string(name) == "a.wav" ? 16 : 0);
        const auto samples = readAll(*file);
        // Two samples a frame, exactly: the silence that an MP3 encoder adds at the ends must be
        // gone, or a loop would have a hole.
        ASSERT_EQ(samples.size(), 2 * 44100) << name << " must loop without a gap";
        // Stays away from the ends and allows 0.02, because two of the formats are lossy.
        for (int frame = 5000; frame < 40000; frame += 777) {
            EXPECT_NEAR(samples[frame * 2] / 32768.0, wave(frame, 0), 0.02) << name;
            EXPECT_NEAR(samples[frame * 2 + 1] / 32768.0, wave(frame, 1), 0.02) << name;
        }
        file->rewind();
        EXPECT_EQ(readAll(*file), samples) << name;
    }
}

TEST(SoundFile, cutsWhatIsTooLoud) {
    const TemporaryFolder folder;
    // Frame 0 isn't a number and may become anything, but it must still give one sample. Frames 1
    // and 2 are -1.5 and 1.5 and must stop at the limits of 16 bits instead of wrapping round.
    const auto path = writeSound(
        folder, "loud.wav", 3, [](int frame, int) { return frame == 0 ? NAN : frame * 3 - 4.5; }, 1, 44100,
        SF_FORMAT_WAV | SF_FORMAT_FLOAT);
    EXPECT_THAT(readAll(*SoundFile::open(path)), testing::ElementsAre(testing::_, -32768, 32767));
}

TEST(SoundFile, saysThatOnlyTheFirstOfJoinedFilesIsPlayed) {
    const TemporaryFolder folder;
    const std::string whole = writeSound(folder, "a.ogg", 44100, wave), content = folder.read("a.ogg");
    for (const bool isJoined : {false, true}) {
        testing::internal::CaptureStderr();
        // Two Ogg files in a row form a valid stream of two sounds. Only the first is decoded, so
        // the length is the same both times, but the joined one brings a complaint.
        const auto file = SoundFile::open(folder.write("b.ogg", isJoined ? content + content : content));
        EXPECT_EQ(testing::internal::GetCapturedStderr().find("several sounds") != std::string::npos, isJoined);
        EXPECT_EQ(readAll(*file).size(), 2 * 44100);
    }
}

TEST(SoundFile, refusesWhatIsNone) {
    const TemporaryFolder folder;
    EXPECT_FALSE(SoundFile::open(folder.path() + "missing.wav"));
    EXPECT_FALSE(SoundFile::open(folder.path()));
    EXPECT_FALSE(SoundFile::open(folder.write("empty.wav", "")));
    testing::internal::CaptureStderr();
    EXPECT_FALSE(SoundFile::open(folder.write("text.ogg", "once upon a time")));
    EXPECT_THAT(testing::internal::GetCapturedStderr(), testing::HasSubstr("text.ogg can't be played"));
    const std::string pipe = folder.path() + "pipe.wav";
    // Opening a pipe to read normally waits for a writer, and here none comes, so it must be
    // refused without waiting.
    ASSERT_EQ(::mkfifo(pipe.c_str(), 0600), 0);
    EXPECT_FALSE(SoundFile::open(pipe));
}

// Whatever a byte or the end of a file claims, reading ends, and in little time.
TEST(SoundFile, survivesDamage) {
    const TemporaryFolder folder;
    testing::internal::CaptureStderr(); // the MP3 decoder complains
    for (const std::string name : {"a.wav", "a.flac", "a.ogg", "a.mp3"}) {
        writeSound(folder, name, 5000, wave);
        const std::string whole = folder.read(name);
        // Tries each of the first 200 bytes, where the headers are, and then every 97th.
        for (std::size_t at = 0; at < whole.size(); at += at < 200 ? 1 : 97) {
            std::string damaged = whole;
            // Turning over all bits changes the byte whatever it was.
            damaged[at] = char(~damaged[at]);
            // A good file gives 10,000 samples, so the limit is a thousand times that; it catches
            // a decoder that believes a wild length. Not opening at all is fine too.
            for (const std::string &content : {damaged, whole.substr(0, at)})
                if (const auto file = SoundFile::open(folder.write("damaged" + name, content)))
                    EXPECT_LT(readAll(*file).size(), 10'000'000u) << name << " " << at;
        }
    }
    // gtest allows only one capture of stderr at a time, so this one has to be closed.
    testing::internal::GetCapturedStderr();
}
