/*
 * Asks CChatRules for verdicts on chat lines and checks the tip and the waiting time that come
 * with them. The fixture's says() moves its own clock on and speaks at that moment, so a verdict
 * depends on the calls before it. The settings in Chat are shared beyond a single rules object and
 * are reset around each test; a ban lives in the player and is lifted by become().
 */
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/CChatRules.h"
#include "tests/data/signIn.h"
#include "tests/game/MessageStage.h"

using namespace Dunmarrow;
using enum ChatVerdict::Tip;

namespace {

constexpr ChatVerdict kAllowed, kAllowedAndBanned{true, Repeated};

class ChatRules : public MessageStage {
protected:
    ChatRules() {
        Chat = {};
        become(20, 200);
    }
    ~ChatRules() override { Chat = {}; }

    void become(int level, int paid) {
        signIn([=](auto &record) {
            record.level = std::uint16_t(level);
            record.realCharge = std::uint32_t(paid);
        });
        player.SetChatForbidTime(0);
    }
    ChatVerdict says(int secondsLater, const std::string &text = "again", ChatChannel channel = WorldChat) {
        return rules.CanSendChatMsg(channel, now += secondsLater, text);
    }
    ChatVerdict saysItFiveTimes(int secondsLater) {
        EXPECT_EQ(says(secondsLater), kAllowed);
        for (int i = 0; i < 3; ++i)
            EXPECT_EQ(says(10), kAllowed);
        return says(10);
    }

    CChatRules rules;
    int now = 1'000'000;
};

} // namespace

TEST_F(ChatRules, theFirstReasonIsToldAndARefusalCostsNothing) {
    // Level, payment and ban all stand against him, and the level is named first; alliance chat
    // asks for none of the three.
    become(19, 199);
    player.SetChatForbidTime(now + 50);
    EXPECT_EQ(says(0), (ChatVerdict{false, LevelTooLow, 20}));
    EXPECT_EQ(says(0, "hello", AllianceChat), kAllowed);
    // The number told is one more than the seconds left: 30 - 29 + 1 = 2. The refused line doesn't
    // start the wait anew, so one second later he may speak.
    EXPECT_EQ(says(29, "hello", AllianceChat), (ChatVerdict{false, AllianceWaits, 2}));
    EXPECT_EQ(says(1, "hello", AllianceChat), kAllowed);
    become(20, 199);
    EXPECT_EQ(says(0), (ChatVerdict{false, PaidTooLittle}));
    become(20, 200);
    player.SetChatForbidTime(now + 5);
    EXPECT_EQ(says(0), (ChatVerdict{false, Banned, 6}));
    EXPECT_EQ(says(5), kAllowed);
    EXPECT_EQ(says(3), (ChatVerdict{false, WorldWaits, 8}));
    EXPECT_EQ(says(7), kAllowed);
}

TEST_F(ChatRules, repeatingBansAndSoonAgainForLonger) {
    EXPECT_EQ(saysItFiveTimes(0), kAllowedAndBanned);
    EXPECT_EQ(says(10), (ChatVerdict{false, Banned, 51}));
    EXPECT_EQ(saysItFiveTimes(50), kAllowedAndBanned);
    EXPECT_EQ(player.GetChatForbidTime(), now + 120);
    EXPECT_EQ(saysItFiveTimes(120 + 1800), kAllowedAndBanned);
    EXPECT_EQ(player.GetChatForbidTime(), now + 60);
}

TEST_F(ChatRules, onlyFiveAlikeWithinAMinuteAreRepeated) {
    for (const char *text : {"again", "again", "again!", "again", "again"})
        EXPECT_EQ(says(10, text), kAllowed);
    now += 60;
    // At 15 seconds apart five lines span 4 * 15 = 60 seconds, just too long to count as repeated.
    for (int i = 0; i < 8; ++i)
        EXPECT_EQ(says(15), kAllowed);
    // Otherwise the next line would make five alike within 15 + 15 + 15 + 10 = 55 seconds.
    rules.clearChatUnits();
    EXPECT_EQ(saysItFiveTimes(10), kAllowedAndBanned);
    // A count of 0 turns the ban for repeating off.
    Chat.ChatWorldDuplicateCount = 0;
    EXPECT_EQ(saysItFiveTimes(60), kAllowed);
}
