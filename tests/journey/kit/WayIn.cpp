// A traveller and the servers: the way in, orders, faults, and the check of what the client believes.

#include "Classes/Channel/PlatformSdkBridge.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/LoginRecords.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/NetWork/ServerConnections.h"
#include "platform/ChannelService.h"
#include "standin/Player.h"
#include "tests/journey/kit/Beliefs.h"
#include "tests/journey/kit/Guide.h"
#include "tests/journey/kit/World.h"
#include "tests/journey/kit/windowEvent.h"

using Dunmarrow::Game::CRootScene;

static bool isOpen(InterfaceIndex interface) {
    return CRootScene::getInstance()->GetCurInterfaceLayer() == interface;
}

static void closePopup(const char *layout) {
    // Climbs from the layout to the nearest filter layer that holds it, and removes that with all
    // in it. If the layout isn't up, nothing happens. It must return at once, for the removed node
    // may be gone and its parent can't be asked for.
    for (orvel2d::CCNode *node = Traveller::find(layout); node; node = node->getParent())
        if (dynamic_cast<Dunmarrow::CFilterLayer *>(node))
            return node->removeFromParentAndCleanup(true);
}

Script Traveller::arrives() {
    constexpr int kDuskRow = 1, kTheGods = 2, kTrapdoor = 3;
    const Start start = m_journey.start;
    // The new player, the guided one and the launch all go to the first server. Whoever has no
    // role there ends at the role screen instead of in the game, and makes one.
    co_await entersServer(start == Start::veteran ? kTheGods : start == Start::levelNine ? kTrapdoor : kDuskRow);
    if (!g_bInGame)
        co_await createsRole();
}

// Needs no time, so it works while that is stopped.
Script Traveller::entersServer(int serverId) {
    co_await until("the login screen", [] { return isOpen(LoginInterface); });
    PlatformLogin();
    co_await until("the list of servers", [] { return isOpen(SelectServerInterface); });
    closePopup("gonggaolayer");
    const auto server = std::ranges::find(g_gsServerList, serverId, &Dunmarrow::GameNet::_SGameServerInfo::id);
    // The connection is chosen by position in the list, not by the server's id, so the id is
    // looked up first.
    connectGameServer(std::uint16_t(server - g_gsServerList.begin()));
    co_await until("the game", [] { return g_bInGame || isOpen(SelectRoleInterface); });
    co_await rests();
    closePopup("image_notice_layer");
}

Script Traveller::createsRole() {
    co_await taps("roleselectlayer/7");
    co_await types("Wren", "createnamelayer/8");
    // The guided player's script ends once the role is made, so that the opening is left to the
    // journey.
    if (m_journey.start == Start::guided)
        co_return co_await taps("createnamelayer/3");
    co_await createsRoleWithoutGuide(*this);
    closePopup("image_notice_layer");
}

// Time stands still between the two looks at the player, so that neither side has a reason to change anything.
Script Traveller::signsInAnew(double hoursAway) {
    note("signs in anew");
    // Faults end first, so that answers held back arrive before the client's beliefs are taken
    // down.
    recovers();
    m_isTimeStopped = true;
    co_await rests();
    const Beliefs believed = Beliefs::ofClient();
    if (g_playMode != OpeningFought)
        excuses("mission reached"); // the opening battle stands in its place
    co_await returns();
    // The excuses are emptied as they are used, so they hold for this one check.
    for (const std::string &difference : believed.against(Beliefs::ofClient(), std::exchange(m_excused, {})))
        ADD_FAILURE() << difference;
    // The check above is made without any time passing. Only then does he leave a second time for
    // the hours away, so 24 hours mean two sign-ins, and what a new day changes isn't taken for a
    // wrong belief.
    if (hoursAway > 0)
        co_await returns(hoursAway);
    m_isTimeStopped = false;
}

Script Traveller::returns(double hoursAway) {
    // Kept before the logout, so that he returns to the same server whatever signing out does to
    // the global.
    const int serverId = g_nGameServerId;
    platform::ChannelService::shared().logout();
    co_await until("the login screen", [] { return isOpen(LoginInterface); });
    // The clocks jump while he is at the login screen, after the logout and before the next
    // sign-in.
    m_world.advance(hoursAway * standin::kHour);
    co_await entersServer(serverId);
}

Script Traveller::minimises(double hours) {
    note("minimises the window");
    sendWindowEvent(SDL_WINDOWEVENT_MINIMIZED);
    // The event only waits in SDL's queue until the game fetches it, so frames must pass before
    // the clocks jump.
    co_await frames(2);
    m_world.advance(hours * standin::kHour);
    co_await frames(2);
    sendWindowEvent(SDL_WINDOWEVENT_RESTORED);
    co_await frames(2);
    co_await rests();
}

Script Traveller::findsChanged(std::function<void(standin::Player &)> change, double hoursAway) {
    co_await signsInAnew();
    change(serversPlayer());
    // The messages that the change gave rise to are taken and dropped, so the client learns of it
    // by signing in. That is also why returns follows, which compares nothing.
    serversPlayer().takeMessages();
    co_await returns(hoursAway);
}

standin::Server &Traveller::server() {
    return m_world.server;
}

standin::Player &Traveller::serversPlayer() {
    // The last session can't be taken from an empty list; giveUp doesn't return.
    if (server().sessions().empty())
        giveUp("asks for the server's player without a line");
    return server().sessions().back().player();
}

Script Traveller::orders(std::string command) {
    constexpr int kUnknownCommand = 21;
    note("orders " + command);
    const std::string line = "/gm " + command;
    // The closing zero byte is sent too: "/gm gold 5" goes out as 11 bytes.
    SendRequest(kGmCommand, std::vector(line.c_str(), line.c_str() + line.size() + 1));
    co_await rests();
    const char *refusal = GetErrorTips(kUnknownCommand);
    // A refusal is known only by its text on the screen, which is why the answers are awaited
    // first.
    if (refusal && find("'" + std::string(refusal) + "'"))
        giveUp("is told that there is no such command as " + line);
}

void Traveller::suffers(const std::string &fault) {
    note("suffers " + fault);
    EXPECT_TRUE(server().game.faults.add(fault)) << "there is no such fault as " << fault;
}

void Traveller::recovers() {
    server().login.faults = server().game.faults = {};
}

Script Traveller::losesTheLine() {
    note("loses the line");
    // Said before the sessions close, since the closing may put that line in the log.
    forgives("Failed to read socket");
    for (standin::Session &session : server().sessions())
        session.close();
    co_await rests();
}

void Traveller::expects(std::string error) {
    m_errors.push_back({std::move(error), true});
}

void Traveller::forgives(std::string error) {
    m_errors.push_back({std::move(error), false});
}

void Traveller::excuses(std::string field) {
    m_excused.push_back(std::move(field));
}
