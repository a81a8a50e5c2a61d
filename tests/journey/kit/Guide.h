#pragma once

#include "tests/journey/kit/Traveller.h"

// The novice guide in a journey (Start::guided). Long frames (Journey::frame = 0.1) get through its battles sooner.
//
//     co_await followsTheGuide(traveller); // the first ten minutes
//     … wins missions, comes home …
//     co_await followsTheGuide(traveller); // whatever his level has brought

struct Following {
    int until = 0;               // a step that is shown and not followed
    bool isPhotographed = false; // every step
};

// Does what the finger says. Between its steps it taps dialogues, cards and notices away, fights what has begun and
// goes back from the result. It ends when nothing has asked for anything for a few seconds.
Script followsTheGuide(Traveller &traveller, Following how = {});

// One step: waits until the guide is shown, and taps where it points, or its words away.
Script followsTheFinger(Traveller &traveller);

// Taps the button that makes the role, as if the game had no guide, and puts the guide behind that role for good.
Script createsRoleWithoutGuide(Traveller &traveller);
