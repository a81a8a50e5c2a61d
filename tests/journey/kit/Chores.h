#pragma once

#include "tests/journey/kit/Traveller.h"

// What a player sees to between two battles, with the real screens. Each does as much as he can pay for, and nothing
// when there is nothing to do; none needs a certain screen to begin on.
namespace chores {

// Taps away whatever is shown over the screen: results, stories, new heroes, rewards. He does what the guide says.
Script clearsTheView(Traveller &traveller);
Script goesHome(Traveller &traveller);
// Taps, and clears the view. A tap that changes nothing of the player ends the journey: he would try it for ever.
Script gains(Traveller &traveller, std::string button);

// What comes for nothing
Script takesFreeSummons(Traveller &traveller);
Script opensParcels(Traveller &traveller);
Script eats(Traveller &traveller); // one piece of food, if he has any
Script claimsAchievements(Traveller &traveller);
Script claimsStarRewards(Traveller &traveller);
Script buysGold(Traveller &traveller); // for diamonds
Script summonsForDiamonds(Traveller &traveller);
Script sweeps(Traveller &traveller, int mission); // as often as he can

// The team
Script callsHeroesFromSouls(Traveller &traveller);
Script fillsTheTeam(Traveller &traveller);
Script dressesTheTeam(Traveller &traveller);

// What gold buys. The weakest comes first.
Script trainsHeroes(Traveller &traveller);
Script raisesSkills(Traveller &traveller);
Script strengthensPieces(Traveller &traveller);

// What takes a material, and opens at a level.
enum class Growth { evolution, refining, promotion, breakthrough };
inline constexpr Growth kGrowths[] = {Growth::evolution, Growth::breakthrough, Growth::promotion, Growth::refining};
const char *nameOf(Growth growth);
bool isOpen(Growth growth);
bool wasTried(Growth growth);      // somebody or something has it
bool lacksOnlyGold(Growth growth); // for one of the team
Script grows(Traveller &traveller, Growth growth);

} // namespace chores
