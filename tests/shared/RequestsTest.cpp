/*
 * Follows requests from leaving to being answered, refused, timed out or forgotten. The fixture
 * sends them in three ways: evolve() remembers the hero it asks for, buy() just waits, and
 * raiseSkill() takes off the cost at once. The other helpers play the server's messages or let the
 * wait run out. Shared by all of this are the delay layer, which is open while something is
 * awaited, and the list that requests() returns, one entry per request with its message and
 * payload size.
 */
#include "Classes/Game/FrameRoutine.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Home/PurchaseTips.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/PendingRequest.h"
#include "tests/shared/HeroStage.h"

using namespace Dunmarrow;
using Dunmarrow::Data::CHero;
using standin::Payload;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Requests : public HeroStage {
protected:
    Requests() {
        // Reading the list empties it too, so what was sent before the test doesn't turn up in it.
        requests();
        g_nServerStage = AtGameServer;
    }

    bool evolve(CHero *hero) { return evolution.send(hero, kEvolveHero, hero->GetUniqueCode()); }
    CHero *answer() {
        receive(4, 1);
        // Null can mean two things: nothing was awaited, or the hero asked for no longer exists.
        return evolution.take().value_or(nullptr).find();
    }
    static void buy(int kind) { SendRequestAndWait(kBuyAgain, std::uint8_t(kind)); }
    static void waitInVain() { CNetDelayLayer::instance()->CheckTimeout(16); }
    void answerHeartbeat() { receive(2, 7); }
    void refuse(int code = 22) {
        receive(2, 1, Payload().i32(code));
        updateRoutine(0);
    }
    void startNewLine() {
        receive(2, 31, Payload(sizeof(GameNet::_SSCPlayerData)).at(sizeof(GameNet::_SSCPlayerData)));
    }
    bool raiseSkill() {
        return SendRequestAndApply({.gold = 100, .skillPoints = 1}, kRaiseSkill, tilda->GetUniqueCode(),
                                   std::uint8_t{0});
    }

    PendingRequest<Remembered<CHero>> evolution;
    CHero *tilda = addHero(kTilda);
    CHero *orrin = addHero(kOrrin);
};

} // namespace

TEST_F(Requests, giveALateAnswerToWhomItWasAskedFor) {
    ASSERT_TRUE(evolve(tilda));
    waitInVain();
    // Tilda's request is still open although its wait has run out. Orrin's is therefore held back,
    // and the player waits again; otherwise the late answer could be taken for his.
    EXPECT_FALSE(evolve(orrin));
    EXPECT_TRUE(CNetDelayLayer::isOpen());
    EXPECT_THAT(requests(), ElementsAre("4/1:8"));

    EXPECT_EQ(answer(), tilda);
    EXPECT_FALSE(CNetDelayLayer::isOpen());
    EXPECT_EQ(answer(), nullptr);
    EXPECT_TRUE(evolve(orrin));
}

TEST_F(Requests, findNobodyWhoIsGone) {
    evolve(tilda);
    player.DestoryHeroObject(tilda);
    EXPECT_EQ(answer(), nullptr);
}

TEST_F(Requests, leaveOnceUntilTheyAreAnswered) {
    buy(1);
    waitInVain();
    buy(1);
    EXPECT_TRUE(CNetDelayLayer::isOpen());
    EXPECT_THAT(requests(), ElementsAre("7/4:1"));
    // The same message with another content is a request of its own. The list shows the payload's
    // size, one byte, and not the kind, so both look alike.
    buy(7);
    EXPECT_THAT(requests(), ElementsAre("7/4:1")) << "that is another one";
    receive(7, 4, Payload().u8(1));
    buy(1);
    EXPECT_THAT(requests(), ElementsAre("7/4:1"));
}

// Which request was refused, nobody says: the heartbeat behind it does.
TEST_F(Requests, areOverWithTheHeartbeatBehindThem) {
    answerHeartbeat(); // so the server knows them
    evolve(tilda);
    buy(1);
    refuse();
    EXPECT_FALSE(evolve(tilda));
    // Answers to heartbeats settle the requests in the order in which they left: this one ends
    // Tilda's, the next the purchase, the last Orrin's.
    answerHeartbeat();
    EXPECT_TRUE(CNetDelayLayer::isOpen()) << "the purchase is still awaited";
    EXPECT_TRUE(evolve(orrin));
    // Held back, as the first purchase is still open; so the list has three entries and not four.
    buy(1);
    EXPECT_THAT(requests(), ElementsAre("4/1:8", "7/4:1", "4/1:8"));

    answerHeartbeat(); // of the purchase, which is over without an answer
    EXPECT_TRUE(CNetDelayLayer::isOpen());
    EXPECT_FALSE(evolve(orrin));
    answerHeartbeat();
    EXPECT_FALSE(CNetDelayLayer::isOpen()) << "he waits again for what is over";
}

TEST_F(Requests, areForgottenOnANewLine) {
    answerHeartbeat();
    evolve(tilda);
    startNewLine(); // to a server that answers none
    EXPECT_TRUE(evolve(tilda));
    // No heartbeat has been answered on this line, so none can be waited for and the refusal
    // itself ends the request.
    refuse();
    EXPECT_TRUE(evolve(tilda));
}

