#pragma once

#include "Classes/Data/Player/CRankListData.h"

#include <cstdint>

// The arena and the rankings, as other screens and the battle reach them.

namespace Dunmarrow::GameNet {
struct SSCFriendData;
}

// The way to the arena, for players of its level. The screen opens when the server has sent the rankings.
void enterCompetition();
bool requestArenaRanks(); // false when too many requests wait for sending
// Its attempts, honour, opponents and goods, if its screen is there: a fight, a reset or a purchase has changed them.
void refreshArena();

// Asks for a ranking, and waits. It is shown by who has asked; for nobody in particular, in a popup.
void requestRanking(RankType type, RankAsker asker);

// Another player's team: of someone in a ranking, a member of the alliance, a friend or a stranger.
void AddDeckHeroesLayer(const Dunmarrow::GameNet::SRankBaseInfo &player);
void AddMemberDeckHeroesLayer(const Dunmarrow::GameNet::SSCFriendData &player, std::uint32_t battleValue);
void AddFriendDeckHeroesLayer(const Dunmarrow::GameNet::SSCFriendData &player, std::uint32_t battleValue,
                              bool canDelete);
void closeDeckHeroesLayer(); // if it is open
