#pragma once

#include "standin/Player.h"

#include <map>

namespace standin {

// What he has bought today.
struct Purchases : Daily {
    int stamina = 0;
    int skillPoints = 0;
    int gold = 0;
    std::map<int, int> goods; // how many, by the ids of PKScoreShop

    REMEMBERED(Purchases, stamina, skillPoints, gold, goods)
};

// What he has paid in real money, and what came of it.
struct Payments {
    int money = 0;
    int diamonds = 0;           // that it bought, without bonuses: they decide the VIP level
    int offersTaken = 0;        // a bit for each row of ShopRecharge
    int cardEnd = 0;            // the first day without the month card
    std::uint32_t vipGifts = 0; // a bit for each VIP level

    REMEMBERED(Payments, money, diamonds, offersTaken, cardEnd, vipGifts)
};

int monthCardDays(Player &player); // left, today among them

struct SuccessiveCharges : Weekly {
    int days = 0;
    int taken = 0; // a bit for each award

    REMEMBERED(SuccessiveCharges, days, taken)
};

// The price of buying something again, by its kind in ReSetBuyTimes and how often that was done today. Beyond what his
// VIP level allows he is refused.
int priceOfBuyingAgain(Player &player, int kind, int timesToday, Refusal tooOften = Refusal::BoughtOften);

} // namespace standin
