/*
 * Climbs the crazy adventure stage by stage and checks what a run pays, keeps and forbids. The run
 * itself knows the floor and the stage it has come to, and the helpers read them from there for
 * each message, so a fight is always at the current place. A floor has three stages with up to
 * three stars each. The stars open boxes, buy buffs and decide which floors may be passed over the
 * next day.
 */
#include "standin/adventure/Adventure.h"
#include "standin/shared/Bag.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Purse.h"
#include "tests/standin/RuleStage.h"

using namespace standin;

namespace {

class CrazyRuns : public RuleStage {
protected:
    // Must be asked anew for each message, because a win moves the run on and an older payload
    // would name a stage already fought.
    Payload here() { return Payload().u8(part<CrazyRun>().floor).u8(part<CrazyRun>().stage); }
    Answers fight(int stars) {
        EXPECT_EQ(ask(kCrazyAdventureStart, here()).refusal(), Refusal::None);
        return ask(kCrazyAdventureResult, here().u8(stars));
    }
    // One number of stars for each stage, in order; three of them make a floor.
    void climb(std::initializer_list<int> stages) {
        for (const int stars : stages)
            fight(stars);
    }
    Refusal claim(int position) { return ask(kClaimStarReward, Payload().u16(position)).refusal(); }
    int crystals() { return part<Bag>().itemCount(201); }
};

} // namespace

TEST_F(CrazyRuns, aWinCountsOnceAndOnlyAtTheStageThatWasBegun) {
    const int before = crystals(), reputation = part<Purse>().reputation;
    EXPECT_EQ(ask(kCrazyAdventureStart, Payload().u8(1).u8(2)).refusal(), Refusal::NoSuchBattle);
    EXPECT_EQ(fight(2)[kCrazyAdventureResult].skip(3).i32(), 10);
    // Stage 1 has been won already and stage 2 was never begun, so neither result pays.
    for (const int stage : {1, 2})
        EXPECT_EQ(ask(kCrazyAdventureResult, Payload().u8(1).u8(stage).u8(3))[kCrazyAdventureResult].skip(3).i32(), 0);
    EXPECT_EQ(part<CrazyRun>().stars, std::vector{2});
    EXPECT_EQ(crystals(), before + 10);
    EXPECT_EQ(part<Purse>().reputation, reputation + 8);
}

TEST_F(CrazyRuns, aDefeatEndsTheRunUntilTomorrowWhichKeepsTheBestAndThePerfectFloors) {
    climb({3, 3, 3, 1});
    EXPECT_TRUE(fight(0).all.empty());
    EXPECT_EQ(ask(kCrazyAdventureStart, here()).refusal(), Refusal::NoChallengesLeft);
    EXPECT_EQ(ask(kPassCrazyAdventureFloor).refusal(), Refusal::NoChallengesLeft);

    nextDay();
    EXPECT_EQ(part<CrazyRun>().starsWon(), 0);
    EXPECT_EQ(part<Feats>().adventureStars, 10);
    fight(1);
    // Floor 1 was perfect yesterday with 3, 3, 3 and may be passed. The two stages left count
    // three stars each: 1 + 3 + 3 = 7. Floor 2 had a single star and a defeat, so passing it is
    // refused below.
    EXPECT_EQ(ask(kPassCrazyAdventureFloor)[kPassCrazyAdventureFloor].skip(3).i32(), 2 * 15) << "two stages were left";
    EXPECT_EQ(part<CrazyRun>().starsOfFloor(1), 7);
    EXPECT_EQ(ask(kPassCrazyAdventureFloor).refusal(), Refusal::RewardNotReached);
}

TEST_F(CrazyRuns, endAboveTheLastFloor) {
    for (int floor = 1; floor <= 5; ++floor)
        climb({3, 3, 3});
    // The run stays on floor 5 and its stage goes one past the third; there is no floor 6 to move
    // to.
    EXPECT_EQ(here().str(), Payload().u8(5).u8(4).str());
    EXPECT_EQ(ask(kCrazyAdventureStart, here()).refusal(), Refusal::NoChallengesLeft);
    EXPECT_EQ(ask(kPassCrazyAdventureFloor).refusal(), Refusal::NoChallengesLeft);
}

TEST_F(CrazyRuns, aFloorsBoxOpensOnceARunAsFarAsItsStarsGo) {
    climb({3, 2, 1});
    EXPECT_EQ(claim(14), Refusal::None);
    EXPECT_EQ(claim(14), Refusal::RewardTaken);
    EXPECT_EQ(claim(15), Refusal::RewardNotReached);
    EXPECT_EQ(claim(16), Refusal::RewardNotReached) << "of the next floor";
    ask(kResetAttempts, Payload().u8(8).i32(0));
    // The reset has cleared both the stars and the mark on the box, which is why the answer is not
    // RewardTaken. Six new stars open it again.
    EXPECT_EQ(claim(14), Refusal::RewardNotReached);
    climb({2, 2, 2});
    EXPECT_EQ(claim(14), Refusal::None);
}

TEST_F(CrazyRuns, buffsCostStarsThatAreLeft) {
    climb({3, 3, 3});
    // Tried in order on the same 9 stars. The first buy leaves 3, too few for another at 6. The
    // next two are affordable, so they can only fail for the price or the property, and the last
    // one spends the rest.
    const struct {
        int price, property;
        Refusal why;
    } kBuys[] = {{6, 1, Refusal::None},
                 {6, 1, Refusal::TooFewAdventureStars},
                 {2, 1, Refusal::NotForSale},
                 {3, 6, Refusal::NotForSale},
                 {3, 1, Refusal::None}};
    for (const auto &[price, property, why] : kBuys)
        EXPECT_EQ(ask(kBuyCrazyAdventureBuff, Payload().u8(price).u8(property)).refusal(), why) << price;
    // Buys of the same property add up: 14 for the six stars and 6 for the three.
    EXPECT_EQ(part<CrazyRun>().buffs[1], 14 + 6);
}
