// Whatever the servers do to a player on the way, there is a way on as soon as they are well again.

#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/NetDisconnectLayer.h"
#include "Classes/NetWork/MessageNames.h"
#include "platform/Clock.h"
#include "tests/login/LoginStage.h"

using namespace Dunmarrow;

namespace {

struct Misbehaviour {
    // Becomes part of the test's name, so it has to be unique and made of letters, digits or
    // underscores.
    const char *name;
    standin::Faults faults;

    // From 0 on, close is the number of bytes after which the line is cut; below 0 there is no
    // cut.
    bool endsTheLine() const { return faults.refuse || faults.close >= 0; }
    bool answers() const { return !endsTheLine() && !faults.silent && faults.cut < 0; } // with what can be read
};

class Trouble : public LoginStage, public testing::WithParamInterface<Misbehaviour> {
protected:
    // What anybody would press here.
    void pressOn() {
        // What lies over the interface goes first: its own button is pressed only when neither the
        // reconnect window nor the notices are open.
        if (CNetDisconnectTipsLayer::isOpen()) {
            ++timesReconnected;
            return press("Connect again");
        }
        if (reads("Notices"))
            return closeNotices();
        switch (scene->GetCurInterfaceLayer()) {
        case LoginInterface:
            return press("Sign in");
        case SelectServerInterface:
            return press("Enter");
        case SelectRoleInterface:
            return press("Next");
        case CreateRoleInterface:
            // The placeholder is there only until a name has been typed; on a second try the field
            // already holds one.
            if (reads("Your name"))
                type("Your name", "Mara");
            return press("Take the stage");
        case HomePageInterface:
            SendRequest(kHeartbeat); // anything that the server answers
        }
    }
    // Then six seconds pass. Most of their frames needn't be drawn.
    void goOn() {
        pressOn();
        // 24 quarters of a second make the six. The clock and the routine move on by the same
        // step, so waits measured by either run out, and settle comes before each step so that the
        // network is heard first.
        for (int quarter = 0; quarter < 24; ++quarter) {
            settle();
            platform::Clock::advance(250'000);
            updateRoutine(0.25f);
        }
        stage.frame();
    }
    bool getTo(int index) {
        // The right interface isn't enough: nothing may lie over it, and no answer may still be
        // due.
        const auto isThere = [&] {
            return scene->GetCurInterfaceLayer() == index && !CNetDisconnectTipsLayer::isOpen() &&
                   !CNetDelayLayer::isOpen() && !manager.IsAwaitingAnswer();
        };
        // At most 20 rounds, two minutes of game time, and none if the place is already reached.
        for (int i = 0; i < 20 && !isThere(); ++i)
            goOn();
        return isThere();
    }

    void setFaults(const standin::Faults &faults) {
        servers.tell([&](standin::Server &server) { server.login.faults = server.game.faults = faults; });
    }
    void suffer() {
        setFaults(GetParam().faults);
        // Lines that already stand are closed as well, so that the player has to connect anew and
        // meets the fault there.
        if (GetParam().endsTheLine())
            servers.tell([](standin::Server &server) {
                for (standin::Session &session : server.sessions())
                    session.close();
            });
        // Four rounds, 24 seconds of game time, under the fault before the servers are well again.
        for (int i = 0; i < 4; ++i)
            goOn();
        setFaults({});
    }

    int timesReconnected = 0;
};

// The keys take 32 bytes, so a cut at 36 falls four bytes into what follows them. Turning down
// with a result is the one case here that still counts as an answer.
const Misbehaviour kMisbehaviours[] = {
    {"refuses", {.refuse = true}},     {"cutsAtOnce", {.close = 0}}, {"cutsBehindItsKeys", {.close = 32}},
    {"cutsInAMessage", {.close = 36}}, {"isMalformed", {.cut = 3}},  {"turnsDown", {.result = 3}},
    {"fallsSilent", {.silent = true}},
};
INSTANTIATE_TEST_SUITE_P(AServerThat, Trouble, testing::ValuesIn(kMisbehaviours),
                         [](const auto &info) { return info.param.name; });

} // namespace

TEST_P(Trouble, onTheWayInHoldsNobodyUpForGood) {
    OpenInterface(LoginInterface);
    // Each place is reached with healthy servers and then suffers there. Where the fault has
    // thrown the player back, getTo walks him forward again.
    for (const int place : {LoginInterface, SelectServerInterface, CreateRoleInterface}) {
        ASSERT_TRUE(getTo(place)) << "but to " << scene->GetCurInterfaceLayer();
        suffer();
    }
    // Without an answer the player is back where a server is chosen.
    EXPECT_EQ(scene->GetCurInterfaceLayer(), GetParam().answers() ? CreateRoleInterface : SelectServerInterface);
    EXPECT_TRUE(getTo(HomePageInterface)) << "but to " << scene->GetCurInterfaceLayer();
}

TEST_P(Trouble, inTheGameLeadsBackIntoIt) {
    createPlayer("mara", "Mara", 1);
    platform::Settings::setText("ChannelUser", "mara");
    OpenInterface(LoginInterface);
    stage.frames(2);
    ASSERT_TRUE(getTo(HomePageInterface));
    suffer();
    EXPECT_TRUE(getTo(HomePageInterface));
    // The window for connecting again belongs to a lost line alone; silence, a malformed answer or
    // a refusal by result must not bring it up.
    EXPECT_EQ(timesReconnected > 0, GetParam().endsTheLine());
    pressOn();
    EXPECT_TRUE(until([&] { return !manager.IsAwaitingAnswer(); }));
    EXPECT_TRUE(manager.IsConnected());
}
