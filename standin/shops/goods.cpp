// The shops: four with fixed goods and a money of their own, and the grocery, whose goods come by chance.

#include "standin/Replies.h"
#include "standin/shared/Awards.h"
#include "standin/shared/Purse.h"
#include "standin/shops/Shops.h"

namespace standin {

// Each hundred of the goods' ids is a shop.
static Kind moneyFor(const TableRow &goods) {
    constexpr std::array kMoney{Kind::QuizScore, Kind::Honour, Kind::Reputation, Kind::Merit};
    // Goods 105 give 105 / 100 = 1 and so cost honour. Ids from 400 on have no money here, and
    // at() throws.
    return kMoney.at(goods.id() / 100);
}

static void buyGoods(Player &player, Fields request, MessageName name) {
    const TableRow &goods = table("PKScoreShop").at(request.u16(), Refusal::NotForSale);
    const int times = request.u16();
    // Honour goods have a message of their own, so they are refused when asked for by the other
    // one, and the other goods by theirs.
    require(times > 0 && (moneyFor(goods) == Kind::Honour) == (name == kBuyHonourGoods), Refusal::NotForSale);
    // This already includes the present purchase: with a limit of 5 and 3 bought before, 2 more
    // pass and 3 more are refused. A limit of 0 means none.
    const int bought = player.part<Purchases>().goods[goods.id()] += times;
    require(goods["limit"] == 0 || bought <= goods["limit"], Refusal::BoughtOften);
    // Widened before it is multiplied, since a price times up to 65535 may not fit an int.
    pay(player, moneyFor(goods), std::int64_t{goods["price"]} * times);
    player.send(name, awardList(grantBought(player, rewardsOf(goods, "goods", times))));
}

static void buyExchangeGoods(Player &player, Fields request) {
    buyGoods(player, request, kBuyExchangeGoods);
}

static void buyHonourGoods(Player &player, Fields request) {
    buyGoods(player, request, kBuyHonourGoods);
}

// --- The grocery

static void drawOffer(Player &player) {
    constexpr std::size_t kOnOffer = 10;
    std::vector<int> rest;
    for (const TableRow &goods : table("randomShop").rows())
        rest.push_back(goods.id());
    Grocery &grocery = player.part<Grocery>();
    grocery.offer.clear();
    grocery.sold.clear();
    // What is drawn leaves the rest, so nothing is on offer twice. A table with fewer than ten
    // rows gives a shorter offer.
    while (grocery.offer.size() < kOnOffer && !rest.empty()) {
        const auto drawn = rest.begin() + player.roll(int(rest.size()));
        grocery.offer.push_back(*drawn);
        rest.erase(drawn);
    }
}

static bool drawOfferIfDue(Player &player) {
    constexpr int kOfferLasts = 6 * kHour;
    Moment &next = player.part<Grocery>().nextOffer;
    if (player.secondsUntil(next, kOfferLasts) > 0)
        return false;
    // Counted from now and not from the old end, so a long absence brings one new offer instead of
    // several in a row.
    next = player.now() + kOfferLasts;
    drawOffer(player);
    return true;
}

static void sendOffer(Player &player) {
    const Grocery &grocery = player.part<Grocery>();
    Payload message;
    message.u8(player.part<Purchases>().groceryOffers).i32(player.secondsUntil(grocery.nextOffer)).u8(0);
    for (const int id : grocery.offer)
        message.u16(id).u8(grocery.sold.contains(id));
    player.send(kGroceryOffer, message);
}

// Whoever comes in needs the offer even if it is still the old one, while renewOfferInTime sends
// it only when it has changed.
static void openGrocery(Player &player) {
    drawOfferIfDue(player);
    sendOffer(player);
}

static void renewOfferInTime(Player &player) {
    if (drawOfferIfDue(player))
        sendOffer(player);
}

static void buyNewOffer(Player &player, Fields) {
    constexpr int kNewOffer = 9; // of ReSetBuyTimes
    int &today = player.part<Purchases>().groceryOffers;
    // The price goes by the renewals before this one, and the count then rises by one. nextOffer
    // stays as it is, so a bought offer is replaced when the old one would have been.
    pay(player, Kind::Diamonds, priceOfBuyingAgain(player, kNewOffer, today++, Refusal::RefreshedOften));
    drawOffer(player);
    sendOffer(player);
}

static void buyGroceryGoods(Player &player, Fields request) {
    Grocery &grocery = player.part<Grocery>();
    const int id = request.u16();
    require(std::ranges::count(grocery.offer, id) > 0, Refusal::NotForSale);
    // Each of the goods on offer sells once: insert marks it and fails the second time. The number
    // asked for is looked at first, so a request for two marks nothing.
    require(request.u16() == 1 && grocery.sold.insert(id).second, Refusal::SoldOut);
    const TableRow &goods = table("randomShop").at(id, Refusal::NotForSale);
    // Any cost type other than gold is paid in diamonds.
    pay(player, Kind(goods["costType"]) == Kind::Gold ? Kind::Gold : Kind::Diamonds, goods["price"]);
    player.send(kBuyGroceryGoods, awardList(grantBought(player, rewardsOf(goods, "goods"))));
}

static const OnTheWayIn s_onTheWayIn(openGrocery);
static const TimePasses s_timePasses(renewOfferInTime);
// kGroceryOffer goes both ways: from the client it asks to buy a new offer, to the client it
// brings the present one.
static const Replies s_replies{{kBuyExchangeGoods, buyExchangeGoods},
                               {kBuyHonourGoods, buyHonourGoods},
                               {kBuyGroceryGoods, buyGroceryGoods},
                               {kGroceryOffer, buyNewOffer}};

} // namespace standin
