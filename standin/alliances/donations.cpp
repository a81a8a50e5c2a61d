// What a member gives to his alliance, and what he gets for it: its boxes and the goods of its shop.

#include "standin/Replies.h"
#include "standin/alliances/Alliances.h"
#include "standin/shared/Awards.h"
#include "standin/shared/Purse.h"

#include <algorithm>

namespace standin {

// Turns gold or diamonds into experience and points for the alliance and donation points for the
// giver, and lets him spend what comes of it. The alliance's points of the day open boxes, while
// his own donation points buy goods; experience raises the alliance's level, which in turn decides
// the size of the gifts' figures, the boxes and the goods. At the start of a day renewPoints sets
// the alliance points afresh.
static void gainExperience(Alliance &alliance, int amount) {
    alliance.experience += amount;
    // One gift can bring several levels, so the row is read anew in each turn. With 220
    // experience, where this level needs 100 and the next 150, one level is gained and 120 stay.
    // At the highest level in the table experience just piles up.
    while (table("AllianceLVL").has(alliance.level + 1) && alliance.experience >= alliance.row()["exp"]) {
        alliance.experience -= alliance.row()["exp"];
        ++alliance.level;
    }
}

static void donate(Player &player, Fields request) {
    enum Column { kPrice, kExperience, kPoints, kOwnPoints, kColumns };
    constexpr int kKinds = 3, kInGold = 0;
    const int kind = request.u8();
    Alliance &alliance = ownAlliance(player);
    // Taken before the gift counts, so all figures come from the old level's row even if
    // gainExperience raises the level halfway.
    const TableRow &level = alliance.row();
    require(kind < kKinds, Refusal::NotForSale);
    require(++player.part<AllianceDay>().donations <= level["donationsPerDay"], Refusal::DonatedOften);

    // The column is one flat list with four figures for each kind: the experience for kind 1 is in
    // cell 1 * 4 + 1 = 5.
    const auto figure = [&](Column column) { return level.at("donations", kind * kColumns + column); };
    pay(player, kind == kInGold ? Kind::Gold : Kind::Diamonds, figure(kPrice));
    gain(player, Kind::DonationPoints, figure(kOwnPoints));
    gainExperience(alliance, figure(kExperience));
    alliance.points += figure(kPoints);
    // The same figure went into the purse, where buyGoods spends it; this sum is the member's
    // record and isn't reduced by buying.
    const int donated = ownMember(player).donated += figure(kOwnPoints);

    Payload answer;
    answer.u8(alliance.level).i32(alliance.experience).i32(alliance.points).i32(donated);
    player.send(kDonateToAlliance, answer.i32(player.part<Purse>().donationPoints));
}

static void claimBox(Player &player, Fields request) {
    constexpr int kPointsForABox = 100;
    const int points = request.i32();
    const Alliance &alliance = ownAlliance(player);
    const TableRow *box = nullptr;
    // The box is named by its points. Of several rows with the same points that the alliance's
    // level allows, the last one counts.
    for (const TableRow &row : table("AllianceJiFen").rows())
        if (row["points"] == points && row["level"] <= alliance.level)
            box = &row;
    require(box, Refusal::NoSuchReward);
    require(alliance.points >= points, Refusal::TooFewAlliancePoints);

    int &opened = player.part<AllianceDay>().boxesOpened;
    // Each hundred points has its bit: 100 gives 1, 200 gives 2, 300 gives 4.
    const int bit = 1 << (points / kPointsForABox - 1);
    require((opened & bit) == 0, Refusal::RewardTaken);
    opened |= bit;
    player.send(kClaimAllianceBox, awardList(grant(player, rewardsOf(*box))));
}

static void buyGoods(Player &player, Fields request) {
    const TableRow &goods = table("AllianceShop").at(request.u8(), Refusal::NotForSale);
    // Level and membership are tested before the price is paid, so a refusal here costs nothing.
    require(ownAlliance(player).level >= goods["level"], Refusal::AllianceLevelTooLow);
    pay(player, Kind::DonationPoints, goods["price"]);
    player.send(kBuyAllianceGoods, awardList(grantBought(player, rewardsOf(goods, "goods"))));
}

// The others donate before the player is up.
static void renewPoints(Player &player) {
    const auto isOther = [self = roleIdOf(player)](const Member &member) { return member.id != self; };
    // Set, not added, so yesterday's points are gone. The player brings nothing by himself: with
    // him and three others the day begins at 180.
    for (Alliance &alliance : player.part<Alliances>().all)
        alliance.points = Alliance::kPointsOfAMember * int(std::ranges::count_if(alliance.members, isOther));
}

static const DayBegins s_dayBegins(renewPoints);
static const Replies s_replies{
    {kDonateToAlliance, donate}, {kClaimAllianceBox, claimBox}, {kBuyAllianceGoods, buyGoods}};

} // namespace standin
