/*
 * Gives the trials' screens names for their text ids. Each value is one more than the last, so a
 * name put in between shifts those after it, up to the next number that is written out.
 */
#pragma once

#include <cstdint>

namespace Dunmarrow::Trial {

// Those of resources/texts/strings/trials.csv.
enum Text : std::uint32_t {
    kHuntsText = 1100,
    kAttemptsLeftText,

    kBossText = 1105,
    kBossRulesText,
    kBossBeatenText,
    kOwnDamageText,
    kMostDamageText,
    kOwnRankText,
    kLastBlowText,
    kChallengeText,
    kReadyText,
    kFallenText,
    kFightsTodayText,
    kNextFightText,
    kNowText,
    kSecondsText,
    kFightText,
    kReviveText,
    kVictoryText,
    kGoldWonText,
    kOnwardText,

    kWizardsText = 1125,
    kWizardRulesText,
    // The contest's poster adds 0 to 2 to this and gets 1127, 1128 and 1129, so the next name has
    // to start at 1130.
    kFirstRankText, // the second and the third follow
    kScoreText = 1130,
    kEntriesLeftText,
    kStartText,
    kPrizesText,
    kPrizesByLetterText,
    kPlaceText,
    kPlacesText,
    kFromPlaceText,
    kEntrantsText,
    kByPowerText,
    kTurnText,
    kByTimeText,
    kTimeText,
    kNextTurnText,
    kFinishText,
    kContestOverText,
    kOwnRaceText,
    kScoreWonText,
    kOwnTimeText,
    kPlaceTodayText,
};

} // namespace Dunmarrow::Trial
