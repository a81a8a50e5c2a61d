#pragma once

#include "standin/Player.h"
#include "standin/Tables.h"

#include <map>
#include <set>

namespace standin {

// What he has bought today.
struct Purchases : Daily {
    int stamina = 0;
    int skillPoints = 0;
    int gold = 0;
    int groceryOffers = 0;
    std::map<int, int> goods; // how many, by the ids of PKScoreShop

    REMEMBERED(Purchases, stamina, skillPoints, gold, groceryOffers, goods)
};

// What the random shop offers, by the ids of its table.
struct Grocery {
    std::vector<int> offer;
    std::set<int> sold;
    Moment nextOffer = 0;

    REMEMBERED(Grocery, offer, sold, nextOffer)
};

// What he has paid in real money, and what came of it.
struct Payments {
    int money = 0;
    int diamonds = 0;             // that it bought, without bonuses: they decide the VIP level
    int offersTaken = 0;          // a bit for each row of ShopRecharge
    int cardEnd = 0;              // the first day without the month card
    std::uint32_t vipGifts = 0;   // a bit for each VIP level
    std::set<std::string> orders; // that are paid

    REMEMBERED(Payments, money, diamonds, offersTaken, cardEnd, vipGifts, orders)
};

int monthCardDays(Player &player); // left, today among them

// Gives what a row of ShopRecharge brings. False, and nothing happens, for an order that is paid already, a second
// growth plan, or a month card before its last days.
bool deliverOrder(Player &player, const std::string &order, const TableRow &offer);

// Of SigninAward: for as many days in a row as there are lesser prizes, which follow it.
constexpr int kGreatPrize = 601;

struct SuccessiveCharges : Weekly {
    int days = 0;
    int taken = 0; // a bit for each award
    int lastDay = 0;

    REMEMBERED(SuccessiveCharges, days, taken, lastDay)
};

// The price of buying something again, by its kind in ReSetBuyTimes and how often that was done today. Beyond what his
// VIP level allows he is refused.
int priceOfBuyingAgain(Player &player, int kind, int timesToday, Refusal tooOften = Refusal::BoughtOften);

} // namespace standin
