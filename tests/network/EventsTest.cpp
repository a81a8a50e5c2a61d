/*
 * Tries the two event queues, the game's and the battle's, by posting events and handing them out
 * by hand. The handlers note what reaches them, type and subtype in s_seen or a hit's position in
 * s_hits, and each test compares these notes with what it posted. What a handler posts is expected
 * only at the next dispatch. Handlers and waiting events outlive a test, so they are cleared away
 * at its end.
 */
#include "Classes/NetWork/BattleEvents.h"
#include "Classes/NetWork/GameEvents.h"

#include <gmock/gmock.h>

using namespace Dunmarrow;
using EventSystem::strEventMsg;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> s_seen;
// Counts the events that exist. Back at 0 after a dispatch, it shows that each was deleted,
// whether handled or dropped.
int s_alive = 0;

struct Counted : strEventMsg {
    std::array<int, 10> load{};

    explicit Counted(int t, int sub = 0) : strEventMsg(std::int16_t(t), std::int16_t(sub)) { ++s_alive; }
    ~Counted() override { --s_alive; }
};

void note(strEventMsg *event) {
    s_seen.push_back(std::to_string(event->type) + "/" + std::to_string(event->subType));
}

class GameEvents : public testing::Test {
protected:
    GameEvents() {
        s_seen.clear();
        // 0 and 5 lie outside the types 1 to 4 that can have a handler; registering for them must
        // do no harm and have no effect.
        for (int type = 0; type <= 5; ++type)
            RegisterEventHandler(type, note);
    }
    ~GameEvents() override {
        ClearEvents();
        for (int type = 1; type <= 4; ++type)
            RegisterEventHandler(type, nullptr);
        g_nDisconnectMsgCount = 0;
    }

    static std::vector<std::string> dispatch() {
        s_seen.clear();
        DispatchEvents(0);
        return s_seen;
    }
};

} // namespace

TEST_F(GameEvents, whatAHandlerPostsWaitsForTheNextFrame) {
    // Event 2/1 posts 1/2, which has to wait although 3/7 is still to be handed out in the same
    // dispatch.
    RegisterEventHandler(2, [](strEventMsg *event) {
        note(event);
        PushEvent(new Counted(1, event->subType + 1));
    });
    PushEvent(new Counted(2, 1));
    PushEvent(new Counted(3, 7));
    EXPECT_THAT(dispatch(), ElementsAre("2/1", "3/7"));
    EXPECT_THAT(dispatch(), ElementsAre("1/2"));
    EXPECT_THAT(dispatch(), IsEmpty());
    EXPECT_EQ(s_alive, 0);
}

TEST_F(GameEvents, typesWithoutAHandlerAreDropped) {
    RegisterEventHandler(4, nullptr);
    // 4 has lost its handler, and the others lie outside the range, though the fixture has tried
    // to register 0 and 5.
    for (const int type : {0, 4, 5, -1})
        PushEvent(new Counted(type));
    EXPECT_THAT(dispatch(), IsEmpty());
    EXPECT_EQ(s_alive, 0);
}

TEST_F(GameEvents, clearingReachesWhatIsBeingHandedOut) {
    // The first event posts another and then clears, so both the new one and the second 1/0,
    // already being handed out, are gone. The event in the handler's hands must still be deleted,
    // and only once.
    RegisterEventHandler(1, [](strEventMsg *event) {
        note(event);
        PushEvent(new Counted(3));
        ClearEvents();
    });
    PushEvent(new Counted(1));
    PushEvent(new Counted(1));
    EXPECT_THAT(dispatch(), ElementsAre("1/0"));
    EXPECT_THAT(dispatch(), IsEmpty());
    EXPECT_EQ(s_alive, 0);
}

TEST_F(GameEvents, producers) {
    PushGameMsgStartup();
    PushGameMsgPreloaded();
    PushGameMsgLoadSettings();
    PushGameMsgConfigLoaded();
    PushGameMsgReturnToLogin();
    EventSystem::UI::PushAuguryTimeUIMsg();
    EventSystem::UI::PushUpdateSelfTiliTimeUIMsg(true);
    EventSystem::UI::PushRefreshPlayerUIMsg();
    EventSystem::UI::PushUpdateDailyTaskUIMsg(1);
    EventSystem::UI::PushSecondTickUIMsg();
    // Sound 0 and music -1 post nothing, so the fourteen calls of this test make twelve events.
    PushSoundEffectMsg(2);
    PushSoundEffectMsg(0);
    PushMusicMsg(10);
    PushMusicMsg(-1);
    EXPECT_THAT(dispatch(),
                ElementsAre("1/1", "1/2", "1/3", "1/4", "1/5", "3/1", "3/2", "3/3", "3/4", "3/5", "4/0", "4/1"));
}

TEST_F(GameEvents, aLostLineIsToldOnceAndAgainAfterSixCalls) {
    std::vector<std::size_t> posted;
    // Calls 1, 7 and 13 post: the first at once, then again after every six. The count is a
    // global, which the fixture sets back to 0.
    for (int call = 0; call < 13; ++call) {
        generateDisconnectMsg();
        posted.push_back(dispatch().size());
    }
    EXPECT_THAT(posted, ElementsAre(1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1));
}

namespace {

struct Hit : strBaseEvent {
    int position;
    double damage[5];
};

std::vector<int> s_hits;

Hit *hit(int type, int position) {
    auto *event = new Hit{};
    event->setEventType(type);
    event->position = position;
    return event;
}

void noteHit(strBaseEvent *event) {
    // The cast holds because the events posted here all come from hit().
    s_hits.push_back(static_cast<Hit *>(event)->position);
}

} // namespace

TEST(BattleEvents, orderTypesAndTheNextFrame) {
    const auto dispatch = [] {
        s_hits.clear();
        DispatchBaseEvents();
        return s_hits;
    };
    for (const int type : {0, 1, 35, 36, -1})
        RegisterBaseEventHandler(type, noteHit);
    RegisterBaseEventHandler(4, [](strBaseEvent *event) { PushBaseEvent(hit(1, 40)); });
    // Only 35 and 1 are noted, in the order of posting. 0, 36 and -1 are out of range in spite of
    // their handlers, 5 has none, and 4 posts a hit at 40 for the next dispatch.
    for (const int type : {35, 0, 4, 36, 1, 5, -1})
        PushBaseEvent(hit(type, type));
    EXPECT_THAT(dispatch(), ElementsAre(35, 1));
    EXPECT_THAT(dispatch(), ElementsAre(40));
    EXPECT_THAT(dispatch(), IsEmpty());
    for (const int type : {1, 4, 35})
        RegisterBaseEventHandler(type, nullptr);
}
