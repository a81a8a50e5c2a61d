// Real money. The client never speaks of it: the channel tells of an order on the web port.

#include "standin/Hooks.h"
#include "standin/MessageNames.h"
#include "standin/Server.h"
#include "standin/events/Events.h"
#include "standin/letters/Letters.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Days.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"
#include "standin/shops/ExtraCharges.h"
#include "standin/shops/Shops.h"

#include <regex>

namespace standin {

static constexpr int kMonthCard = 1, kGrowthPlan = 2; // of ShopRecharge

static bool isForSale(Player &player, const TableRow &offer) {
    constexpr int kDaysToRenew = 3;
    // With 3 days left, today among them, the card can be renewed; with 4 it can't.
    if (offer.id() == kMonthCard)
        return monthCardDays(player) <= kDaysToRenew;
    return offer.id() != kGrowthPlan || !hasFlag(player, Flag::GrowthPlanBought);
}

static int bonusOf(Player &player, const TableRow &offer) {
    // Looks at the offer's own bit, so each offer has a first time of its own. The month card and
    // the growth plan go by the first column every time.
    const bool isFirst = !(player.part<Payments>().offersTaken >> offer.id() & 1);
    return offer[isFirst || offer.id() == kMonthCard || offer.id() == kGrowthPlan ? "firstDiamonds" : "diamonds"];
}

// As the client works it out: the highest level is never taken back.
static void updateVipLevel(Player &player) {
    const auto &levels = table("VIP").rows();
    const int paid = player.part<Payments>().diamonds;
    int &level = player.part<Role>().vipLevel;
    // The level is the number of thresholds reached: with 10, 50 and 100, a sum of 60 gives level
    // 2. Below the highest level it is counted anew from all that was paid, which is why
    // payForVipLevel books a threshold for a role that begins with a level.
    if (level < std::ssize(levels))
        level = int(std::ranges::count_if(levels, [paid](const TableRow &row) { return paid >= row["threshold"]; }));
    secondsUntilAugury(player); // the client cuts the rest now too, not when it is next asked for
}

// The great prize is for exactly as many days as there are lesser ones, so the count stops there.
static void countDayInARow(Player &player, int day) {
    SuccessiveCharges &charges = player.part<SuccessiveCharges>();
    // If the last payment was on day 10, one on day 11 adds a day, a second on day 11 changes
    // nothing, and one on day 13 starts again at 1.
    const int before = std::exchange(charges.lastDay, day);
    if (before < day - 1)
        charges.days = 1;
    else if (before < day && table("SigninAward").has(kGreatPrize + charges.days + 1))
        ++charges.days;
}

namespace {

struct Paid {
    int amount = 0;
    int day = 0;

    REMEMBERED(Paid, amount, day)
};

// When a week had ended and no sign-in had begun the next, for which it counts.
struct PaidAhead {
    std::vector<Paid> payments;

