// What the stand-in's people never do, and what is over too soon for a journey.

#include "Classes/Data/Player/CGiftData.h"
#include "Classes/Data/Player/CPrivateChatHistory.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Shared/RowList.h"
#include "Classes/UI/Shared/TextBox.h"
#include "Classes/UI/Social/CActivateKeyLayer.h"
#include "Classes/UI/Social/CFriendMailLayer.h"
#include "Classes/UI/Social/CFriendMessageLayer.h"
#include "Classes/UI/Social/CFriendSearchLayer.h"
#include "Classes/UI/Social/CGiftLayer.h"
#include "Classes/UI/Social/CMailBoxLayer.h"
#include "Classes/UI/Social/SocialScreens.h"
#include "platform/Clock.h"
#include "tests/game/HomeStage.h"

#include <gmock/gmock.h>

using namespace Dunmarrow;
using namespace orvel2d;
using Data::CFriend;
using standin::Payload;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class SocialMessages : public HomeStage {
protected:
    static Payload someone(std::uint64_t id, int gift = CFriend::NoGift) {
        return Payload(114).u64(id).text("No" + std::to_string(id), 24).at(113).u8(gift);
    }
    static Payload letter(std::uint64_t id, int time, bool isReceived = false) {
        return Payload(257).u64(id).at(32).text(std::to_string(time), 50).at(252).i32(time).u8(isReceived);
    }

    void hear(MessageName name, const Payload &payload) { receive(name.type, name.id, payload); }
    // A list of one adds to the people already known, so several calls in a row build up a circle.
    void meet(std::uint64_t id, CFriend::Relation relation, int gift = CFriend::NoGift) {
        hear(kFriendList, Payload().u8(relation).u16(1).add(someone(id, gift)));
    }
    // The list hangs as the last node on the widget named rows; the cast is unchecked, so the
    // parent must have such a place.
    static RowList *listIn(ui::Widget *parent) {
        return static_cast<RowList *>(findWidget(parent, "rows")->getNodes()->lastObject());
    }
    RowList *list() { return listIn(CFilterLayer::latest()->GetLayout()); } // of the popup in front
    ListRow *row(std::size_t index) { return list()->rowAt(index); }
};

} // namespace

// Four senders: 1 is a friend whose window is open, 2 a friend whose window isn't, 3 a follower, 4
// a stranger. The 120 letters fill the field to its last byte with no zero behind, so the reader
// has to stop by the width.
TEST_F(SocialMessages, onlyFriendsAreHeard) {
    CPrivateChatHistory &history = CPrivateChatHistory::getInstance();
    meet(1, CFriend::Close);
    meet(2, CFriend::Close);
    meet(3, CFriend::Fan);
    openFriendMessageLayer(*player.GetFriendByUniqueCode(1));
    for (std::uint64_t id = 1; id <= 4; ++id)
        hear(kPrivateChatLine, Payload().u64(id).bytes(std::string(120, 'x')));
    EXPECT_EQ(history.conversationWith(2).at(0).text, "r" + std::string(120, 'x'));
    EXPECT_THAT(history.conversationWith(3), IsEmpty());
    EXPECT_THAT(history.conversationWith(4), IsEmpty());
    EXPECT_FALSE(player.GetFriendByUniqueCode(1)->GetNewMessageTag()) << "he is shown";
    EXPECT_TRUE(player.GetFriendByUniqueCode(2)->GetNewMessageTag());
}

// Hundreds of lines at once would stop the picture, if the rows were filled for each.
TEST_F(SocialMessages, areShownOnceAFrame) {
    const auto newest = [] {
        const ListRow *row = listIn(findWidget(CFilterLayer::latest()->GetLayout(), "drawer"))->rowAt(0);
        return textOf(findWidget<ui::Label>(findWidget(row->GetLayout(), "speech"), "text"));
    };
    const auto hearMany = [&](MessageName name, const Payload &sender, std::size_t width) {
        for (int i = 0; i < 100; ++i)
            hear(name, Payload(sender).text(std::to_string(i), width));
    };
    meet(1, CFriend::Close);
    hear(kWorldChatLine, Payload().u64(2).at(43).text("first", 120));
    openChatLayer();
    // A hundred lines change nothing on the screen until the frame, which then shows the last, 99.
    hearMany(kWorldChatLine, Payload().u64(2).at(43), 120);
    EXPECT_EQ(newest(), "first");
    stage.frame();
    EXPECT_EQ(newest(), "99");

    hear(kPrivateChatLine, Payload().u64(1).text("first", 120));
    openFriendMessageLayer(*player.GetFriendByUniqueCode(1));
    hearMany(kPrivateChatLine, Payload().u64(1), 120);
    // One row stands there since the window opened; the hundred lines wait for the frame, and none
    // is lost: 1 + 100 = 101.
    EXPECT_EQ(list()->count(), 1u);
    stage.frame();
    EXPECT_EQ(list()->count(), 101u);
}

