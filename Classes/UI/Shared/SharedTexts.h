#pragma once

#include <cstdint>

// The texts that several features show. Those of one alone are named in its own folder.
enum SharedText : std::uint32_t {
    kLevelUpText = 27,
    kPieceAtPlayersLevelText = 38,
    kNotReachedText = 70,
    kNoChallengesText = 89,
    kConnectionLostText = 152,
    kTooLongText = 159,
    kClaimText = 302,
    kLevelNumberText = 307,
    kUpText = 325,
    kMaxText = 326,
};
