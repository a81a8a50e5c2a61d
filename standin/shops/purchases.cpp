// What is bought for diamonds.

#include "standin/Replies.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Purse.h"
#include "standin/shops/Shops.h"

namespace standin {

static constexpr int kStamina = 1, kSkillPoints = 7; // kinds of ReSetBuyTimes

static void buyStamina(Player &player) {
    constexpr int kBought = 100;
    pay(player, Kind::Diamonds, priceOfBuyingAgain(player, kStamina, player.part<Purchases>().stamina++));
    addStamina(player, kBought);
    count(player, Deed::StaminaBought);
}

static void buySkillPoints(Player &player) {
    Points &points = player.part<Points>();
    require(points.skillPoints == 0, Refusal::SomeAreLeft);
    pay(player, Kind::Diamonds, priceOfBuyingAgain(player, kSkillPoints, player.part<Purchases>().skillPoints++));
    points.skillPoints = Points::kMostSkillPoints;
}

static void buyAgain(Player &player, Fields request) {
    const int kind = request.u8();
    require(kind == kStamina || kind == kSkillPoints, Refusal::CannotBeReset);
    (kind == kStamina ? buyStamina : buySkillPoints)(player);
    player.send(kBuyAgain, Payload().u8(kind));
}

static const Replies s_replies{{kBuyAgain, buyAgain}};

} // namespace standin