TEST_F(SocialMessages, tellTheirAge) {
    meet(1, CFriend::Close);
    hear(kPrivateChatLine, Payload().u64(1).text("hello", 120));
    const std::int64_t then = platform::Clock::now();
    // The ages stand on both sides of the minute and of the hour; the -5 is a clock set back since
    // the line came.
    const std::pair<std::int64_t, const char *> ages[] = {{-5, "just now"},     {59, "just now"},  {60, "1 min ago"},
                                                          {3599, "59 min ago"}, {3600, "1 h ago"}, {86400, "1 d ago"}};
    for (const auto &[seconds, text] : ages) {
        platform::Clock::hold(then + seconds * 1'000'000);
        openFriendMessageLayer(*player.GetFriendByUniqueCode(1));
        auto *received = static_cast<ui::Widget *>(row(0)->GetLayout()->getWidgetParent()->getChildren()->lastObject());
        EXPECT_EQ(textOf(findWidget<ui::Label>(received, "Label_state")), text);
    }
}

TEST_F(SocialMessages, aFollowerWhoSaysYesIsNoLongerWaiting) {
    // The same id is already there as a follower, so the answer must move him over: one friend,
    // and no request left to mark with a dot.
    meet(1, CFriend::Fan);
    hear(kAddFriend, someone(1));
    EXPECT_EQ(player.GetFriendNum(), 1);
    EXPECT_FALSE(player.HasFriendRedPoint());
}

TEST_F(SocialMessages, manyFollowersAreAcceptedInSeveralRequests) {
    constexpr int kRequestsTab = 2, kAll = 11;
    openFriendMailLayer();
    press(CFriendMailLayer::instance(), kRequestsTab);
    EXPECT_FALSE(findWidget(CFriendMailLayer::instance()->GetLayout(), kAll)->isTouchEnabled()) << "nobody asks";
    for (std::uint64_t id = 1; id <= 513; ++id)
        meet(id, CFriend::Fan);
    press(CFriendMailLayer::instance(), kRequestsTab);
    press(CFriendMailLayer::instance(), kAll);
    // A request is one byte and 8 for each id: 1 + 511 * 8 = 4089 bytes for 511 followers and 1 +
    // 2 * 8 = 17 for the other two.
    EXPECT_THAT(requests(), ElementsAre("9/6:4089", "9/6:17"));
}

TEST_F(SocialMessages, staminaIsTakenOnlyUpToTheDaysLimit) {
    constexpr int kStaminaTab = 3, kAll = 11, kTake = 2;
    // Uses up the day's allowance first, so that the stamina arriving below can't be taken.
    while (player.GetGiveFriendTiliTimes(1) > 0)
        player.DecGiveFriendTiliTimes(1);
    openFriendMailLayer();
    press(CFriendMailLayer::instance(), kStaminaTab);
    press(CFriendMailLayer::instance(), kAll);
    EXPECT_EQ(tip(), "") << "nothing waits";
    meet(1, CFriend::Close);
    hear(kGiveFriendStamina, Payload().u8(1).u64(1));
    EXPECT_FALSE(player.HasFriendRedPoint()) << "a dot would promise it";
    press(CFriendMailLayer::instance(), kAll);
    EXPECT_EQ(tip(), "You can't take more energy today.");
    press(row(0), kTake);
    EXPECT_EQ(tip(), "You can't take more energy today.");
    EXPECT_THAT(requests(), IsEmpty());
}

TEST_F(SocialMessages, suggestionsShowWhenAllHaveComeAndGoWhenOthersAreAskedFor) {
    meet(2, CFriend::Close);
    requestFriendRecommend();
    // The 0 says that more pages follow, so nothing shows yet. Person 2 is a friend already and is
    // left out, which leaves 1 and 3 after the last page.
    hear(kRecommendFriends, Payload().u8(0).u16(2).add(someone(1)).add(someone(2)));
    EXPECT_EQ(list()->count(), 0u);
    hear(kRecommendFriends, Payload().u8(1).u16(1).add(someone(3)));
    EXPECT_EQ(list()->count(), 2u);
    // A new answer starts the list afresh instead of adding to it.
    hear(kRecommendFriends, Payload().u8(1).u16(1).add(someone(3)));
    EXPECT_EQ(list()->count(), 1u) << "nobody stands there twice";
    requestFriendRecommend();
    // No answer follows, so the test takes the waiting layer away itself before it looks at the
    // list.
    RemoveNetDelayLayer();
    EXPECT_EQ(list()->count(), 0u);
}

