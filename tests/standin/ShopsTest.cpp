/*
 * Plays a customer at the shops and a payer of orders: each step goes through the rule stage,
 * which answers with messages, and the tests read those field by field or look at the purse, bag
 * and record behind them. Steps build on one another, since what was bought and how far the clock
 * has moved carry over to the next line. One test sends nothing and reckons from the tables what
 * chance draws are worth.
 */
#include "standin/shops/Shops.h"
#include "standin/shared/Bag.h"
#include "standin/shared/Days.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"
#include "standin/shops/ExtraCharges.h"
#include "tests/standin/RuleStage.h"

#include <nlohmann/json.hpp>

using namespace standin;
using testing::ElementsAre;

namespace {

class Shops : public RuleStage {
protected:
    Answers buy(MessageName shop, int id, int times = 1) { return ask(shop, Payload().u16(id).u16(times)); }
};

class Payment : public RuleStage {
protected:
    static constexpr int kCard = 1, kPlan = 2, kSmall = 3, kLarge = 5;

    Payment() : RuleStage(Start::levelNine) {}

    // Without a name the order gets the next number, so two plain calls are two orders; a name
    // lets a test deliver the same order twice.
    Answers pay(int offer, const std::string &order = "") {
        const std::string name = order.empty() ? std::to_string(++m_orders) : order;
        return act([&](Player &player) { deliverOrder(player, name, table("ShopRecharge").at(offer)); });
    }
    int daysInARow() { return record(209).u16(); }

private:
    int m_orders = 0;
};

} // namespace

// The limit is five a day over all purchases. After three, another three would make six, so the
// request is refused whole, while two still fit.
TEST_F(Shops, sellUpToTheDaysLimit) {
    const int before = part<Bag>().itemCount(303);
    EXPECT_TRUE(buy(kBuyHonourGoods, 104, 3).has(kBuyHonourGoods));
    EXPECT_EQ(buy(kBuyHonourGoods, 104, 3).refusal(), Refusal::BoughtOften);
    EXPECT_TRUE(buy(kBuyHonourGoods, 104, 2).has(kBuyHonourGoods));
    EXPECT_EQ(part<Bag>().itemCount(303), before + 5);
    EXPECT_EQ(part<Purse>().honour, 5000 - 5 * 300);
    nextDay();
    EXPECT_TRUE(buy(kBuyHonourGoods, 104, 5).has(kBuyHonourGoods));
}

TEST_F(Shops, refuseAndKeepEverything) {
    // The quantity is sent as a u16, so 65535 is the most that can be asked for. Two of a grocery
    // item are refused though none was bought yet.
    const struct {
        MessageName shop;
        int id, times;
        Refusal why;
    } cases[] = {
        {kBuyExchangeGoods, 99, 1, Refusal::NotForSale},
        {kBuyExchangeGoods, 1, 0, Refusal::NotForSale},
        {kBuyExchangeGoods, 103, 1, Refusal::NotForSale},
        {kBuyHonourGoods, 200, 1, Refusal::NotForSale},
        {kBuyExchangeGoods, 1, 251, Refusal::RewardNotReached},
        {kBuyHonourGoods, 106, 65535, Refusal::TooLittleHonour},
        {kBuyExchangeGoods, 200, 167, Refusal::TooLittleReputation},
        {kBuyExchangeGoods, 304, 21, Refusal::TooLittleMerit},
        {kBuyGroceryGoods, 99, 1, Refusal::NotForSale},
        {kBuyGroceryGoods, part<Grocery>().offer[0], 2, Refusal::SoldOut},
    };
    // Written out as JSON, both parts can be compared whole, so a refusal that still changes
    // something saved in them is noticed.
    const auto kept = [this] {
        nlohmann::json purse, bag;
        transfer(FilePlace::toWrite(purse), part<Purse>());
        transfer(FilePlace::toWrite(bag), part<Bag>());
        return std::pair(purse, bag);
    };
    const auto before = kept();
    for (const auto &[shop, id, times, why] : cases)
        EXPECT_EQ(buy(shop, id, times).refusal(), why) << id;
    EXPECT_EQ(kept(), before);
}

