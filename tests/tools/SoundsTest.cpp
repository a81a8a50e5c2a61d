/*
 * Writes sounds as lines of a table, has them made and measures what comes out. The samples pass
 * from makeSound, which gives the bytes of a sound file, through hear, which decodes them, to
 * strength, which tells how loud one pitch is in a stretch of them. The tests mostly compare such
 * strengths with each other, so few depend on an absolute loudness.
 */
#include "tools/pack/sounds.h"

#include "platform/SoundFile.h"
#include "tests/support/TemporaryFolder.h"
#include "tools/pack/sounding/instruments.h"

#include <gmock/gmock.h>
#include <numbers>

namespace {

using namespace pack;

// Only the first sound of the table is made, so further lines leave the path empty to add voices
// to it.
std::string makeSound(const std::string &lines) {
    const TemporaryFolder folder;
    folder.write("sounds.csv", "path, instrument, notes, arguments\n" + lines);
    return readSounds(folder.path()).at(0).make().at(0);
}

// What the line makes, as samples of the left side from -1 to 1.
std::vector<double> hear(const std::string &lines) {
    const TemporaryFolder folder;
    auto file = platform::SoundFile::open(folder.write("sound", makeSound(lines)));
    std::vector<int16_t> samples;
    // The loop has no body because each read adds to the samples already there, until none are
    // left.
    while (file->read(10'000, samples) > 0) {
    }
    std::vector<double> heard;
    for (size_t i = 0; i < samples.size(); i += size_t(file->channels()))
        heard.push_back(samples[i] / 32768.0);
    return heard;
}

// How much of a pitch there is in a part of a sound.
double strength(const std::vector<double> &sound, double hz, size_t first, size_t length) {
    // This is one term of a Fourier transform. The window fades both ends of the part, so that
    // other pitches hardly leak in, and has a mean of 1: a steady sine of height 0.5 gives about
    // 0.25, whatever its phase. Past the end of the sound counts as silence, as the sum is still
    // divided by the full length.
    double x = 0, y = 0;
    for (size_t i = 0; i < length && first + i < sound.size(); ++i) {
        double turn = 2 * std::numbers::pi * double(i) / double(length), window = 1 - std::cos(turn);
        double phase = 2 * std::numbers::pi * hz * double(i) / kRate;
        x += window * sound[first + i] * std::cos(phase);
        y += window * sound[first + i] * std::sin(phase);
    }
    return std::hypot(x, y) / double(length);
}

} // namespace

TEST(Sounds, InstrumentsAreInTune) {
    const std::pair<const char *, double> keys[] = {{"A2", 110}, {"C4", 261.626}, {"F#5", 739.989}};
    for (const char *name : {"marimba", "kalimba", "celesta", "glocken", "bell", "harp", "lute", "bass", "pizzicato",
                             "flute", "clarinet", "bassoon", "horn", "squeezebox", "strings"}) {
        for (const auto &[key, hz] : keys) {
            std::vector<double> sound = hear(std::string("a.wav,") + name + "," + key + ",step=0.6,room=0");
            double best = 0, cents = 0;
            // In cents, 1200 to the octave: at 30 the 110 Hz of A2 become about 111.9. The
            // strongest of these 13 pitches may be one step off.
            for (int off = -30; off <= 30; off += 5) {
                double found = strength(sound, hz * std::exp2(off / 1200.0), 4000, 20'000);
                if (found > best) {
                    best = found;
                    cents = off;
                }
            }
            EXPECT_NEAR(cents, 0, 5) << name << " " << key;
        }
    }
}

TEST(Sounds, PluckedNotesDoNotTick) {
    for (const char *name : {"harp", "lute", "bass", "pizzicato"}) {
        for (const char *key : {"A2", "C4", "F#5"}) {
            std::vector<double> sound = hear(std::string("a.wav,") + name + "," + key + ",step=0.6,room=0");
            double farthest = 0; // of all samples, from both their neighbours
            for (size_t i = 1; i + 1 < sound.size(); ++i) {
                // Both differences have the same sign only at a peak or a dip, so a steep but
                // smooth slope doesn't count. For 0.1, 0.5, 0.2 they are 0.4 and 0.3, and the
                // smaller, 0.3, would be a tick.
                double before = sound[i] - sound[i - 1], after = sound[i] - sound[i + 1];
                if (before * after > 0)
                    farthest = std::max(farthest, std::min(std::abs(before), std::abs(after)));
            }
            EXPECT_LT(farthest, 0.1) << name << " " << key;
        }
    }
}

TEST(Sounds, MusicIsTheSameEachTime) { // or every player would fetch it anew with every patch
    const std::string song = "a.ogg, song, Am F/A, tempo=120, beats=2\n, harp, 0 1 3 5\n";
    EXPECT_TRUE(makeSound(song) == makeSound(song));
}

TEST(Sounds, NotesComeWhenTheyAreWritten) {
    std::vector<double> sound = hear("a.wav, wood, A5 . A6 - .,  step=0.2, room=0\n"
                                     ",      flute, C4~C5 -, at=1, step=0.25, room=0\n");
    // Steps of 0.2 seconds put A6, the third entry, at 0.4.
    auto at = [&](double seconds, double hz) { return strength(sound, hz, size_t(seconds * kRate), 4410); };
    EXPECT_GT(at(0, 880), 10 * at(0.25, 880));
    EXPECT_GT(at(0.4, 1760), 10 * at(0, 1760));
    // The flute slides from C4, 261.63 Hz, to C5, 523.25 Hz, from second 1 on, so it is a little
    // above the first here and a little below the second at 1.4.
    EXPECT_GT(at(1.02, 268), 3 * at(1.02, 510));
    EXPECT_GT(at(1.4, 505), 3 * at(1.4, 268));
}

TEST(Sounds, SongsFollowTheirChordsAndLoopWithoutASeam) {
    std::vector<double> sound = hear("a.ogg, song, Am F/A, tempo=120, beats=2\n"
                                     ",      strings, 0+1+10 - - -, low=A3, room=0.5\n");
    // Two chords of two beats, at half a second a beat.
    ASSERT_EQ(sound.size(), 2u * kRate);
    auto at = [&](double seconds, double hz) { return strength(sound, hz, size_t(seconds * kRate), 22'050); };
    EXPECT_GT(at(0.4, 523.25), 5 * at(0.4, 880)); // C5, the third above the octave
    EXPECT_GT(at(1.4, 880), 5 * at(1.4, 523.25)); // A5
    EXPECT_GT(at(1.4, 220), 5 * at(1.4, 261.63)); // A3, the bass

    // The remainder joins the last sample to the first, as a player does when it loops.
    auto steepest = [&](size_t first, size_t last) {
        double most = 0;
        for (size_t i = first; i < last; ++i)
            most = std::max(most, std::abs(sound[(i + 1) % sound.size()] - sound[i % sound.size()]));
        return most;
    };
    EXPECT_LT(steepest(sound.size() - 5, sound.size() + 5), 1.5 * steepest(1000, sound.size() - 1000));
    EXPECT_GT(at(0, 698.46), at(0.4, 698.46)) << "the last chord rings into the first";
}

TEST(Sounds, VoicesAreAsLoudAsTheyAreAskedToBe) {
    auto loudest = [](const std::vector<double> &sound, double hz) { return strength(sound, hz, 2000, 20'000); };
    std::vector<double> sound = hear("a.wav, strings, A4, step=1, room=0\n"
                                     ",      clarinet, E5, step=1, room=0, volume=0.1\n");
    // E5 is no overtone of A4, so the strings add little to what is measured of the clarinet.
    EXPECT_NEAR(loudest(sound, 659.26) / loudest(sound, 440), 0.1, 0.05);
    std::vector<double> softer = hear("a.wav, strings, A4, step=1, room=0, loud=-20\n"
                                      ",      clarinet, E5, step=1, room=0, volume=0.1\n");
    // 20 decibels less is a tenth of the height.
    EXPECT_NEAR(loudest(softer, 440) / loudest(sound, 440), 0.1, 0.01);
}