TEST_F(Requests, leaveAgainToAServerThatKnowsNoHeartbeats) {
    // In the first round no heartbeat has been answered yet: after two waits in vain the third
    // purchase leaves again. The heartbeats at the end of that round make the server one that
    // knows them, so in the second round the third purchase is held back.
    for (const bool knowsThem : {false, true}) {
        buy(1);
        waitInVain();
        buy(1);
        waitInVain();
        EXPECT_THAT(requests(), ElementsAre("7/4:1"));
        buy(1);
        EXPECT_EQ(requests().size(), knowsThem ? 0u : 1u);
        for (int left = 3; left > 0; --left)
            answerHeartbeat();
    }
}

TEST_F(Requests, arePaidAsTheyLeave) {
    player.SetCurGold(250);
    player.SetCurSkillTips(2);
    EXPECT_TRUE(raiseSkill() && raiseSkill());
    // Two raises have left 250 - 200 = 50 gold and no skill point, so a third can't be paid.
    EXPECT_FALSE(raiseSkill());
    EXPECT_EQ(player.GetCurGold(), 50);
    EXPECT_EQ(requests().size(), 2u);

    // The server counts 3, the two old points and the new one. Two are already spent here, so 1 is
    // shown.
    receive(2, 17, Payload().i32(3)); // a new point, while neither of the two is taken yet
    EXPECT_EQ(player.GetCurSkillTips(), 1);
    receive(2, 17, Payload().i32(2)); // the next one, when both are
    EXPECT_EQ(player.GetCurSkillTips(), 2);
    // The server's 150 has one raise taken off, 250 - 100. The other is still on its way, so its
    // 100 must stay off and 50 remain.
    receive(2, 15, Payload().u8(0).i32(150));
    receive(4, 3);
    EXPECT_EQ(player.GetCurGold(), 50);
}

// Not when an error speaks of something else, such as the account: the line may have been taken over from somewhere.
TEST_F(Requests, bringEverythingAnewWhenWhatIsShownAlreadyIsRefused) {
    player.SetCurGold(1000);
    player.SetCurSkillTips(9);
    // Takes gold and a point off before the server has agreed, which is what makes a refusal
    // matter here.
    raiseSkill();
    for (const int other : {5, 16, 18, 21, 113, 118}) {
        refuse(other);
        EXPECT_FALSE(CNetDelayLayer::isOpen()) << other;
    }
    refuse();
    EXPECT_TRUE(CNetDelayLayer::isOpen()) << "he signs in anew";
}

TEST_F(Requests, areNeitherSentNorAwaitedWithoutALine) {
    unit.Disconnect();
    // Lets the lost line be noticed before anything is sent.
    unit.Step();
    EXPECT_FALSE(SendRequest(kEnhanceHero, tilda->GetUniqueCode(), std::uint8_t{0}));
    EXPECT_FALSE(evolve(tilda));
    EXPECT_FALSE(CNetDelayLayer::isOpen());
    EXPECT_EQ(answer(), nullptr);
}

TEST_F(Requests, areCheckedAndThePlayerHearsWhatHeLacks) {
    player.AddItemAward(kSawdust, 900, 5);
    // Each amount is just what the player has or may do; one more of it fails below.
    EXPECT_TRUE(canPayGold(98200) && canPayDiamonds(3480) && canPayStamina(86) && hasItems(kSawdust, 5) &&
                hasLevel(48) && hasRoomForEquip());
    EXPECT_EQ(tip(), "");

    EXPECT_FALSE(hasItems(kSawdust, 6));
    EXPECT_EQ(tip(), "You don't have enough material.");
    EXPECT_FALSE(hasLevel(49));
    EXPECT_EQ(tip(), "This opens at level 49.");
    EXPECT_FALSE(canPayDiamonds(3481));
    EXPECT_TRUE(CBuyDiamondTipsLayer::isOpen());
    EXPECT_FALSE(canPayStamina(87));
    EXPECT_TRUE(CTiLiTipsLayer::isOpen());
    // 2 to the power of 32 would be 0 if it were cut to 32 bits, and then anyone could pay it.
    EXPECT_FALSE(canPayGold(std::int64_t{1} << 32));
    EXPECT_THAT(requests(), IsEmpty());
}

TEST_F(Requests, useUpNoMoreThanIsThere) {
    const Remembered<Data::CItem> pile = player.AddItemAward(kSawdust, 900, 5);
    useUpItems(kSawdust, 2);
    EXPECT_EQ(pile.find()->GetPileNum(), 3);
    // Asks for 4 of the 3 that are left: the pile is used up and goes, and the next call finds
    // none.
    useUpItems(kSawdust, 4);
    useUpItems(kSawdust, 1);
    EXPECT_EQ(pile.find(), nullptr);

    Data::CDebrisItem::CreateOrAddDebris({GameNet::AwardEquipDebris, kSword, 10});
    useUpFragments(GameNet::AwardEquipDebris, kSword, 11);
    EXPECT_EQ(player.GetDebrisById(GameNet::AwardEquipDebris, kSword), nullptr);
}
