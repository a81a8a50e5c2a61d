// What the stand-in never says, or only by chance.

#include "Classes/Data/Player/CKillBossData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/PaymentTables.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/UI/Equipment/CItemListLayer.h"
#include "Classes/UI/Home/PurchaseTips.h"
#include "Classes/UI/Shops/CBulkPurchaseLayer.h"
#include "Classes/UI/Shops/CMoneyProductLayer.h"
#include "Classes/UI/Shops/CPayTipLayer.h"
#include "Classes/UI/Shops/CPkShopLayer.h"
#include "Classes/UI/Shops/CShopLayer.h"
#include "Classes/UI/Shops/ShopGoods.h"
#include "Classes/UI/Shops/ShopScreens.h"
#include "extensions/Studio/GUI/ScrollView.h"
#include "tests/game/HomeStage.h"

using namespace Dunmarrow;
using namespace orvel2d;
using standin::Payload;

namespace {

// Builds the shop messages by hand, so that a test can also send offers that are too long or break
// off.
class ShopMessages : public HomeStage {
protected:
    static Data::CPlayer &player() { return Data::CPlayer::getInstance(); }

    static Payload groceries(int count) {
        // Six bytes stand before the goods, 1 + 4 + 1, and each entry behind them takes three: two
        // for its id and one more.
        Payload offer = Payload().u8(0).i32(3725).u8(0);
        for (int id = 1; id <= count; ++id)
            offer.u16(id).u8(0);
        return offer;
    }
    static int groceriesOnOffer() {
        int count = 0;
        // Asks for twelve places, as many as the longest offer sent here, so that entries kept
        // beyond the tenth would be counted.
        for (int index = 0; index < 12; ++index)
            count += isShopGoodsBuyable(GroceryShop, index);
        return count;
    }
};

} // namespace

TEST_F(ShopMessages, theGroceryKeepsTenWholeEntries) {
    receive(7, 10, groceries(12));
    EXPECT_EQ(groceriesOnOffer(), 10);
    // The third entry breaks off after its id and lacks the last byte, so just the two whole ones
    // count.
    receive(7, 10, groceries(2).u16(9));
    EXPECT_EQ(groceriesOnOffer(), 2);
}

TEST_F(ShopMessages, aNewOfferNeitherEndsTheWaitNorGetsAnothersGoodsSold) {
    receive(7, 10, groceries(3));
    buyShopGoods(*ShopGoods::find(GroceryShop, 0), 1);
    // The new offer puts goods 7 first and moves goods 1, which were just bought at place 0, to
    // place 1. The answer must mark those as sold and not whatever stands at the old place. An
    // offer is no answer, so the wait goes on.
    receive(7, 10, Payload(6).at(6).u16(7).u8(0).u16(1).u8(0));
    EXPECT_TRUE(CNetDelayLayer::isOpen());
    receive(7, 9, Payload().u8(0));
    EXPECT_TRUE(isShopGoodsBuyable(GroceryShop, 0));
    EXPECT_FALSE(isShopGoodsBuyable(GroceryShop, 1));
}

TEST_F(ShopMessages, aPaymentCountsWithoutItsShop) {
    receive(7, 5, Payload().u8(1).i32(15000).i32(15000).i32(30).u16(1).u16(2).u8(30));
    EXPECT_EQ(player().GetVipLvl(), 2);
    EXPECT_EQ(player().getMonthlyCardDays(), 30);
    EXPECT_FALSE(shown<CPayTipLayer>());
}

TEST_F(ShopMessages, aPaymentSaysWhatHasComeOnTopOfIt) {
    // The shop has to be open, since a payment without it brings no tip, as the test above shows.
    showRechargeShopLayer(nullptr, false);
    const struct {
        int kind, amount, offers;
        const char *bonus;
    } payments[] = {
        {0, 3000, 1 << 3, "+3000"},           {0, 3000, 1 << 3, "+300"},
        {0, 49000, 1 << 3 | 1 << 2, ""},      {0, 49000, 1 << 3 | 1 << 5, "+49000"},
        {1, 15000, 1 << 3 | 1 << 1, "+3000"}, {1, 15000, 1 << 3 | 1 << 1, "+3000"},
    };
    for (const auto &[kind, amount, offers, bonus] : payments) {
        SCOPED_TRACE(bonus);
        Payload result;
        result.u8(kind).i32(amount).i32(amount).i32(30).u16(1).u16(offers);
        // Kind 1 carries one byte more than kind 0, the days of the monthly card.
        receive(7, 5, kind == 1 ? result.u8(30) : result);
        auto *tip = shown<CPayTipLayer>();
        ASSERT_TRUE(tip);
        EXPECT_EQ(textOf(tip, "Label_Num"), std::to_string(amount));
        EXPECT_EQ(textOf(tip, "bonus"), bonus);
        stage.frame();
        stage.savePicture(amount == 3000 ? "payment" : "payment-later");
        // Removed so that the next round finds its own tip and not this one.
        tip->removeFromParentAndCleanup(true);
    }
}

