#pragma once

#include "tests/journey/kit/Traveller.h"

// Battles in a journey. Long frames (Journey::frame = 0.1) get through them sooner.
//
//     co_await traveller.taps("…/'Fight'");
//     co_await fightsToTheEnd(traveller);
//     co_await traveller.sees("sljianglilayer");

// From the request until the war runs; a dialogue on the way is tapped away.
Script seesTheWarBegin(Traveller &traveller);
// Without the screens that lead there.
Script entersMission(Traveller &traveller, int missionId);

// Lets the battle that was asked for play itself, ultimates too, until its result is sent and answered or `isEnough`
// says so. The player's own choice of control is back afterwards.
Script fightsToTheEnd(Traveller &traveller, std::function<bool()> isEnough = {}, double seconds = 600);
// The same, and tells how long the war has taken.
Script timesTheFight(Traveller &traveller, double &seconds);
// Through the exit button, and likewise until the result.
Script givesUp(Traveller &traveller);
// Sees one of these through, and that the gold which the battle has counted is what it pays.
Script isPaidFor(Traveller &traveller, Script fight);
