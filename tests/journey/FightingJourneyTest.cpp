// What happens between the beginning of a battle and its result.

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Scene/CBattleLayer.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/UI/Adventure/BattleEntry.h"
#include "platform/Clock.h"
#include "standin/Server.h"
#include "tests/journey/kit/Battles.h"
#include "tests/journey/kit/windowEvent.h"

using namespace Dunmarrow;
using namespace Dunmarrow::Battle;
using Front::CWarFront;

namespace {

const orvel2d::CCPoint kOnTheField(384, 640);

CWarFront &war() {
    return CWarFront::getInstance();
}
CBattleLayerData &battle() {
    return CBattleLayerData::getInstance();
}

// Enemies stand in the negative slots, from -1 to -kSideSize. Life below zero counts as zero, so
// that a fallen fighter can't hide what another has: 120 and -30 make 120, not 90.
int lifeOfEnemies() {
    int life = 0;
    for (int slot = 1; slot <= kSideSize; ++slot)
        life += std::max(war().GetHeroInWar(-slot)->GetHp(), 0);
    return life;
}

// The battle goes on between the pictures and after the last one: five of them 11 frames apart
// take 55 frames.
Script photographsStrip(Traveller &traveller, std::string name, int pictures, int framesApart) {
    for (int picture = 0; picture < pictures; ++picture) {
        traveller.photograph(name);
        co_await traveller.frames(framesApart);
    }
}

// Asks before each tap, so nothing is tapped once it is enough. After 2000 taps, with at least
// 10000 frames between them, it gives up and the check below fails instead of the test hanging.
Script tapsUntil(Traveller &traveller, std::function<bool()> isEnough) {
    for (int taps = 0; taps < 2000 && !isEnough(); ++taps) {
        co_await traveller.tapsAt(kOnTheField);
        co_await traveller.frames(5);
    }
    EXPECT_TRUE(isEnough());
}

Script winsByTapping(Traveller &traveller) {
    co_await entersMission(traveller, 10103);
    co_await traveller.reads("pvebattlelayer/nowSchedule", "1");
    co_await traveller.frames(12);
    co_await photographsStrip(traveller, "blow", 5, 5);
    // The pause between two waves marks the end of the first; the schedule must then read 2.
    co_await tapsUntil(traveller, [] { return war().IsWarPause(); });
    co_await photographsStrip(traveller, "death", 5, 11);
    co_await traveller.reads("pvebattlelayer/nowSchedule", "2");
    // The shown gold follows after the wave has ended, so it is waited for. In whole numbers 1400
    // * 33 / 100 is 462.
    co_await traveller.until("the first wave's gold",
                             [] { return g_CurBattleLayer->getTrueGoldNum() >= 1400 * 33 / 100; });
    co_await tapsUntil(traveller, [] { return war().IsWarOver(); });
    co_await traveller.sees("sljianglilayer");
}

TEST(FightingJourney, isWonByTapping) {
    play({"tapping", Start::levelNine}, winsByTapping);
}

// Needs a running war. The captain gets his energy at once instead of earning it, and the tap
// waits until he can act, as a stunned captain would give no ring.
Script callsTheRing(Traveller &traveller) {
    co_await traveller.waits(1.6);
    war().FillEnergy(0);
    co_await traveller.until("a captain who isn't stunned", [] { return war().getSelfCaptain()->CanAct(Ultimate); });
    co_await traveller.taps("pvebattlelayer/ScrollView/1");
    co_await traveller.until("the ring", [] { return g_CurBattleLayer->getPrompts().hasPrompt(kOwnCaptain); });
}

// Times the blow as timesAnUltimate does, where a box and gold fall. Here the same perfect tap
// must drop neither.
Script timesAnUltimateAtTheBoss(Traveller &traveller) {
    SendEnterBattleRequest(KillBossMissionID, 0, BossBattle, false);
    co_await seesTheWarBegin(traveller);
    co_await callsTheRing(traveller);
    const CTimingPromptLayer &prompts = g_CurBattleLayer->getPrompts();
    co_await traveller.until("the best moment", [&] { return prompts.gradeOf(kOwnCaptain) == PerfectGrade; });
    co_await traveller.tapsAt(g_CurBattleLayer->GetFighterCenter(kOwnCaptain));
    // The ring is gone, so the tap did count and the zeros below aren't just the result of a miss.
    EXPECT_FALSE(prompts.hasPrompt(kOwnCaptain));
    co_await traveller.frames(3);
    EXPECT_EQ(battle().getBoxDropNum(), 0);
    EXPECT_EQ(battle().getGoldDropNum(), 0);
}

TEST(FightingJourney, nothingFallsThatNobodyWouldPay) {
    play({"boss-ring"}, timesAnUltimateAtTheBoss);
}

Script timesAnUltimate(Traveller &traveller) {
    co_await entersMission(traveller, 30109);
    co_await callsTheRing(traveller);
    const CTimingPromptLayer &prompts = g_CurBattleLayer->getPrompts();
    const orvel2d::CCPoint captain = g_CurBattleLayer->GetFighterCenter(kOwnCaptain);
    // A tap before its time must leave the ring standing, or there would be nothing left for the
    // second tap at the best moment.
    co_await traveller.tapsAt(captain);
    EXPECT_TRUE(prompts.hasPrompt(kOwnCaptain)) << "too early";
    co_await traveller.frames(16);
    traveller.photograph("ring");
    co_await traveller.until("the best moment", [&] { return prompts.gradeOf(kOwnCaptain) == PerfectGrade; });
    traveller.photograph("ring");
    co_await traveller.tapsAt(captain);
    EXPECT_EQ(battle().getBoxDropNum(), 1);
    co_await traveller.seesNo("pvebattlelayer/ScrollView/1");
    co_await traveller.frames(10);
    co_await photographsStrip(traveller, "ultimate", 8, 14);
    // The captain is at level 50: ten times that is 500, and half of it 250. By now 122 frames
    // have passed since the button went, and he must be free again.
    EXPECT_NEAR(battle().getGoldDropNum(), 250, 2) << "half of ten times his level";
    EXPECT_FALSE(war().getSelfCaptain()->IsCaptainBusy());
    // The box counted as dropped at the moment of the tap; this other number rises only later.
    co_await traveller.until("the box", [] { return g_CurBattleLayer->getTrueBoxNum() >= 1; });
}

// One button goes round three states: manual, automatic with the ultimate left to the player,
// fully automatic, and manual again. The energy is filled first so that the ultimate's button is
// there to tell the middle two apart.
Script changesControl(Traveller &traveller) {
    war().FillEnergy(0);
    co_await traveller.taps("pvebattlelayer/AutoBtn");
    EXPECT_EQ(battle().getTapState(), AutoControl);
    co_await traveller.waits(2);
    co_await traveller.shows("auto", "pvebattlelayer/ScrollView/1"); // it waits for the player
    co_await traveller.taps("pvebattlelayer/AutoBtn");
    co_await traveller.seesNo("pvebattlelayer/ScrollView/1");
    traveller.photograph("full-auto");
    co_await traveller.taps("pvebattlelayer/AutoBtn");
    EXPECT_EQ(battle().getTapState(), ManualControl);
}

Script isInterrupted(Traveller &traveller) {
    co_await traveller.until("a running war", [] { return war().IsWarStart(); });
    sendWindowEvent(SDL_WINDOWEVENT_FOCUS_GAINED);
    sendWindowEvent(SDL_WINDOWEVENT_MINIMIZED);
    // Lets the pause take hold before the values to compare are read.
    co_await traveller.frames(2);
    const int life = lifeOfEnemies();
    // Life alone might stay the same because nobody strikes. This time moves on whenever the war
    // runs, so it shows that the war really stands still.
    const float time = war().getOneMonsterDeadTime();
    co_await traveller.frames(30);
    EXPECT_EQ(lifeOfEnemies(), life);
    EXPECT_EQ(war().getOneMonsterDeadTime(), time);
    sendWindowEvent(SDL_WINDOWEVENT_RESTORED);
    sendWindowEvent(SDL_WINDOWEVENT_FOCUS_GAINED);
    co_await traveller.until("the war to go on", [&] { return war().getOneMonsterDeadTime() > time; });
}

// Opens the question about leaving twice: 'Fight on' must keep the same war running, and only the
// second time is it given up.
Script hesitatesAndGivesUp(Traveller &traveller) {
    co_await traveller.until("a running war", [] { return war().IsWarStart(); });
    co_await traveller.taps("pvebattlelayer/25");
    co_await traveller.shows("leaving", "battle_tips_layer");
    co_await traveller.taps("battle_tips_layer/'Fight on'");
    EXPECT_TRUE(war().IsWarIng());
    co_await givesUp(traveller);
    co_await traveller.sees("battle_faillayer");
}

TEST(FightingJourney, isSteeredInterruptedAndGivenUp) {
    // The first three scripts share one war, which the third gives up. The control button
    // therefore needs a mission of its own.
    play({"steering"}, [](Traveller &traveller) -> Script {
        co_await timesAnUltimate(traveller);
        co_await isInterrupted(traveller);
        co_await hesitatesAndGivesUp(traveller);
        co_await entersMission(traveller, 30109);
        co_await changesControl(traveller);
        co_await givesUp(traveller);
    });
}

// Whatever is under way when a frame takes two seconds, rings and falling monsters among it, the war finds its end.
TEST(FightingJourney, outlastsLongFrames) {
    play({"long-frames", Start::veteran, 0.1}, [](Traveller &traveller) -> Script {
        co_await entersMission(traveller, 30109);
        co_await fightsToTheEnd(traveller, [&traveller, frame = 0]() mutable {
            // On every seventh call during the war both clocks jump by two seconds, the client's
            // in microseconds and the server's in seconds. They move together so that the two
            // sides keep the same time.
            if (++frame % 7 == 0 && war().IsWarIng()) {
                platform::Clock::advance(2'000'000);
                traveller.server().clock.advance(2);
            }
            return false;
        });
        co_await traveller.sees("sljianglilayer");
    });
}

} // namespace
