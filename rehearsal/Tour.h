#pragma once

#include "tests/journey/kit/Traveller.h"

#include <span>

// One step of a walk through the screens: a tap, something that comes by itself, or whatever else the way needs.
struct Stop {
    const char *name = nullptr; // of what it opens, indented for a popup or a tab; none if it only leads on
    const char *taps = nullptr; // a path, as is the next
    const char *awaits = nullptr;
    int opens = 0; // an interface to which no path leads, or only a long way
    Script (*does)(Traveller &) = nullptr;

    bool isInterface() const { return name && name[0] != ' '; }
};

// From the launch to the veteran's home page.
std::span<const Stop> wayIn();
// From there through every interface and the common popups, and back. It can be walked ten times in a day.
std::span<const Stop> roundTrip();

// `onStart` is called before each frame in which the stop's screen may begin to open; the last call counts.
Script goesTo(
    Traveller &traveller, const Stop &stop, std::function<void()> onStart = [] {});
