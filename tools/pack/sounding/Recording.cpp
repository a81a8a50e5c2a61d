/*
 * Mixes voices into a stereo recording and encodes it in memory as WAV or Ogg Vorbis. Notes are
 * added to a voice, voices to the recording, which keeps two sides and a third line that feeds the
 * room. Then finish adds the echo, brightens, sets the loudness, lowers peaks and fades the end,
 * in that order, because the later steps measure what the earlier ones made. It changes the
 * samples in place, so it is to run once, after the last voice and before wav or ogg.
 */
#include "tools/pack/sounding/Recording.h"

#include "tools/pack/sounding/Filter.h"

#include <algorithm>
#include <cstring>
#include <numeric>
#include <ogg/ogg.h>
#include <sndfile.h>
#include <span>
#include <stdexcept>

namespace pack {

namespace {

constexpr float kFullest = 0.9f;

// A small theatre: eight ways from wall to wall, each of which takes a little of the high part away.
class Room {
public:
    Room() {
        constexpr std::array<size_t, 8> kWays{1423, 1637, 1847, 2053, 2269, 2477, 2711, 2939};
        for (size_t i = 0; i < kWays.size(); ++i) {
            m_ways[i].resize(kWays[i]);
            // A longer way is passed less often in a second, so it has to lose more each time for
            // all eight to fade equally fast. 1423 samples keep about 0.84 and 2939 about 0.70.
            m_keep[i] = float(std::pow(0.001, double(kWays[i]) / kRate / kSeconds));
        }
    }

    std::array<float, 2> next(float in) {
        std::array<float, 8> out;
        float sum = 0;
        for (size_t i = 0; i < out.size(); ++i) {
            // Moves part of the way towards the sample that comes out, which smooths quick changes
            // and so dulls the echo a little more on each pass.
            m_dull[i] += 0.55f * (m_ways[i][m_at[i]] - m_dull[i]);
            out[i] = m_dull[i] * m_keep[i];
            sum += out[i];
        }
        for (size_t i = 0; i < out.size(); ++i) { // each wall sends to all the others
            // A quarter is 2 / 8, for eight ways: with that share the exchange keeps the energy as
            // it is, and the loss comes from m_keep and m_dull alone. A lone 1 becomes 0.75 and
            // seven times -0.25, whose squares again add up to 1. Another number of ways needs
            // another share.
            m_ways[i][m_at[i]] = in + out[i] - sum / 4;
            m_at[i] = m_at[i] + 1 == m_ways[i].size() ? 0 : m_at[i] + 1;
        }
        // The two sides hear different ways, and the changing signs keep their echoes unlike each
        // other.
        return {out[0] - out[2] + out[4] - out[6], out[1] - out[3] + out[5] - out[7]};
    }

private:
    static constexpr double kSeconds = 1.3; // until a thousandth is left

    std::array<Wave, 8> m_ways;
    std::array<size_t, 8> m_at{};
    std::array<float, 8> m_keep{}, m_dull{};
};

// As ITU-R BS.1770 weighs it, over all moments that are not far softer than the loudest. A moment is a fifth of a
// second: that is what the ear takes.
double loudnessOf(std::span<const Wave> sides) {
    constexpr size_t kMoment = kRate / 5;
    // The extra moment takes the remainder and keeps the list from being empty, which max below
    // relies on.
    std::vector<double> moments(sides[0].size() / kMoment + 1);
    for (const Wave &side : sides) {
        Filter head(Filter::Kind::HighShelf, 1682, 0.7, 4), low(Filter::Kind::High, 38, 0.5);
        for (size_t i = 0; i < side.size(); ++i) {
            double heard = low.next(head.next(side[i]));
            moments[i / kMoment] += heard * heard / kMoment / double(sides.size());
        }
    }
    // A tenth of the power is 10 decibels below the loudest moment. That moment itself stays, so
    // the division below has at least one to count.
    double least = std::ranges::max(moments) / 10, sum = 0;
    std::erase_if(moments, [least](double moment) { return moment < least; });
    for (double moment : moments)
        sum += moment;
    // The small addend keeps the logarithm finite: silence gives -120.
    return 10 * std::log10(sum / double(moments.size()) + 1e-12);
}

// A file that grows in memory.
struct Memory {
    std::string content;
    size_t at = 0;

