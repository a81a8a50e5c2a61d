#pragma once

#include "tests/journey/kit/Dice.h"
#include "tests/journey/kit/Traveller.h"

// Leads the veteran from the home page to one of the places that a monkey hardly finds, or finds with nothing to do,
// for they take many right steps in a row: an alliance of his own, a floor to pass, a treasure to harvest.
Script goesIntoACorner(Traveller &traveller, Dice &dice);
