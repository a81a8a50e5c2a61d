// Every kind of buff, and the passive skills.

#include "tests/war/Field.h"

namespace Dunmarrow::Battle {

using Buffs = Field;

// Without a buff the hit does (100 - 50) x 1.2 = 60, and so it does again when the buff is over.
TEST_F(Buffs, ThoseThatChangeAHit) {
    constexpr int kAttacker = 1, kTarget = -1;
    // Each damage follows from the 60 above. Examples: 25 more defence gives (100 - 75) x 1.2 =
    // 30; a shield of 45 leaves 15, and one of 500 still lets 1 through; the attacker's Violent
    // adds half of his 40, so (120 - 50) x 1.2 = 84; on the target it takes away the whole
    // defence, so 100 x 1.2 = 120; a sure block keeps off a quarter, 60 x 0.75 = 45. BuffKindCount
    // is no real kind and changes nothing.
    const struct {
        int holder;
        BuffKind kind;
        float value;
        int damage;
    } cases[] = {
        {kAttacker, Buff_None, 50, 60},
        {kAttacker, Buff_AttackPowerVary, 50, 120},
        {kAttacker, Buff_AttackPowerVary, -25, 30},
        {kTarget, Buff_DefencePowerVary, 25, 30},
        {kTarget, Buff_DefencePowerVary, -80, 120}, // no less than none
        {kTarget, Buff_ShieldHP_Inc, 45, 15},
        {kTarget, Buff_ShieldHP_Inc, 500, 1},
        {kAttacker, Buff_CriticalPowerVary, 1, 120},
        {kTarget, Buff_Expose_Inc, 0.25f, 75},
        {kAttacker, Buff_Violent_Inc, 0.5f, 84}, // half of its defence of 40
        {kTarget, Buff_Violent_Inc, 0.5f, 120},
        {kTarget, Buff_BlockRating_Change, 1, 45},
        {kAttacker, BuffKindCount, 1, 60},
    };
    for (const auto &[holder, kind, value, damage] : cases) {
        signIn();
        start({{.defence = 40}}, {{.defence = 50, .race = 2, .blockShare = 0.25f}});
        give(holder, kind, value, 1);
        EXPECT_EQ(damageOf(kAttacker, kTarget), damage) << "kind " << kind;
        // A quarter of a second longer than the buff lasts, so that its end has surely been
        // handled.
        seconds(1.25f);
        EXPECT_EQ(damageOf(kAttacker, kTarget), 60) << "after kind " << kind;
    }
}

TEST_F(Buffs, OnlyTheUpperHandGainsByAnExposedTarget) {
    start(Fighters(1), {{.race = 1}, {.race = 3}});
    give(-1, Buff_Expose_Inc, 0.5f);
    give(-2, Buff_Expose_Inc, 0.5f);
    // Without the buffs these would be 100 and 80 as well: between equals and for the weaker race
    // the 0.5 has no effect.
    EXPECT_EQ(damageOf(1, -1), 100);
    EXPECT_EQ(damageOf(1, -2), 80);
}

TEST_F(Buffs, BlocksGetStrongerAndAreBroken) {
    start(Fighters(1), {{.block = 1, .blockShare = 0.25f}});
    give(-1, Buff_BlockValue_Change, 0.5f);
    // The block is certain, and its share grows to 0.25 + 0.5 = 0.75, which leaves 25. The
    // attacker's rate of 1 then cancels the block altogether.
    EXPECT_EQ(damageOf(1, -1), 25);
    give(1, Buff_DamageRate_Change, 1);
    EXPECT_EQ(damageOf(1, -1), 100);
}

TEST_F(Buffs, AReboundGivesBackAShareOfAllButADeadlyHit) {
    start(Fighters(1), {{.life = 300}, {}});
    // A share of 0.001 of 100 would be 0.1, but at least 1 is given back. The second buff adds up
    // with it: 0.251 x 100 gives 25. The third hit takes the last 100 of 300 life, and nothing
    // comes back.
    give(-1, Buff_Rebound_Inc, 0.001f);
    damageOf(1, -1);
    give(-1, Buff_Rebound_Inc, 0.25f);
    damageOf(1, -1);
    damageOf(1, -1);
    EXPECT_THAT(chronicle.take({"damage -1"}), ElementsAre("damage -1 1 1", "damage -1 1 25"));
}

TEST_F(Buffs, BloodFuryGrowsWithTheLifeThatWasLackingAndEndsWithTheBuff) {
    start(Fighters(1), {{.blow = {Skill::Hits}}});
    give(-1, Buff_BloodFury_Inc, 0.125f, 1);
    wound(-1, 400);
    EXPECT_EQ(damageOf(-1, 1), 100) << "the life before the wound counts";
    // Now 400 of 1000 were lacking before the wound, which gives 4 x 0.125 = 0.5 and so 150
    // damage. Healing and one more wound at full life do not lower what has been gained; only the
    // end of the buff does.
    wound(-1, 1);
    at(-1).Heal(1000);
    wound(-1, 1);
    EXPECT_EQ(damageOf(-1, 1), 150);
    seconds(1);
    give(-1, Buff_BloodFury_Inc, 0.125f);
    EXPECT_EQ(damageOf(-1, 1), 100);
}

TEST_F(Buffs, SomeWorkAgainAndAgain) {
    const struct {
        BuffKind kind;
        int life;
    } cases[] = {
        {Buff_RestoreHP_Inc, 500 + 3 * 10}, {Buff_HurtHP_Inc, 500 - 3 * 10}, {Buff_CallGhost_Inc, 500 - 17 * 10}};
    for (const auto &[kind, life] : cases) {
        signIn();
        start(Fighters(1), Fighters(1));
        wound(-1, 500);
        give(-1, kind, 10.9f, 3.5f);
        seconds(10);
        EXPECT_EQ(at(-1).GetHp(), life) << "kind " << kind;
    }
}

TEST_F(Buffs, ASecondStackJoinsTheBeatOfTheFirstAndASeriousInjuryLessensIt) {
    start(Fighters(1), Fighters(1));
    wound(-1, 500);
    give(-1, Buff_RestoreHP_Inc, 10);
    seconds(0.75f);
    give(-1, Buff_RestoreHP_Inc, 30);
    give(-1, Buff_SeriousInjury_Inc, 0.75f);
    seconds(0.5f);
    // At the one-second beat of the first stack both heal together, 10 + 30 = 40. The number shows
    // the full 40, but the injury lets only a quarter through, so life rises by 10.
    EXPECT_THAT(chronicle.take({"number"}), ElementsAre("number 0 -1 40 4 0"));
    EXPECT_EQ(at(-1).GetHp(), 510);
    // The two injuries add up to 1.5, more than the whole healing, and the result stops at zero.
    give(-1, Buff_SeriousInjury_Inc, 0.75f);
    seconds(1);
    EXPECT_EQ(at(-1).GetHp(), 510) << "healing never hurts";
}

TEST_F(Buffs, SpeedChangesTheInterval) {
    start(Fighters(1), {{.interval = 2}});
    // A gain divides the interval, 2 / (1 + 1) = 1, while a loss stretches it, 2 x (1 + 0.5) = 3.
    // For 5000 percent the result would be about 0.04 and is held at 0.1. A duration of 0 still
    // counts until the next frames take the buff away.
    for (const auto &[percent, interval] : {std::pair(100.0f, 1.0f), {-50, 3}, {5000, 0.1f}}) {
        give(-1, Buff_AttackSpeedVary, percent, 0);
        EXPECT_EQ(at(-1).GetAttackInterval(), interval);
        frames(2);
        EXPECT_EQ(at(-1).GetAttackInterval(), 2);
    }
}

TEST_F(Buffs, RageArmsAndDisarmsTheUltimateAtOnce) {
    stage.pressesUltimates = false;
    start(Fighters(1), Fighters(1));
    give(1, Buff_RageVary, 1300);
    frames(1);
    give(1, Buff_RageVary, 100);
    // Energy stops at 1000, so neither the surplus of 1300 nor the 100 is saved up: 1000 - 300 =
    // 700. Rage is spent at once and never stays as a buff.
    give(1, Buff_RageVary, -300);
    frames(1);
    EXPECT_EQ(at(1).GetEnergy(), 700);
    EXPECT_FALSE(at(1).HasBuff(Buff_RageVary));
    EXPECT_THAT(chronicle.take({"sign", "icon"}),
                ElementsAre("sign 1 6 + once", "icon 1 on", "sign 1 6 + once", "sign 1 6 - once", "icon 1 off"));
}

TEST_F(Buffs, TheDizzyDoNothingAndTheSilentOnlyAttack) {
    const Fighter monster{.interval = 1,
                          .startEnergy = 1000,
                          .blow = {Skill::Hits},
                          .small = {.kind = Skill::Hits, .coolDown = 1},
                          .ultimate = {Skill::Hits}};
    start(Fighters(1), {monster, monster});
    give(-1, Buff_DizzyPower_Inc, 1, 1);
    // The longer of the two stuns decides, so -1 does nothing for the whole two seconds. Both have
    // full energy from the start and cast their ultimates as soon as they are free.
    give(-1, Buff_DizzyPower_Inc, 1, 2);
    give(-2, Buff_SilentPower_Inc, 1, 2);
    seconds(2);
    EXPECT_THAT(chronicle.take({"launch"}), ElementsAre("launch -2 attack [1][]"));
    seconds(0.25f);
    EXPECT_THAT(chronicle.take({"launch"}), ElementsAre("launch -1 ultimate [1][]", "launch -2 ultimate [1][]"));
}

TEST_F(Buffs, StacksAddUpAndEachSignGoesWithItsLast) {
    start(Fighters(1), Fighters(1));
    give(1, Buff_AttackPowerVary, 100, 1);
    give(1, Buff_AttackPowerVary, 5, 2);
    give(1, Buff_AttackPowerVary, -30, 3);
    give(1, Buff_AttackPowerVary, 0, 3);
    give(1, Buff_ShieldHP_Inc, 5, 3);
    // With a show status of 0 the sign is reported as "once", and no "off" follows when the buff
    // ends.
    BuffShowStatus[Buff_DefencePowerVary] = 0;
    give(1, Buff_DefencePowerVary, 5, 1);
    // 100 + 5 - 30 + 0 = 75; the stack of zero raises no sign of its own.
    EXPECT_EQ(at(1).getBuffValuePercent(Buff_AttackPowerVary), 75);
    seconds(1.5f);
    EXPECT_THAT(chronicle.take({"sign"}),
                ElementsAre("sign 1 1 + on", "sign 1 1 + on", "sign 1 1 - on", "sign 1 5 + on", "sign 1 2 + once"));
    // Ten seconds of pause use up none of the buffs' time. By the next look 1.5 + 1 = 2.5 seconds
    // have run, which ends the stack of two seconds but not those of three.
    war.setWarPause();
    seconds(10);
    war.setWarStart();
    seconds(1);
    EXPECT_THAT(chronicle.take({"sign"}), ElementsAre("sign 1 1 + off"));
    seconds(1);
    EXPECT_THAT(chronicle.take({"sign"}), ElementsAre("sign 1 1 + off", "sign 1 1 - off", "sign 1 5 + off"));
}

TEST_F(Buffs, APassiveSkillAgainstTheEnemyReachesEveryWave) {
    const auto talent = [](int prop, float value) {
        return Fighter{.attack = 0,
                       .talent = {.kind = Skill::Talent, .target = TargetAllEnemies, .value = value, .prop = prop},
                       .skillLevel = 11};
    };
    // At level 11 each value counts double: life 1000 - 200 = 800, defence 50 - 20 = 30, interval
    // 2 x 1.5 = 3. Property 99 does not exist and must do no harm.
    lineUp({Fighter{}, talent(MaxHp, -100), talent(Defence, -10), talent(AttackInterval, -25), talent(99, 1)});
    const Fighter monster{.defence = 50, .interval = 2};
    waves({{monster}, {monster}});
    start();
    for (int wave = 0; wave < 2; ++wave) {
        EXPECT_EQ(at(-1).GetHp(), 800);
        EXPECT_EQ(at(-1).GetAttackInterval(), 3);
        EXPECT_EQ(damageOf(1, -1), 70);
        // Takes back the life talent of hero 2: 800 - 70 from the hit + 200 = 930. The next wave
        // must begin at 800 again, so the removal holds only for the monsters now standing.
        PushPassiveSkillEvent(2, 2, true);
        frames(1);
        EXPECT_EQ(at(-1).GetHp(), 930);
        kill(-1);
        frames(3);
    }
}

} // namespace Dunmarrow::Battle
