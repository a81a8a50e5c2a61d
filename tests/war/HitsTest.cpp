// What one hit does, against sums worked out by hand.

#include "Classes/Battle/Rules/formulas.h"
#include "Classes/Data/Tables/CrazyAdventure.h"
#include "tests/war/Field.h"

namespace Dunmarrow::Battle {

using Hits = Field;

// Each case is fought twice: a hero against a monster, and a monster against a hero.
TEST_F(Hits, DamageFollowsAttackDefenceCriticalHitsAndBlocks) {
    // Unless stated, attack is 100 and a critical hit adds half. 100 * 1.5 - 30 = 120, where
    // taking the defence off first would give 105; (100 - 50) * 1.2 = 60 likewise differs from 70.
    // A block comes last, and fractions are cut: 90 * 0.75 = 67.5 gives 67. All at once make (150
    // - 25) * 1.2 * 0.5 = 75.
    const struct {
        const char *name;
        Fighter attacker, target;
        int damage;
    } cases[] = {
        {"attack less defence", {}, {.defence = 30.9f}, 70},
        {"at least 1", {}, {.defence = 500}, 1},
        {"a critical hit counts before the defence", {.critical = 1}, {.defence = 30}, 120},
        {"resistance", {.critical = 1}, {.resistance = 1}, 100},
        {"restraint counts after the defence", {.race = 3}, {.defence = 50, .race = 1}, 60},
        {"the lower hand", {.race = 1}, {.defence = 50, .race = 3}, 40},
        {"a block", {}, {.defence = 10, .block = 1, .blockShare = 0.25f}, 67},
        {"a broken block", {.blockBreak = 1}, {.block = 1, .blockShare = 0.25f}, 100},
        {"a block doesn't heal", {}, {.block = 1, .blockShare = 1.5f}, 0},
        {"all at once", {.critical = 1}, {.defence = 25, .race = 2, .block = 1, .blockShare = 0.5f}, 75},
    };
    for (auto [name, attacker, target, damage] : cases) {
        signIn();
        // The blow is for the turn as a monster, and its value of 0 adds nothing to the attack.
        // The binding is a copy, so it can be written to.
        attacker.blow = {Skill::Hits};
        start({attacker}, {target});
        EXPECT_EQ(damageOf(1, -1), damage) << name;
        signIn();
        start({target}, {attacker});
        EXPECT_EQ(damageOf(-1, 1), damage) << name;
    }
}

TEST_F(Hits, EachRaceHasTheUpperHandOverTheNext) {
    const float factors[3][3] = {{1, 1.2f, 0.8f}, {0.8f, 1, 1.2f}, {1.2f, 0.8f, 1}};
    for (int attacker = 0; attacker <= 4; ++attacker)
        for (int target = 0; target <= 4; ++target) {
            // 0 and 4 lie outside the three races and count as neutral; they must not index the
            // factors.
            const bool areRaces = attacker % 4 != 0 && target % 4 != 0;
            EXPECT_EQ(GetRestraintFactor(attacker, target), areRaces ? factors[attacker - 1][target - 1] : 1);
        }
}

TEST_F(Hits, BlocksComeAsOftenAsTheirChanceSays) {
    start({{.attack = 1, .blockBreak = 0.125f}}, {{.life = 1e6f, .block = 0.375f}});
    for (int i = 0; i < 2000; ++i)
        damageOf(1, -1);
    // Breaking takes 0.125 off the chance of 0.375, which leaves a quarter of 2000 blows. The
    // margin is about four standard deviations.
    EXPECT_NEAR(chronicle.take({"block -1"}).size(), 500, 80);
}

TEST_F(Hits, AWellTimedUltimateHitsAndHealsMore) {
    // Level 6 raises the 150 by five tenths to 225; with 100 attack and 20 defence that is 305. A
    // great grade multiplies by 1.1 and a perfect one by 1.3, with fractions cut: 305 * 1.3 =
    // 396.5 gives 396.
    const struct {
        Grade grade;
        int damage, healing;
    } cases[] = {{NoGrade, 305, 105}, {GoodGrade, 305, 105}, {GreatGrade, 335, 115}, {PerfectGrade, 396, 136}};
    for (const auto &[grade, damage, healing] : cases) {
        signIn();
        start({{.ultimate = {Skill::Hits, TargetAllEnemies, 150}, .skillLevel = 6},
               {.attack = 0, .ultimate = {Skill::Heals, TargetOwnCaptain, 105}}},
              {{.defence = 20}});
        // The shield takes 100 of the 600, so the captain stands at 500 and has room for the
        // healing.
        wound(1, 600);
        stage.grade = grade;
        at(1).AddEnergy(1000);
        at(2).AddEnergy(1000);
        seconds(1.5f);
        EXPECT_THAT(chronicle.take({"damage 1"}), ElementsAre("damage 1 -1 " + std::to_string(damage)));
        EXPECT_EQ(at(1).GetHp(), 500 + healing);
    }
}

TEST_F(Hits, HealingStopsAtFullLifeAndLeavesTheDeadAlone) {
    start({{.small = {Skill::Heals, TargetAllAllies, 300}}, {}, {}}, Fighters(1));
    wound(2, 100);
    kill(3);
    EXPECT_EQ(damageOf(1, 2, SmallSkill), -100);
    EXPECT_EQ(damageOf(1, 3, SmallSkill), 0);
    // The number shows the full 300 though only 100 were missing, and the dead hero gets none.
    EXPECT_THAT(chronicle.take({"number 1"}), ElementsAre("number 1 2 300 4 0"));
}

TEST_F(Hits, SeveralBlowsShareTheDamageOverTheTimeOfTheEffect) {
    // A third of 10 is 3, and a third of 10 - 8 is lifted from 0 to the least damage of 1. The
    // blows come 0.75 / 3 s apart, which is 16 frames.
    start({{.attack = 10, .small = {.kind = Skill::Hits, .hits = 3}}}, {{}, {.defence = 8}, {}});
    for (const int target : {-1, -2, -3})
        at(1).HurtTarget(SmallSkill, 0, at(target));
    seconds(kHitEffectTime / 3);
    EXPECT_THAT(chronicle.take({"damage"}), IsEmpty());
    frames(1);
    EXPECT_THAT(chronicle.take({"damage"}), ElementsAre("damage 1 -1 3", "damage 1 -2 1", "damage 1 -3 3"));
    kill(-3);
    seconds(kHitEffectTime / 3);
    EXPECT_THAT(chronicle.take({"damage"}), ElementsAre("damage 1 -1 3", "damage 1 -2 1"));
    // The pause throws the third blow away: it doesn't come after the war goes on either.
    war.setWarPause();
    frames(1);
    war.setWarStart();
    seconds(2);
    EXPECT_THAT(chronicle.take({"damage"}), IsEmpty());
}

TEST_F(Hits, AStrikeByHandIsMultiplied) {
    start({Fighter{}}, {{.life = 5000, .defence = 20}});
    // Of six indices four give a number: (100 - 20) * 0.5 = 40, then 7, 10 and 20 times that.
    for (const int index : {0, 1, 2, 3, 4, -1})
        PushBaseEvent(new strManualReleaseEvent{{}, 1, index});
    frames(2);
    EXPECT_THAT(chronicle.take({"number"}),
                ElementsAre("number 1 -1 40 7 0", "number 1 -1 280 3 0", "number 1 -1 400 3 0", "number 1 -1 800 3 0"));
}

TEST_F(Hits, TheCaptainsShieldTakesTheDamageFirst) {
    start(Fighters(1), Fighters(1));
    wound(1, 80);
    EXPECT_THAT(chronicle.take({"shield", "life"}), ElementsAre("shield 1 20"));
    wound(1, 70);
    EXPECT_THAT(chronicle.take({"shield", "life"}), ElementsAre("shield 1 0", "life 1 95"));
    wound(1, 50);
    EXPECT_THAT(chronicle.take({"shield", "life"}), ElementsAre("life 1 90"));
}

TEST_F(Hits, WoundsAndTimeGiveEnergy) {
    start({{.life = 4000}, {.life = 4000, .energyPerSecond = 30}}, {{.energyPerSecond = 7, .startEnergy = 100}});
    for (const int position : {1, 2, -1}) {
        wound(position, 410);
        wound(position, 1);
    }
    seconds(2);
    // 410 of 4000 are 102.5 thousandths of a life: 102 energy for a hero, a fifth of it for the
    // captain, and 1 for the smallest wound. Monsters gain nothing from wounds. The wounds took 12
    // frames more, but energy comes by whole seconds, so two have counted.
    EXPECT_EQ(at(1).GetEnergy(), 20 + 1);
    EXPECT_EQ(at(2).GetEnergy(), 102 + 1 + 2 * 30);
    EXPECT_EQ(at(-1).GetEnergy(), 100 + 2 * 7);
}

TEST_F(Hits, WhatWasBoughtInTheCrazyAdventureCounts) {
    CCrazyAdventureData &adventure = CCrazyAdventureData::getInstance();
    for (int prop = MaxHp; prop <= AttackInterval; ++prop)
        adventure.addCrazyAdventureAddBuff(prop, 100);
    g_pveBattleType = CrazyAdventureBattle;
    start({{.defence = 10, .interval = 3, .critical = 0.5f, .block = 1, .blockShare = 0.5f}},
          {{.blow = {Skill::Hits}}});
    // Cleared before the checks: the war took the additions at its start, and the singleton would
    // carry them into other tests.
    adventure.clearAddBuff();
    EXPECT_EQ(at(1).GetHp(), 2000);
    // 100 percent more doubles life, attack, defence and critical chance, halves the interval, and
    // makes a critical hit count 2 times instead of 1.5.
    EXPECT_EQ(at(1).GetAttackInterval(), 1.5f);
    EXPECT_EQ(damageOf(1, -1), 200 * 2);
    EXPECT_EQ(damageOf(-1, 1), 100 - 20) << "nobody blocks there";
}

} // namespace Dunmarrow::Battle
