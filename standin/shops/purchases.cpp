// What is bought for diamonds.

#include "standin/Replies.h"
#include "standin/shared/Awards.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"
#include "standin/shops/Shops.h"

namespace standin {

// Handles three requests that spend diamonds: stamina or skill points bought again, gold, and the
// gift of a VIP level. The handlers check the request, take the price through pay() and send a
// reply. Counters in Purchases decide what the next purchase costs, and a bit set in Payments
// remembers the gifts taken.
static constexpr int kStamina = 1, kSkillPoints = 7; // kinds of ReSetBuyTimes

static void buyStamina(Player &player) {
    constexpr int kBought = 100;
    require(player.part<Points>().stamina < Points::kMostStamina, Refusal::NoRoomForMore);
    pay(player, Kind::Diamonds, priceOfBuyingAgain(player, kStamina, player.part<Purchases>().stamina++));
    addStamina(player, kBought);
    count(player, Deed::StaminaBought);
}

static void buySkillPoints(Player &player) {
    Points &points = player.part<Points>();
    // The points are set to the maximum below, not added to, so any still left would be lost.
    require(points.skillPoints == 0, Refusal::SomeAreLeft);
    pay(player, Kind::Diamonds, priceOfBuyingAgain(player, kSkillPoints, player.part<Purchases>().skillPoints++));
    points.skillPoints = Points::kMostSkillPoints;
}

static void buyAgain(Player &player, Fields request) {
    const int kind = request.u8();
    // The choice below takes whatever is not stamina for skill points, so other kinds must stop
    // here.
    require(kind == kStamina || kind == kSkillPoints, Refusal::CannotBeReset);
    (kind == kStamina ? buyStamina : buySkillPoints)(player);
    player.send(kBuyAgain, Payload().u8(kind));
}

static void buyGold(Player &player, Fields request) {
    constexpr int kBase = 30'000, kForEachLevel = 500, kOneLuckyIn = 10, kLuckyMultiple = 2;
    const Role &role = player.part<Role>();
    const int times = request.u8() ? 10 : 1;
    int &today = player.part<Purchases>().gold;
    int price = 0;
    for (int i = 0; i < times; ++i) {
        // Each purchase has its own row: with 3 bought today, ten more read rows 4 to 13 and their
        // prices add up.
        const TableRow &purchase = table("money_product").at(++today, Refusal::GoldBoughtOften);
        require(purchase["vipLevel"] <= role.vipLevel, Refusal::GoldBoughtOften);
        price += purchase["diamonds"];
    }
    pay(player, Kind::Diamonds, price);
    // One roll serves the whole batch. At level 10 one purchase gives 30,000 + 10 * 500 = 35,000,
    // ten give 350,000, and luck makes that 700,000.
    const bool isLucky = player.roll(kOneLuckyIn) == 0;
    const int gold = times * (kBase + kForEachLevel * role.level) * (isLucky ? kLuckyMultiple : 1);
    require(gold <= roomFor(player, Kind::Gold), Refusal::NoRoomForMore);
    gain(player, Kind::Gold, gold);
    count(player, Deed::GoldBought, times);
    player.send(kBuyGold, Payload().i32(gold).u8(isLucky ? kLuckyMultiple : 0).u16(today));
}

static void buyVipGift(Player &player, Fields request) {
    const TableRow &level = table("VIP").at(request.u16(), Refusal::VipLevelTooLow);
    require(level.id() <= player.part<Role>().vipLevel, Refusal::VipLevelTooLow);
    std::uint32_t &taken = player.part<Payments>().vipGifts;
    // One bit for each level: the gift of level 3 is bit 3, which adds 8. Ids must stay below 32.
    require(!(taken >> level.id() & 1), Refusal::RewardTaken);
    taken |= 1u << level.id();
    pay(player, Kind::Diamonds, level["giftPrice"]);
    player.send(kBuyVipGift, awardList(grantBought(player, rewardsOf(level, "gifts"))));
}

static const Replies s_replies{{kBuyAgain, buyAgain}, {kBuyGold, buyGold}, {kBuyVipGift, buyVipGift}};

} // namespace standin
