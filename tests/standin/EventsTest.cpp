/*
 * Claims the rewards of the events and checks that they are given when reached, once, and refused
 * for the right reason otherwise. Most tests are lists of requests with the expected refusal, sent
 * one after another to the same player, so an earlier line can change the answer to a later one.
 * State is often written straight into the player's parts to avoid playing through days of
 * preparation. Some prizes are not claimed but come by letter when the day turns, and those tests
 * move the clock and then read the letters.
 */
#include "standin/events/Events.h"
#include "standin/arena/Arena.h"
#include "standin/shared/Bag.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"
#include "standin/shops/Shops.h"
#include "tests/standin/RuleStage.h"

using namespace standin;
using enum Refusal;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Case {
    MessageName claim;
    Payload request;
    // A case without a refusal is expected to succeed.
    Refusal answer = None;
};

Payload byte(int value) {
    // This and the next two begin a request with a field of 1, 2 or 4 bytes; more fields can be
    // chained on, as the charge claims do.
    return Payload().u8(value);
}

Payload word(int value) {
    return Payload().u16(value);
}

Payload number(int value) {
    return Payload().i32(value);
}

class EventClaims : public RuleStage {
protected:
    void tries(const std::vector<Case> &cases) {
        for (int line = 0; const auto &[claim, request, answer] : cases) {
            const Answers answers = ask(claim, request);
            EXPECT_EQ(answers.refusal(), answer) << "case " << line << ", " << testing::PrintToString(claim);
            // A claim is answered under its own name exactly when it succeeds, so a refusal must
            // not come with a reward.
            EXPECT_EQ(answers.has(claim), answer == None) << "case " << line;
            ++line;
        }
    }
    void pays(int offer) {
        // The order number goes up each time, so two payments for the same offer are still two
        // different orders.
        act([&](Player &player) { deliverOrder(player, std::to_string(++m_orders), table("ShopRecharge").at(offer)); });
    }

private:
    int m_orders = 0;
};

} // namespace

TEST_F(EventClaims, areRefusedWhenUnknownOrNotReached) {
    beginAs(Start::levelNine);
    // Keeps two refusals apart: NoSuchReward for a number that names nothing, and RewardNotReached
    // for a real one that is not earned yet. The numbers do not all start alike: 0 is a real
    // successive charge but no plot competition prize. The -1 tries a negative number in the one
    // signed field.
    tries({{kClaimLoginAward, byte(1), RewardNotReached},
           {kClaimLoginAward, byte(100), NoSuchReward},
           {kClaimSignIn, byte(31), NoSuchReward},
           {kClaimAchievement, number(2), RewardNotReached},
           {kClaimAchievement, number(37), RewardNotReached},
           {kClaimAchievement, number(-1), NoSuchReward},
           {kClaimGrowthFund, word(5), NoGrowthPlan},
           {kClaimGrowthFund, word(0), NoSuchReward},
           {kClaimPrayer, byte(2), NoSuchReward},
           {kClaimMonthCard, number(0), NoMonthCard},
           {kAskAugury, byte(1), LevelTooLow},
           {kClaimDailyTask, word(1), RewardNotReached},
           {kClaimDailyTask, word(2), NoSuchReward},
           {kClaimDailyTask, word(16), NoSuchReward},
           {kClaimDailyBox, byte(0), RewardNotReached},
           {kClaimDailyBox, byte(3), NoSuchReward},
           {kClaimSuccessiveCharge, byte(0), RewardNotReached},
           {kClaimSuccessiveCharge, byte(200), NoSuchReward},
           {kClaimPlotCompetition, byte(1), RewardNotReached},
           {kClaimPlotCompetition, byte(0), NoSuchReward},
           {kClaimCarnivalTask, byte(1), RewardNotReached},
           {kClaimCarnivalPrize, byte(1), RewardNotReached},
           {kClaimBattleValueGoal, word(6), RewardNotReached},
           {kClaimBattleValueGoal, word(101), NoSuchReward},
           {kClaimLimitActivity, word(1), RewardNotReached},
           {kClaimSingleCharge, byte(1).u8(1).i32(3000), RewardNotReached},
           {kClaimSingleCharge, byte(2).u8(1).i32(3000), NoSuchReward},
           {kClaimTotalCharge, byte(1).u8(2).i32(3000), NoSuchReward}});
}

TEST_F(EventClaims, areGivenOnceAlsoAcrossASignIn) {
    // From here to the list everything the claims ask for is put in place, so that each of them
    // succeeds the first time.
    pays(1);
    pays(2);
    part<DailyTasks>().points = 60;
    part<Role>().battleValue = 2000;
    part<Arena>().place = 7;
    part<Carnival>().taken = {1, 2, 3, 4};
    std::vector<Case> cases{{kClaimLoginAward, byte(0)},
                            {kClaimSignIn, byte(0)},
                            {kClaimAchievement, number(1)},
                            {kClaimAchievement, number(37)},
                            {kClaimGrowthFund, word(50)},
                            {kClaimMonthCard, number(0)},
                            {kClaimDailyTask, word(17)},
                            {kClaimDailyBox, byte(1)},
                            {kClaimSuccessiveCharge, byte(1)},
                            {kClaimPlotCompetition, byte(1)},
                            {kClaimCarnivalTask, byte(42)},
                            {kClaimCarnivalPrize, byte(1)},
                            {kClaimBattleValueGoal, word(1)},
                            {kClaimLimitActivity, word(11)},
                            {kClaimSingleCharge, byte(1).u8(1).i32(49000)},
                            {kClaimTotalCharge, byte(1).u8(2).i32(15000)}};
    tries(cases);
    signInAnew();
    // By reference, since the same requests are sent again with the other answer. The new sign-in
    // before it shows that what was taken is remembered beyond the session.
    for (Case &again : cases)
        again.answer = RewardTaken;
    tries(cases);
    // The next step of a reward is judged by itself: 60 points open box 1 but not box 2. A prayer
    // closes only its own number, so 1 is still free after 0.
    tries({{kClaimAchievement, number(38), RewardNotReached},
           {kClaimGrowthFund, word(55), RewardNotReached},
           {kClaimDailyBox, byte(2), RewardNotReached},
           {kClaimSuccessiveCharge, byte(2), RewardNotReached},
           {kClaimPrayer, byte(0), None},
           {kClaimPrayer, byte(0), PrayedAlready},
           {kClaimPrayer, byte(1), None}});
}

