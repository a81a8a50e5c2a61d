// What the features share before, between and after their screens.

#include "Classes/Game/StartRoutine.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Alliance/AllianceScreens.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Heroes/WhereToGet.h"
#include "tests/game/HomeStage.h"

using namespace Dunmarrow;

using Doors = HomeStage;

TEST_F(Doors, anInterfaceWithoutAScreenLeavesTheShownOne) {
    openHomePage();
    // Without a function to create it the screen cannot be made, and the home page must not be
    // closed for it.
    replaceInterface(FriendInterface, nullptr);
    OpenInterface(FriendInterface);
    EXPECT_EQ(scene->GetCurInterfaceLayer(), HomePageInterface);
}

TEST_F(Doors, aBattleLeadsBackToWhereTheMaterialWasAskedFor) {
    SkipLayerInfoData &way = SkipLayerInfoData::getInstance();
    g_nCurMissionId = EliteMissionIDBegin;
    // While this way back is active it goes before the choice by mission, so the elite mission set
    // above does not matter yet.
    way.InitData(true, HeroTrainInterface, 10101);
    EXPECT_EQ(getLevelLayerAfterBattle(), HeroTrainInterface);

    // The callback resets the data that holds it, so the function must be kept alive while it
    // runs. The long string makes this visible, as it is freed together with the function.
    way.SetCallBackFunc([&way, kept = std::string(100, 'x')] {
        way.RestSkipData();
        EXPECT_EQ(kept.back(), 'x');
    });
    way.ExuteFunc();
    // With the way back reset the mission decides: an elite one leads to the elite chapters, 0 to
    // the ordinary ones.
    EXPECT_EQ(getLevelLayerAfterBattle(), EliteChapterInterface);
    g_nCurMissionId = 0;
    EXPECT_EQ(getLevelLayerAfterBattle(), ChapterInterface);
}

TEST_F(Doors, nothingHalfDoneReachesTheNextPlayer) {
    // Three things are left half done: a way back, an awaited page and a guide step on show. Each
    // would act on the next player if the reset forgot it.
    SkipLayerInfoData::getInstance().InitData(true, HeroTrainInterface, 10101);
    awaitPage(AllianceHomeInterface);
    g_bGuideStepShown = true;
    resetGameState();
    EXPECT_FALSE(SkipLayerInfoData::getInstance().isActive());
    EXPECT_FALSE(takeAwaitedPage(AllianceHomeInterface));
    EXPECT_FALSE(g_bGuideStepShown);
}

TEST_F(Doors, theGuidesDetourToTheStarRewardIsNotSaved) {
    // Four steps are given to the function but two requests go out, so the other two are held
    // back.
    for (const int step : {1506, 1600, 1604, 1700})
        saveGuideIdToServer(step);
    EXPECT_THAT(requests(), testing::ElementsAre("2/20:2", "2/20:2"));
}
