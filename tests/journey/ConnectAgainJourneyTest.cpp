#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Events/EventScreens.h"
#include "tests/journey/kit/Steps.h"

using namespace Dunmarrow;

// What a player finds when he connects again. A battle, a match and the crazy adventure, which go on first, have it in
// their own journeys.

namespace {

int shownInterface() {
    return Game::CRootScene::getInstance()->GetCurInterfaceLayer();
}

Script losesTheLineAndConnects(Traveller &traveller) {
    co_await traveller.losesTheLine();
    co_await connectsAgain(traveller);
    co_await traveller.rests();
}

Script comesBackToEveryPage(Traveller &traveller) {
    for (int page = LoginInterface; page < kInterfaceCount; ++page) {
        if (!canComeBackTo(page))
            continue;
        OpenInterface(page);
        co_await traveller.rests();
        co_await losesTheLineAndConnects(traveller);
        EXPECT_EQ(shownInterface(), page);
    }
    for (const EventPage page : {SignInPage, MonthCardPage}) {
        openEventPage(page);
        co_await losesTheLineAndConnects(traveller);
        EXPECT_EQ(shownEventPage(), page);
    }
}

// What he has bought shows, though the answer never came; and what he was typing is gone.
Script findsAllAsItIs(Traveller &traveller) {
    co_await traveller.taps("topinfolayer/4");
    traveller.suffers("silent");
    const int before = player().GetCurDiamond();
    co_await traveller.taps("TiliTipsLayer/'Buy'");
    co_await traveller.losesTheLine();
    traveller.recovers();
    co_await connectsAgain(traveller);
    co_await traveller.sees("'*connected*'");
    EXPECT_FALSE(Traveller::find("TiliTipsLayer"));
    EXPECT_LT(player().GetCurDiamond(), before);
    EXPECT_EQ(player().GetTiLiBuyTimes(), 1);
}

Script comesHomeFromWhatNeedsMore(Traveller &traveller) {
    co_await traveller.taps("mainbottomlayer/Button_sprite");
    enterMysteriousTreasure();
    co_await traveller.until("the treasures", [] { return shownInterface() == TreasureInterface; });
    co_await losesTheLineAndConnects(traveller);
    EXPECT_EQ(shownInterface(), HomePageInterface);
}

// The line goes again when only the first of the messages has come.
Script losesItAgain(Traveller &traveller) {
    co_await traveller.losesTheLine();
    traveller.suffers("close 1000");
    co_await traveller.taps("duanxian_layer/BtnRestart");
    co_await traveller.shows("half-way", "loginlayer_1");
    EXPECT_FALSE(g_bInGame);
    traveller.recovers();
}

// The page that he was on isn't his any more, as long as nobody is signed in behind it.
Script isNotLetIn(Traveller &traveller) {
    traveller.forgives(Traveller::kWaitRunsOut); // as long as it takes to give the silent server up
    co_await traveller.losesTheLine();
    for (const char *fault : {"result 22", "silent"}) {
        traveller.suffers(fault);
        co_await connectsAgain(traveller);
        co_await traveller.sees("duanxian_layer");
        traveller.recovers();
    }
    co_await connectsAgain(traveller);
    co_await traveller.sees("'*connected*'");
}

} // namespace

TEST(ConnectAgainJourney, leadsBackToThePage) {
    play({"line-pages"}, comesBackToEveryPage);
}

TEST(ConnectAgainJourney, showsWhatTheServerHasDone) {
    play({"line-bought"}, [](Traveller &traveller) -> Script {
        co_await findsAllAsItIs(traveller);
        co_await comesHomeFromWhatNeedsMore(traveller);
    });
}

TEST(ConnectAgainJourney, endsAtTheLoginScreenWhenTheLineGoesAgain) {
    play({"line-twice"}, losesItAgain);
}

TEST(ConnectAgainJourney, asksAgainWhenTheServerDoesNotLetHimIn) {
    play({.name = "line-refused", .frame = 0.05}, isNotLetIn);
}