TEST_F(Shops, theGrocerySellsEachThingOnceUntilSixHoursAreOver) {
    const std::vector<int> offer = part<Grocery>().offer;
    ASSERT_EQ(std::set(offer.begin(), offer.end()).size(), 10u);
    EXPECT_TRUE(buy(kBuyGroceryGoods, offer[0]).has(kBuyGroceryGoods));
    // The purchase outlives the sign-in. This hour and the wait of five hours less a second stop
    // one second short of six hours, so the last second brings the new offer.
    EXPECT_EQ(signInAnew(kHour)[kGroceryOffer].skip(8).u8(), 1) << "sold";
    EXPECT_EQ(buy(kBuyGroceryGoods, offer[0]).refusal(), Refusal::SoldOut);

    EXPECT_FALSE(wait(5 * kHour - 1).has(kGroceryOffer));
    EXPECT_EQ(wait(1)[kGroceryOffer].skip(1).i32(), 6 * kHour);
    EXPECT_NE(part<Grocery>().offer, offer);
    EXPECT_TRUE(part<Grocery>().sold.empty());
}

TEST_F(Shops, newGroceriesCostMoreEachTime) {
    // The price rises by 500 after two refreshes at the same price; the seventh refresh of the day
    // is refused.
    for (int times = 0; const int price : {500, 500, 1000, 1000, 1500, 1500}) {
        const int before = part<Purse>().diamonds;
        EXPECT_EQ(ask(kGroceryOffer)[kGroceryOffer].u8(), ++times);
        EXPECT_EQ(part<Purse>().diamonds, before - price);
    }
    EXPECT_EQ(ask(kGroceryOffer).refusal(), Refusal::RefreshedOften);
    EXPECT_EQ(nextDay()[kGroceryOffer].u8(), 0);
}

