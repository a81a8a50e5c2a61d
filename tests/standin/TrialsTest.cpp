/*
 * Runs the wizard contest and the boss fight through their daily round: begin, report, score or
 * pay, then let the day turn and look for the letters. A report needs a contest or fight that was
 * begun before it, and the tests send reports twice, too early or out of range to see that they
 * count once or not at all. Lists and results are read by byte position, so the skips must match
 * the messages.
 */
#include "standin/ranks/Ranks.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Purse.h"
#include "tests/standin/RuleStage.h"

#include <set>

using testing::ElementsAre;

namespace standin {
namespace {

class Wizards : public RuleStage {
protected:
    Answers report(bool isWon, int rank, int turnTime = 1000) {
        Payload result = Payload().u8(isWon).u8(rank);
        for (int turn = 0; turn < 10; ++turn)
            result.i32(turnTime);
        return ask(kWizardResult, result);
    }
    int score() { return record(71).i32(); }
    int entries() { return record(196).u8(); }
};

TEST_F(Wizards, meetThoseNearestInLevel) {
    gm("level 20");
    const Answers answers = ask(kWizardOpponents);
    Fields list = answers[kWizardOpponents];
    ASSERT_EQ(list.u8(), 3);
    for (const char *name : {"Perrin", "Dunya", "Osk"}) {
        EXPECT_EQ(list.skip(8).text(24), name);
        EXPECT_GT(list.skip(5).i32(), 2000) << "the first turn's time";
        // Completes one opponent of 81 bytes: 8 + 24 + 5 + 4 + 40. A wrong sum would spoil the
        // next name.
        list.skip(40);
    }
    EXPECT_TRUE(list.isEmpty());
    gm("level 15");
    EXPECT_EQ(ask(kWizardOpponents).refusal(), Refusal::LevelTooLow);
}

TEST_F(Wizards, areAtTheAgeForItAndEachHasHisOwnTimes) {
    std::map<std::string, int> firstTimes;
    for (const int level : {16, 30, 50}) {
        gm("level " + std::to_string(level));
        const Answers answers = ask(kWizardOpponents);
        Fields list = answers[kWizardOpponents];
        for (int left = list.u8(); left > 0; --left) {
            const std::string name = list.skip(8).text(24);
            EXPECT_GE(list.skip(1).u16(), config("LevelFunctionLimit", "Open_Wizard")) << name;
            firstTimes[name] = list.skip(2).i32();
            EXPECT_GT(firstTimes[name], 1000) << name;
            list.skip(40);
        }
    }
    std::set<int> times;
    for (const auto &[name, time] : firstTimes)
        times.insert(time);
    // The set drops equal times, so the sizes match only if no two wizards share one.
    EXPECT_EQ(times.size(), firstTimes.size()) << testing::PrintToString(firstTimes);
}

TEST_F(Wizards, scoreOnceForEachContestThatIsWon) {
    ask(kWizardOpponents);
    EXPECT_THAT(report(false, 1).names(), testing::IsEmpty());
    report(true, 1);
    EXPECT_EQ(entries(), 0) << "that one was lost";

    ask(kWizardOpponents);
    for (const int rank : {0, 11})
        EXPECT_EQ(report(true, rank).refusal(), Refusal::NoSuchReward);
    // The refused ranks have not used up the contest, so the first report still scores. The second
    // is answered too, but with 0 points, and the score and the entries stay as they were.
    for (const int expected : {1600, 0}) {
        const Answers answers = report(true, 2);
        Fields award = answers[kWizardResult];
        EXPECT_EQ(award.i32(), 2);
        EXPECT_EQ(award.i32(), expected);
        EXPECT_EQ(award.i32(), 10'000);
        EXPECT_GT(award.u16(), 0);
    }
    EXPECT_EQ(score(), 1600);
    EXPECT_EQ(entries(), 1);
}

TEST_F(Wizards, playThreeADayAndGetALetterForTheirPlace) {
    for (int i = 0; i < 3; ++i) {
        ask(kWizardOpponents);
        report(true, 1);
    }
    EXPECT_EQ(ask(kWizardOpponents).refusal(), Refusal::NoChallengesLeft);
    ASSERT_EQ(placeIn(player(), Ranking::Wizard), 1);
    nextDay();
    EXPECT_EQ(score(), 0);
    EXPECT_TRUE(ask(kWizardOpponents).has(kWizardOpponents));
    nextDay(); // without a contest
    const Rewards prize{
        {Kind::Diamonds, 0, 10'000}, {Kind::Souls, 11201, 30}, {Kind::Item, 303, 10}, {Kind::Gold, 0, 500'000}};
    // Exactly one letter: the day on which opponents were asked for but no result was reported
    // brings none.
    EXPECT_THAT(lettersOf("The wizard contest"), ElementsAre(prize));
}

class Boss : public RuleStage {
protected:
    struct Record {
        std::string killer;
        int damage, wait;
    };

    int start() { return ask(kBossStart)[kBossStart].i32(); }
    Record end(int damage) {
        const Answers answers = ask(kBossResult, Payload().i32(damage));
        Fields record = answers[kBossResult];
        // The braces keep the reads in order. The killer's name starts at byte 24, the damage at
        // 52 and the wait at 64.
        return {record.skip(24).text(24), record.skip(4).i32(), record.skip(8).i32()};
    }
};

TEST_F(Boss, takesEachReportOnceAndPaysForTheDaysDamage) {
    const int gold = part<Purse>().gold;
    EXPECT_EQ(ask(kBossDamage, Payload().i32(1000)).refusal(), Refusal::NoSuchBattle);
    const int life = start();
    EXPECT_EQ(ask(kBossDamage, Payload().i32(1000))[kBossDamage].i32(), life - 2000) << "the others have hit him too";
    for (int sent = 0; sent < 2; ++sent)
        EXPECT_EQ(end(510).damage, 1510);
    // The day's damage is 1000 + 510, and 1510 / 20 rounds down to 75. The repeated report adds
    // neither damage nor gold.
    EXPECT_EQ(part<Purse>().gold, gold + 75);

    wait(119);
    EXPECT_EQ(ask(kBossStart).refusal(), Refusal::StillWaiting);
    wait(1);
    EXPECT_EQ(ask(kBuyBossRevive).refusal(), Refusal::WaitIsOver);
    EXPECT_EQ(start(), life - 2510);
    ask(kBossDamage, Payload().i32(-500));
    EXPECT_EQ(end(10).wait, 120);
    // The negative report is left out: 1520 / 20 is 76, of which 75 are already paid. The 10
    // damage alone would have been too little for a coin.
    EXPECT_EQ(part<Purse>().gold, gold + 76);
    EXPECT_EQ(record(144).u8(), 2);
}

TEST_F(Boss, asksMoreForEachRevival) {
    // One diamond less than the price is refused and doesn't raise it; from the fifth revival on
    // it stays at 5.
    for (const int price : {1, 2, 3, 4, 5, 5}) {
        start();
        end(0);
        gm("diamonds " + std::to_string(price - 1));
        EXPECT_EQ(ask(kBuyBossRevive).refusal(), Refusal::TooFewDiamonds);
        gm("diamonds " + std::to_string(price));
        EXPECT_TRUE(ask(kBuyBossRevive).has(kBuyBossRevive));
    }
}

TEST_F(Boss, fallsToWhoeverStrikesLastAndIsBackTheNextDay) {
    const int life = start();
    // Far more than his life, yet still within an int; the damage credited is cut to the life he
    // had.
    const Record own = end(2'000'000'000);
    EXPECT_EQ(own.killer, "Mara");
    EXPECT_EQ(own.damage, life);
    EXPECT_EQ(own.wait, 0);
    EXPECT_EQ(ask(kBossStart).refusal(), Refusal::ActivityOver);

    gm("boss 1500");
    EXPECT_EQ(start(), 1500);
    // The report leaves 500 of 1500. The others would match it with another 1000, but take just
    // 250 here.
    EXPECT_EQ(ask(kBossDamage, Payload().i32(1000))[kBossDamage].i32(), 250) << "they don't snatch him away";
    gm("boss 0");
    EXPECT_EQ(end(50).killer, bestOther(Ranking::Boss).name);

    nextDay();
    EXPECT_EQ(start(), life);
    nextDay(); // without a fight to its end
    EXPECT_THAT(lettersOf("Curtain Call"), ElementsAre(Rewards{{Kind::Merit, 0, 300}}));
}

} // namespace
} // namespace standin
