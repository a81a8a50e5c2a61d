/*
 * Steps that take a journey through a battle, from its beginning to the answered result. They rest
 * on two waits, one for the war to begin and one for it to end, and both go through
 * hearsTheStoryUntil, which taps dialogues away. Progress is read from the game's one war and its
 * current battle layer, so one battle can be followed at a time.
 */
#include "tests/journey/kit/Battles.h"

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Scene/CBattleLayer.h"
#include "Classes/UI/Adventure/BattleEntry.h"
#include "platform/Clock.h"
#include "standin/Player.h"
#include "standin/shared/Purse.h"

using namespace Dunmarrow::Battle;
using Dunmarrow::Front::CWarFront;

static const CWarFront &war() {
    return CWarFront::getInstance();
}

static Script hearsTheStoryUntil(Traveller &traveller, std::string what, std::function<bool()> isThere,
                                 double seconds) {
    // The wait also ends when a dialogue appears. The goal is then asked for again, and if it
    // isn't reached the dialogue is tapped and the full patience starts anew.
    const std::function<bool()> isThereOrTold = [&] { return isThere() || Traveller::find("plotlayer"); };
    for (;;) {
        co_await traveller.until(what, isThereOrTold, seconds);
        if (isThere())
            co_return;
        co_await traveller.tapsAt({384, 640});
    }
}

Script seesTheWarBegin(Traveller &traveller) {
    // A war that is already over counts as begun, since a short one may end between two looks.
    const auto hasBegun = [] {
        return g_CurBattleLayer && g_CurBattleLayer->isRunning() && (war().IsWarStart() || war().IsWarOver());
    };
    co_await hearsTheStoryUntil(traveller, "the war's beginning", hasBegun, Traveller::kPatience);
}

Script entersMission(Traveller &traveller, int missionId) {
    SendEnterBattleRequest(missionId, 0, MissionBattle, true);
    co_await seesTheWarBegin(traveller);
}

// The result is sent in the frame after the war has ended.
static Script awaitsTheResult(Traveller &traveller, std::function<bool()> isEnough, double seconds) {
    const auto isOver = [&] {
        return (isEnough && isEnough()) || war().IsWaitMsg() || war().GetWarStatus() == Dunmarrow::Front::NoWar;
    };
    co_await hearsTheStoryUntil(traveller, "the war's end", isOver, seconds);
    if (war().IsWaitMsg())
        co_await traveller.frames(2);
    co_await traveller.rests();
}

Script fightsToTheEnd(Traveller &traveller, std::function<bool()> isEnough, double seconds) {
    if (!war().IsWarIng())
        co_await seesTheWarBegin(traveller);
    CBattleLayerData &data = CBattleLayerData::getInstance();
    // The normal tap state is put back as ManualControl, another state as it was.
    const ControlMode chosen = data.isTapStateNormal() ? ManualControl : data.getTapState();
    data.setTapState(AutoWithUltimates);
    co_await awaitsTheResult(traveller, std::move(isEnough), seconds);
    data.setTapState(chosen);
}

Script timesTheFight(Traveller &traveller, double &seconds) {
    co_await seesTheWarBegin(traveller);
    // Passed as isEnough but never true, it just notes the time at each look while the war runs.
    // The last note stands: 2500000 microseconds give 2.5.
    const std::function<bool()> lookAtTheClock = [&seconds, begun = platform::Clock::now()] {
        if (war().IsWarIng())
            seconds = double(platform::Clock::now() - begun) / 1e6;
        return false;
    };
    co_await fightsToTheEnd(traveller, lookAtTheClock);
}

Script givesUp(Traveller &traveller) {
    co_await seesTheWarBegin(traveller);
    co_await traveller.taps("pvebattlelayer/25");
    co_await traveller.taps("battle_tips_layer/'Leave'");
    co_await awaitsTheResult(traveller, {}, Traveller::kPatience);
}

Script isPaidFor(Traveller &traveller, Script fight) {
    constexpr double kLastCoins = 4;
    // A reference, so the later reading sees the payment: 500 before and 620 after must match 120
    // counted.
    const int &purse = traveller.serversPlayer().part<standin::Purse>().gold;
    const int before = purse;
    co_await fight;
    co_await traveller.waits(kLastCoins);
    EXPECT_EQ(g_CurBattleLayer->getTrueGoldNum(), purse - before);
}