    static SF_VIRTUAL_IO io() {
        // The functions stand in the order of SF_VIRTUAL_IO: length, seek, read, write, tell. They
        // share the one position, `at`.
        return {[](void *user) { return sf_count_t(static_cast<Memory *>(user)->content.size()); },
                [](sf_count_t offset, int whence, void *user) {
                    Memory &memory = *static_cast<Memory *>(user);
                    size_t base = whence == SEEK_CUR ? memory.at : whence == SEEK_END ? memory.content.size() : 0;
                    memory.at = size_t(sf_count_t(base) + offset);
                    return sf_count_t(memory.at);
                },
                [](void *target, sf_count_t count, void *user) {
                    Memory &memory = *static_cast<Memory *>(user);
                    size_t length = std::min(size_t(count), memory.content.size() - memory.at);
                    std::memcpy(target, &memory.content[memory.at], length);
                    memory.at += length;
                    return sf_count_t(length);
                },
                [](const void *source, sf_count_t count, void *user) {
                    Memory &memory = *static_cast<Memory *>(user);
                    // A write may go back into what is there, as when a header is completed at the
                    // end, so the content grows if needed but never shrinks.
                    memory.content.resize(std::max(memory.content.size(), memory.at + size_t(count)));
                    std::memcpy(&memory.content[memory.at], source, size_t(count));
                    memory.at += size_t(count);
                    return count;
                },
                [](void *user) { return sf_count_t(static_cast<Memory *>(user)->at); }};
    }
};

// The encoder gives every stream another number. A fixed one makes the package the same each time, and a player fetches
// only what has changed.
void fixStreamNumber(std::string &stream) {
    constexpr size_t kHeader = 27, kNumber = 14, kSegments = 26;
    for (size_t at = 0; at + kHeader < stream.size();) {
        // A page has 27 fixed bytes, the last of which counts the segments, then one length byte
        // for each segment. With 3 segments the body starts at byte 30, and the sum of those three
        // bytes is its length.
        auto *start = reinterpret_cast<unsigned char *>(&stream[at]), *body = start + kHeader + start[kSegments];
        ogg_page page{start, body - start, body, std::accumulate(start + kHeader, body, 0L)};
        std::fill_n(start + kNumber, 4, 0);
        // The checksum covers the header too, so it is set after the number has been changed;
        // otherwise a decoder would reject the page.
        ogg_page_checksum_set(&page);
        at += size_t(page.header_len + page.body_len);
    }
}

std::string encode(int format, int channels, const Wave &samples) {
    Memory memory;
    SF_VIRTUAL_IO io = Memory::io();
    SF_INFO info{0, kRate, channels, format, 0, 0};
    SNDFILE *file = sf_open_virtual(&io, SFM_WRITE, &info, &memory);
    if (!file)
        throw std::runtime_error(sf_strerror(nullptr));
    double quality = 0.4;
    // Has to come before the first samples are written.
    sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    constexpr sf_count_t kPiece = 4096; // the Ogg encoder runs out of stack with more
    sf_count_t frames = std::ssize(samples) / channels;
    for (sf_count_t at = 0; at < frames; at += kPiece)
        sf_writef_float(file, &samples[size_t(at * channels)], std::min(kPiece, frames - at));
    // Closing writes what the encoder still holds, so the content is complete only after it.
    sf_close(file);
    return std::move(memory.content);
}

} // namespace

void Voice::add(const Wave &note, double start) {
    size_t first = size_t(std::fmax(start, 0) * kRate);
    // A loop has a fixed length, and what sounds beyond its end is added at its beginning: with a
    // loop of 44100 samples, a note of 30000 that starts at 0.5 s puts 22050 before the end and
    // 7950 at the start. Without a loop the wave grows to fit.
    m_wave.resize(m_loop > 0 ? m_loop : std::max(m_wave.size(), first + note.size()));
    size_t at = first % m_wave.size();
    for (float sample : note) {
        m_wave[at] += sample;
        at = at + 1 == m_wave.size() ? 0 : at + 1;
    }
}

void Recording::add(const Voice &voice, double volume, double side, double room) {
    const Wave &wave = voice.wave();
    // Takes out the voice's own loudness, so that volumes compare between voices: one measured at
    // -20 is raised tenfold before its volume applies.
    double gain = volume * std::pow(10, -loudnessOf({&wave, 1}) / 20);
    // Side -1 to 1 becomes an angle from 0 to a quarter turn. As the squares of cosine and sine
    // add up to 1, the power stays the same wherever the voice stands; in the middle the root of 2
    // makes both shares 1.
    double turn = (side + 1) * std::numbers::pi / 4;
    auto mix = [&wave](Wave &into, double share) {
        into.resize(std::max(into.size(), wave.size()));
        for (size_t i = 0; i < wave.size(); ++i)
            into[i] += float(share) * wave[i];
    };
    mix(m_sides[0], gain * std::cos(turn) * std::numbers::sqrt2);
    mix(m_sides[1], gain * std::sin(turn) * std::numbers::sqrt2);
    mix(m_toRoom, gain * room);
}

void Recording::scale(double gain) {
    for (Wave &side : m_sides)
        for (float &sample : side)
            sample *= float(gain);
}

void Recording::addRoom(bool isLoop) {
    Room room;
    // For a loop, the last second, or the whole if it is shorter, runs through the room first and
    // its output is dropped. Otherwise a second of silence is appended, in which the echo can die
    // away.
    if (isLoop) // the room has heard the end when the loop begins
        for (size_t i = m_toRoom.size() - std::min<size_t>(m_toRoom.size(), kRate); i < m_toRoom.size(); ++i)
            room.next(m_toRoom[i]);
    else
        for (Wave *line : {&m_sides[0], &m_sides[1], &m_toRoom})
            line->resize(line->size() + kRate);
    for (size_t i = 0; i < m_toRoom.size(); ++i) {
        auto [left, right] = room.next(m_toRoom[i]);
        m_sides[0][i] += left;
        m_sides[1][i] += right;
    }
}

void Recording::finish(double loudness, bool isLoop) {
    addRoom(isLoop);
    for (Wave &side : m_sides) { // a little light on top, which small loudspeakers lack
        Filter light(Filter::Kind::HighShelf, 2500, 0.7, 5);
        for (float &sample : side)
            sample = light.next(sample);
    }
    // Measured after room and treble, as both change the loudness. From -22 to a wanted -16 the
    // factor is 10^0.3, about 2.
    scale(std::pow(10, (loudness - loudnessOf(m_sides)) / 20));
    lowerPeaks();
    if (!isLoop)
        endSoftly();
}

// Each with what lies close around it, so that the whole keeps its loudness.
void Recording::lowerPeaks() {
    constexpr size_t kAround = kRate / 100, kSpan = 2 * kAround + 1;
    const size_t length = m_sides[0].size();
    // Adds the length before subtracting, since size_t can't go below zero. The wrap joins end and
    // start, so the gain makes no jump where a loop begins again.
    auto around = [length](size_t middle, size_t i) { return (middle + length + i - kAround) % length; };
    Wave gain(length, 1);
    for (size_t at = 0; at < length; ++at) {
        float peak = std::max(std::abs(m_sides[0][at]), std::abs(m_sides[1][at]));
        for (size_t i = 0; i < kSpan && peak > kFullest; ++i) {
            float &lowered = gain[around(at, i)];
            // A peak of 1.8 asks for a gain of 0.5 on the 441 samples before and after it as well.
            // The mean over that same span, taken below, is then no higher than 0.5 at the peak,
            // which brings it down to 0.9.
            lowered = std::min(lowered, kFullest / peak);
        }
    }
    double sum = 0; // the gain comes and goes softly
    for (size_t i = 0; i < kSpan; ++i)
        sum += gain[around(0, i)];
    for (size_t at = 0; at < length; ++at) {
        for (Wave &side : m_sides)
            side[at] *= float(sum / kSpan);
        // Moves the span on by one, adding the gain that enters and taking off the one that
        // leaves, instead of summing 883 values for each sample.
        sum += gain[around(at, kSpan)] - gain[around(at, 0)];
    }
}

// Where nothing more is heard.
void Recording::endSoftly() {
    constexpr size_t kFade = kRate / 20;
    Wave &left = m_sides[0];
    auto last = std::find_if(left.rbegin(), left.rend(), [](float sample) { return std::abs(sample) > 0.003f; });
    // Counts the samples up to the last one heard and leaves a twentieth of a second for the fade,
    // as far as there is one. If nothing is heard, the count is 0 and at most the fade remains.
    size_t end = std::min(left.size(), size_t(left.rend() - last) + kFade);
    for (Wave &side : m_sides) {
        side.resize(end);
        // Runs from the end backwards, so the very last sample becomes 0 and the cut makes no
        // click.
        for (size_t i = 0; i < std::min(kFade, end); ++i)
            side[end - 1 - i] *= float(i) / kFade;
    }
}

std::string Recording::wav() const {
    Wave middle = m_sides[0];
    for (size_t i = 0; i < middle.size(); ++i)
        middle[i] = (middle[i] + m_sides[1][i]) / 2;
    return encode(SF_FORMAT_WAV | SF_FORMAT_PCM_16, 1, middle);
}

std::string Recording::ogg() const {
    Wave both;
    both.reserve(2 * m_sides[0].size());
    // The encoder takes frames, left and right in turn.
    for (size_t i = 0; i < m_sides[0].size(); ++i)
        both.insert(both.end(), {m_sides[0][i], m_sides[1][i]});
    std::string stream = encode(SF_FORMAT_OGG | SF_FORMAT_VORBIS, 2, both);
    fixStreamNumber(stream);
    return stream;
}

} // namespace pack
