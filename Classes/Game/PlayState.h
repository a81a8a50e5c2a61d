#pragma once

#include <cstdint>

// Where the player stands between the start of the program and the game itself.

inline std::uint16_t g_GuideId = 1101;   // the step of the novice guide
inline std::uint8_t g_bRechargeOpen = 1; // the server takes payments

inline bool g_bInGame = false;        // from entering the game until the login screen opens
inline float g_fDisconnectedTime = 0; // seconds that the line has been gone meanwhile
inline std::int32_t g_playMode = 2;   // the opening battle: 0 due, 1 under way, 2 fought
