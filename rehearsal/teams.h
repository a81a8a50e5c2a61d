#pragma once

#include "tests/journey/kit/Traveller.h"

// The team that battles are measured with: as many heroes as the level has places for, each of that level and in the
// first form that can reach it. They have half the evolutions that it allows, skills of a third of it and no equipment,
// which is about what a player has when he gets there.
Script bringsFullTeam(Traveller &traveller, int level);

// The captain and the hero whom the guide has him summon, both trained to that level and no more.
Script bringsGuidesTeam(Traveller &traveller, int level);
