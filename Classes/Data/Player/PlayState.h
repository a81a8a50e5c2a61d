#pragma once

#include <cstdint>

namespace Dunmarrow {
struct SChapterBaseData;
}

// Where the player stands between the start of the program and the game itself.

inline std::uint16_t g_GuideId = 1101;   // the step of the novice guide
inline std::uint8_t g_bRechargeOpen = 1; // the server takes payments

inline bool g_bInGame = false;        // from entering the game until the login screen opens
inline float g_fDisconnectedTime = 0; // seconds that the line has been gone meanwhile
inline std::int32_t g_playMode = 2;   // the opening battle: 0 due, 1 under way, 2 fought
inline bool g_isNewRole = false;      // made in this run, and not reported yet

// The battle that is being started or fought.
inline std::int32_t g_nCurMissionId = 0;
inline std::uint16_t g_nCurActivityId = 0;
inline std::int32_t g_nBattleMode = 0; // 1 the client's own, 2 the server's
inline const Dunmarrow::SChapterBaseData *g_pCurChapter = nullptr;

inline bool isClientBattle() {
    return g_nBattleMode == 1;
}
inline bool isServerBattle() {
    return g_nBattleMode == 2;
}
