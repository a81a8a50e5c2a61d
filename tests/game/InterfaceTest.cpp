/*
 * Checks how interfaces are made, shown, hidden and closed, with screens that report each step of
 * their life in place of the game's own. The fixture registers a factory for each interface it
 * needs, and the screens send their steps to a list and then to a reaction that a test may set. A
 * test opens and closes interfaces, runs a frame and compares the list. List and reaction are
 * reached through globals, so they hold only while a fixture lives.
 */
#include "Classes/Game/CGameBaseLayer.h"
#include "engine/actions/CCActionProperties.h"
#include "tests/game/GameStage.h"

using namespace Dunmarrow;
using namespace orvel2d;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

std::vector<std::string> *s_events = nullptr;
std::function<void(int index, const char *step)> s_react;

// An interface that tells what happens to it.
template <int kIndex>
class Screen : public CGameBaseLayer {
public:
    static Screen *create() { return createObject<Screen>(); }
    ~Screen() override { tell("gone"); }
    bool init() override {
        tell("made");
        return CGameBaseLayer::init();
    }
    void onEnter() override {
        // The base enters first and the step is told last, so a reaction that opens another
        // interface from here finds this one fully entered.
        CGameBaseLayer::onEnter();
        tell("in");
    }
    void onExit() override {
        CGameBaseLayer::onExit();
        tell("out");
    }
    void OnInterfaceClosed() override { tell("closed"); }

private:
    void tell(const char *step) {
        // The list is written before the reaction runs, so steps that the reaction causes stand
        // behind the one that caused them.
        if (s_events)
            s_events->push_back(std::to_string(kIndex) + " " + step);
        if (s_react)
            s_react(kIndex, step);
    }
};

class Interfaces : public GameStage {
protected:
    Interfaces() {
        s_events = &events;
        // The number of a screen has to equal its interface's constant: reactions compare the two,
        // and a test looks for Screen<HomePageInterface>.
        replaceInterface(LoginInterface, [] { return static_cast<CCLayer *>(Screen<1>::create()); });
        replaceInterface(HomePageInterface, [] { return static_cast<CCLayer *>(Screen<16>::create()); });
        replaceInterface(BattleInterface, [] { return static_cast<CCLayer *>(Screen<30>::create()); });
        // This interface is registered but yields no layer, which is another way to fail than an
        // unknown number.
        replaceInterface(LogoInterface, []() -> CCLayer * { return nullptr; });
    }
    // Runs before the list and the GameStage base are destroyed, so a screen that dies later finds
    // null and doesn't write into a dead list.
    ~Interfaces() override {
        s_events = nullptr;
        s_react = nullptr;
    }
    std::vector<std::string> take() {
        // The frame comes first so that steps put off until then are in the list too. The exchange
        // leaves it empty for the next check.
        stage.frame();
        return std::exchange(events, {});
    }

    std::vector<std::string> events;
};

} // namespace

TEST_F(Interfaces, areMadeOnceAndShownOneAtATime) {
    OpenInterface(HomePageInterface);
    OpenInterface(HomePageInterface);
    EXPECT_THAT(take(), ElementsAre("16 made", "16 in"));
    OpenInterface(LoginInterface);
    OpenInterface(HomePageInterface);
    // Opening another interface only hides the home page: it leaves with "out" and returns with
    // "in", without a second "made".
    EXPECT_THAT(take(), ElementsAre("1 made", "16 out", "1 in", "1 out", "16 in"));
    EXPECT_EQ(scene->GetCurInterfaceLayer(), HomePageInterface);

    CloseInterface(HomePageInterface);
    CloseInterface(HomePageInterface);
    EXPECT_THAT(take(), ElementsAre("16 out", "16 closed", "16 gone"));
    // Closing what is shown brings nothing back by itself. The login screen is still alive,
    // though, and enters below without being made.
    EXPECT_EQ(scene->GetCurInterfaceLayer(), 0);
    OpenInterface(LoginInterface);
    EXPECT_THAT(take(), ElementsAre("1 in"));
}

