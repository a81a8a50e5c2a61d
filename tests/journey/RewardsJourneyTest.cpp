/*
 * Hands made-up rewards to the two popups and follows them until the hero layer has opened and
 * closed, once for Queen Maud and once for King Orrin.
 */
#include "Classes/UI/Shared/CDropItemFlyLayer.h"
#include "Classes/UI/Shared/CRewardAnimationLayer.h"
#include "tests/journey/kit/Traveller.h"

using namespace Dunmarrow::GameNet;

namespace {

constexpr std::uint16_t kQueenMaud = 11203, kKingOrrin = 10202, kParcel = 111, kBow = 1081;
constexpr std::uint8_t kGold = 4;

// The popups only show: what is given comes from the server.
Script getsRewards(Traveller &traveller) {
    // Given by order, since the popup that shows her later adds nothing to the player's heroes.
    co_await traveller.orders("hero 11203 1 0");
    showDropItemFly({{{kGold, 0, 30000}},
                     {{AwardItem, kParcel, 2}},
                     {{AwardEquipDebris, kBow, 12}},
                     {{AwardHeroDebris, kKingOrrin, 5}},
                     {{AwardHero, kQueenMaud, 1}}});
    co_await traveller.sees("jianglitips_001/1/7");
    co_await traveller.waits(0.5);
    co_await traveller.shows("popup", "jianglitips_001/'30000'");
    // She has a page of her own: her name is awaited after the first tap, and the second one leads
    // on to callonelayer.
    co_await traveller.taps("jianglitips_001/'Splendid'");
    co_await traveller.sees("jianglitips_001/'Queen Maud'");
    co_await traveller.waits(0.5);
    co_await traveller.taps("jianglitips_001/'Splendid'");

    co_await traveller.waits(1.5);
    co_await traveller.shows("new-hero", "callonelayer/'Queen Maud'");
    co_await traveller.tapsAt({384, 640});
    co_await traveller.seesNo("callonelayer");

    showRewardItems({{{AwardHero, kKingOrrin, 1}, true}});
    co_await traveller.waits(0.7);
    // Taken in passing, as the chest goes on to callonelayer without a tap.
    traveller.photograph("chest");
    co_await traveller.sees("callonelayer");
    co_await traveller.waits(1.5);
    co_await traveller.shows("hero-again", "callonelayer/'souls'");
    co_await traveller.tapsAt({384, 640});
    co_await traveller.seesNo("callonelayer");
}

} // namespace

TEST(RewardsJourney, showsWhatTheVeteranGets) {
    play({"rewards"}, getsRewards);
}
