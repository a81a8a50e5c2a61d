/*
 * Wins treasure boxes in fights, sends heroes to search them and harvests the finds. A box must be
 * won before heroes can be sent, and a search must run its full time before the harvest, which
 * frees the heroes again.
 */
#include "standin/shared/Heroes.h"
#include "standin/shared/Purse.h"
#include "tests/standin/RuleStage.h"

using namespace standin;

namespace {

class Treasures : public RuleStage {
protected:
    // Begins the fight and reports its end in one go; if the start is refused, that refusal is
    // returned and no result is sent.
    Answers fightFor(int box, bool isWon = true) {
        const Answers start = ask(kTreasureStart, Payload().u8(box));
        return start.has(kTreasureStart) ? ask(kTreasureResult, Payload().u8(box).u8(isWon)) : start;
    }
    Refusal send(int box, const std::vector<int> &heroes) { // by their places among his
        Payload request(34);
        request.u8(box).u8(int(heroes.size()));
        for (const int hero : heroes)
            request.u64(part<Heroes>().all.at(hero).code);
        return ask(kExploreTreasure, request).refusal();
    }
    Answers harvest(int box) { return ask(kHarvestTreasure, Payload().u8(box)); }
    // After one leading byte each box takes 15, and its state is the second of them: for box 2
    // that is 1 + 15 + 1 = 17 bytes to skip.
    int stateOf(int box) { return ask(kTreasureBoxList)[kTreasureBoxList].skip(1 + 15 * (box - 1) + 1).u8(); }
};

} // namespace

TEST_F(Treasures, areWonOnceByWhoHasTheirLevel) {
    const int gold = part<Purse>().gold;
    gm("level 24");
    EXPECT_EQ(fightFor(3).refusal(), Refusal::LevelTooLow);
    EXPECT_TRUE(fightFor(2, false).all.empty());
    // The lost fight has used up its start, so a victory reported afterwards brings nothing and
    // the box stays unheld.
    EXPECT_EQ(ask(kTreasureResult, Payload().u8(2).u8(true))[kTreasureResult].i32(), 0) << "none was begun";
    EXPECT_EQ(send(2, {1}), Refusal::TreasureNotHeld);
    fightFor(1);
    EXPECT_EQ(fightFor(1).refusal(), Refusal::TreasureHeldAlready);
    EXPECT_EQ(part<Purse>().gold, gold + 10000);
    EXPECT_EQ((std::vector{stateOf(1), stateOf(2), stateOf(3)}), (std::vector{2, 1, 0}));
}

TEST_F(Treasures, aHeroSearchesOneAtATimeAndBringsOneFind) {
    fightFor(1);
    fightFor(2);
    EXPECT_EQ(send(1, {}), Refusal::NoSuchHero);
    EXPECT_EQ(send(1, {1, 1}), Refusal::HeroIsAway);
    EXPECT_EQ(send(1, {1, 2, 3}), Refusal::None);
    EXPECT_EQ(send(1, {4}), Refusal::SearchNotOver);
    // His id changes but his code doesn't, and he must still count as away.
    ++part<Heroes>().all[2].id; // he breaks through
    EXPECT_EQ(send(2, {4, 2}), Refusal::HeroIsAway);

    signInAnew(3599);
    EXPECT_EQ(harvest(1).refusal(), Refusal::SearchNotOver);
    wait(1);
    EXPECT_EQ(harvest(1)[kHarvestTreasure].skip(1).u8(), 3);
    EXPECT_EQ(harvest(1).refusal(), Refusal::SearchNotOver);
    EXPECT_EQ(send(2, {4, 2}), Refusal::None);
}
