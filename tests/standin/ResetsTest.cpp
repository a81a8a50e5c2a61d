/*
 * Checks the buying of new attempts with kResetAttempts, whose request names a kind and an id. The
 * tests set the counters in TodaysAttempts directly instead of playing. A reset is refused while
 * attempts are left, when diamonds are short and once the VIP level allows no more; otherwise it
 * takes the price and puts the counter back to 0.
 */
#include "standin/adventure/Adventure.h"
#include "standin/shared/Missions.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"
#include "tests/standin/RuleStage.h"

using namespace standin;

namespace {

class Resets : public RuleStage {
protected:
    Answers reset(int kind, int id = 0) { return ask(kResetAttempts, Payload().u8(kind).i32(id)); }
};

} // namespace

TEST_F(Resets, costMoreEachTimeUntilTheVipLevelAllowsNoMore) {
    const struct {
        int kind, id, daily;
        // Each kind keeps its counter elsewhere in the part. The lambdas return a reference, as a
        // copy would leave the player's own counter unchanged.
        Attempts &(*attempts)(TodaysAttempts &);
        // One price for each reset that VIP level 3 allows; the one after the last is refused.
        std::vector<int> prices;
    } cases[] = {
        {2, 10101, 2, [](TodaysAttempts &today) -> auto & { return today.missions[10101]; }, {500, 1000}},
        {3, 0, 10, [](TodaysAttempts &today) -> auto & { return today.arena; }, {1000, 1500}},
        {4, 101, 2, [](TodaysAttempts &today) -> auto & { return today.activities[101]; }, {2000}},
    };
    gm("vip 3");
    gm("diamonds 50000");
    for (const auto &[kind, id, daily, attempts, prices] : cases) {
        SCOPED_TRACE(kind);
        for (const int price : prices) {
            attempts(part<TodaysAttempts>()).used = daily - 1;
            EXPECT_EQ(reset(kind, id).refusal(), Refusal::SomeAreLeft);
            attempts(part<TodaysAttempts>()).used = daily;
            const int before = part<Purse>().diamonds;
            EXPECT_EQ(reset(kind, id)[kResetAttempts].skip(1).i32(), id);
            EXPECT_EQ(part<Purse>().diamonds, before - price);
            EXPECT_EQ(attempts(part<TodaysAttempts>()).used, 0);
        }
        attempts(part<TodaysAttempts>()).used = daily;
        EXPECT_EQ(reset(kind, id).refusal(), Refusal::BoughtOften);
    }
}

TEST_F(Resets, areRefusedForWhatHasNoAttemptsAndToWhoCannotPay) {
    for (const auto &[kind, id] : {std::pair(1, 0), {7, 0}, {2, 99}, {4, 99}})
        EXPECT_EQ(reset(kind, id).refusal(), Refusal::CannotBeReset) << kind;
    // One short of the 1000 that the first arena reset costs. The refusal must leave the counter
    // alone.
    gm("diamonds 999");
    part<TodaysAttempts>().arena.used = 10;
    EXPECT_EQ(reset(3).refusal(), Refusal::TooFewDiamonds);
    EXPECT_EQ(part<TodaysAttempts>().arena.used, 10);
}

TEST_F(Resets, beginALostAdventureAtItsFoot) {
    gm("diamonds 2500");
    part<CrazyRun>() = {.floor = 3, .stage = 2};
    setFlag(player(), Flag::AdventureLost);
    EXPECT_TRUE(reset(8).has(kResetAttempts));
    EXPECT_FALSE(hasFlag(player(), Flag::AdventureLost));
    EXPECT_EQ(part<CrazyRun>().floor, 1);
    EXPECT_EQ(signInAnew()[kCrazyAdventureState].skip(8).u8(), 1) << "resets";
    EXPECT_EQ(nextDay()[kCrazyAdventureState].skip(8).u8(), 0);
}
