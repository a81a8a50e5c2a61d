// When fighters act, whom they go for, and what happens when one action gets in the way of another.

#include "tests/war/Field.h"

#include <set>

namespace Dunmarrow::Battle {

using Actions = Field;

TEST_F(Actions, EachKindOfTargetFindsItsOwnAndFallsBackOnOthers) {
    using Positions = std::vector<int>;
    constexpr int kSeeker = 6;
    const Positions front{1, 2, 8, 9, 3}, back{4, 6, 10, 11, 7, 5}, all{1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11};
    // A case's side is relative to the seeker: -1 looks across at the enemy, 1 at his own side.
    // The places in fallen and found are written as positive numbers. Where isOneOfThem is false,
    // found also fixes the order in which SeekTargets must return them, so the front row has to
    // come as 1, 2, 8, 9, 3 and not sorted by number.
    const struct {
        TargetKind kind;
        int side;
        Positions fallen, found;
        bool isOneOfThem = false;
    } cases[] = {
        {TargetNone, -1, {}, {}},
        {TargetKind(12), -1, {}, {}},
        {TargetEnemyCaptain, -1, {}, {1}},
        {TargetEnemyCaptain, -1, {1, 8}, {2, 9, 3}, true},
        {TargetAllEnemies, -1, {}, all},
        {TargetRandomFrontEnemy, -1, {}, front, true},
        {TargetRandomFrontEnemy, -1, front, back, true},
        {TargetRandomFrontEnemy, -1, all, {}},
        {TargetFrontEnemies, -1, {2}, {1, 8, 9, 3}},
        {TargetFrontEnemies, -1, front, back},
        {TargetRandomBackEnemy, -1, {}, back, true},
        {TargetRandomBackEnemy, -1, back, front, true},
        {TargetBackEnemies, -1, {}, back},
        {TargetBackEnemies, -1, back, front},
        {TargetSelf, 1, {}, {kSeeker}},
        {TargetOwnCaptain, 1, {}, {1}},
        {TargetOwnCaptain, 1, {1}, {kSeeker}},
        {TargetAllAllies, 1, front, {4, 5, 6, 7, 10, 11}},
        {TargetFrontAllies, 1, {}, front},
        {TargetFrontAllies, 1, front, back},
        {TargetBackAllies, 1, {}, back},
        {TargetBackAllies, 1, back, front},
    };
    lineUp(Fighters(11));
    waves({Fighters(11)});
    for (const auto &[kind, side, fallen, found, isOneOfThem] : cases)
        for (const int seekersSide : {1, -1}) {
            // Each round starts anew, because ResetSlot empties places that the next case needs
            // filled.
            start();
            const int sign = side * seekersSide;
            for (const int place : fallen)
                at(sign * place).ResetSlot();
            Positions seen;
            // Multiplying by sign a second time makes the places positive again: for a seeker at
            // -6 who looks for enemies, sign is (-1) x (-1) = 1. A target on the wrong side comes
            // out negative and matches nothing in found.
            for (int search = 0; search < (isOneOfThem ? 200 : 1); ++search)
                for (const int position : war.SeekTargets(kind, at(seekersSide * kSeeker)))
                    seen.push_back(sign * position);
            if (isOneOfThem) {
                // One place for each of the 200 searches, and together exactly the set in found.
                // With at most six candidates, a choice that is anywhere near even will bring up
                // every one of them.
                EXPECT_EQ(seen.size(), 200);
                EXPECT_EQ(std::set(seen.begin(), seen.end()), std::set(found.begin(), found.end())) << "kind " << kind;
            } else {
                EXPECT_EQ(seen, found) << "kind " << kind;
            }
        }
}

TEST_F(Actions, HitAndBuffGoForTheSameOneByChance) {
    const Skill sting{.kind = Skill::Hits, .coolDown = 0.125f, .buffTarget = TargetRandomFrontEnemy};
    start({{}, {.attack = 0, .small = sting}}, Fighters(3));
    seconds(15);
    // The first bracket holds the targets of the hit, the second those of the buff. If they were
    // drawn separately, a line such as "launch 2 skill [-1][-2]" would soon turn up and make the
    // set larger than three.
    const auto launches = chronicle.take({"launch 2 skill"});
    EXPECT_EQ(std::set(launches.begin(), launches.end()),
              (std::set<std::string>{"launch 2 skill [-1][-1]", "launch 2 skill [-2][-2]", "launch 2 skill [-3][-3]"}));
}

// The stage takes half a second for a skill and a quarter for a hero's attack; each step between them takes a frame.
TEST_F(Actions, TheyComeInTheirTimes) {
    const Skill skill{.kind = Skill::Hits, .coolDown = 4};
    start({{.small = skill}, {.small = skill}, {.interval = 3}, {.small = skill}}, {{.life = 1e6f, .small = skill}});
    std::map<std::string, std::vector<float>> times;
    for (int frame = 0; frame < 8 * 64; ++frame) {
        frames(1);
        for (const std::string &wish : chronicle.take({"wish"}))
            times[wish].push_back(float(frame) * kFrame);
    }
    // Five frames of tolerance take up the steps in between. The gap between two wishes is the
    // cooldown or interval plus the stage's time: 4 + 0.5 = 4.5 for skills, 3 + 0.25 = 3.25 for
    // attacks. The second wish of hero 4 would come at 3.5 + 4.5 = 8, after the loop has ended.
    const auto about = [](float time) { return testing::FloatNear(time, 5 * kFrame); };
    EXPECT_THAT(times["wish 1 skill"], IsEmpty()) << "a captain only shoots";
    EXPECT_THAT(times["wish 2 skill"], ElementsAre(about(2.5f), about(7)));
    EXPECT_THAT(times["wish 4 skill"], ElementsAre(about(3.5f)));
    EXPECT_THAT(times["wish 3 attack"], ElementsAre(about(0), about(3.25f), about(6.5f)));
    EXPECT_THAT(times["wish -1 skill"], ElementsAre(about(0), about(4.5f)));
}

TEST_F(Actions, AChantTakesItsTimeAndIsBrokenByAStunOrSilence) {
    const Fighter chanter{.small = {.kind = Skill::Hits, .chant = 1}};
    start(Fighters(1), {chanter, chanter, chanter});
    seconds(0.5f);
    give(-2, Buff_DizzyPower_Inc, 1);
    give(-3, Buff_SilentPower_Inc, 1);
    // The bar stands at 46 rather than 50 because the steps before the chant take frames too. This
    // take also discards the lines that announced the chants, so the next one shows only how they
    // ended.
    EXPECT_EQ(chronicle.take({"progress -1"}).back(), "progress -1 46");
    seconds(2);
    EXPECT_THAT(chronicle.take({"chant", "launch", "progress -1 100"}),
                ElementsAre("chant broken -2", "chant broken -3", "progress -1 100", "chant done -1 skill [1][]",
                            "launch -1 skill [1][]"));
}

TEST_F(Actions, TheCaptainDoesNotShootFromHisChantToHisHit) {
    data.setTapState(AutoControl);
    start({{.ultimate = {.kind = Skill::Hits, .chant = 1}}}, {{.life = 1e6f}});
    at(1).AddEnergy(1000);
    seconds(2);
    // Two seconds reach past the chant of one second into the leap, yet no shot is listed. Half a
    // second later the hit is over and he shoots again.
    EXPECT_THAT(chronicle.take({"chant 1", "leap", "shot"}), ElementsAre("chant 1 999 1", "leap 1 ultimate [-1][]"));
    seconds(0.5f);
    EXPECT_THAT(chronicle.take(), Contains("shot 1 -1"));
}

TEST_F(Actions, TheCaptainIsFreeAgainWhenTheWaveEndsBeforeHisUltimateShows) {
    lineUp({{.ultimate = {Skill::Hits}}});
    waves({Fighters(1), Fighters(1)});
    start();
    PushHeroActionEvent(1, Ultimate);
    // Dispatching by hand handles the press without letting a frame pass, so the pause falls
    // between the accepted press and its showing.
    DispatchBaseEvents();
    war.setWarPause();
    frames(1);
    EXPECT_FALSE(at(1).IsCaptainBusy());
    EXPECT_TRUE(at(1).CanAct(Ultimate));
}

TEST_F(Actions, AnAttackThatLandsLateDoesNotTakeTheUltimatesGrade) {
    start({{}, {.ultimate = {Skill::Hits, TargetAllEnemies, 105}}}, Fighters(1));
    // After four frames the normal attack is under way but has not landed. It must still do its
    // plain 100 after the press; the grade belongs to the 266 of the ultimate alone.
    frames(4);
    PushHeroActionEvent(2, Ultimate, PerfectGrade);
    seconds(1);
    EXPECT_THAT(chronicle.take({"damage"}), ElementsAre("damage 2 -1 100", "damage 2 -1 266"));
}

TEST_F(Actions, AnUltimateTakesThePlaceOfAChantAtAnyMoment) {
    const Fighter hero{.attack = 0,
                       .small = {.kind = Skill::Hits, .chant = 0.125f},
                       .ultimate = {.kind = Skill::Hits, .chant = 0.75f}};
    lineUp({{}, hero});
    waves({Fighters(1)});
    for (int frame = 155; frame < 210; ++frame) { // from before the small skill to after its hit
        data.resetBattleData();
        start();
        frames(frame);
        // The press comes one frame later in each round, so it meets every step of the small skill
        // once. There must be exactly one ultimate hit, neither lost nor doubled, and the hero
        // must not stay locked afterwards.
        PushHeroActionEvent(2, Ultimate);
        seconds(1.5f);
        EXPECT_THAT(chronicle.take({"hit 2 ultimate"}), ElementsAre("hit 2 ultimate [-1][]")) << frame;
        EXPECT_TRUE(at(2).CanAct(NormalAttack)) << frame;
    }
}

TEST_F(Actions, AHinderedUltimateWaitsForThePlayerButIsLostInAutomaticPlay) {
    stage.pressesUltimates = false;
    start({{.ultimate = {Skill::Hits}}}, Fighters(1));
    at(1).AddEnergy(1000);
    give(1, Buff_SilentPower_Inc, 1);
    PushUltimateReadyEvent(1, false);
    PushHeroActionEvent(1, Ultimate);
    frames(3);
    // The ready event and the action itself are each refused, and the energy stays for another
    // try.
    EXPECT_THAT(chronicle.take({"granted", "refused", "leap"}), ElementsAre("refused 1", "refused 1"))
        << "each time he may press again";
    EXPECT_EQ(at(1).GetEnergy(), 1000);
    // The same press now costs him the full 1000 energy and the icon, without a leap.
    data.setTapState(AutoWithUltimates);
    PushHeroActionEvent(1, Ultimate);
    frames(3);
    EXPECT_THAT(chronicle.take({"icon", "leap"}), ElementsAre("icon 1 off"));
    EXPECT_EQ(at(1).GetEnergy(), 0);
}

TEST_F(Actions, AnUltimateThatIsAnnouncedTwiceInTheArenaIsCastOnce) {
    lineUp({{.ultimate = {.kind = Skill::Hits, .chant = 0.5f}}});
    opponent({{.life = 1e6f, .attack = 0}});
    start();
    at(1).AddEnergy(1000);
    // The bar is already full, so this single point announces the ultimate a second time before a
    // frame has passed.
    at(1).AddEnergy(1);
    seconds(2);
    EXPECT_THAT(chronicle.take({"hit 1 ultimate"}), ElementsAre("hit 1 ultimate [-1][]"));
    EXPECT_FALSE(at(1).IsCaptainBusy());
}

} // namespace Dunmarrow::Battle
