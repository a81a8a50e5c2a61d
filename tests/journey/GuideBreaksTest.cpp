// The novice guide and a player who leaves in the middle of it.

#include "tests/journey/kit/Battles.h"
#include "tests/journey/lessons.h"
#include "tests/support/TemporaryFolder.h"

namespace {

// A level of 0 means that no level has to be reached first: the break falls into whatever the
// guide shows next.
struct Break {
    int step;     // at which he leaves
    int goesOnAt; // where the guide stands when he is back
    int level = 0;
};

// The breaks run on one and the same player, so each starts where the one before ended. A smaller
// goesOnAt repeats steps, as 1103 going back to 1102; a larger one passes over the rest, as 1105
// going on to 1106.
Script leavesAt(Traveller &traveller, std::vector<Break> breaks) {
    for (const Break &each : breaks) {
        // A lesson still on the screen is played out before the level is raised.
        if (each.level > 0 && isNoviceGuideShown())
            co_await followsTheGuide(traveller);
        if (each.level > 0)
            co_await risesTo(traveller, each.level);
        co_await followsTheGuide(traveller, {.until = each.step});
        co_await traveller.signsInAnew();
        EXPECT_EQ(g_GuideId, each.goesOnAt) << "after leaving at " << each.step;
        EXPECT_EQ(isNoviceGuideShown(), g_bGuideStepShown) << "after leaving at " << each.step;
    }
}

Script leavesInEveryGroup(Traveller &traveller) {
    EXPECT_EQ(g_GuideId, 1102) << "the opening doesn't come again";
    const std::vector<Break> firstMinutes = {{1103, 1102}, {1105, 1106}, {1110, 1106}, {1111, 1111}, {1113, 1111}};
    co_await leavesAt(traveller, firstMinutes);
    // Here the press at 1113 is carried out and the war begins, yet leaving it leads back to 1111,
    // just as leaving before the press did.
    co_await followsTheGuide(traveller, {.until = 1113});
    co_await followsTheFinger(traveller);
    co_await seesTheWarBegin(traveller);
    co_await traveller.signsInAnew();
    EXPECT_EQ(g_GuideId, 1111) << "the battle was left";

    const std::vector<Break> later = {{1115, 1121},     {1123, 1135},    {1138, 1176},    {1179, 1187, 3},
                                      {1188, 1188, 4},  {1205, 1300, 6}, {1303, 1190, 9}, {1192, 1400, 10},
                                      {1405, 1500, 14}, {1504, 1700, 22}};
    co_await leavesAt(traveller, later);
}

// Both plays save into the same folder, which has to outlive them: the second starts from what the
// first left at step 1005.
TEST(GuideBreaks, theGameIsEndedInEveryGroup) {
    const TemporaryFolder saved;
    play({"guide-left", Start::guided, 0.2, 1, saved.path()}, [](Traveller &traveller) -> Script {
        co_await followsTheGuide(traveller, {.until = 1005});
        g_bInGame = false; // the game is closed right there, with no last sign-in
    });
    play({"guide-resumed", Start::guided, 0.2, 1, saved.path()}, leavesInEveryGroup);
}

} // namespace
