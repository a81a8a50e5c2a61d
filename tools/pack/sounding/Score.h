#pragma once

#include "tools/pack/Csv.h"
#include "tools/pack/sounding/Note.h"

namespace pack {

struct Chord {
    int root; // half tones above C
    int bass;
    std::vector<int> tones; // half tones above the root
};

// What all voices of a sound go by. A single effect has no chords, and a beat of a second.
struct Measure {
    double beat = 1; // seconds
    int beats = 4;   // in a bar
    std::vector<Chord> chords;

    double bar() const { return beats * beat; }
    double length() const { return double(chords.size()) * bar(); }
    const Chord *chordAt(double time) const;
};

// "Dm Bb F/A C7": a bar each; - keeps the one before.
std::vector<Chord> readChords(const Cell &cell);

// One voice as it is written, in steps of equal length.
struct Part {
    Cell notes;
    double step;  // seconds
    double start; // of the first step
    double end;   // the notes are played over and over until then; 0 for once
    int low;      // the lowest note for numbers, as on a keyboard
};
std::vector<Note> readNotes(const Part &part, const Measure &measure);

// "C4" is 60; the middle of the keyboard.
int readKey(const Cell &cell);

} // namespace pack
