/*
 * Offers the festival's battle on a single poster and starts it from there. poster puts together
 * the rules, the last day and the attempts left from settings, clock and player data, and gives
 * the button an action only if the end hasn't passed and attempts remain. The functions at the end
 * hand the popup and the number of attempts to other code.
 */
#include "Classes/Common/PlatformConfig.h"
#include "Classes/UI/Adventure/BattleEntry.h"
#include "Classes/UI/Events/EventScreens.h"
#include "Classes/UI/Events/EventTexts.h"
#include "Classes/UI/Events/HomePopup.h"
#include "Classes/UI/Shared/CEntryShape.h"
#include "Classes/UI/Shared/SharedTexts.h"
#include "Classes/UI/Shared/ValueTexts.h"
#include "platform/Clock.h"

#include <ctime>

using namespace Dunmarrow::Event;

namespace Dunmarrow {

// The festival: a battle that can't be lost, a few times each day between two dates of the settings.
class CChristmasLayer : public HomePopup<CEntryShape>, public SingleInstance<CChristmasLayer> {
public:
    static CChristmasLayer *create() { return orvel2d::createObject<CChristmasLayer>(); }
    bool init() override { return initEntry(ShapeFrame::popup()); }

private:
    Poster poster() override;
};

// The settings can't say that a festival has no end, only put it far off.
static Fact lastDay() {
    // An end more than 366 days ahead counts as none: 400 days off reads as no end, 30 days off
    // shows its date.
    constexpr std::time_t kYear = 366 * 24 * 60 * 60;
    const std::time_t end = FestivalLimt.EndTimesTamp;
    if (end > platform::Clock::seconds() + kYear)
        return {say(kOpenText), say(kNoEndText)};
    std::tm date{};
    // Converted to the device's own time zone, so one and the same end can read as different days
    // in different places.
    localtime_r(&end, &date);
    return {say(kEndsText), dateText(date)};
}

static void fight() {
    SendEnterBattleRequest(FestivalLimt.ChallengeID, 0, FestivalBattle, false);
}

CEntryShape::Poster CChristmasLayer::poster() {
    // The very second of the end still counts as open. If both hold, the text about spent attempts
    // wins over the one about the end.
    const bool isOver = platform::Clock::seconds() > FestivalLimt.EndTimesTamp, isSpent = festivalAttemptsLeft() == 0;
    return {.title = say(kFestivalText),
            .picture = "json/texture/events/festival.png",
            .rules = isSpent ? say(kNoChallengesText) : say(isOver ? kOverText : kFestivalRulesText),
            .facts = {lastDay(), {say(kAttemptsLeftText), std::to_string(festivalAttemptsLeft())}},
            .verb = {say(kFightText), isOver || isSpent ? nullptr : fight}};
}

} // namespace Dunmarrow

int festivalAttemptsLeft() {
    // Kept from going below 0, because poster compares with exactly 0: a limit of 2 after 3
    // battles gives 0, not -1.
    return std::max(FestivalLimt.ChallengeTime - Dunmarrow::Data::CPlayer::getInstance().getFestivalLimtChallengeTime(),
                    0);
}

Dunmarrow::CGameBaseLayer *createFestivalPopup() {
    return Dunmarrow::CChristmasLayer::create();
}
