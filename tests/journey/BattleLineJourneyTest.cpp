/*
 * Disturbs the connection or the sign-in around a mission battle and checks that its result is
 * counted once, or not at all when the battle was left. The attempts are read from the server's
 * player and the stamina from the client's, so both sides have to agree. Each mishap takes the
 * same path: note both numbers, enter, fight, recover, return to the map and compare.
 */
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/UI/Adventure/BattleEntry.h"
#include "standin/shared/Missions.h"
#include "tests/journey/kit/Battles.h"
#include "tests/journey/kit/Steps.h"

using Dunmarrow::Data::CPlayer;

namespace {

constexpr int kEasyMission = 20101, kItsStamina = 6;

int attemptsCounted(Traveller &traveller, int mission) {
    return traveller.serversPlayer().part<standin::TodaysAttempts>().missions[mission].used;
}

Script goesBackCountedOnce(Traveller &traveller, int attemptsBefore, int staminaBefore) {
    co_await traveller.taps("sljianglilayer/Button");
    co_await traveller.sees("levelmap");
    // Lets outstanding messages finish, so that a second count would show in the checks.
    co_await traveller.rests();
    // A lost result would leave the number as it was, and one counted twice would add 2.
    EXPECT_EQ(attemptsCounted(traveller, kEasyMission), attemptsBefore + 1);
    EXPECT_EQ(CPlayer::getInstance().GetCurTili(), staminaBefore - kItsStamina);
}

enum class Mishap { LineBackBeforeTheEnd, LineGoneAtTheEnd, ReplyLate, ReplyLost };

Script suffersInBattle(Traveller &traveller, Mishap mishap) {
    // Noted before entering, because attempts add up from one mishap to the next.
    const int attempts = attemptsCounted(traveller, kEasyMission), stamina = CPlayer::getInstance().GetCurTili();
    co_await entersMission(traveller, kEasyMission);
    // The trouble starts after he has entered, so only what follows the entry is affected.
    if (mishap == Mishap::LineBackBeforeTheEnd || mishap == Mishap::LineGoneAtTheEnd)
        co_await traveller.losesTheLine();
    else
        traveller.suffers("silent");
    if (mishap == Mishap::LineBackBeforeTheEnd)
        co_await connectsAgain(traveller);

    co_await fightsToTheEnd(traveller);
    if (mishap == Mishap::ReplyLate) {
        traveller.expects(Traveller::kWaitRunsOut);
        co_await traveller.waits(16);
        // The server is still silent at this tap; the fault is lifted only afterwards.
        co_await traveller.tapsAt({384, 640}); // sends it again
        traveller.recovers();
    } else if (mishap == Mishap::ReplyLost) {
        co_await traveller.losesTheLine();
        traveller.recovers();
    }
    // In these two cases the line is still down after the fight; the first mishap has already
    // connected during it.
    if (mishap == Mishap::LineGoneAtTheEnd || mishap == Mishap::ReplyLost)
        co_await connectsAgain(traveller);
    co_await goesBackCountedOnce(traveller, attempts, stamina);
}

Script keepsHisResult(Traveller &traveller) {
    for (const Mishap mishap :
         {Mishap::LineBackBeforeTheEnd, Mishap::LineGoneAtTheEnd, Mishap::ReplyLate, Mishap::ReplyLost}) {
        co_await suffersInBattle(traveller, mishap);
        co_await traveller.signsInAnew();
    }
}

Script isSignedOut(Traveller &traveller) {
    co_await entersMission(traveller, kEasyMission);
    co_await traveller.signsInAnew();
    // Leaves time for an abandoned battle to report a result, which must not happen.
    co_await traveller.waits(10);
    EXPECT_EQ(attemptsCounted(traveller, kEasyMission), 0);

    co_await entersMission(traveller, kEasyMission);
    co_await fightsToTheEnd(traveller);
    co_await traveller.signsInAnew(); // while the win screen slides in
    EXPECT_EQ(attemptsCounted(traveller, kEasyMission), 1);
    EXPECT_FALSE(Traveller::find("sljianglilayer"));
}

} // namespace

TEST(BattleLineJourney, aResultCountsOnceWhateverTheLineDoes) {
    play({.name = "result-line", .frame = kLongFrame}, keepsHisResult);
}

TEST(BattleLineJourney, signingOutEndsTheBattleAndKeepsWhatWasWon) {
    play({.name = "result-sign-out", .frame = kLongFrame}, isSignedOut);
}
