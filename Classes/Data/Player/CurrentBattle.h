#pragma once

#include "Classes/Data/Player/PlayState.h"

// What the battle that is being started or fought is about, as its screens, its rules and its result know it.

// The kinds of battle against the game.
enum PveBattleType {
    MissionBattle = 1, // ordinary or elite
    ActivityBattle = 2,
    WizardBattle = 3,
    BossBattle = 4,
    CrazyAdventureBattle = 5,
    TreasureBattle = 6,
    FestivalBattle = 7,
};

// Whoever asks for a battle sets its kind first. It stays until another is set.
inline std::int32_t g_pveBattleType = 0;

// Of the last battle or sweep. The screen that shows them sets them back to 0.
inline std::int32_t g_nBattleResultExp = 0;
inline std::int32_t g_nBattleResultValue = 0; // gold

namespace Dunmarrow::Battle {

inline bool isOpeningBattle() {
    return g_playMode != OpeningFought;
}

inline bool IsBattlePveType(int type) { // none is in force in the arena
    return g_pveBattleType == type && isClientBattle();
}
inline bool IsMissionBattle() {
    return IsBattlePveType(MissionBattle);
}
inline bool IsChallengeBattle() {
    return IsBattlePveType(ActivityBattle);
}
inline bool IsWizardBattle() {
    return IsBattlePveType(WizardBattle);
}
inline bool IsKillBossBattle() {
    return IsBattlePveType(BossBattle);
}
inline bool IsCrazyAdventureBattle() {
    return IsBattlePveType(CrazyAdventureBattle);
}
inline bool IsTreasureBattle() {
    return IsBattlePveType(TreasureBattle);
}
inline bool IsFestivalChallengeBattle() {
    return IsBattlePveType(FestivalBattle);
}

// A challenge's activity is a hunt for materials or an event copy.
constexpr bool IsMaterialActivity(int activityId) {
    return activityId >= 1 && activityId <= 100;
}
constexpr bool IsEventCopyActivity(int activityId) {
    return activityId >= 101 && activityId <= 300;
}
inline bool IsEventCopyChallenge(int activityId) {
    return IsEventCopyActivity(activityId) && IsChallengeBattle();
}

} // namespace Dunmarrow::Battle