    REMEMBERED(PaidAhead, payments)
};

} // namespace

// Both the charges and the days in a row are weekly, so this may run only once the week that the
// payment belongs to has begun.
static void countForWeek(Player &player, const Paid &paid) {
    ExtraCharges &charges = player.part<ExtraCharges>();
    charges.largest = std::max(charges.largest, paid.amount);
    charges.total += paid.amount;
    count(player, Deed::DiamondsBought, paid.amount);
    countDayInARow(player, paid.day);
}

static void countPaidAhead(Player &player) {
    // Empties the list as it takes it, so no payment counts twice. Each keeps the day on which it
    // was made, which the days in a row depend on.
    for (const Paid &paid : std::exchange(player.part<PaidAhead>().payments, {}))
        countForWeek(player, paid);
}

static void bookPayment(Player &player, const TableRow &offer, int amount) {
    constexpr int kCardDays = 30;
    // Must come before the offer's bit is set below, or bonusOf would take a first purchase for a
    // repeated one.
    gain(player, Kind::Diamonds, amount + bonusOf(player, offer));
    Payments &payments = player.part<Payments>();
    payments.money += offer["money"];
    payments.diamonds += amount;
    payments.offersTaken |= 1 << offer.id();
    // Renewing adds to the days that are left: on day 100 a card that ends on day 103 is extended
    // to 133, while one that has run out ends on day 130.
    if (offer.id() == kMonthCard)
        payments.cardEnd = std::max(payments.cardEnd, dayByTheClock(player)) + kCardDays;
    if (offer.id() == kGrowthPlan)
        setFlag(player, Flag::GrowthPlanBought);
    // Needs the new sum of diamonds, so it follows the booking.
    updateVipLevel(player);
    const Paid paid{amount, dayByTheClock(player)};
    if (isWeekOver(player))
        player.part<PaidAhead>().payments.push_back(paid);
    else
        countForWeek(player, paid);
}

// Reads the money, days and offers as bookPayment leaves them, so it has to come after it. The
// days of the card follow only for the month card.
static void tellOfPayment(Player &player, const TableRow &offer, int amount) {
    const Payments &payments = player.part<Payments>();
    Payload result;
    result.u8(offer.id() == kMonthCard).i32(amount).i32(amount).i32(payments.money);
    result.u16(player.part<SuccessiveCharges>().days).u16(payments.offersTaken);
    if (offer.id() == kMonthCard)
        result.u8(monthCardDays(player));
    player.send(kRecharged, result);
    if (offer.id() == kGrowthPlan)
        player.send(kGrowthFundBought);
    sendExtraCharges(player);
}

static void sendWelcome(Player &player) {
    constexpr int kFirstPayment = 301;
    // Title and rewards come from the table; only the text of the letter is fixed here.
    const TableRow &award = table("SigninAward").at(kFirstPayment);
    sendLetter(player, award.text("title"), "The house thanks its newest patron. This was kept under the counter.",
               rewardsOf(award));
}

bool deliverOrder(Player &player, const std::string &order, const TableRow &offer) {
    Payments &payments = player.part<Payments>();
    // The order of the two tests matters: an order for something not for sale isn't remembered, so
    // the same order can still be delivered later. insert both checks and marks, which keeps a
    // repeated order from paying twice.
    if (!isForSale(player, offer) || !payments.orders.insert(order).second)
        return false;
    // Has to be read before bookPayment, which sets a bit in offersTaken.
    const bool isFirst = payments.offersTaken == 0;
    const int amount = offer["money"] * config("MoneyExchangeDiamandRate");
    bookPayment(player, offer, amount);
    tellOfPayment(player, offer, amount);
    if (isFirst)
        sendWelcome(player);
    return true;
}

// An order is called ROLE_SECOND_SERVER.
static Player *payerOf(Server &server, const std::string &order) {
    constexpr std::size_t kLongest = 64;
    std::smatch parts;
    // 123_456_2 is for role 123 on server 2. The middle number isn't compared with anything, but
    // it keeps the orders of one role apart.
    if (order.size() > kLongest || !std::regex_match(order, parts, std::regex(R"((\d+)_\d+_(\d+))")))
        return nullptr;
    std::vector<Player *> players = server.playersInGame();
    std::erase_if(players, [&](Player *player) {
        // Compared as text, so an id written with leading zeros fits nobody.
        return parts[1] != std::to_string(roleIdOf(*player)) || parts[2] != std::to_string(player->seat().serverId);
    });
    // Only players in the game are looked at, and more than one match counts as none.
    return players.size() == 1 ? players.front() : nullptr;
}

static const TableRow *offerCalled(const std::string &goods) {
    // Offers are called by their place in the table and not by their id: No.3 is the third row, so
    // moving rows changes what a name stands for.
    for (int number = 0; const TableRow &offer : table("ShopRecharge").rows())
        if (goods == "No." + std::to_string(++number))
            return &offer;
    return nullptr;
}

static WebAnswer takePayment(Server &server, const WebRequest &request) {
    constexpr int kNotFound = 404, kConflict = 409;
    // A copy, because looking up a parameter by [] may add it. One that is left out fits no role
    // or goods and ends in the 404 below.
    auto form = request.parameters;
    Player *payer = payerOf(server, form["order"]);
    const TableRow *offer = offerCalled(form["goods"]);
    // Nothing is remembered of such an order, so it can be sent again once the player is in the
    // game.
    if (!payer || !offer)
        return {kNotFound, "no such role in the game, or no such goods"};
    bool isDelivered = false;
    payer->act([&](Player &player) { isDelivered = deliverOrder(player, form["order"], *offer); });
    // The conflict answers whatever deliverOrder turns down, also a second growth plan or a month
    // card renewed too early.
    return isDelivered ? WebAnswer{.body = "paid"} : WebAnswer{kConflict, "paid already"};
}

// Payments held back by bookPayment are counted here, when the new week begins.
static const WeekBegins s_weekBegins(countPaidAhead);
static const WebRoutes s_routes{{"/pay", takePayment}};

} // namespace standin
