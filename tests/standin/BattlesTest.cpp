/*
 * Fights missions, sweeps, activity copies and the festival by message, and checks what they pay,
 * cost and open. A battle is opened by its start and closed by its result, and the reward is given
 * for the open battle, so a result that comes twice pays nothing the second time. Gold picked up
 * on the way is reported by the client in a message of its own between the two, and the tests
 * check how much of it is believed. Sweeps need no start and pay for several rounds at once.
 */
#include "standin/battles/Battles.h"

#include "standin/shared/Bag.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Missions.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"
#include "tests/standin/RuleStage.h"

using namespace standin;
using testing::ElementsAre;

namespace {

class Battles : public RuleStage {
protected:
    Answers start(int mission) { return ask(kMissionStart, Payload().i32(mission)); }
    Answers end(int mission, bool isWon = true, int stars = 3) {
        return ask(kMissionResult, Payload().i32(mission).u8(isWon).u8(stars));
    }
    Answers win(int mission, int stars = 3) {
        EXPECT_EQ(start(mission).refusal(), Refusal::None) << mission;
        return end(mission, true, stars);
    }
    // The rounds come before the mission here, the other way round from the requests above.
    Answers sweep(int rounds, int mission) { return ask(kSweepMission, Payload().u8(rounds).i32(mission)); }
    Answers startCopy(int mission, int activity) { return ask(kActivityStart, Payload().i32(mission).u16(activity)); }
    Answers fightCopy(int mission, int activity, bool isWon, int gold = 0) {
        EXPECT_EQ(startCopy(mission, activity).refusal(), Refusal::None);
        // The result message carries no gold, so the loot has to be reported before it; it is sent
        // even when it is 0.
        ask(kBattleExtraLoot, Payload().i32(gold).u16(0));
        return ask(kActivityResult, Payload().i32(mission).u16(activity).u8(isWon));
    }
};

std::pair<int, int> experienceAndGold(Fields reply) {
    // Reading moves on to the next number, so the experience must be taken out before the gold.
    const int experience = reply.i32();
    return {experience, reply.i32()};
}

} // namespace

TEST_F(Battles, aMissionIsPaidAndCountedWhenItIsWonAndOnlyOnce) {
    beginAs(Start::newcomer);
    const int gold = part<Purse>().gold;
    const Answers started = start(10101);
    // Read as two waves, with 0 drops in the first and 1 in the second.
    EXPECT_EQ(started[kMissionStart].bytes(5), Payload().u8(2).u16(0).u16(1).str()) << "one drop, in the last wave";
    EXPECT_EQ(part<Points>().stamina, 100);

    // The open battle has to outlast a new sign-in, or the result below would pay nothing.
    signInAnew();
    ask(kBattleExtraLoot, Payload().i32(9999).u16(9));
    ask(kBattleExtraLoot, Payload().i32(9999).u16(9));
    const Answers won = end(10101, true, 2);
    EXPECT_THAT(won.names(), ElementsAre(kMoneyChanged, kBattleDrops, kMissionResult));
    // A round of this mission pays 600 gold, as the sweep test shows too. Of the 2 * 9999 reported
    // as extra loot no more than 200 is paid.
    EXPECT_EQ(experienceAndGold(won[kMissionResult]), std::pair(40, 600 + 200));

    // This result claims three stars, the default, but no battle is open: the stars stay at 2, the
    // gold is paid once and one attempt is used.
    const Answers again = end(10101);
    EXPECT_EQ(again[kBattleDrops].u8(), 0);
    EXPECT_EQ(experienceAndGold(again[kMissionResult]), std::pair(0, 0));
    EXPECT_EQ(part<Purse>().gold, gold + 800);
    EXPECT_EQ(part<Bag>().itemCount(401), 2);
    EXPECT_EQ(part<Bag>().itemCount(301), 5);
    EXPECT_EQ(part<Role>().level, 2);
    EXPECT_EQ(part<Missions>().stars[10101], 2);
    EXPECT_EQ(part<Missions>().current, 10102);
    EXPECT_EQ(part<TodaysAttempts>().missions[10101].used, 1);
    EXPECT_EQ(part<Feats>().waves, 2);
}

TEST_F(Battles, aDefeatCostsNothingAndClosesTheBattle) {
    const int stamina = part<Points>().stamina;
    start(30109);
    // The defeat gets no answer but closes the battle, so the win reported right after it for the
    // same mission pays nothing.
    EXPECT_TRUE(end(30109, false).all.empty());
    EXPECT_EQ(experienceAndGold(end(30109)[kMissionResult]), std::pair(0, 0));
    EXPECT_EQ(part<Points>().stamina, stamina);
    EXPECT_FALSE(part<Missions>().stars.contains(30109));
}

TEST_F(Battles, whatIsNotOpenIsRefused) {
    beginAs(Start::levelNine);
    // The first entry spells out std::pair because the list's type is deduced from it; the bare
    // braces that follow are converted to that type.
    for (const auto &[mission, why] : {std::pair{777, Refusal::NoSuchBattle},
                                       {10000, Refusal::NoSuchBattle},
                                       {20102, Refusal::MissionNotReached},
                                       {60201, Refusal::EliteNotReached},
                                       {60101, Refusal::LevelTooLow}})
        EXPECT_EQ(start(mission).refusal(), why) << mission;
    part<TodaysAttempts>().missions[10101].used = 10;
    EXPECT_EQ(start(10101).refusal(), Refusal::NoAttemptsLeft);
    gm("stamina 5");
    // Another mission than before, since 10101 has no attempts left and could be refused for that.
    EXPECT_EQ(start(10102).refusal(), Refusal::TooLittleStamina);
}

