/*
 * Buys in the shops as a player would and compares the money shown, the player's data and the
 * items held with the prices. One test runs the purchases that succeed, the other those that are
 * refused, overtaken by a change or left without an answer. Orders set a currency to an exact sum
 * before most purchases, so that a wrong price shows as a wrong remainder. The scripts of a test
 * run in one game and inherit its money and open layers, so their order matters.
 */
#include "Classes/Data/shorthands.h"
#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shops/ShopGoods.h"
#include "standin/shops/Shops.h"
#include "tests/journey/kit/Steps.h"
#include "tests/journey/kit/Traveller.h"

using namespace Dunmarrow;

namespace {

// The index counts from 0: row(2, "BtnBuy") gives all_shop_layer/rows/[2]/BtnBuy.
std::string row(int index, const std::string &part, const std::string &shop = "all_shop_layer") {
    return shop + "/rows/[" + std::to_string(index) + "]/" + part;
}

// By the ids of randomShop.
Script groceryOffers(Traveller &traveller, std::vector<int> ids) {
    // The offer is in place before the shop is opened. The lambda refers to this coroutine's own
    // copy of the ids, which lives in its frame until the script ends.
    co_await traveller.findsChanged([&](standin::Player &player) { player.part<standin::Grocery>().offer = ids; });
    co_await traveller.taps("mainbottomlayer_01/8");
}

Script buysGroceries(Traveller &traveller) {
    co_await groceryOffers(traveller, {13, 7, 1, 26, 27, 4, 5, 9, 11, 23});
    co_await traveller.taps(row(2, "BtnBuy"));
    // This button closes the question without buying, so the gold is untouched.
    co_await traveller.taps("bulk_purchase_layer/6");
    EXPECT_EQ(player().GetCurGold(), 5'000'000) << "he has thought better of it";
    co_await traveller.orders("gold 3000"); // the very prices, here and below
    co_await traveller.orders("diamonds 2000");
    // Row 2 holds id 1 for 3000 gold and row 9 holds id 23 for 2000 diamonds, so both sums end at
    // exactly 0.
    for (const int index : {2, 9}) {
        co_await traveller.taps(row(index, "BtnBuy"));
        co_await traveller.taps("bulk_purchase_layer/10");
        co_await traveller.sees(row(index, "sold"));
        EXPECT_FALSE(Traveller::find(row(index, "BtnBuy")));
    }
    co_await traveller.reads("all_shop_layer/9/amount", "0");
    co_await traveller.reads("all_shop_layer/12/amount", "0");
    co_await traveller.orders("diamonds 200000");
    co_await traveller.waits(2);
    co_await traveller.scrollsTo(row(0, "BtnBuy"));
    co_await traveller.shows("market", "all_shop_layer/'05:59:*'");

    // The absence outlasts the 05:59 on the clock, so new goods are due: row 2, sold a moment ago,
    // has its buy button again.
    co_await traveller.minimises(6);
    co_await traveller.sees(row(2, "BtnBuy"));
    // The price rises after each second refresh. The balance is read anew in each pass, so a wrong
    // price is reported for its own step, and after the sixth refresh the button is disabled.
    for (const int price : {500, 500, 1000, 1000, 1500, 1500}) {
        const int before = player().GetCurDiamond();
        co_await traveller.reads("all_shop_layer/foot/18/amount", std::to_string(price));
        co_await traveller.taps("all_shop_layer/'Refresh'");
        EXPECT_EQ(player().GetCurDiamond(), before - price);
    }
    EXPECT_FALSE(Traveller::find<orvel2d::ui::Widget>("all_shop_layer/foot/19")->isTouchEnabled());
}

Script buysInBulk(Traveller &traveller) {
    co_await traveller.taps("all_shop_layer/'Honour'");
    const int before = itemsHeld(303);
    co_await traveller.orders("honour 1500");
    co_await traveller.taps(row(4, "BtnBuy")); // five a day, at 300
    // The count starts at 1 and stays between 1 and the five on offer: 7 takes one off but not
    // below 1, 8 adds one, 9 goes to the top, and a further 8 changes nothing there. The last two
    // taps bring it from 5 to 3, hence 3 x 300 = 900 to pay, 600 of the 1500 honour kept and 2
    // left to buy.
    for (const auto &[button, total] :
         {std::pair("7", "1"), {"8", "2"}, {"9", "5"}, {"8", "5"}, {"7", "4"}, {"7", "3"}}) {
        co_await traveller.taps(std::string("bulk_purchase_layer/") + button);
        EXPECT_EQ(Traveller::textOf("bulk_purchase_layer/5"), total);
    }
    co_await traveller.shows("bulk", "bulk_purchase_layer/10/'900'");
    co_await traveller.taps("bulk_purchase_layer/10");
    co_await traveller.reads("all_shop_layer/9/amount", "600");
    co_await traveller.waits(2);
    co_await traveller.shows("honour", row(4, "'2 left'"));
    EXPECT_EQ(itemsHeld(303), before + 3);

    // Each order gives just the price of one piece in row 5, so a remainder of 0 proves both the
    // price and the currency it was taken from.
    for (const auto &[tab, order] : {std::pair("'Reputation'", "reputation 60"), {"'Merit'", "merit 200"}}) {
        co_await traveller.orders(order);
        co_await traveller.taps(std::string("all_shop_layer/") + tab);
        co_await traveller.taps(row(5, "BtnBuy"));
        co_await traveller.taps("bulk_purchase_layer/10");
        co_await traveller.reads("all_shop_layer/9/amount", "0");
    }
}

Script buysForTheQuizScore(Traveller &traveller) {
    const std::string shop = "dui_huan_shoplayer";
    Game::CRootScene::getInstance()->Add2ndNodeChild(createExchangeShop(QuizShop));
    co_await traveller.orders("quiz 300");
    co_await traveller.taps(row(1, "BtnBuy", shop));
    // 300 points buy what is left in row 1: the score falls to 0 and the row is sold out together.
    co_await traveller.taps("bulk_purchase_layer/'Max'");
    co_await traveller.taps("bulk_purchase_layer/10");
    co_await traveller.reads(shop + "/LabelScore/amount", "0");
    co_await traveller.presses(row(2, "BtnInfo", shop));
    co_await traveller.sees("item_tip_info");
    co_await traveller.shows("quiz", row(1, "sold", shop));
    co_await traveller.lifts();
    co_await traveller.taps(shop + "/close");
}

Script buysGold(Traveller &traveller) {
    co_await traveller.taps("mainbottomlayer/Button_friends");
    co_await traveller.taps("topinfolayer/8");
    co_await traveller.shows("gold", "money_product_layer/'0/20'");
    // Exactly 50 for one purchase and 850 for the ten that follow. The counter goes from 0 to 1
    // and then to 11.
    co_await traveller.orders("diamonds 900");
    for (const auto &[button, price] : {std::pair("10", 50), {"11", 850}}) {
        const int gold = player().GetCurGold(), diamonds = player().GetCurDiamond();
        const std::string path = std::string("money_product_layer/") + button;
        co_await traveller.reads(path + "/amount", std::to_string(price));
        co_await traveller.taps(path);
        EXPECT_EQ(player().GetCurDiamond(), diamonds - price);
        co_await traveller.waits(3);
        co_await traveller.shows("gold-bought",
                                 "moneysuccess_layer/'" + std::to_string(player().GetCurGold() - gold) + "'");
        // A tap here must leave the layer open; the next one, lower down, closes it. Had that one
        // reached a button that buys, the count of 11/20 below would be wrong.
        co_await traveller.tapsAt({384, 640});
        EXPECT_TRUE(Traveller::find("moneysuccess_layer"));
        co_await traveller.tapsAt({384, 450}); // where a button lies below it
        co_await traveller.seesNo("moneysuccess_layer");
    }
    co_await traveller.reads("money_product_layer/3", "11/20");
    co_await traveller.reads("money_product_layer/11/amount", "–"); // nine are left
    co_await traveller.taps("money_product_layer/11");
    co_await isTold(traveller, "*A higher VIP level allows more.");
    // One diamond short of 150, which is too little for the twelfth purchase, though the first
    // cost 50.
    co_await traveller.orders("diamonds 149");
    co_await traveller.taps("money_product_layer/10");
    co_await traveller.taps("buy_tips_layer/'Get more'");
    co_await traveller.taps("shoplayer/close");
    co_await traveller.taps("money_product_layer/8");
}

Script goesShopping(Traveller &traveller) {
    co_await buysGroceries(traveller);
    co_await buysInBulk(traveller);
    co_await buysForTheQuizScore(traveller);
    co_await buysGold(traveller);
}

Script lacksMoneyAndRoom(Traveller &traveller) {
    traveller.forgives("GetGroceryShopDataByID"); // of the places that stay empty
    co_await groceryOffers(traveller, {1, 2, 24});
    // Three ids fill rows 0 to 2, so index 3 is the first empty place.
    EXPECT_FALSE(isShopGoodsBuyable(GroceryShop, 3));
    EXPECT_FALSE(Traveller::find(row(3, "BtnBuy")));
    // The number of free places isn't known here, so pieces are added one by one until the bag is
    // full. The goods in row 2 are equipment and must then be refused.
    while (!player().IsEquipBagFull())
        co_await traveller.orders("equip 1011");
    co_await traveller.taps(row(2, "BtnBuy"));
    co_await isTold(traveller, "Your equipment bag is full.");

    // Each sum is one below the price in that row: 3000 gold, 400 diamonds, 100 honour, 30
    // reputation and 500 merit. Where no index is given it is 0. The refusal has to come before
    // the question of how many.
    const struct {
        std::string tab, money, oneTooFew;
        int index = 0;
    } cases[] = {{"Market", "gold", "2999"},
                 {"Market", "diamonds", "399", 1},
                 {"Honour", "honour", "99"},
                 {"Reputation", "reputation", "29"},
                 {"Merit", "merit", "499"}};
    for (const auto &[tab, money, oneTooFew, index] : cases) {
        co_await traveller.orders(money + " " + oneTooFew);
        co_await traveller.taps("all_shop_layer/'" + tab + "'");
        co_await traveller.taps(row(index, "BtnBuy"));
        co_await isTold(traveller, "You don't have enough " + money + ".");
        EXPECT_FALSE(Traveller::find("bulk_purchase_layer"));
    }
    // He still has the 399 diamonds ordered above, and the first refresh costs 500.
    co_await traveller.taps("all_shop_layer/'Market'");
    co_await traveller.taps("all_shop_layer/'Refresh'");
    co_await isTold(traveller, "*enough diamonds*");
}

Script losesTheLine(Traveller &traveller) {
    co_await traveller.taps("mainbottomlayer_01/8");
    co_await traveller.taps("all_shop_layer/'Merit'");
    const int before = itemsHeld(303);
    co_await traveller.taps(row(4, "BtnBuy"));
    // The server carries out the purchase but its answer is lost. After the restart the merit
    // shows it: 5000 - 250 = 4750. The caller must have left him with 5000 merit.
    traveller.suffers("silent");
    co_await traveller.taps("bulk_purchase_layer/10");
    co_await traveller.losesTheLine();
    traveller.recovers();
    co_await traveller.sees("duanxian_layer");
    co_await traveller.waits(0.6); // the overlay that awaits the answer is still there, so taps() would wait in vain
    co_await traveller.tapsAt(Traveller::placeOf("duanxian_layer/BtnRestart"));
    co_await traveller.reads("all_shop_layer/9/amount", "4750");

    // He can buy again, and what the lost answer held is there at his next sign-in.
    co_await traveller.taps(row(4, "BtnBuy"));
    co_await traveller.taps("bulk_purchase_layer/10");
    co_await traveller.reads("all_shop_layer/9/amount", "4500");
    co_await traveller.signsInAnew();
    EXPECT_EQ(itemsHeld(303), before + 2);
}

Script meetsABadServer(Traveller &traveller) {
    co_await lacksMoneyAndRoom(traveller);
    for (const char *order : {"honour 250", "merit 5000", "diamonds 5000", "gold 5000"})
        co_await traveller.orders(order);

    // The grocery changes its goods while he makes up his mind.
    co_await traveller.taps(row(0, "BtnBuy"));
    // Changed on the server alone, so the client still shows id 1 in row 0 and asks for goods that
    // are no longer offered.
    traveller.serversPlayer().part<standin::Grocery>().offer = {2, 24};
    co_await traveller.taps("bulk_purchase_layer/10");
    co_await isTold(traveller, "This is no longer for sale.");
    EXPECT_EQ(player().GetCurGold(), 5000);

    // A second tap doesn't buy what the first has made dearer.
    traveller.suffers("silent");
    // The place is looked up once and tapped blindly, because taps() would wait for the overlay of
    // the first request. One refresh leaves 4500 of the 5000 diamonds; a second would take another
    // 500.
    const orvel2d::CCPoint refresh = Traveller::placeOf("all_shop_layer/'Refresh'");
    for (int taps = 0; taps < 2; ++taps)
        co_await traveller.tapsAt(refresh);
    traveller.recovers();
    co_await traveller.reads("all_shop_layer/12/amount", "4500");

    // The answer comes when he has tried something else in another shop, and left.
    co_await traveller.taps("all_shop_layer/'Honour'");
    co_await traveller.taps(row(3, "BtnBuy"));
    co_await traveller.taps("bulk_purchase_layer/'Max'");
    traveller.suffers("silent");
    traveller.expects(Traveller::kWaitRunsOut);
    co_await traveller.taps("bulk_purchase_layer/10");
    co_await traveller.taps("all_shop_layer/'Merit'");
    co_await traveller.taps(row(0, "BtnBuy"));
    co_await traveller.taps("bulk_purchase_layer/10");
    // The honour purchase is answered after he has left the shops. It must still empty his honour,
    // while the attempt in the merit shop has cost nothing: getBattleValue() is still the 5000
    // merit that losesTheLine starts from.
    OpenInterface(HomePageInterface);
    traveller.recovers();
    co_await traveller.until("his honour to be spent", [] { return player().getHonor() == 0; });
    EXPECT_EQ(player().getBattleValue(), 5000);
    co_await losesTheLine(traveller);
}

} // namespace

TEST(ShopsJourney, theVeteranBuysInEveryShop) {
    play({"shops"}, goesShopping);
}

TEST(ShopsJourney, nothingIsLostWhenAPurchaseGoesWrong) {
    play({.name = "shops-troubles", .frame = 1.0 / 20}, meetsABadServer);
}
