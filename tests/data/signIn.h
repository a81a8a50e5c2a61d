#pragma once

#include "Classes/Data/Player/CPlayer.h"

// Signs a player in with what `fill` writes into the record that the server would send.
template <class Fill>
Dunmarrow::Data::CPlayer &signIn(Fill fill) {
    Dunmarrow::GameNet::_SSCPlayerData record{};
    fill(record);
    Dunmarrow::Data::CPlayer &player = Dunmarrow::Data::CPlayer::getInstance();
    player.ReleaseAllData();
    player.InitPlayerData(&record);
    return player;
}
