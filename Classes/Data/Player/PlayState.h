#pragma once

#include <cstdint>

namespace Dunmarrow {
struct SChapterBaseData;
}

// Where the player stands between the start of the program and the game itself.

inline constexpr std::uint16_t kOpeningStep = 1000, kFirstStepAtHome = 1101; // of the novice guide
inline constexpr int kOpeningMission = 10000;
enum PlayMode : std::int32_t { OpeningDue, OpeningUnderWay, OpeningFought };

inline std::uint16_t g_GuideId = kFirstStepAtHome;
inline std::uint8_t g_bRechargeOpen = 1; // the server takes payments

inline bool g_bInGame = false;        // from entering the game until the login screen opens
inline float g_fDisconnectedTime = 0; // seconds that the line has been gone meanwhile
inline std::int32_t g_playMode = OpeningFought;
inline bool g_isNewRole = false; // made in this run, and not reported yet

// Nobody is a new role any more: the player has signed out, or has given up the one that he was making.
inline void forgetNewRole() {
    g_playMode = OpeningFought;
    g_GuideId = kFirstStepAtHome;
    g_isNewRole = false;
}

enum BattleMode : std::int32_t { ClientsBattle = 1, ServersBattle };

// The battle that is being started or fought.
inline std::int32_t g_nCurMissionId = 0;
inline std::uint16_t g_nCurActivityId = 0;
inline std::int32_t g_nBattleMode = 0;
inline const Dunmarrow::SChapterBaseData *g_pCurChapter = nullptr;

inline bool isClientBattle() {
    return g_nBattleMode == ClientsBattle;
}
inline bool isServerBattle() {
    return g_nBattleMode == ServersBattle;
}
