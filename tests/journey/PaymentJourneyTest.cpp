#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/shorthands.h"
#include "Classes/UI/Shops/ShopScreens.h"
#include "platform/Settings.h"
#include "platform/StandInChannel.h"
#include "platform/Web.h"
#include "standin/Server.h"
#include "tests/journey/kit/Steps.h"
#include "tests/journey/kit/Traveller.h"

using platform::StandInChannel;

namespace {

constexpr int kDiamondsAtFirst = 200'000;
const orvel2d::CCPoint kMoreDiamonds(722, 1168); // the plus on the top bar

// Wherever a click meets the list while it runs, a price may be under it.
Script stopsTheOffers(Traveller &traveller) {
    const auto price = [](int row) { return "shoplayer/rows/[" + std::to_string(row) + "]/3"; };
    for (const int row : {2, 3, 4, 5}) {
        // A drag of 90 within 0.1 and a release leave the list running on.
        co_await traveller.presses(price(3));
        co_await traveller.moves({0, 90}, 0.1);
        co_await traveller.lifts();
        const orvel2d::CCPoint before = Traveller::placeOf(price(row));
        co_await traveller.frames(2);
        EXPECT_FALSE(before.equals(Traveller::placeOf(price(row)))) << "it runs";
        // The row is looked up where it is at this moment, because the click has to meet a moving
        // price. It may stop the list but must open no purchase.
        co_await traveller.tapsAt(Traveller::placeOf(price(row)));
        EXPECT_FALSE(Traveller::find("chongzhi_tips_layer"));
        co_await traveller.scrollsTo(price(0));
    }
    EXPECT_EQ(player().GetCurDiamond(), kDiamondsAtFirst);
}

Script paysForTheFirstTime(Traveller &traveller) {
    co_await traveller.tapsAt(kMoreDiamonds);
    co_await traveller.shows("offers", "shoplayer/'50000 / 100000'");
    co_await stopsTheOffers(traveller);
    co_await traveller.taps("shoplayer/'Privileges'");
    co_await traveller.taps("shoplayer/19/21");
    co_await traveller.taps("shoplayer/19/10");
    co_await traveller.sees("'Your VIP level is too low for this gift.'");
    co_await traveller.taps("shoplayer/'Offers'");

    co_await traveller.taps("shoplayer/rows/[5]/'198 yuan'");
    co_await traveller.waits(1.5);
    co_await traveller.shows("paid", "chongzhi_tips_layer/'99000'");
    // The first purchase is doubled: 99000 for the price and 99000 more, which makes 398000.
    EXPECT_EQ(player().GetCurDiamond(), kDiamondsAtFirst + 99'000 + 99'000);
    EXPECT_EQ(player().GetVipLvl(), 4);
    EXPECT_TRUE(player().IsEachExtraChargeAwardReached(1, 2));
    co_await traveller.taps("chongzhi_tips_layer/'To the gift'");
    co_await traveller.seesNo("shoplayer");
    co_await traveller.signsInAnew();
}

Script buysTheNewLevelsGift(Traveller &traveller) {
    const int before = player().GetCurDiamond();
    // orders sets the number and doesn't add to it. With exactly 250 the purchase must succeed and
    // leave 0, and afterwards he gets back what he had.
    co_await traveller.orders("diamonds 250"); // the very price
    showVipPrivilegePage(nullptr, false);
    co_await traveller.shows("privileges", "shoplayer/'VIP 4 gift'");
    co_await traveller.taps("shoplayer/19/10/'250'");
    co_await traveller.sees("shoplayer/19/'Bought'");
    EXPECT_EQ(player().GetCurDiamond(), 0);
    co_await traveller.orders("diamonds " + std::to_string(before));
    co_await traveller.taps("shoplayer/19/20");
    co_await traveller.sees("shoplayer/19/10/'100'");
    co_await traveller.taps("shoplayer/'Offers'");
}

Script buysCardAndPlan(Traveller &traveller) {
    constexpr const char *kCardsTime = "seconds of the month card"; // a purchase tells only its days
    co_await traveller.taps("shoplayer/['Month card']/3");
    co_await traveller.shows("card", "chongzhi_tips_layer/'15000'");
    EXPECT_FALSE(Traveller::find("chongzhi_tips_layer/Button_help"));
    co_await traveller.taps("chongzhi_tips_layer/'Close'");
    co_await traveller.taps("shoplayer/['Growth fund']/3");
    co_await traveller.taps("chongzhi_tips_layer/'Close'");
    co_await traveller.sees("shoplayer/['Growth fund']/'Bought'");
    co_await traveller.shows("bought", "shoplayer/'Another 30 days'");
    // The card has all its 30 days left, so a second one is refused.
    co_await traveller.taps("shoplayer/['Month card']/3");
    co_await traveller.sees("'Your month card is still running.*'");
    co_await traveller.taps("shoplayer/close");

    constexpr int kDaysAway = 27;
    traveller.excuses(kCardsTime);
    // The time is given in hours, 648 here. Of the 30 days 3 are left, which no longer stands in
    // the way of a new card, and 30 more make the 33 expected below.
    co_await traveller.signsInAnew(24 * kDaysAway);
    co_await traveller.tapsAt(kMoreDiamonds);
    co_await traveller.taps("shoplayer/['Month card']/3");
    co_await traveller.taps("chongzhi_tips_layer/'Close'");
    co_await traveller.sees("shoplayer/'Another 33 days'");
    co_await traveller.taps("shoplayer/close");
    traveller.excuses(kCardsTime);
}

Script becomesAPatron(Traveller &traveller) {
    co_await paysForTheFirstTime(traveller);
    co_await buysTheNewLevelsGift(traveller);
    co_await buysCardAndPlan(traveller);

    co_await traveller.orders("vip 10");
    while (!player().IsEquipBagFull())
        co_await traveller.orders("equip 1011");
    showVipPrivilegePage(nullptr, false);
    co_await traveller.taps("shoplayer/19/20"); // the ninth, which holds a piece
    co_await traveller.taps("shoplayer/19/10");
    co_await isTold(traveller, "Your equipment bag is full.");
    co_await traveller.taps("shoplayer/close");
    co_await traveller.orders("diamonds 49999");
    showVipPrivilegePage(nullptr, false);
    co_await traveller.waits(1.5);
    co_await traveller.shows("highest", "shoplayer/'10000000 / 10000000'");
    // Nothing lies beyond the highest level, so the button that leads on is missing.
    EXPECT_FALSE(Traveller::find("shoplayer/19/21"));
    co_await traveller.taps("shoplayer/19/10");
    co_await traveller.sees("'You don't have enough diamonds.'");
}

Script triesInVain(Traveller &traveller, std::string tip) {
    co_await traveller.taps("shoplayer/'6 yuan'");
    co_await traveller.sees("'" + tip + "'");
    // The tip has to be gone before the next try. Two tries in a row expect the same words, and
    // the second would otherwise be content with the first one's tip.
    co_await traveller.seesNo("'" + tip + "'");
    EXPECT_EQ(player().GetCurDiamond(), kDiamondsAtFirst) << tip;
}

Script paysWithTroubles(Traveller &traveller) {
    StandInChannel &channel = StandInChannel::instance();
    const std::string address = platform::Settings::text("ChannelPayURL");
    co_await traveller.tapsAt(kMoreDiamonds);
    g_bRechargeOpen = false;
    co_await triesInVain(traveller, "Nothing can be bought at the moment.");
    g_bRechargeOpen = true;
    channel.failNext(StandInChannel::kPaymentCancelled);
    co_await triesInVain(traveller, "The payment was cancelled.");
    channel.failNext(7);
    co_await triesInVain(traveller, "The payment didn't go through.");

    // Port 0 lets the system choose a free one; once the gate has stopped listening, that address
    // is one where nobody answers.
    standin::Gate away(0);
    away.listen(false);
    platform::Settings::setText("ChannelPayURL", "http://127.0.0.1:" + std::to_string(away.port()) + "/pay");
    co_await triesInVain(traveller, "The payment didn't go through.");
    platform::Settings::setText("ChannelPayURL", address);

    // The channel has taken the money, and the game's server hasn't said so yet.
    traveller.suffers("silent");
    co_await traveller.taps("shoplayer/'6 yuan'");
    co_await traveller.waits(1);
    const std::string order = channel.order().gameOrderId;
    // Pressed again at its place while the first payment is open: the order number must stay the
    // same, so no second order has been made.
    co_await traveller.tapsAt(Traveller::placeOf("shoplayer/'6 yuan'"));
    EXPECT_EQ(channel.order().gameOrderId, order);
    traveller.recovers();
    co_await traveller.taps("chongzhi_tips_layer/'Close'");

    const std::string role = std::to_string(player().GetRoleId());
    // The order that was just paid is refused with 409, whatever goods come with it. Ids that the
    // server knows no order for get 404. One of them holds an ampersand, which would split the
    // form if it went out unescaped.
    const std::tuple<std::string, std::string, int> refused[] = {
        {order, "No.3", 409},         {order, "No.8", 409},   {role + "_1_2", "No.9", 404},
        {role + "_1_3", "No.3", 404}, {"1_1_2", "No.3", 404}, {role + "_&_2", "No.3", 404},
    };
    for (const auto &[id, goods, expected] : refused) {
        std::optional<long> status;
        platform::Web::post(address, {{"order", id}, {"goods", goods}},
                            [&status](const platform::Web::Reply &reply) { status = reply.status; });
        // The callback writes into status, so the loop mustn't go on and end its life before the
        // answer is there.
        co_await traveller.until("the web port's answer", [&status] { return status.has_value(); });
        EXPECT_EQ(status, expected) << id << " " << goods;
    }
    // Of all the tries only one was paid, which brings 6000.
    EXPECT_EQ(player().GetCurDiamond(), kDiamondsAtFirst + 6000);
    EXPECT_FALSE(Traveller::find("chongzhi_tips_layer"));
}

} // namespace

TEST(PaymentJourney, bringsDiamondsAVipLevelAndItsGift) {
    play({"payment"}, becomesAPatron);
}

TEST(PaymentJourney, isPaidAtMostOnce) {
    play({"payment-troubles"}, paysWithTroubles);
}
