#pragma once

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"

// For files that ask these two in every other line.

inline Dunmarrow::Data::CPlayer &player() {
    return Dunmarrow::Data::CPlayer::getInstance();
}

inline Dunmarrow::CGameDataManager &tables() {
    return Dunmarrow::CGameDataManager::getInstance();
}
