#pragma once

#include "tools/pack/sounding/Note.h"

#include <array>
#include <cmath>
#include <string>

namespace pack {

// The notes of one voice, one after the other and over each other.
class Voice {
public:
    // A length in seconds makes a loop: what sounds on after its end is heard at its beginning.
    explicit Voice(double loop = 0) : m_loop(size_t(std::lround(loop * kRate))) {}

    void add(const Wave &note, double start);
    const Wave &wave() const { return m_wave; }

private:
    size_t m_loop;
    Wave m_wave;
};

// All voices of a sound, on both sides of one room.
class Recording {
public:
    // As loud as it is asked to be, however loud its instrument is. `side` goes from -1 to 1, `room` says how much
    // comes back from the walls.
    void add(const Voice &voice, double volume, double side, double room);

    // Adds the room and brings the whole to so many decibels as the ear hears them. An effect ends when nothing more is
    // heard.
    void finish(double loudness, bool isLoop);

    std::string wav() const; // in the middle
    std::string ogg() const; // on both sides

private:
    void scale(double gain);
    void addRoom(bool isLoop);
    void lowerPeaks();
    void endSoftly();

    std::array<Wave, 2> m_sides;
    Wave m_toRoom;
};

} // namespace pack
