// The course of a war: who enters, how it goes from wave to wave, and how it ends.

#include "Classes/Battle/Rules/DelayedEvents.h"
#include "tests/war/Field.h"

namespace Dunmarrow::Battle {

using War = Field;

TEST_F(War, TwoWavesEventByEvent) {
    const Skill thunder{.kind = Skill::Hits,
                        .target = TargetAllEnemies,
                        .value = 200,
                        .buff = Buff_HurtHP_Inc,
                        .buffTarget = TargetAllEnemies,
                        .buffValue = 60,
                        .buffTime = 5};
    lineUp({{.ultimate = thunder}, {.attack = 150}});
    // Both waves are made at once, so the icons are 1 and 2 for the heroes, 3 and 4 for the
    // monsters.
    waves({{{.life = 200, .killEnergy = 1000}},
           {{.life = 350, .interval = 0.125f, .blow = {Skill::Hits, TargetEnemyCaptain, 50}}}});
    // Off, so that the icons wait until the test presses one itself.
    stage.pressesUltimates = false;

    // Not start(), which would drop the enter lines. The hit of 150 leaves 50 of 200, the 25
    // percent of the life line.
    war.InitWar();
    seconds(1);
    EXPECT_THAT(chronicle.take(), ElementsAre("enter 1 1", "enter 2 2", "enter -1 3", "wish 2 attack",
                                              "launch 2 attack [-1][]", "hit 2 attack [-1][]", "number 2 -1 150 1 0",
                                              "damage 2 -1 150", "effect 2 -1 7", "life -1 25"));

    // A tap: the captain's shot ends the wave, which arms both ultimates. The next monster strikes the captain.
    PushAutoReleaseEvent();
    seconds(0.375f);
    EXPECT_THAT(chronicle.take(),
                ElementsAre("tap", "shot 1 -1", "hit 1 shot [-1][]", "number 1 -1 50 7 0", "damage 1 -1 50",
                            "effect 1 -1 40", "life -1 0", "death -1", "energy 1 100", "icon 1 on", "energy 2 100",
                            "icon 2 on", "slain -1", "next wave", "enter -1 4", "energy 1 100", "energy 2 100"));
    EXPECT_EQ(war.getMonsterSchedule(), 1);
    EXPECT_TRUE(war.IsLastMonster());
    // 50 of the blow and 100 of attack meet a shield of 100, so 50 of the 1000 are lost. The 44
    // frames end before the next strike.
    seconds(0.6875f);
    EXPECT_THAT(chronicle.take(),
                ElementsAre("wish -1 attack", "launch -1 attack [1][]", "hit -1 attack [1][]", "number -1 1 150 1 0",
                            "damage -1 1 150", "effect -1 1 7", "shield 1 0", "life 1 95"));

    // The monster is stunned. The captain's ultimate leaves it 50 of its life, and its poison takes those.
    give(-1, Buff_DizzyPower_Inc, 1);
    PushUltimateReadyEvent(1, false);
    // 200 of the skill and 100 of attack leave 50 of 350, told as 14 percent. The poison's number
    // is its full 60, though only 50 were left.
    seconds(5);
    EXPECT_THAT(chronicle.take(),
                ElementsAre("sign -1 10 + on", "pressed 1", "granted 1", "wish 1 ultimate", "energy 1 1", "icon 1 off",
                            "leap 1 ultimate [-1][-1]", "hit 1 ultimate [-1][-1]", "number 1 -1 300 2 0",
                            "damage 1 -1 300", "effect 1 -1 7", "buff -1 9 60 5", "sign -1 9 + on", "life -1 14",
                            "number 0 -1 60 1 0", "life -1 0", "death -1", "slain -1", "next wave", "won"));
    EXPECT_TRUE(war.IsWaitMsg());
    EXPECT_EQ(war.GetWarStars(), 3);
    EXPECT_EQ(at(1).GetEnergy(), 0) << "the last wave gives none";
}

TEST_F(War, MonstersHaveTheLevelsOfTheMissionAndTheBossHisOwn) {
    lineUp(Fighters(1));
    const Fighter monster{.defence = 10, .blow = {.kind = Skill::Hits, .value = 20}};
    SMissionBaseData &mission = waves({{monster, monster}});
    // The three levels are for attack, life and defence, in this order. The monster has 1000 + 2 *
    // 100 = 1200 life at level 3, and the boss 10 + 30 * 1 = 40 defence at level 31. A skill
    // follows the level of the attack: 20 + 2 = 22.
    mission.levels = {2, 3, 6};
    mission.bossLevels = {11, 21, 31};
    mission.waves[0].bossPosition = 2;
    start();
    EXPECT_EQ(at(-1).GetHp(), 1200);
    EXPECT_EQ(at(-2).GetHp(), 3000);
    EXPECT_EQ(damageOf(-1, 1), 110 + 22);
    EXPECT_EQ(damageOf(-2, 1), 200 + 40);
    EXPECT_EQ(damageOf(1, -1), 100 - 15);
    EXPECT_EQ(damageOf(1, -2), 100 - 40);
    EXPECT_FALSE(at(-3).IsOccupied());
    for (const int nowhere : {0, 12, -12})
        EXPECT_EQ(war.GetHeroInWar(nowhere), nullptr);
}

TEST_F(War, AllSevenOfTheBenchComeInTurnButNotForTheCaptain) {
    // Lined up first, which gives the bench the icons 1 to 7.
    bench(Fighters(7));
    start({{}, {.attack = 0}}, Fighters(1));
    at(1).AddEnergy(1000);
    // Set before a frame has passed, or the stage would press the icon before the captain's death
    // could put it out.
    stage.pressesUltimates = false;
    kill(1);
    frames(1);
    EXPECT_THAT(chronicle.take({"icon 1 off", "fallen", "reserve"}), ElementsAre("icon 1 off", "fallen 1"));
    // The first two losses cost a star each, the later ones none.
    EXPECT_EQ(war.GetWarStars(), 2);
    for (int icon = 1; icon <= 7; ++icon) {
        kill(2);
        frames(1);
        EXPECT_THAT(chronicle.take({"fallen", "reserve"}),
                    ElementsAre("fallen 2", "reserve 2 " + std::to_string(icon)));
        EXPECT_EQ(war.GetWarStars(), 1);
    }
    // With the bench used up, the eighth fall at position 2 loses the war.
    kill(2);
    EXPECT_EQ(war.GetWarStatus(), Front::WarLost);
}

TEST_F(War, AReserveNeitherFinishesNorInheritsTheUltimateOfTheOneWhoFell) {
    bench({{.ultimate = {Skill::Hits, TargetAllEnemies, 500}}});
    start({{}, {.ultimate = {Skill::Heals, TargetAllAllies, 50}}}, Fighters(1));
    // The healer is killed in the middle of his ultimate. A reserve who finished it with his own
    // skill would strike the allies, so their full lives show that he doesn't.
    PushHeroActionEvent(2, Ultimate);
    frames(2);
    kill(2); // the deadly wound arms him again, and the icon is pressed
    seconds(1);
    EXPECT_EQ(at(1).GetHp(), at(1).GetMaxHp());
    EXPECT_EQ(at(2).GetHp(), at(2).GetMaxHp());
    EXPECT_EQ(at(-1).GetHp(), 900); // the reserve's first attack

    // His own ultimate takes 500 + 100 from the 900.
    at(2).AddEnergy(kFullEnergy);
    seconds(1);
    EXPECT_EQ(at(-1).GetHp(), 300);
}

TEST_F(War, ASideIsNotBeatenWhileAReserveIsAboutToCome) {
    bench(Fighters(1));
    start({{}, {}}, Fighters(1));
    // Only queued here; the frames of kill() then let both fall at once, with nobody on the field
    // for a moment.
    at(2).AddHurt(5000);
    kill(1);
    EXPECT_TRUE(war.IsWarStart());
    EXPECT_TRUE(at(2).IsAlive());
}

TEST_F(War, WhenTheLastOfBothSidesFallTogetherOnlyTheLastWaveIsAVictory) {
    // With one wave the fallen monster was the last; with two there is another to come, and nobody
    // left to fight it.
    for (const auto &[count, status] : {std::pair(1, Front::WarWon), {2, Front::WarLost}}) {
        signIn();
        lineUp(Fighters(1));
        waves(std::vector<Fighters>(count, {Fighter{}}));
        start();
        at(-1).AddHurt(5000);
        kill(1);
        seconds(1);
        EXPECT_EQ(war.GetWarStatus(), status);
    }
}

TEST_F(War, WhatIsDecidedStaysSoAndIsToldOnce) {
    start(Fighters(1), Fighters(1));
    at(-1).AddHurt(5000);
    frames(1); // the death is on its way
    // The last monster is about to die, which would win the war, but the exit comes first.
    war.exitWar();
    war.setWarStart();
    war.setWarPause();
    seconds(2);
    EXPECT_EQ(war.GetWarStatus(), Front::WarLost);
    frames(3);
    war.exitWar();
    war.setWarStart();
    seconds(5);
    EXPECT_THAT(chronicle.take({"won", "lost"}), ElementsAre("lost"));
    EXPECT_TRUE(war.IsWaitMsg());
}

TEST_F(War, ADialogueHoldsTheBeginningAndTheResultBack) {
    stage.hasStory = true;
    start({{}, {}}, Fighters(1));
    // A tap during the dialogue is recorded but shoots nothing, and the clock of the war stands
    // still.
    PushAutoReleaseEvent();
    seconds(3);
    EXPECT_THAT(chronicle.take(), ElementsAre("tap"));
    EXPECT_EQ(war.getOneMonsterDeadTime(), 0);
    war.setWarStart();
    kill(-1);
    // The stage gives its story away once per asking, so it is set again for the question before
    // the result.
    stage.hasStory = true;
    seconds(5);
    war.setWarPause();
    EXPECT_EQ(stage.resultsShown, 0);
    war.setWarStart();
    war.setWarStart();
    seconds(5);
    EXPECT_EQ(stage.resultsShown, 1);
    EXPECT_TRUE(war.getWarSuccessFlag());
}

TEST_F(War, NobodyWaitsForFightersWhoAreNotThere) {
    lineUp(Fighters(1));
    // Empty waves are skipped at the beginning, in between and at the end: the schedule starts at
    // 1, goes on to 3, and after that the war is won.
    waves({Fighters(), Fighters(1), Fighters(), Fighters(1), Fighters()});
    start();
    EXPECT_EQ(war.getMonsterSchedule(), 1);
    PushNextWaveEvent(); // too early
    frames(1);
    EXPECT_EQ(war.getMonsterSchedule(), 1);
    kill(-1);
    frames(3);
    EXPECT_EQ(war.getMonsterSchedule(), 3);
    kill(-1);
    frames(3);
    EXPECT_EQ(war.GetWarStatus(), Front::WarWon);

    g_nCurMissionId = 999;
    start();
    EXPECT_EQ(war.GetWarStatus(), Front::WarLost) << "no such mission";
    // Signing in again brings the mission back and takes the heroes away.
    signIn();
    start({}, Fighters(1));
    EXPECT_EQ(war.GetWarStatus(), Front::WarLost) << "no heroes";
}

TEST_F(War, TheCaptainShootsSevenTimesASecondUnlessThePlayerTaps) {
    start(Fighters(1), {{.life = 100000}});
    seconds(1);
    EXPECT_THAT(chronicle.take({"shot"}), IsEmpty());
    data.setTapState(AutoControl);
    // A seventh of a second is 9.14 frames. The surplus isn't carried over, so 10 shots need 100
    // frames, and one more delivers the last; with a carry there would be 11.
    frames(10 * 10 + 1); // a seventh of a second is full in the tenth frame
    EXPECT_EQ(chronicle.take({"shot"}).size(), 10);
    give(1, Buff_DizzyPower_Inc, 1);
    seconds(1);
    EXPECT_THAT(chronicle.take({"shot"}), IsEmpty());
}

TEST_F(War, InTheArenaBothCaptainsShootAndUltimatesComeByThemselves) {
    const Fighter captain{.life = 1e6f, .ultimate = {Skill::Hits}};
    lineUp({captain});
    opponent({captain});
    start();
    EXPECT_FALSE(IsMissionBattle());
    EXPECT_EQ(at(1).GetShield(), 100);
    EXPECT_EQ(at(-1).GetShield(), 1000);
    at(1).AddEnergy(1000);
    at(-1).AddEnergy(1000);
    // Ten frames are enough for a captain's shot, but only the opponent's fires: the player's is
    // busy with his ultimate for a second. No icon line may appear, as ultimates don't wait for a
    // press here.
    frames(12);
    EXPECT_THAT(chronicle.take({"icon 1 on", "leap", "launch", "shot"}),
                ElementsAre("leap 1 ultimate [-1][]", "launch -1 ultimate [1][]", "shot -1 1"));
    seconds(121);
    EXPECT_THAT(chronicle.take({"minute"}), ElementsAre("minute 1", "minute 2"));
}

TEST_F(War, TheOpponentHasABenchToo) {
    lineUp(Fighters(1));
    // Eleven stand on the field and the twelfth is the reserve. The player's captain was made
    // first, so the reserve's icon is 13.
    opponent(Fighters(12, {.attack = 0}));
    start();
    kill(-5);
    frames(1);
    EXPECT_THAT(chronicle.take({"reserve"}), ElementsAre("reserve -5 13"));
    for (int position = -1; position >= -11; --position)
        kill(position);
    EXPECT_EQ(war.GetWarStatus(), Front::WarWon);
    EXPECT_EQ(war.GetWarStars(), 3);
}

TEST_F(War, TheOpeningHasItsOwnCastAndHoldsItsMonstersBack) {
    for (const auto &[gender, captainsIcon] : {std::pair(0, 1), {1, 3}}) {
        signIn(gender);
        // Fills the ten rows of the opening. Icons follow the count, so a captain with icon 3
        // comes from row 30003.
        for (int id = kFirstOfOpening; id < kFirstOfOpening + 10; ++id)
            makeHero({}, id);
        g_playMode = 1;
        g_GuideId = 1003;
        waves({{{.startEnergy = 1000}}});
        start();
        EXPECT_EQ(at(1).GetHeroIconId(), captainsIcon);
        // Level 100: 99 times the growth of 100.
        EXPECT_EQ(at(9).GetHp(), 1000 + 99 * 100);
        EXPECT_FALSE(at(10).IsOccupied());
        // Guide 1003 holds a monster that would start full at 900; with 1004 the missing 100 are
        // let in.
        EXPECT_EQ(at(-1).GetEnergy(), 900);
        g_GuideId = 1004;
        at(-1).AddEnergy(100);
        war.FillEnergy(0);
        EXPECT_TRUE(at(-1).IsEnergyFull() && at(1).IsEnergyFull());
        war.ReleasePrologueHeroes();
        seconds(2);
        EXPECT_FALSE(at(1).IsOccupied());
    }
}

TEST_F(War, AFestivalBeginsWithFullEnergyAndIsAutomatic) {
    g_pveBattleType = FestivalBattle;
    stage.pressesUltimates = false;
    start({{.energyPerSecond = 1}}, Fighters(1));
    EXPECT_EQ(data.getTapState(), AutoControl);
    // The energy is full from the start, but the icon comes with the first gain, after a whole
    // second.
    seconds(1);
    EXPECT_THAT(chronicle.take({"icon"}), IsEmpty());
    frames(2);
    EXPECT_THAT(chronicle.take({"icon"}), ElementsAre("icon 1 on"));
    EXPECT_EQ(at(-1).GetEnergy(), 0);
}

TEST_F(War, InAnEventCopyHalfOfTheDamageToEnemiesDropsAsGold) {
    // The activities with gold run from 101 to 300, checked at both edges.
    for (const auto &[activity, share] : {std::pair(100, 0), {101, 1}, {300, 1}, {301, 0}}) {
        signIn();
        g_pveBattleType = ActivityBattle;
        g_nCurActivityId = std::uint16_t(activity);
        start({{.attack = 101}},
              {{.blow = {Skill::Hits}, .ultimate = {.kind = Skill::Heals, .value = 50}}, {.life = 30}});
        // Half of 101 is cut to 50. Blows against heroes and healing drop nothing.
        damageOf(1, -1);
        damageOf(-1, 1);
        damageOf(-1, -1, Ultimate);
        EXPECT_EQ(data.getGoldDropNum(), share * 50) << activity;
        damageOf(1, -2);
        EXPECT_EQ(data.getGoldDropNum(), share * 100) << "what a blow takes beyond a life counts too";
    }
}

TEST_F(War, NothingOfItOutlivesThePlayer) {
    // Quick attacks with five blows each, so that the player leaves in the thick of the fight.
    const Fighter hero{.interval = 0.1f, .small = {.kind = Skill::Hits, .hits = 5, .coolDown = 0.1f}};
    lineUp({hero, hero});
    opponent({hero, hero});
    start();
    seconds(3.25f);
    PushShadeEvent(1, true, 0.5f);
    player.ReleaseAllData();
    chronicle.take();
    seconds(3);
    EXPECT_THAT(chronicle.take(), IsEmpty());
    EXPECT_EQ(war.GetWarStatus(), Front::NoWar);
}

} // namespace Dunmarrow::Battle
