/*
 * Holds what the shops have in common: the price of buying again, the days left on the month card,
 * and the record fields for purchases and payments. Hooks match the payments of a new role to its
 * VIP level and send the day's goods on the way in. The GM command makes the month card and the
 * offers buyable as if for the first time.
 */
#include "standin/shops/Shops.h"

#include "standin/Replies.h"
#include "standin/gm/GmCommands.h"
#include "standin/shared/Days.h"
#include "standin/shared/Role.h"

namespace standin {

int monthCardDays(Player &player) {
    // A card that ends on day 130 has 30 days left on day 100, and 0 from day 130 on.
    return std::max(player.part<Payments>().cardEnd - currentDay(player), 0);
}

int priceOfBuyingAgain(Player &player, int kind, int timesToday, Refusal tooOften) {
    const TableRow &offer = table("ReSetBuyTimes").at(kind, Refusal::CannotBeReset);
    // timesToday leaves out the purchase now asked for: a limit of 3 lets 0, 1 and 2 pass. The
    // same number then picks the price.
    require(timesToday < offer.at("vipTimes", player.part<Role>().vipLevel), tooOften);
    return offer.at("costs", timesToday);
}

// As much as his VIP level takes, or the next payment would lower it.
static void payForVipLevel(Player &player, Start) {
    const int level = player.part<Role>().vipLevel;
    if (level == 0)
        return;
    Payments &payments = player.part<Payments>();
    payments.diamonds = table("VIP").at(level)["threshold"];
    // The reverse of deliverOrder, which multiplies money by this rate; a remainder is dropped.
    payments.money = payments.diamonds / config("MoneyExchangeDiamandRate");
}

static void writePurchases(Player &player, Payload &record) {
    const Purchases &today = player.part<Purchases>();
    record.at(120).u8(today.stamina);
    record.at(125).u8(today.skillPoints);
    record.at(199).u16(today.gold);
}

static void writePayments(Player &player, Payload &record) {
    const Payments &payments = player.part<Payments>();
    const SuccessiveCharges &charges = player.part<SuccessiveCharges>();
    record.at(94).u16(payments.offersTaken);
    record.at(100).u8(monthCardDays(player)).i32(secondsUntilDay(player, payments.cardEnd));
    record.at(201).i32(payments.diamonds).i32(payments.vipGifts);
    record.at(209).u16(charges.days).u8(charges.taken).i32(secondsLeftInWeek(player));
    record.at(226).i32(payments.diamonds);
    record.at(240).u8(true); // the shop takes payments
    record.at(741).i32(payments.money);
}

static void sendGoodsBought(Player &player) {
    const auto &goods = player.part<Purchases>().goods;
    Payload message;
    message.u16(int(goods.size()));
    // The count is sent in one byte, so anything above 255 is told as 255.
    for (const auto &[id, count] : goods)
        message.u16(id).u8(std::min(count, 255));
    player.send(kGoodsBought, message);
}

static void unpay(Player &player, GmArguments) {
    Payments &payments = player.part<Payments>();
    // Money, diamonds, paid orders and the growth plan's flag stay. Without offersTaken the next
    // payment counts as the first again, with its bonus and welcome letter.
    payments.cardEnd = payments.offersTaken = 0;
    player.send(kGmChargeReset);
}

static const RoleBegins s_roleBegins(payForVipLevel);
static const RecordFields s_recordFields(writePurchases, writePayments);
static const OnTheWayIn s_onTheWayIn(sendGoodsBought);
static const GmCommands s_commands{{"unpay", unpay}};

} // namespace standin
