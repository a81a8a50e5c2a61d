#include "Classes/Data/Player/CPlayer.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "tests/journey/kit/Guide.h"

namespace {

using Dunmarrow::Data::CPlayer;

Script learnsToPlay(Traveller &traveller) {
    co_await followsTheGuide(traveller, {.isPhotographed = true});
    EXPECT_EQ(g_GuideId, 1176);
}

TEST(GuideJourney, leadsThroughTheFirstTenMinutes) {
    play({"guide", Start::guided, 0.1}, learnsToPlay);
}

} // namespace
