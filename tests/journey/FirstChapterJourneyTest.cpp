// The beginning of what `rehearse keen` plays to the end.

#include "Classes/Data/Player/CPlayer.h"
#include "tests/journey/kit/Campaign.h"

static Script winsTheFirstChapter(Traveller &traveller) {
    Campaign campaign(traveller, Campaign::Temper::keen);
    co_await campaign.playsUntilWon(10109);
    for (const Campaign::Battle &battle : campaign.battles())
        EXPECT_GT(battle.stars, 0) << battle.mission;
    EXPECT_LE(campaign.battles().size(), 9u) << "hardly anything has to be fought twice";
    EXPECT_LT(campaign.minutesPlayed(), 18);
    EXPECT_TRUE(campaign.firstTimes().at(chores::Growth::evolution).wasGuided);
}

// With the longest frames there are, a battle's files take longer to come than the wait overlay's patience.
TEST(FirstChapterJourney, isWonByANewPlayerWithoutADefeat) {
    play({.name = "first-chapter", .start = Start::guided, .frame = 0.25}, winsTheFirstChapter);
}
