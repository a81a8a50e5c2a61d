/*
 * Tests the handlers that RegisterEventTypeHandlers() installs for the event queue. Messages are
 * pushed first and take effect when DispatchEvents() runs. UI messages end as calls to the
 * observers of the player, here a Screens that notes what it hears, and a lost line ends in the
 * disconnect layer.
 */
#include "Classes/Game/StartRoutine.h"

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Game/NetDisconnectLayer.h"
#include "tests/game/GameStage.h"

using namespace Dunmarrow;
using namespace Dunmarrow::EventSystem;
using testing::ElementsAre;

namespace {

// What the open screens hear.
class Screens : public Data::CPlayerObserver {
public:
    void onStaminaChanged() override { heard.emplace_back("stamina"); }
    void onStaminaTick(bool countToo) override { heard.emplace_back(countToo ? "stamina and its time" : "its time"); }
    void onAuguryTick() override { heard.emplace_back("augury"); }
    void onShopTick() override { heard.emplace_back("shop"); }
    void onDailyTaskReceived() override { heard.emplace_back("task"); }
    void onDailyScoreChanged() override { heard.emplace_back("score"); }

    std::vector<std::string> heard;
};

class EventHandlers : public GameStage {
protected:
    EventHandlers() { RegisterEventTypeHandlers(); }
    ~EventHandlers() override {
        g_nServerStage = SignedOut;
        g_nDisconnectMsgCount = 0;
        // The handlers are global, so they are removed again for the tests that follow.
        for (int type : {GameEvent, NetEvent, UIEvent, SoundEvent})
            RegisterEventHandler(type, nullptr);
    }
};

} // namespace

TEST_F(EventHandlers, tellTheScreensWhatHasChanged) {
    // It has to exist before the dispatch, since it notes only what it is told while it lives.
    Screens screens;
    UI::PushRefreshPlayerUIMsg();
    UI::PushUpdateSelfTiliTimeUIMsg(true);
    UI::PushUpdateSelfTiliTimeUIMsg(false);
    UI::PushAuguryTimeUIMsg();
    UI::PushUpdateDailyTaskUIMsg(0);
    UI::PushUpdateDailyTaskUIMsg(1); // a box
    PushEvent(new UI::strUIMsg(0));
    PushEvent(new UI::strUIMsg(6));
    // Ten messages make eight calls, in the order of the pushes. The shop type is set after the
    // push but before the dispatch, in time for the handler, and each tick is handled under its
    // own type.
    for (int shop : {1, 4}) {
        UI::PushSecondTickUIMsg();
        CGameDataManager::getInstance().setShopType(shop);
        DispatchEvents(0);
    }
    EXPECT_THAT(screens.heard,
                ElementsAre("stamina", "stamina and its time", "its time", "augury", "task", "score", "score", "shop"));
}

TEST_F(EventHandlers, aLostLineCountsOnlyInTheGame) {
    // The stage that opens the layer comes last, because the layer stays open and would spoil the
    // checks of the other two. The count starts from 0 each time, so one round does not affect the
    // next.
    for (ServerStage stage : {SignedOut, AtLoginServer, AtGameServer}) {
        g_nServerStage = stage;
        g_nDisconnectMsgCount = 0;
        generateDisconnectMsg();
        DispatchEvents(0);
        EXPECT_EQ(CNetDisconnectTipsLayer::isOpen(), stage == AtGameServer);
    }
}