TEST_F(EventClaims, aSignInGivesTheMonthsSoulsAndTwiceToAVip) {
    // Puts the player on a given row with today's sign-in still open, claims it, and returns how
    // much the amount has grown. The held function is called before and after, so it must read the
    // current amount.
    const auto gainOn = [this](int row, auto held) {
        const int before = held();
        part<Claims>().signInRow = row;
        setFlag(player(), Flag::SignInAwardTaken, false);
        ask(kClaimSignIn, byte(row));
        return held() - before;
    };
    const auto soulsOfJune = [this] { return part<Bag>().shardCount(Kind::Souls, 10601); };
    EXPECT_EQ(gainOn(4, soulsOfJune), 3);
    // Twice the 3 souls, and the gold of row 21 below is not doubled, so the player's VIP level
    // lies from 3 to below 5.
    EXPECT_EQ(gainOn(11, soulsOfJune), 6) << "from VIP 3";
    wait(30 * kDay);
    // A month has gone by without a sign-in, so the table of June still holds.
    EXPECT_EQ(gainOn(4, soulsOfJune), 3) << "July needs a sign-in";
    EXPECT_EQ(gainOn(21, [this] { return part<Purse>().gold; }), 16000) << "twice only from VIP 5";
}

TEST_F(EventClaims, theAugurRestsByTheVipLevelAndAnswersTenTimes) {
    tries({{kAskAugury, byte(1), None}});
    // One second short of the six hours, so the augur still rests.
    wait(360 * 60 - 1);
    tries({{kAskAugury, byte(1), AugurRests}});
    gm("vip 10");
    // With the first one these make ten. The refused request in between has not been counted, and
    // at VIP 10 there is no rest to wait for.
    tries(std::vector<Case>(9, {kAskAugury, byte(1), None}));
    tries({{kAskAugury, byte(1), NoAuguriesLeft}});
}

// As the client counts: what is left of the old rest, but no more than the new one.
TEST_F(EventClaims, theAugursRestIsShorterFromAPaymentOn) {
    tries({{kAskAugury, byte(1), None}});
    wait(600);
    // Puts the payments at the threshold of row 5, so that the next payment is enough to bring the
    // shorter rest.
    part<Payments>().diamonds = table("VIP").at(5)["threshold"];
    pays(1);
    // Of 360 minutes 350 are left, which is cut to the new rest of 300.
    act([](Player &player) { EXPECT_EQ(secondsUntilAugury(player), 300 * 60); });
    wait(600);
    pays(1);
    // The second payment does not start the rest again: 300 less the 10 minutes waited.
    act([](Player &player) { EXPECT_EQ(secondsUntilAugury(player), 290 * 60); });
}

TEST_F(EventClaims, theGreatPrizeTakesSixDaysInARow) {
    beginAs(Start::levelNine);
    for (int day = 1; day <= 6; ++day) {
        pays(3);
        // The claim comes after the day's payment and before the day turns, so on the sixth pass
        // six paid days are counted.
        tries({{kClaimSuccessiveCharge, byte(0), day < 6 ? RewardNotReached : None}});
        nextDay();
    }
}

TEST_F(EventClaims, thePlaceOfTheWeekComesByLetter) {
    nextDay();
    EXPECT_THAT(lettersOf("The week's strongest"), ElementsAre(rewardsOf(table("ActivityInfoBasicData").at(101))));
    tries({{kClaimCarnivalTask, byte(42), RewardNotReached}});
}

TEST_F(EventClaims, theCarnivalsFinalPrizeComesByLetterWhenItWasLeft) {
    const auto prizes = [this] { return lettersOf("The carnival's final prize"); };
    part<Carnival>().taken = {1, 2, 3, 4, 5, 6, 7, 8, 9};
    // The prize is still his to claim today, so no letter may come before the day has turned.
    EXPECT_THAT(prizes(), IsEmpty());
    nextDay();
    EXPECT_THAT(prizes(), ElementsAre(rewardsOf(table("SevenDayAward").at(2), "reward")));
    signInAnew(kWeek);
    // A later sign-in must not send the prize a second time.
    EXPECT_EQ(prizes().size(), 1u);
}

TEST_F(EventClaims, anAchievementStaysWhenTheTeamHasChanged) {
    part<Arena>().place = 7;
    // Lets time pass while place 7 stands; written back to back, the 7 would be overwritten before
    // anything could see it.
    wait(1);
    part<Arena>().place = 70;
    part<Role>().battleValue = 0;
    for (Hero &hero : part<Heroes>().all)
        hero.slot = Hero::kNoSlot;
    // Neither the place nor the team would earn these now, so they can only be given for what was
    // reached before.
    tries({{kClaimAchievement, number(14), None}, {kClaimAchievement, number(37), None}});
}