TEST_F(SocialMessages, theClaimedLetterIsMarkedWhereverItHasMoved) {
    constexpr int kDate = 1, kTitle = 2, kClaim = 5;
    CGiftData &gifts = CGiftData::getInstance();
    hear(kGiftList, Payload()
                        .u8(1)
                        .u16(4)
                        .add(letter(1, 100))
                        .add(letter(2, 200, true))
                        .add(letter(3, 300))
                        .add(letter(4, 50, true)));
    openGiftLayer();
    // Letters not yet received come first, then the received ones, each group with the oldest on
    // top: 100 and 300, then 50 and 200.
    for (std::size_t place = 0; const char *title : {"100", "300", "50", "200"})
        EXPECT_EQ(textOf(row(place++), kTitle), title);
    EXPECT_EQ(textOf(row(0), kDate), "1970.1.1");

    // What findGift gives is the present place of an id, and getGift takes such a place, so it is
    // looked up again after the list has changed.
    openMailBox(gifts.findGift(3));
    press(CMailBoxLayer::instance(), kClaim);
    EXPECT_THAT(requests(), ElementsAre("8/1:8"));
    // Comes between the claim and its answer. The answer names no letter, so the client has to
    // remember which one was claimed, and by its id, as a new letter may shift the places.
    hear(kGiftArrived, letter(5, 400));
    EXPECT_TRUE(CMailBoxLayer::isOpen()) << "he is reading";
    EXPECT_FALSE(gifts.getGift(gifts.findGift(3))->isReceived);
    // The answer must be heeded even when the list is no longer on the screen.
    CGiftLayer::instance()->removeFromParentAndCleanup(true);
    hear(kTakeGift, Payload().u8(0));
    for (const auto &[id, isReceived] : {std::pair{1, false}, {3, true}, {5, false}})
        EXPECT_EQ(gifts.getGift(gifts.findGift(id))->isReceived != 0, isReceived) << id;

    openGiftLayer();
    pass(3); // the chest of the first has opened
    press(CGiftLayer::instance(), "Button");
    hear(kTakeGift, Payload().u8(0));
    EXPECT_FALSE(gifts.hasUnreceivedGift());
    pass(3);
    requests();
    // Although no letter here waits, the button still asks; the empty list from the server is what
    // stops it.
    press(CGiftLayer::instance(), "Button");
    EXPECT_THAT(requests(), ElementsAre("8/1:1")) << "the server says that nothing is left";
    hear(kGiftList, Payload().u8(1).u16(0));
    press(CGiftLayer::instance(), "Button");
    EXPECT_THAT(requests(), IsEmpty());
}

// A server may say first that the code has come, or nothing before the letter.
TEST_F(SocialMessages, theNextLetterAnswersAGiftCode) {
    constexpr int kConfirm = 2, kCode = 4;
    const auto send = [this] {
        const ui::Widget *place = findWidget(CActivateKeyLayer::instance()->GetLayout(), kCode);
        auto *box = static_cast<TextBox *>(place->getNodes()->lastObject());
        box->setText("ENCORE");
        press(CActivateKeyLayer::instance(), kConfirm);
        EXPECT_THAT(requests(), ElementsAre("11/11:16"));
        EXPECT_STREQ(box->getText(), "");
    };
    openGiftLayer();
    showPopup<CActivateKeyLayer>();
    hear(kGiftArrived, letter(1, 1));
    EXPECT_TRUE(CActivateKeyLayer::isOpen()) << "he is typing";
    send();
    // The error answers the code, so the wait for its letter is over and letter 2 is ordinary
    // mail.
    hear(kServerError, Payload().i32(114));
    hear(kGiftArrived, letter(2, 2));
    EXPECT_TRUE(CActivateKeyLayer::isOpen()) << "it isn't for the code";
    send();
    hear(kRedeemGiftCode, Payload());
    EXPECT_TRUE(CActivateKeyLayer::isOpen());
    // Another message in between doesn't end the wait; letter 3 closes the window.
    hear(kHeartbeat, Payload());
    hear(kGiftArrived, letter(3, 3));
    EXPECT_FALSE(CActivateKeyLayer::isOpen());
}

TEST_F(SocialMessages, mayBeCutAnywhere) {
    meet(1, CFriend::Close, CFriend::GiftWaits);
    meet(2, CFriend::Fan);
    OpenInterface(FriendInterface);
    openFriendMailLayer();
    openGiftLayer();
    // The order tells one story: follower 2 is accepted along with the unknown 99, follower 6 is
    // refused, and friend 1 has his gift taken, writes and is then deleted. An unknown id must be
    // passed over without harm to the ids beside it, and a cut letter must not add to the count of
    // gifts.
    const std::pair<MessageName, Payload> messages[] = {
        {kAddFriend, someone(3)},
        {kSearchFriend, someone(4)},
        {kRecommendFriends, Payload().u8(1).u16(1).add(someone(5))},
        {kNewFollower, someone(6)},
        {kAnswerFollower, Payload().u8(1).u8(2).u64(2).u64(99)},
        {kAnswerFollower, Payload().u8(0).u64(6)},
        {kGiveFriendStamina, Payload().u8(1).u64(99)},
        {kTakeFriendStamina, Payload().u8(2).u64(99).u64(1)},
        {kPrivateChatLine, Payload().u64(1).text("hello", 120)},
        {kDeleteFriend, Payload().u64(1)},
        {kGiftArrived, letter(1, 1)},
    };
    for (const auto &[name, payload] : messages)
        feedEveryLength(name.type, name.id, payload.str(), [this](auto &&packet) { manager.Dispatch(packet); });
    EXPECT_TRUE(player.GetFriendByUniqueCode(2)->IsClose());
    EXPECT_FALSE(player.GetFriendByUniqueCode(1) || player.GetFriendByUniqueCode(6));
    EXPECT_EQ(CGiftData::getInstance().getGiftCount(), 1);
}
