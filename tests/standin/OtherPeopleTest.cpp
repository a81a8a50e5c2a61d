/*
 * Checks how the people around the player behave: how they become friends, give stamina, send
 * letters and chat. Each test begins with a new veteran at a local noon and sends requests with
 * ask(); since the others answer after a delay, wait() has to let time pass. Both calls hand over
 * only what was said since the last one, so a late answer shows up in wait(). nextDay() signs in a
 * day later, which lifts the daily limits.
 */
#include "standin/alliances/Alliances.h"
#include "standin/chat/smallTalk.h"
#include "standin/friends/Friends.h"
#include "standin/letters/Letters.h"
#include "standin/shared/Levels.h"
#include "tests/standin/RuleStage.h"

#include <set>

namespace standin {
namespace {

// At the start Merrow is a friend, Wilgar a follower and Bran neither; the last id belongs to
// nobody.
constexpr std::uint64_t kBran = 1, kMerrow = 2, kWilgar = 9, kNobody = 99;

class OtherPeople : public RuleStage {
protected:
    static Payload line(const std::string &text) { return Payload().text(text, 120); }

    // Leaves room for so many.
    void fillFriendsBut(int room) {
        // Followers take no room in the list, so the loop counts only friends. A list that is full
        // enough already is left as it is.
        std::vector<Friend> &all = part<Friends>().all;
        while (std::ranges::count(all, false, &Friend::follows) < levelRow(player())["friendsLimit"] - room)
            all.push_back({.name = "somebody"});
    }
};

// The cases run in order on one player, and some hold only because of those before: Merrow's
// stamina can be given once and taken once, letter 2 is claimed and then gone, and the claim for
// all leaves nothing for the next.
TEST_F(OtherPeople, refuseWhatCannotBe) {
    const struct {
        MessageName request;
        Payload payload;
        Refusal refusal;
    } cases[] = {
        {kAddFriend, Payload().u64(kNobody), Refusal::NoSuchPlayer},
        {kAddFriend, Payload().u64(kMerrow), Refusal::FriendsAlready},
        {kAnswerFollower, Payload().u8(1).u64(kBran), Refusal::NoSuchPlayer},
        {kAnswerFollower, Payload().u8(0).u64(kMerrow), Refusal::NoSuchPlayer},
        {kGiveFriendStamina, Payload().u64(kWilgar), Refusal::NoSuchPlayer},
        {kGiveFriendStamina, Payload().u64(kMerrow), Refusal::None},
        {kGiveFriendStamina, Payload().u64(kMerrow), Refusal::StaminaGivenAlready},
        {kTakeFriendStamina, Payload().u8(0).u64(kMerrow), Refusal::None},
        {kTakeFriendStamina, Payload().u8(0).u64(kMerrow), Refusal::NoStaminaToTake},
        {kPrivateChatLine, Payload().u64(kWilgar).add(line("hello")), Refusal::NoSuchPlayer},
        {kAllianceChatLine, line("hello"), Refusal::NotInAlliance},
        {kTakeGift, Payload().u64(2), Refusal::None}, // begins like the request for all
        {kTakeGift, Payload().u64(2), Refusal::NoSuchLetter},
        {kTakeGift, Payload().u8(2), Refusal::None},
        {kTakeGift, Payload().u8(2), Refusal::NoSuchLetter},
    };
    for (const auto &[request, payload, refusal] : cases)
        EXPECT_EQ(ask(request, payload).refusal(), refusal) << testing::PrintToString(request);
}

// They are met in the arena and heard in the chat from the start.
TEST_F(OtherPeople, areOldEnoughForWhatTheyDo) {
    for (const Other &other : others()) {
        EXPECT_GE(other.level, config("LevelFunctionLimit", "Open_Arena")) << other.name;
        EXPECT_GE(other.level, config("Chat", "ChatWorldLevelLimit")) << other.name;
    }
}

// The home page has names only for the colours from blue on.
TEST_F(OtherPeople, boastOnlyOfGoodPieces) {
    constexpr int kBlue = 3;
    for (const auto &[type, name, value] : kLuck)
        if (type == kPieceWon)
            EXPECT_GE(table("EquipBaseData").at(value)["quality"], kBlue) << name << ", " << value;
}

TEST_F(OtherPeople, becomeFriendsAsFarAsTheLimitAllows) {
    part<Friends>().all.push_back({.name = "Bran", .follows = true});
    fillFriendsBut(1);
    // There is room for one. Wilgar, named first, gets it, and afterwards Bran can be let in
    // neither as a follower nor by asking him.
    const Answers answers = ask(kAnswerFollower, Payload().u8(2).u64(kWilgar).u64(kBran));
    Fields accepted = answers[kAnswerFollower].skip(1);
    EXPECT_EQ(accepted.u8(), 1);
    EXPECT_EQ(accepted.u64(), kWilgar);
    EXPECT_EQ(ask(kAnswerFollower, Payload().u8(1).u64(kBran)).refusal(), Refusal::FriendsAtLimit);
    EXPECT_EQ(ask(kAddFriend, Payload().u64(kBran)).refusal(), Refusal::FriendsAtLimit);
}

TEST_F(OtherPeople, sayYesOnceHoweverOftenTheyAreAsked) {
    // Both requests go out before any time passes, so a second yes would turn up in the same wait.
    ask(kAddFriend, Payload().u64(kBran));
    ask(kAddFriend, Payload().u64(kBran));
    EXPECT_EQ(std::ranges::count(wait(2).names(), kAddFriend), 1);
}

TEST_F(OtherPeople, askAndGiveOnceADay) {
    // nextDay() also runs after the last pass, so the lines below the loop start on a third day.
    for (int day = 0; day < 2; ++day, nextDay()) {
        ask(kRecommendFriends);
        EXPECT_TRUE(wait(2).has(kNewFollower));
        ask(kRecommendFriends);
        EXPECT_FALSE(wait(2).has(kNewFollower));
    }
    ask(kTakeFriendStamina, Payload().u8(1));
    ask(kGiveFriendStamina, Payload().u64(kMerrow));
    EXPECT_FALSE(wait(2).has(kGiveFriendStamina));
    nextDay();
    ask(kGiveFriendStamina, Payload().u64(kMerrow));
    EXPECT_TRUE(wait(2).has(kGiveFriendStamina));
}

TEST_F(OtherPeople, theirStaminaIsTakenUpToTheDaysLimit) {
    // One gift short of the limit, so taking all brings one, and the next try is refused until the
    // day changes.
    part<Friends>().giftsTaken = levelRow(player()).at("giftLimits", 1) - 1;
    EXPECT_EQ(ask(kTakeFriendStamina, Payload().u8(1))[kTakeFriendStamina].u8(), 1);
    EXPECT_EQ(ask(kTakeFriendStamina, Payload().u8(1)).refusal(), Refusal::StaminaTakenOften);
    nextDay();
    EXPECT_EQ(ask(kTakeFriendStamina, Payload().u8(1))[kTakeFriendStamina].u8(), 1);
}

TEST_F(OtherPeople, hundredsOfLettersAreClaimedAtOnce) {
    // More letters than a count of one byte could tell, which ends at 255.
    for (int i = 0; i < 300; ++i)
        sendLetter(player(), "Prize", "", {{Kind::Merit, 0, 1}});
    EXPECT_TRUE(ask(kTakeGift, Payload().u8(2)).has(kTakeGift));
}

TEST_F(OtherPeople, repeatThemselvesOnlyWhenAllElseIsSaid) {
    const auto listen = [&] {
        std::vector<std::string> lines;
        // Ninety steps of 30 seconds are 45 minutes, so 45 lines mean one a minute on average.
        for (int i = 0; i < 90; ++i) {
            wait(30);
            if (const Answers answers = ask(kHeartbeat); answers.has(kWorldChatLine))
                lines.push_back(answers[kWorldChatLine].skip(43).text());
        }
        return lines;
    };
    const std::vector<std::string> today = listen();
    EXPECT_EQ(today.size(), 45u);
    EXPECT_EQ(std::set(today.begin(), today.end()).size(), today.size());
    nextDay();
    EXPECT_NE(listen(), today);
}

TEST_F(OtherPeople, giveAllTheirAnswersBeforeAnyComesAgain) {
    part<Membership>().allianceId = 1;
    std::set<std::string> toTheWorld;
    for (std::size_t i = 0; i < std::size(kWorldAnswers); ++i) {
        ask(kWorldChatLine, line("good evening"));
        // The alliance is addressed in each round too, and this must not use up answers meant for
        // the world.
        ask(kAllianceChatLine, line("good evening"));
        toTheWorld.insert(std::string(wait(kSecondsToAnswer)[kWorldChatLine].skip(43).text()));
    }
    EXPECT_EQ(toTheWorld.size(), std::size(kWorldAnswers));
}

TEST_F(OtherPeople, rememberTheLastLinesButNotThoseOfTheBannedOrOfAnotherAlliance) {
    for (int i = 0; i < 25; ++i)
        ask(kWorldChatLine, line(std::to_string(i)));
    gm("ban 60");
    ask(kWorldChatLine, line("banned"));
    part<Membership>().allianceId = 1;
    // The ban still runs, as no time has passed, but it doesn't keep this line out of the
    // alliance's history.
    ask(kAllianceChatLine, line("secret"));
    const Answers wayIn = signInAnew();
    Fields world = wayIn[kWorldChatHistory];
    EXPECT_EQ(world.u8(), 20);
    // An entry takes 163 bytes, with its text from byte 43 on. The count has been read already, so
    // skipping 19 entries leads to the last.
    EXPECT_EQ(world.skip(19 * 163 + 43).text(), "24");
    EXPECT_EQ(wayIn[kAllianceChatHistory].skip(1 + 43).text(), "secret");
    part<Membership>().allianceId = 2;
    EXPECT_EQ(signInAnew()[kAllianceChatHistory].u8(), 0);
}

} // namespace
} // namespace standin