TEST_F(Battles, theMapOpensMissionByMission) {
    beginAs(Start::newcomer);
    gm("level 50");
    gm("mission 10109");
    win(10109);
    EXPECT_TRUE(part<Heroes>().ofLine(10201)) << "the first win brings the hero in place of his souls";
    EXPECT_EQ(part<Missions>().current, 20101);
    EXPECT_EQ(part<Missions>().currentElite, 60101);
    // A second win with a single star brings 3 souls, as the hero is there already; it neither
    // lowers the three stars nor moves the map on.
    win(10109, 1);
    EXPECT_EQ(part<Bag>().shardCount(Kind::Souls, 10201), 3);
    EXPECT_EQ(part<Missions>().stars[10109], 3);
    EXPECT_EQ(part<Missions>().current, 20101);

    beginAs(Start::veteran);
    win(30109);
    win(60301);
    // After this win the map does not move on from 30109.
    EXPECT_EQ(part<Missions>().current, 30109);
    EXPECT_EQ(part<Missions>().currentElite, 12657);
    // 60201 can still be started after 60301 has been won.
    win(60201);
}

TEST_F(Battles, aSweepNeedsThreeStarsAndAllItsAttempts) {
    EXPECT_EQ(sweep(1, 30108).refusal(), Refusal::TooFewStarsToSweep);
    EXPECT_EQ(sweep(4, 60101).refusal(), Refusal::NoAttemptsLeft);
    // Zero rounds get the same refusal as too many.
    EXPECT_EQ(sweep(0, 10101).refusal(), Refusal::NoAttemptsLeft);

    const int stamina = part<Points>().stamina, items = part<Bag>().itemCount(401);
    const Answers swept = sweep(2, 10101);
    EXPECT_THAT(swept.names(), ElementsAre(kMoneyChanged, kSweepRunDrops, kSweepRunDrops, kSweepMission));
    // Two rounds pay twice 40 experience and twice 600 gold, with no extra loot. They cost 2 * 6
    // stamina and bring 2 * 2 of item 401.
    EXPECT_EQ(experienceAndGold(swept[kSweepMission]), std::pair(80, 1200));
    EXPECT_EQ(part<Points>().stamina, stamina - 12);
    EXPECT_EQ(part<Bag>().itemCount(401), items + 4);
    // Those two rounds were the last attempts of the day, so even a single one is now too many.
    EXPECT_EQ(sweep(1, 10101).refusal(), Refusal::NoAttemptsLeft);
}

TEST_F(Battles, aLostHuntIsFreeAndALostEventCopyBringsWhatHasFallen) {
    EXPECT_EQ(startCopy(40101, 2).refusal(), Refusal::ActivityNotOpen);
    EXPECT_TRUE(fightCopy(40101, 1, false).all.empty());
    const int items = part<Bag>().itemCount(301);
    EXPECT_THAT(fightCopy(40101, 1, true).names(),
                ElementsAre(kStaminaChanged, kMoneyChanged, kBattleDrops, kActivityResult));
    EXPECT_EQ(part<Bag>().itemCount(301), items + 6);
    // The count is 1 after a defeat and a win, so the lost hunt has not used up an attempt.
    EXPECT_EQ(part<TodaysAttempts>().activities[1].used, 1);

    constexpr int kTheirLife = 23399;
    // A defeat in the event copy gives no experience but does pay the 5000 gold reported.
    EXPECT_EQ(experienceAndGold(fightCopy(41101, 101, false, 5000)[kActivityResult]), std::pair(0, 5000));
    // Of the million reported, 10 * 23399 = 233990 is paid plus 200 for each level; at level 50
    // that would be 243990.
    EXPECT_EQ(experienceAndGold(fightCopy(41101, 101, true, 1'000'000)[kActivityResult]),
              std::pair(370, 10 * kTheirLife + 200 * part<Role>().level));
    // The attempts belong to activity 101 and not to a mission: both fights were in 41101, yet
    // 41102 is closed as well.
    EXPECT_EQ(startCopy(41102, 101).refusal(), Refusal::NoChallengesLeft);
}

TEST_F(Battles, theFestivalIsFoughtThreeTimesADay) {
    const int diamonds = part<Purse>().diamonds, gold = part<Purse>().gold;
    for (int fought = 0; fought < 3; ++fought) {
        ask(kFestivalStart, Payload().u8(1));
        EXPECT_EQ(ask(kFestivalResult, Payload().u8(1))[kBattleDrops].u8(), 2);
    }
    EXPECT_EQ(ask(kFestivalStart, Payload().u8(1)).refusal(), Refusal::NoChallengesLeft);
    // The refused start has opened no battle, so this result brings no drops and the totals below
    // stay those of three fights, at 100 diamonds and 2000 gold apiece.
    EXPECT_EQ(ask(kFestivalResult, Payload().u8(1))[kBattleDrops].u8(), 0);
    EXPECT_EQ(part<Purse>().diamonds, diamonds + 300);
    EXPECT_EQ(part<Purse>().gold, gold + 6000);
}
