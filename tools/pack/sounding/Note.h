#pragma once

#include <cstdint>
#include <vector>

namespace pack {

constexpr int kRate = 44100; // samples a second

using Wave = std::vector<float>;

// What an instrument is to play. It may sound on for longer than it is held.
struct Note {
    double start = 0;   // seconds
    double length = 0;  // for which it is held
    double hz = 0;      // 0: whatever the instrument sounds like by itself
    double hzAtEnd = 0; // it slides there
    double force = 0.7; // 0 to 1
    char vowel = 'a';   // for voices
};

// The same numbers each time, so that the same source gives the same file.
class Chance {
public:
    explicit Chance(uint32_t seed) : m_state(seed * 2654435761u + 1) {}

    // Evenly from -1 to 1.
    float next() {
        m_state ^= m_state << 13;
        m_state ^= m_state >> 17;
        m_state ^= m_state << 5;
        return float(int32_t(m_state)) * 0x1p-31f;
    }

private:
    uint32_t m_state;
};

} // namespace pack
