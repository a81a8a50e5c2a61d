#pragma once

// The player's team fights a mission several times by the war's rules alone, which takes no time to speak of. It is
// called between two frames of a journey, and the server hears nothing of it.
struct Sparring {
    int fights = 0;
    int wins = 0;
    int flawless = 0;   // with three stars
    double seconds = 0; // of a win, on average
};

Sparring spar(int mission, int fights);
