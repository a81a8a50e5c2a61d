#include "standin/alliances/Alliances.h"

#include "standin/shared/Purse.h"
#include "tests/standin/RuleStage.h"

namespace standin {
namespace {

using testing::ElementsAre;

// The first admits an applicant at once, the second after 20 seconds.
constexpr int kBrans = 1, kMerrows = 2;
constexpr std::uint64_t kBran = 1, kWilgar = 9, kThornby = 10, kKetterick = 11, kNell = 12;

class AllianceRules : public RuleStage {
protected:
    Answers apply(int alliance) { return ask(kApplyToAlliance, Payload().i32(alliance)); }
    Answers found(const std::string &name) { return ask(kFoundAlliance, Payload().text(name, 27).u8(3)); }
    Answers approve(std::uint64_t id) { return ask(kAnswerApplicant, Payload().u8(1).u64(id)); }
    Answers about(MessageName request, std::uint64_t id) { return ask(request, Payload().u64(id)); }
    Answers donate(int kind) { return ask(kDonateToAlliance, Payload().u8(kind)); }
    Answers claim(int points) { return ask(kClaimAllianceBox, Payload().i32(points)); }
    Answers buy(int goods) { return ask(kBuyAllianceGoods, Payload().u8(goods)); }

    // Walks the member records, 163 bytes each, behind 3 bytes of page flag and count. The id has
    // been read already, so the skips are shorter by its 8 bytes: 155 - 8 = 147 to the time away.
    // The id must be on the list, as nothing else ends the loop.
    int secondsAway(std::uint64_t id) {
        constexpr int kRecord = 163, kAway = 155;
        const Answers answers = ask(kAllianceInfo);
        Fields members = answers[kAllianceMemberList].skip(3);
        while (members.u64() != id)
            members.skip(kRecord - int(sizeof id));
        return members.skip(kAway - int(sizeof id)).i32();
    }
};

TEST_F(AllianceRules, anApplicationOutlastsASignInButNotAWithdrawalOrAnotherAdmission) {
    EXPECT_EQ(apply(77).refusal(), Refusal::NoSuchAlliance);
    EXPECT_EQ(ask(kAllianceInfo).refusal(), Refusal::NotInAlliance);
    apply(kMerrows);
    ask(kWithdrawApplication, Payload().i32(kMerrows));
    EXPECT_FALSE(wait(30).has(kAllianceInfo));

    apply(kMerrows);
    // This admission must cancel the application just made; otherwise the other alliance would let
    // him in within the 30 seconds after he quits.
    EXPECT_THAT(apply(kBrans).names(), ElementsAre(kAllianceInfo, kAllianceApplicantList, kAllianceMemberList));
    EXPECT_EQ(apply(kMerrows).refusal(), Refusal::InAllianceAlready);
    about(kQuitAlliance, roleIdOf(player()));
    EXPECT_FALSE(wait(30).has(kAllianceInfo));

    apply(kMerrows);
    signInAnew();
    player().enterGame();
    EXPECT_FALSE(wait(19).has(kAllianceInfo));
    EXPECT_EQ(wait(1)[kAllianceInfo].i32(), kMerrows);
}

TEST_F(AllianceRules, whoHasJustSpokenIsThere) {
    apply(kBrans);
    // Steps of 5 hours reach twelve different hours of the day, and whoever speaks must count as
    // present at each.
    for (int time = 0; time < 12; ++time) {
        wait(5 * kHour);
        ask(kAllianceChatLine, Payload().text("hello", 120));
        const std::uint64_t speaker = wait(2)[kAllianceChatLine].u64();
        EXPECT_EQ(secondsAway(speaker), 0) << speaker;
    }
}

TEST_F(AllianceRules, aRefusedFoundingCostsNothing) {
    const int diamonds = part<Purse>().diamonds;
    EXPECT_EQ(found("").refusal(), Refusal::InvalidName);
    EXPECT_EQ(found(std::string(25, 'a')).refusal(), Refusal::InvalidName);
    EXPECT_EQ(found("LostProperty").refusal(), Refusal::AllianceNameIsTaken);
    EXPECT_EQ(found("Kettle").refusal(), Refusal::None);
    EXPECT_EQ(found("Pot").refusal(), Refusal::InAllianceAlready);
    // Five tries, one founding: the price is taken once.
    EXPECT_EQ(part<Purse>().diamonds, diamonds - 500);
}

TEST_F(AllianceRules, aPlainMemberDecidesNothing) {
    apply(kBrans);
    // The same bytes go to six requests, though an answer to an applicant, for one, starts with a
    // byte and not with an id; the rank has to be checked before the content.
    for (const MessageName request : {kAnswerApplicant, kAppointViceLeader, kHandOverAlliance, kKickMember,
                                      kSetAllianceJoinMode, kSetAllianceEmblem})
        EXPECT_EQ(ask(request, Payload().u64(7).u8(0)).refusal(), Refusal::RankTooLow) << request.id;
    EXPECT_EQ(ask(kDissolveAlliance).refusal(), Refusal::LeaderCannotLeave);
}

TEST_F(AllianceRules, nobodyActsOnHisEqualsOrThoseAboveHim) {
    found("Kettle");
    EXPECT_EQ(approve(kWilgar).refusal(), Refusal::NoSuchApplicant);
    wait(20);
    for (const std::uint64_t id : {kWilgar, kThornby, kKetterick})
        approve(id);
    EXPECT_EQ(about(kKickMember, kBran).refusal(), Refusal::NoSuchMember);
    EXPECT_EQ(about(kKickMember, roleIdOf(player())).refusal(), Refusal::RankTooLow);
    EXPECT_EQ(about(kQuitAlliance, roleIdOf(player())).refusal(), Refusal::LeaderCannotLeave);

    // Two vice leaders are made and the lead goes to the first, which leaves the player a vice
    // leader: he may kick neither the leader nor his equal, but still a plain member, and may
    // approve applicants.
    about(kAppointViceLeader, kWilgar);
    about(kAppointViceLeader, kThornby);
    about(kHandOverAlliance, kWilgar);
    EXPECT_EQ(ownMember(player()).position, Position::ViceLeader);
    EXPECT_EQ(about(kKickMember, kWilgar).refusal(), Refusal::RankTooLow);
    EXPECT_EQ(about(kKickMember, kThornby).refusal(), Refusal::RankTooLow);
    EXPECT_THAT(about(kKickMember, kKetterick).names(), ElementsAre(kAllianceInfo, kAllianceMemberChanged));
    EXPECT_EQ(approve(kNell).refusal(), Refusal::None);
}

TEST_F(AllianceRules, anOpenAllianceFillsByItselfAndOutlivesItsFounder) {
    found("Kettle");
    ask(kSetAllianceJoinMode, Payload().u8(1));
    wait(10);
    EXPECT_THAT(fellowsOf(player()), ElementsAre(kWilgar, kThornby));
    EXPECT_TRUE(gm("kick").has(kKickMember));
    EXPECT_FALSE(wait(60).has(kAllianceMemberChanged));

    // Part of a name is enough to find the alliance, and the leader in the result is Wilgar, who
    // took over when the founder was kicked.
    const Answers found = ask(kSearchAlliance, Payload().text("ettl", 27));
    EXPECT_EQ(found[kSearchAlliance].u8(), 1);
    EXPECT_EQ(found[kSearchAlliance].skip(1 + 33).text(24), "Wilgar");
}

TEST_F(AllianceRules, donationsAndBoxesComeAnewEachDayButNotWithAnotherAlliance) {
    apply(kBrans);
    EXPECT_EQ(donate(3).refusal(), Refusal::NotForSale);
    EXPECT_EQ(claim(150).refusal(), Refusal::NoSuchReward);
    EXPECT_EQ(claim(300).refusal(), Refusal::TooFewAlliancePoints);
    EXPECT_EQ(claim(100).refusal(), Refusal::None);
    // Three gifts a day are the limit, and it goes with him into the next alliance, as does the
    // box already taken.
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(donate(0).refusal(), Refusal::None);
    gm("kick");
    apply(kMerrows);
    wait(20);
    EXPECT_EQ(donate(0).refusal(), Refusal::DonatedOften);
    EXPECT_EQ(claim(100).refusal(), Refusal::RewardTaken);

    nextDay();
    EXPECT_EQ(claim(100).refusal(), Refusal::None);
    const Answers answers = donate(2);
    Fields risen = answers[kDonateToAlliance];
    // At 4400 of 4500 points a gift of 115 lifts the level to 4 and leaves 15; the day's points
    // grow by twice as much, 230, and are back at 240 the day after.
    EXPECT_EQ(risen.u8(), 4);
    EXPECT_EQ(risen.i32(), 4400 + 115 - 4500);
    EXPECT_EQ(risen.i32(), 240 + 230);
    EXPECT_EQ(nextDay()[kAllianceInfo].skip(343).i32(), 240);
}

TEST_F(AllianceRules, theShopSellsWhatTheLevelHasOpened) {
    EXPECT_EQ(buy(1).refusal(), Refusal::NotInAlliance);
    apply(kBrans);
    // Just enough for goods 8, which leave 0, while goods 7 cost more; goods 9 are refused for the
    // level before the price matters.
    part<Purse>().donationPoints = 50;
    EXPECT_EQ(buy(9).refusal(), Refusal::AllianceLevelTooLow);
    EXPECT_EQ(buy(7).refusal(), Refusal::TooFewDonationPoints);
    EXPECT_EQ(buy(8).refusal(), Refusal::None);
    EXPECT_EQ(part<Purse>().donationPoints, 0);
}

} // namespace
} // namespace standin
