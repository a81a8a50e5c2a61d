// What this folder offers, and has no screen for yet. Each goes from here to the screen that does it.

#include "Classes/Game/sayNotOpenYet.h"
#include "Classes/UI/Arena/ArenaScreens.h"

using namespace Dunmarrow;

void refreshArena() {}

void AddDeckHeroesLayer(const GameNet::SRankBaseInfo &) {
    sayNotOpenYet();
}

void AddMemberDeckHeroesLayer(const GameNet::SSCFriendData &, std::uint32_t) {
    sayNotOpenYet();
}

void AddFriendDeckHeroesLayer(const GameNet::SSCFriendData &, std::uint32_t, bool) {
    sayNotOpenYet();
}

void closeDeckHeroesLayer() {}
