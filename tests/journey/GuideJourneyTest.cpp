/*
 * Plays the novice guide once from the opening to its last lesson, pressing what the finger shows.
 * Each later lesson starts with a new sign-in and a raised level, and ends at a resting step from
 * which the next one goes on, so the calls must stay in the order of the levels. What a lesson
 * achieved is mostly read from the server's player and not from the screen.
 */
#include "Classes/Common/PlatformConfig.h"
#include "tests/journey/lessons.h"

namespace {

// The bag must hold at least one equip, since the maximum of an empty range is undefined.
int highestRefinement(Traveller &traveller) {
    return std::ranges::max(traveller.serversPlayer().part<standin::Bag>().equips, {}, &standin::Equip::refineLevel)
        .refineLevel;
}

Script takesLessonAt(Traveller &traveller, int level, int restsAt) {
    co_await traveller.signsInAnew();
    co_await risesTo(traveller, level);
    EXPECT_TRUE(isNoviceGuideShown()) << "at level " << level;
    // The guide's table must name this very level for the step shown, or another level's lesson
    // has come up.
    EXPECT_EQ(standin::table("fresh_player_Tips").at(g_GuideId)["level"], level) << "of step " << g_GuideId;
    co_await followsTheGuide(traveller, {.isPhotographed = true});
    EXPECT_EQ(g_GuideId, restsAt);
}

// This lesson begins behind Button_risk and doesn't move the resting step: only the GuideFinished
// flag records that it is done, hence the comparison with `before`.
Script claimsTheFirstStars(Traveller &traveller) {
    const int before = g_GuideId;
    co_await traveller.signsInAnew();
    co_await traveller.taps("mainbottomlayer/Button_risk");
    co_await followsTheGuide(traveller, {.isPhotographed = true});
    EXPECT_TRUE(hasFlag(traveller.serversPlayer(), standin::Flag::GuideFinished));
    EXPECT_EQ(g_GuideId, before);
}

// No lesson lacks a level, an item or gold: each has had its effect.
Script learnsToPlay(Traveller &traveller) {
    co_await followsTheGuide(traveller, {.isPhotographed = true});
    EXPECT_EQ(g_GuideId, 1176);
    EXPECT_EQ(pupil(traveller).slot, 1);
    EXPECT_EQ(pupil(traveller).level, 2);
    standin::Player &player = traveller.serversPlayer();
    EXPECT_EQ(player.part<standin::Bag>().equip(player.part<standin::Heroes>().all[0].equips[0]).level, 2);

    co_await takesLessonAt(traveller, 3, 1187);
    EXPECT_EQ(pupil(traveller).skills[0], 2);
    co_await takesLessonAt(traveller, 4, 1200);
    co_await takesLessonAt(traveller, LevelFunctionLimit.Open_HeroEvo, 1300);
    EXPECT_EQ(pupil(traveller).step, 1);
    co_await claimsTheFirstStars(traveller);
    co_await takesLessonAt(traveller, LevelFunctionLimit.Open_Friend, 1190);
    co_await takesLessonAt(traveller, LevelFunctionLimit.Open_Arena, 1400);
    co_await takesLessonAt(traveller, LevelFunctionLimit.Open_EquipRefine, 1500);
    EXPECT_EQ(highestRefinement(traveller), 1);
    co_await takesLessonAt(traveller, LevelFunctionLimit.Open_HeroShenGe, 1700);
    EXPECT_EQ(pupil(traveller).promotion, 1);

    co_await traveller.signsInAnew();
    EXPECT_FALSE(isNoviceGuideShown());
}

TEST(GuideJourney, leadsFromTheOpeningToTheLastLesson) {
    play({"guide", Start::guided, 0.1}, learnsToPlay);
}

} // namespace