TEST_F(ShopMessages, nobodyIsOfferedMoreThanAPileHolds) {
    const auto mostOf = [](const SRewardItem &reward) {
        // One point of honour buys one, so the 100,000 set below would pay for as many; any
        // smaller result comes from the room that is left.
        return ShopGoods{HonourShop, 1, reward, &ShopMoney::of(HonourShop), 1, {}}.mostAffordable();
    };
    player().setHonor(100'000);
    player().AddItemAward(101, 7, 65'530);
    // The pile holds 65,530 of at most 65,535. Two come with each purchase, so the 5 that still
    // fit allow 2 purchases.
    EXPECT_EQ(mostOf({GameNet::AwardItem, 101, 2}), 2);
    EXPECT_EQ(mostOf({GameNet::AwardHeroDebris, 10101, 1}), 65'535);
    player().SetCurGold(2'147'000'000);
    // Up to 2,147,483,647, the largest int of 32 bits, 483,647 are left, and 24 times 20,000 is
    // 480,000. Equipment doesn't pile up, so there the honour alone sets the limit.
    EXPECT_EQ(mostOf({GameNet::AwardGold, 0, 20'000}), 24);
    EXPECT_EQ(mostOf({GameNet::AwardEquip, 1011, 1}), 100'000);
}

TEST_F(ShopMessages, nothingIsSoldOrEatenThatDoesntFit) {
    constexpr int kBread = 101, kBuy = 6;
    receive(7, 10, groceries(1));
    player().AddItemAward(kBread, 7, 65'535);
    showBulkPurchase(GroceryShop, 0, 1);
    EXPECT_FALSE(CBulkPurchaseLayer::isOpen());
    EXPECT_EQ(tip(), "You can't have more of these.");

    OpenInterface(ItemListInterface);
    const Data::CItem &bread = *player().GetItemInBagById(kBread);
    player().SetCurTili(9999);
    EXPECT_FALSE(CItemListLayer::instance()->use(bread, 1));
    EXPECT_EQ(tip(), "You can't hold more energy.");
    AddTiLiTipsLayer();
    // Energy can't be bought either while it is full: the list of requests stays empty.
    press(CTiLiTipsLayer::instance(), kBuy);
    EXPECT_THAT(requests(), testing::IsEmpty());

    player().SetCurTili(9995);
    // At least one point still fits, so eating is allowed. Three breads of 20 would lead to
    // 10,055; the energy stops at 9999, and all three are used up nevertheless.
    EXPECT_TRUE(CItemListLayer::instance()->use(bread, 3));
    receive(12, 3);
    EXPECT_EQ(player().GetCurTili(), 9999);
    EXPECT_EQ(player().GetItemInBagById(kBread)->GetPileNum(), 65'532);
}

TEST_F(ShopMessages, nothingIsChosenWithoutALine) {
    player().setHonor(100'000);
    scene->Add1stNodeChild(createExchangeShop(HonourShop));
    stage.frame();
    const ui::Widget *place = findWidget(CPkShopLayer::instance()->GetLayout(), "rows");
    const auto *list = dynamic_cast<RowList *>(place->getNodes()->objectAtIndex(0));
    unit.Disconnect();
    unit.Step();
    // Set back after the line is gone, so that LineMissed below can only come from the press on
    // the button.
    g_nConnectPhase = NothingSent;
    press(list->rowAt(0), "BtnBuy");
    EXPECT_FALSE(CBulkPurchaseLayer::isOpen());
    EXPECT_EQ(g_nConnectPhase, LineMissed) << "he is offered to connect again";
}

TEST_F(ShopMessages, aRevivedFighterWaitsNoLonger) {
    CKillBossData::getInstance().setReviveTime(100);
    AddNetDelayLayer(true);
    // The answer ends the revive time of 100 that was set above and closes the wait as well.
    receive(7, 7, Payload().i32(0));
    EXPECT_FALSE(CKillBossData::getInstance().IsReviveTimeIng());
    EXPECT_EQ(player().GetReviveCost(), 2);
    EXPECT_FALSE(CNetDelayLayer::isOpen());
}

TEST_F(ShopMessages, theLastGoldOfADayIsTheLastForAnyVipLevel) {
    player().SetVipLvl(10);
    // One purchase is left after 54. The button with tag 11 asks for more than that and is refused
    // without a request; the one with tag 10 takes the last.
    player().SetMoneyProductTimes(54);
    showMoneyProductLayer();
    const CMoneyProductLayer *popup = CMoneyProductLayer::instance();
    press(popup, 11);
    EXPECT_EQ(tip(), "There isn't that much gold left today.");
    press(popup, 10);
    receive(7, 11, Payload().i32(108'000).u8(2).u16(55));
    pass(5);
    stage.frame();
    stage.savePicture("lucky-gold");
    EXPECT_TRUE(findWidget(CMoneySuccessLayer::instance()->GetLayout(), 2)->isVisible());
    // Closes the success popup, so that the one below it can be pressed again.
    stage.tap({20, 20});
    EXPECT_EQ(textOf(popup, 4), "0");
    EXPECT_EQ(textOf(findWidget<ui::Label>(findWidget(findWidget(popup->GetLayout(), 10), "price"), "amount")), "0");
    press(popup, 10);
    EXPECT_EQ(tip(), "There isn't that much gold left today.");
    EXPECT_THAT(requests(), testing::ElementsAre("7/11:1"));
}

TEST_F(ShopMessages, longPrivilegesWrapAndScroll) {
    // The tables are handed out as const, and this changes the shared row itself, not a copy.
    auto &lines = const_cast<SVipBaseData *>(CGameDataManager::getInstance().GetVipBaseDataByVipLvl(7))->lines;
    const auto before = std::exchange(
        lines, {5, {"A seat in the first row of the upper circle is kept for you on ", "", "cevery evening"}});
    showVipPrivilegePage(nullptr, false);
    // Put back as soon as the page is built, since later tests read the same row.
    lines = before;
    stage.frame();
    stage.savePicture("long-privileges");
    const auto *view = findWidget<ui::ScrollView>(findWidget(CShopLayer::instance()->GetLayout(), 19), 15);
    // Text taller than the view is what makes scrolling possible; had the long line not wrapped,
    // it would add no height.
    EXPECT_GT(view->getInnerContainerSize().height, view->getSize().height);
}
