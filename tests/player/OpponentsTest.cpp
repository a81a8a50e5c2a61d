/*
 * Checks how an arena entry becomes heroes with battle values, and when a win over it improves the
 * player's rank. The tests add entries to the shared list and then address them by index, in the
 * order of adding.
 */
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "tests/player/World.h"

using namespace Dunmarrow;

class Opponents : public SignedIn {
protected:
    CCompetitionRankData &arena = CCompetitionRankData::getInstance();
};

// Wren has two pieces of a set and her bonus with the first; Moth's talent gives all of them 15 + 2 x 5 attack.
TEST_F(Opponents, fightWithTheirPiecesBonusesAndTalents) {
    GameNet::SRankBaseInfo other{.roleId = 1};
    other.heroes[0] = {
        .id = 10101, .level = 11, .equips = {{301, 10, 2}, {302, 0, 0}, {999, 0, 0}}, .combinations = {12}};
    // An unknown hero is left out and the others close up, so the hero of place 5 is heroes[1]
    // below.
    other.heroes[2] = {.id = 999, .level = 1};
    other.heroes[5] = {.id = 10201, .level = 1, .skills = {{0, 3}}};
    arena.addCompetitionRankInfo(other);
    arena.buildChallengeHeroes(0);

    const auto heroes = arena.getChallengeHeroes();
    ASSERT_EQ(heroes.size(), 2u);
    // 240 + 106 + 25 = 371. The bonus of 20 % raises the hero's own 200 but not the piece's 106.
    EXPECT_FLOAT_EQ(heroes[0]->GetBattlePropValue(Attack), 200 * 1.2f + (100 + 2 * 3) + 25);
    EXPECT_FLOAT_EQ(heroes[0]->GetBattlePropValue(MaxHp), 2000 + 100);
    EXPECT_FLOAT_EQ(heroes[0]->GetBattlePropValue(CriticalRate), 0.05f + 2 * 0.01f);
    EXPECT_FLOAT_EQ(heroes[1]->GetBattlePropValue(Attack), 200 + 25);
    EXPECT_THAT(arena.getChallengeBenchHeroes(), testing::IsEmpty());

    // There is no entry 1, and the heroes built before must not remain.
    arena.buildChallengeHeroes(1);
    EXPECT_THAT(arena.getChallengeHeroes(), testing::IsEmpty());
}

TEST_F(Opponents, aWinImprovesTheRankOnlyOverABetterOne) {
    arena.addCompetitionRankInfo({.roleId = 1, .arenaRank = 4});
    arena.setComIndex(0);
    EXPECT_FALSE(arena.isRankImproved()) << "the player isn't in the list";
    arena.addCompetitionRankInfo({.roleId = record.roleId, .arenaRank = 5});
    arena.addCompetitionRankInfo({.roleId = 2, .arenaRank = 6});
    // A smaller rank is better: 4 lies ahead of the player's 5 and 6 behind. The player's own
    // entry and indexes outside the list give false.
    for (const int slot : {-1, 0, 1, 2, 3}) {
        arena.setComIndex(slot);
        EXPECT_EQ(arena.isRankImproved(), slot == 0) << slot;
    }
}
