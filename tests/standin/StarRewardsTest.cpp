/*
 * Claims star rewards by position, one after another on the same stage, because an earlier claim
 * decides the answer to a later one.
 */
#include "standin/shared/Purse.h"
#include "tests/standin/RuleStage.h"

using namespace standin;

using StarRewardClaims = RuleStage;

TEST_F(StarRewardClaims, needTheStarsOfTheirPageAndKind) {
    const int gold = part<Purse>().gold;
    for (const auto &[position, why] : {std::pair{10, Refusal::None},
                                        {10, Refusal::RewardTaken},
                                        {11, Refusal::RewardNotReached},
                                        {8, Refusal::None},
                                        {12, Refusal::RewardNotReached},
                                        {999, Refusal::NoSuchReward}})
        EXPECT_EQ(ask(kClaimStarReward, Payload().u16(position)).refusal(), why) << position;
    // Positions 10 and 8 bring 18,000 together; the repeated and the refused claims add nothing.
    EXPECT_EQ(part<Purse>().gold, gold + 18000);
}