TEST_F(Interfaces, thoseThatAreNotThereLeaveThePlayerWhereHeIs) {
    OpenInterface(LoginInterface);
    take();
    for (int index : {-1, 0, int(LogoInterface), 51}) {
        LogLines log;
        OpenInterface(index);
        CloseInterface(index);
        // Opening and closing together log a single line for each index.
        EXPECT_THAT(log.take(), ElementsAre(HasSubstr("load Interface{" + std::to_string(index) + "} failed")));
    }
    EXPECT_EQ(scene->GetCurInterfaceLayer(), LoginInterface);
    EXPECT_THAT(take(), ElementsAre());
}

TEST_F(Interfaces, theBattleEntersAnewAndTakesItsResultAlong) {
    const auto showResult = [&] {
        CCNode *result = CCNode::create();
        result->setTag(kBattleResultTag);
        scene->Add2ndNodeChild(result);
        // The strong reference keeps the node alive after its removal, so its parent can still be
        // asked for.
        return StrongRef<CCNode>(result);
    };
    OpenInterface(BattleInterface);
    take();
    StrongRef<CCNode> result = showResult();
    OpenInterface(BattleInterface);
    EXPECT_EQ(result->getParent(), nullptr);
    // Opening the battle while it is shown makes it leave and enter again, where the home page
    // would stay as it is. It isn't made anew.
    EXPECT_THAT(take(), ElementsAre("30 out", "30 in"));
    result = showResult();
    OpenInterface(HomePageInterface);
    EXPECT_EQ(result->getParent(), nullptr);
}

TEST_F(Interfaces, aResetKeepsOnlyTheLoginScreen) {
    OpenInterface(HomePageInterface);
    OpenInterface(LoginInterface);
    scene->Add1stNodeChild(CCNode::create());
    take();
    scene->ClearAllLayers();
    // The login screen leaves but isn't closed. The home page, already hidden, is closed without
    // another "out".
    EXPECT_THAT(take(), ElementsAre("1 out", "16 closed", "16 gone"));
    OpenInterface(LoginInterface);
    EXPECT_THAT(take(), ElementsAre("1 in"));
}

// Also one that is out of sight: an action keeps the node that it moves.
TEST_F(Interfaces, takeAllThatMovesInThemAlong) {
    OpenInterface(HomePageInterface);
    const StrongRef<CCNode> lamp = CCNode::create();
    shown<Screen<HomePageInterface>>()->addChild(lamp);
    // 1000 seconds are far more than the test runs, so the action can't let go of the lamp by
    // finishing.
    lamp->runAction(CCRotateBy::create(1000, 360));
    OpenInterface(LoginInterface);
    CloseInterface(HomePageInterface);
    stage.frame();
    // The one reference left is the test's own: the closed screen and the action have both
    // released the lamp.
    EXPECT_EQ(lamp->retainCount(), 1u);
}

TEST_F(Interfaces, mayOpenOthersAsTheyComeAndGo) {
    s_react = [](int index, const char *step) {
        if (index == HomePageInterface && step == std::string("in"))
            OpenInterface(LoginInterface);
    };
    OpenInterface(HomePageInterface);
    // The login screen is opened from within the home page's entering, so the home page leaves
    // again at once.
    EXPECT_THAT(take(), ElementsAre("16 made", "16 in", "1 made", "16 out", "1 in"));
    EXPECT_EQ(scene->GetCurInterfaceLayer(), LoginInterface);

    s_react = [](int index, const char *step) {
        if (index == LoginInterface && step == std::string("out"))
            OpenInterface(BattleInterface);
    };
    OpenInterface(HomePageInterface);
    // The login screen opens the battle while it makes room for the home page. The later wish
    // wins, and the home page doesn't enter at all.
    EXPECT_THAT(take(), ElementsAre("1 out", "30 made", "30 in"));
    EXPECT_EQ(scene->GetCurInterfaceLayer(), BattleInterface);
}

TEST_F(Interfaces, containersTakeNoChildThatIsNotThere) {
    LogLines log;
    scene->Add1stNodeChild(nullptr);
    scene->AddNDTipsNodeChild(nullptr);
    // Each refusal is logged as a failed assertion, and the program goes on.
    EXPECT_THAT(log.take(),
                ElementsAre(HasSubstr("ASSERT: {Add1stNodeChild"), HasSubstr("ASSERT: {AddNDTipsNodeChild")));
}
