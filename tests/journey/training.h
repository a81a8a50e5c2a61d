/*
 * Names for tests of hero training: hero lines to look heroes up by, the place of a back button,
 * and widget paths that begin with a layout's name.
 */
#pragma once

#include "Classes/Data/shorthands.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/UI/Heroes/CHeroTrainLayer.h"
#include "Classes/UI/Shared/Affording.h"
#include "standin/shared/Heroes.h"
#include "tests/journey/kit/Steps.h"
#include "tests/journey/kit/Traveller.h"

// The veteran's heroes, by their lines, and the buttons that train them.
namespace training {

using Dunmarrow::Data::CHero;
using Dunmarrow::Data::CPlayer;

inline constexpr int kCaptain = 20001, kTilda = 10101, kOrrin = 10201, kAilsa = 11101, kMaud = 11201, kTicket = 201;
inline constexpr orvel2d::CCPoint kBack{56, 1232};
inline const std::string kLevelOnce = "enhancelayer/5", kLevelTen = "enhancelayer/2",
                         kSkill = "heroinfo_skill_layer/100", kEvolve = "evolutionlayer/4", kBreak = "tupolayer/2",
                         kPoint = "shengelayer01/4", kPromote = "shengelayer01/2",
                         kRaiseMaud = "herolistlayer/['Queen Maud']/8";

// Dereferences the lookup's result unchecked, so ask only for a line that the player owns. Look it
// up again after anything that may replace the player's heroes.
inline CHero &hero(int line) {
    return *player().GetHeroById(line);
}

} // namespace training
