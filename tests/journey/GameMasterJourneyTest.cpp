// Each journey ends by signing in anew, so both sides must have drawn the same from every command.

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "tests/journey/kit/Traveller.h"

using Dunmarrow::Data::CPlayer;

namespace {

// Each row is read back right after its own order, so the order of the rows matters: gold goes up
// from 5 to 9'000'000 and level goes down from 55 to 12. The readers are functions and not stored
// numbers, because the value has to be fetched after the order has taken effect.
Script setsCounters(Traveller &traveller) {
    const CPlayer &player = CPlayer::getInstance();
    co_await traveller.shows("veteran", "topinfolayer");
    const struct {
        const char *name;
        int value;
        std::function<int()> read;
    } counters[] = {
        {"stamina", 77, [&] { return player.GetCurTili(); }},
        {"quiz", 12, [&] { return player.getPkScroce(); }},
        {"gold", 5, [&] { return player.GetCurGold(); }},
        {"gold", 9'000'000, [&] { return player.GetCurGold(); }},
        {"diamonds", 6, [&] { return player.GetCurDiamond(); }},
        {"level", 55, [&] { return player.GetLevel(); }},
        {"level", 12, [&] { return player.GetLevel(); }},
        {"points", 3, [&] { return player.GetCurSkillTips(); }},
        {"exp", 41, [&] { return player.GetExp(); }},
        {"honour", 13, [&] { return player.getHonor(); }},
        {"reputation", 14, [&] { return player.getReputation(); }},
        {"merit", 15, [&] { return player.getBattleValue(); }},
        {"vip", 7, [&] { return player.GetVipLvl(); }},
        {"mission", 10103, [] { return g_MissionProgress.missionId; }},
        {"mission", 60201, [] { return g_MissionProgress.eliteMissionId; }},
        {"mission", 20102, [] { return g_MissionProgress.missionId; }},
    };
    for (const auto &counter : counters) {
        co_await traveller.orders(counter.name + (" " + std::to_string(counter.value)));
        EXPECT_EQ(counter.read(), counter.value) << counter.name;
    }
    // The elite mission was set to 60201 one row before the last; the last row, 20102, has moved
    // it back to 60101 along with the plain mission.
    EXPECT_EQ(g_MissionProgress.eliteMissionId, 60101); // the first page of the map was left
    co_await traveller.orders("unpay");
    // The loop left gold at 9'000'000. It is set to 5 once more so that the top bar itself can be
    // looked at, not just the player's data.
    co_await traveller.orders("gold 5");
    co_await traveller.sees("topinfolayer/'5'");
}

// All orders are given first and their results read together afterwards. A hero order carries id,
// level and evolution, so "11002 31 4" gives level 31 and evolution 4, while level 0 leaves no
// such hero. An amount of 0 likewise leaves no pile, and the getters then return null.
Script setsBelongings(Traveller &traveller) {
    constexpr int kSouls = 7, kFragments = 8;
    const CPlayer &player = CPlayer::getInstance();
    for (const char *command : {"hero 11002 31 4", "hero 10601 0 0", "hero 10301 1 0", "souls 7 10503 9",
                                "souls 8 1032 0", "equip 1081", "item 301 7", "item 303 2", "item 101 0", "item 432 0"})
        co_await traveller.orders(command);
    EXPECT_EQ(player.GetHeroById(11002)->GetLevel(), 31);
    EXPECT_EQ(player.GetHeroById(11002)->GetEvoLvl(), 4);
    EXPECT_FALSE(player.GetHeroById(10601));
    EXPECT_TRUE(player.GetDebrisById(kSouls, 10301)); // he had that hero
    // The order named 10503, but the pile of 9 is looked up under 10501.
    EXPECT_EQ(player.GetDebrisById(kSouls, 10501)->GetDebrisPileNum(), 9);
    EXPECT_FALSE(player.GetDebrisById(kFragments, 1032));
    EXPECT_EQ(player.GetItemInBagById(301)->GetPileNum(), 7);
    EXPECT_EQ(player.GetItemInBagById(303)->GetPileNum(), 2);
    EXPECT_FALSE(player.GetItemInBagById(101) || player.GetItemInBagById(432));
}

// Both counters are ordered to known values before the clock moves, so the sums are fixed: 10
// stamina and 12 for the hour make 22, and 0 points become 20.
Script waitsForPoints(Traveller &traveller) {
    const CPlayer &player = CPlayer::getInstance();
    co_await traveller.orders("stamina 10");
    co_await traveller.orders("points 0");
    co_await traveller.orders("hours 1");
    EXPECT_EQ(player.GetCurTili(), 22);
    EXPECT_EQ(player.GetCurSkillTips(), 20);
    co_await traveller.returns(); // as he is told: his own clock hasn't moved
}

} // namespace

TEST(GameMasterJourney, setsTheVeteransCounters) {
    play({"gm-counters"}, setsCounters);
}

TEST(GameMasterJourney, givesAndTakes) {
    play({"gm-belongings", Start::levelNine}, setsBelongings);
}

TEST(GameMasterJourney, letsAnHourPass) {
    play({"gm-hours", Start::newPlayer}, waitsForPoints);
}
