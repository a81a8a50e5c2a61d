/*
 * Changes the player's money and counts what he spends and gains. Each currency is a row of
 * kCurrencies, which ties its kind to a field of Purse, a refusal and an upper end. pay and gain
 * both go through change, which leaves the sum and the counting to setMoney and then tells the
 * client of gold and diamonds.
 */
#include "standin/shared/Purse.h"

#include "standin/Hooks.h"
#include "standin/MessageNames.h"
#include "standin/shared/Counting.h"

#include <algorithm>
#include <limits>

namespace standin {

namespace {

struct Currency {
    Kind kind;
    int Purse::*sum;
    Refusal tooLittle;
    int most = std::numeric_limits<std::int32_t>::max();
};

constexpr Currency kCurrencies[] = {
    {Kind::Gold, &Purse::gold, Refusal::TooLittleGold},
    {Kind::Diamonds, &Purse::diamonds, Refusal::TooFewDiamonds},
    {Kind::QuizScore, &Purse::quizScore, Refusal::RewardNotReached, std::numeric_limits<std::int16_t>::max()},
    {Kind::Merit, &Purse::merit, Refusal::TooLittleMerit},
    {Kind::Honour, &Purse::honour, Refusal::TooLittleHonour},
    {Kind::Reputation, &Purse::reputation, Refusal::TooLittleReputation},
    {Kind::DonationPoints, &Purse::donationPoints, Refusal::TooFewDonationPoints},
};

} // namespace

// A kind without a row, such as Item, is a mistake of the caller and throws instead of refusing
// the player.
static const Currency &currency(Kind money) {
    const auto found = std::ranges::find(kCurrencies, money, &Currency::kind);
    if (found == std::end(kCurrencies))
        throw std::invalid_argument("kind " + std::to_string(int(money)) + " is no money");
    return *found;
}

static int &sumOf(Player &player, Kind money) {
    return player.part<Purse>().*currency(money).sum;
}

void setMoney(Player &player, Kind money, std::int64_t wanted) {
    int &sum = sumOf(player, money);
    // What counts is the change that is left after clamping: with 100 gold, a wanted sum of -50
    // spends 100, not 150.
    const int change = int(std::clamp<std::int64_t>(wanted, 0, currency(money).most)) - sum;
    sum += change;
    if (money == Kind::Gold) {
        player.part<Purse>().goldEverGained += std::max(change, 0);
        count(player, change < 0 ? Deed::GoldSpent : Deed::GoldGained, std::abs(change));
    } else if (money == Kind::Diamonds && change < 0) {
        count(player, Deed::DiamondsSpent, -change);
    }
}

static void change(Player &player, Kind money, std::int64_t by) {
    // Added in 64 bits, so a gain close to the upper end is clamped by setMoney and can't
    // overflow.
    setMoney(player, money, sumOf(player, money) + by);
    if (money == Kind::Gold || money == Kind::Diamonds)
        player.send(kMoneyChanged, Payload().u8(money == Kind::Diamonds).i32(sumOf(player, money)));
}

void pay(Player &player, Kind money, std::int64_t price) {
    // A negative price is refused too, or paying it would add money.
    require(price >= 0 && price <= sumOf(player, money), currency(money).tooLittle);
    change(player, money, -price);
}

void gain(Player &player, Kind money, std::int64_t amount) {
    // A negative amount changes nothing, though the sum of gold or diamonds is still sent.
    change(player, money, std::max<std::int64_t>(amount, 0));
}

int roomFor(Player &player, Kind money) {
    return currency(money).most - sumOf(player, money);
}

static void writePurse(Player &player, Payload &record) {
    const Purse &purse = player.part<Purse>();
    // Values follow each other from the place named: gold at 47, all gold ever gained at 51,
    // diamonds at 59.
    record.at(47).i32(purse.gold).u64(purse.goldEverGained).i32(purse.diamonds);
    record.at(88).u16(purse.quizScore);
    record.at(96).i32(purse.honour);
    record.at(136).i32(purse.reputation).i32(purse.merit);
    record.at(236).i32(purse.donationPoints);
}

static const RecordFields s_recordFields(writePurse);

} // namespace standin