TEST_F(Shops, goldIsSoldAsOftenAsTheVipLevelAllows) {
    const Purse before = part<Purse>();
    const Answers answers = ask(kBuyGold, Payload().u8(1));
    Fields result = answers[kBuyGold];
    const int gold = result.i32(), multiple = result.u8();
    EXPECT_EQ(gold, 10 * 55'000 * std::max(multiple, 1));
    EXPECT_EQ(result.u16(), 10);
    EXPECT_EQ(part<Purse>().gold, before.gold + gold);
    // Ten bought at once are priced one by one: five at 50 and five at 100 make 750 diamonds.
    EXPECT_EQ(part<Purse>().diamonds, before.diamonds - 5 * 50 - 5 * 100);

    EXPECT_TRUE(ask(kBuyGold, Payload().u8(0)).has(kBuyGold));
    // Eleven are used and ten more would pass twenty, so the request is refused whole and the
    // count stays at 11.
    EXPECT_EQ(ask(kBuyGold, Payload().u8(1)).refusal(), Refusal::GoldBoughtOften) << "nine are left";
    EXPECT_EQ(record(199).u16(), 11);
}

// That goods with a fixed content can't be sold for more than their price, the package's maker checks.
TEST_F(Shops, whatIsDrawnByChanceBringsLessGoldThanItCosts) {
    // 60,000 gold, doubled one time in ten, averages 66,000; at 50 diamonds that is 1320 gold for
    // each.
    constexpr double kMostForADiamond = 66'000.0 / 50; // the first gold of a day at level 60, one time in ten doubled
    const auto worth = [](const TableRow &drawn) -> double {
        switch (Kind(drawn["kind"])) {
        case Kind::Gold:
            return drawn["count"];
        case Kind::Diamonds:
            return drawn["count"] * kMostForADiamond;
        case Kind::Item:
            return drawn["count"] * table("ItemBaseData").at(drawn["id"])["sellPrice"];
        case Kind::Equip:
            return table("EquipBaseData").at(drawn["id"])["sellPrice"];
        default:
            return 0;
        }
    };
    const TableRow &chest = table("AllianceShop").at(15), &alliance = table("AllianceLVL").at(chest["level"]);
    const struct {
        const char *source;
        double gold;
    } cases[] = {
        {"gold summon", table("HeroLottery").at(1)["gold"] / 10.0},
        {"item 111", double(table("randomShop").at(10)["price"])},
        {"item 112", 1.0 * chest["price"] * alliance.at("donations", 0) / alliance.at("donations", 3)},
    };
    for (const auto &[source, gold] : cases) {
        // A weighted mean: worths of 400 and 0 with weights 1 and 3 give 100. If no row has the
        // source, 0 / 0 is not a number and the comparison fails.
        double sum = 0, weights = 0;
        for (const TableRow &drawn : table("Loot").rows()) {
            if (drawn.text("source") == source) {
                sum += drawn["weight"] * worth(drawn);
                weights += drawn["weight"];
            }
        }
        EXPECT_LT(sum / weights, gold) << source;
    }
}

TEST_F(Shops, aVipGiftIsSoldOnceToWhoHasItsLevel) {
    for (const int level : {0, 4, 40})
        EXPECT_EQ(ask(kBuyVipGift, Payload().u16(level)).refusal(), Refusal::VipLevelTooLow) << level;
    EXPECT_EQ(ask(kBuyVipGift, Payload().u16(2))[kBuyVipGift].u8(), 3) << "awards";
    EXPECT_EQ(ask(kBuyVipGift, Payload().u16(2)).refusal(), Refusal::RewardTaken);
    EXPECT_EQ(part<Purse>().diamonds, 200'000 - 50);
}

TEST_F(Payment, bringsItsLargerBonusAndTheLetterOnlyTheFirstTime) {
    const int before = part<Purse>().diamonds;
    EXPECT_THAT(pay(kSmall, "first").names(), ElementsAre(kMoneyChanged, kRecharged, kExtraChargeState, kGiftArrived));
    EXPECT_EQ(part<Role>().vipLevel, 1);
    signInAnew();
    EXPECT_THAT(pay(kSmall, "first").names(), ElementsAre());
    EXPECT_THAT(pay(kSmall).names(), ElementsAre(kMoneyChanged, kRecharged, kExtraChargeState));
    // Two payments of 3000, with a bonus of 3000 once and 300 once; the order delivered again adds
    // nothing.
    EXPECT_EQ(part<Purse>().diamonds, before + 3000 + 3000 + 3000 + 300);
}

TEST_F(Payment, buysOnePlanAndRenewsTheCardOnlyInItsLastDays) {
    EXPECT_TRUE(pay(kPlan).has(kGrowthFundBought));
    EXPECT_FALSE(pay(kPlan).has(kRecharged));
    EXPECT_EQ(pay(kCard)[kRecharged].skip(17).u8(), 30);
    // Four of the 30 days are left, too many to renew. A day later it is three, and 3 + 30 makes
    // 33.
    signInAnew(26 * kDay);
    EXPECT_FALSE(pay(kCard).has(kRecharged));
    nextDay();
    EXPECT_EQ(pay(kCard)[kRecharged].skip(17).u8(), 33);
}

TEST_F(Payment, countsDaysInARow) {
    for (const int days : {1, 2, 3, 4, 5, 6, 6, 1}) { // the last begins a new week
        pay(kSmall);
        pay(kSmall);
        EXPECT_EQ(daysInARow(), days);
        nextDay();
    }
    // The loop has already moved on a day, so this one leaves a day without payment and the count
    // starts again.
    nextDay();
    pay(kSmall);
    EXPECT_EQ(daysInARow(), 1);
}

TEST_F(Payment, countsByTheClockThoughHeStaysInTheGame) {
    pay(kSmall);
    wait(kDay);
    pay(kSmall);
    EXPECT_EQ(daysInARow(), 2);

    // The week turns while he is signed in. His record keeps the old count even after a payment,
    // and the new week's 1 shows when he signs in anew.
    wait(secondsLeftInWeek(player()));
    pay(kSmall);
    EXPECT_EQ(daysInARow(), 2) << "the next week's";
    signInAnew();
    EXPECT_EQ(daysInARow(), 1);
    EXPECT_EQ(part<ExtraCharges>().total, part<ExtraCharges>().largest);
    EXPECT_GT(part<ExtraCharges>().total, 0);
}

TEST_F(Payment, bringsAWholeMonthThoughTheGameHasBeenOpenForDays) {
    wait(3 * kDay);
    pay(kCard);
    signInAnew();
    EXPECT_EQ(monthCardDays(player()), 30);
}

TEST_F(Payment, reachesTheAwardsOfTheWeeksGroups) {
    // Two numbers stand side by side: the first is above 0 while the group runs, the second holds
    // the awards reached, one bit each. For kTotal[1] they begin at 241 + 276 + 4 = 521.
    const auto group = [this](int offset) {
        Fields fields = record(241 + offset + 4);
        const bool isRunning = fields.i32() > 0;
        return std::pair(isRunning, fields.i32());
    };
    constexpr int kSingle[] = {0, 16}, kTotal[] = {256, 276};
    for (int i = 0; i < 5; ++i)
        pay(kSmall);
    EXPECT_EQ(group(kSingle[0]), std::pair(true, 0b1));
    EXPECT_EQ(group(kTotal[0]), std::pair(true, 0b1));

    signInAnew(kWeek);
    EXPECT_EQ(group(kSingle[0]), std::pair(false, 0));
    EXPECT_EQ(group(kTotal[1]), std::pair(true, 0));
    pay(kLarge);
    EXPECT_EQ(group(kSingle[1]), std::pair(true, 0b111));
    EXPECT_EQ(group(kTotal[1]), std::pair(true, 0b11));
}
