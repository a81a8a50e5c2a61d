/*
 * Numbers the events' texts and turns a rest of seconds into a sentence. Names without a number
 * follow on from the last one given, so a text put in the middle of a block moves those after it.
 */
#pragma once

#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"

#include <cstdint>
#include <string>

namespace Dunmarrow::Event {

// Those of resources/texts/strings/events.csv.
enum Text : std::uint32_t {
    // Pages from 0 to 19 fit before kTimeLeftText.
    kTitleText = 1200, // and the number of a page of the hub
    kTimeLeftText = 1220,
    kDaysLeftText,
    kOverText,
    kSignInsText,
    kDoubledText,
    kFirstDaysText,
    kOwnPlaceText,
    kNoPlaceText,
    kCardDaysText,
    kNoCardText,
    kCardRulesText,
    kFirstChargeText,
    kBuyDiamondsText,
    kSingleChargeText,
    kTotalChargeText,
    kPlacesGoneText,
    kDaysInARowText,
    kClaimedText,
    kCardOverText,

    kPrayerRulesText = 1240,
    kNoonText,
    kEveningText,
    kPrayedText,
    kOpenNowText,
    kClosedText,
    kPrayText,
    kAuguryRulesText,
    kAuguriesLeftText,
    kNextAuguryText,
    kNowText,
    kTomorrowText,
    kAskText,

    // This block ends with kOpenText at 1274, right before kCarnivalText, and has no room for
    // another.
    kTasksText = 1260,
    kTaskLineText,
    kPointsText,
    kBoxText,
    kFundText,
    kFundLineText,
    kFundPriceText,
    kFundStepText,
    kFestivalText,
    kFestivalRulesText,
    kEndsText,
    kAttemptsLeftText,
    kFightText,
    kNoEndText,
    kOpenText,

    kCarnivalText = 1275,
    kDayText,
    kPrizeText,
    kPrizeTitleText,
    kPercentDoneText,
    kPrizeRowText,
    kPrizeRuleText,
    kNextPrizeText,
    kGrandPrizeText,
    kOffersText,
    kNoMoreEnergyText,
    kPowerText,
    kGoalsText,
    kRankingText,
    kPrizesText,
    kPrizeByLetterText,
};

// How long an event still runs, as a sentence.
inline std::string timeLeftText(int seconds) {
    constexpr int kDay = 24 * 3600;
    if (seconds <= 0)
        return say(kOverText);
    // 90000 seconds are 1 day and a clock of 3600; exactly 86400 are 1 day and a clock of 0. The
    // string stays alive in clock while say reads its pointer.
    const std::string clock = clockText(seconds % kDay);
    return seconds < kDay ? say(kTimeLeftText, clock.c_str()) : say(kDaysLeftText, seconds / kDay, clock.c_str());
}

} // namespace Dunmarrow::Event
