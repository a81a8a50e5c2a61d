/*
 * Connects to a login server or a game server and sends the first request there. The request is
 * built on the main thread and kept in a callback, which the network thread runs once the keys are
 * exchanged; a request that has left then moves the connect phase on. That phase and the reconnect
 * flags are atomic, as both threads touch them. Initialization must come before any connecting or
 * sending, for those functions use the global unit and manager unchecked. While the player is in a
 * game, a timer counted in frames sends heartbeats.
 */
#include "Classes/NetWork/ServerConnections.h"

#include "Classes/Common/ClientSettings.h"
#include "Classes/Common/GameLog.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/LoginInfo.h"
#include "Classes/NetWork/LoginRecords.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/NetWork/NetTcpUnit.h"

#include <algorithm>
#include <chrono>
#include <cstring>
#include <memory>
#include <pthread.h>
#include <semaphore>
#include <string>

using namespace Dunmarrow::GameNet;

NetTcpUnit *g_pNetTcpUnit = nullptr;
GameNetManager *g_pGameNetManager = nullptr;

char g_szPlatformRecord[1024] = "";
std::uint64_t g_nAccountId = 0;
char g_createRoleName[25] = "";
std::uint8_t g_selectRoleIndex = 0;

int g_nLoginServerIndex = 0;
std::uint16_t g_nGameServerId = 0;
ServerStage g_nServerStage = SignedOut;

std::atomic<ConnectPhase> g_nConnectPhase = NothingSent;
std::atomic<int> g_bReconnect = 0;
std::atomic<int> g_bReconnected = 0;
std::atomic<int> g_nLastNetError = 0;

static float s_heartbeatTimer = 0;

// Starts at 0, so a wait for it succeeds only after Run has returned.
static std::binary_semaphore s_networkEnded{0};

static void *runNetwork(void *unit) {
    static_cast<NetTcpUnit *>(unit)->Run();
    s_networkEnded.release();
    return nullptr;
}

bool initializeGameNetwork() {
    // Clears the sign-in texts and the login server list, so they must be filled after this call;
    // what was written earlier is lost.
    std::ranges::fill(LoginAccountRecord, '\0');
    std::ranges::fill(LoginAccountText, '\0');
    std::ranges::fill(g_szPlatformRecord, '\0');
    LoginServerAddress = {};
    g_pNetTcpUnit = new NetTcpUnit;
    g_pGameNetManager = new GameNetManager;
    g_pGameNetManager->SetNetUnit(g_pNetTcpUnit);

    pthread_t thread;
    const int created = pthread_create(&thread, nullptr, runNetwork, g_pNetTcpUnit);
    if (created != 0) {
        logErrorFormat(__func__, __LINE__, "The network thread does not start: pthread_create[%d]", created);
        return false;
    }
    // Nobody joins the thread. Its end is told by the semaphore, which can be waited for with a
    // time limit.
    const int detached = pthread_detach(thread);
    logTipsFormat(__func__, __LINE__, "initialize Game Network Successful! pthread_create[%d], pthread_detach[%d]",
                  created, detached);
    return true;
}

void stopGameNetwork() {
    using namespace std::chrono_literals;
    if (!g_pNetTcpUnit)
        return;
    g_pNetTcpUnit->stop();
    // The unit is not deleted after the wait, even in vain, for a thread left behind still runs
    // inside it.
    if (s_networkEnded.try_acquire_for(2s))
        s_networkEnded.release(); // for whoever asks again
    else
        logTips("the network thread is left behind, looking up a name");
}

static SVersionNumbers versionNumbers() {
    SVersionNumbers numbers;
    // The inner copy returns the place where it stopped, so the resource version follows directly
    // behind the binary version. The array must have room for both.
    std::ranges::copy(ResourceVersion, std::ranges::copy(BinaryVersion, numbers.begin()).out);
    return numbers;
}

static StrLoginAccountInfo loginRequest() {
    StrLoginAccountInfo request{.platformId = std::uint16_t(g_nPlatformId), .one = 1, .versions = versionNumbers()};
    // Platform 0 signs in with the account texts, any other with the platform record.
    if (g_nPlatformId != 0) {
        copyStringN(request.android.record, g_szPlatformRecord);
        // The record is the player's key to the game; nobody may read it in a log.
        logTipsFormat(__func__, __LINE__, "platform record of %zu bytes", std::strlen(request.android.record));
    } else {
        copyStringN(request.unknown.account, LoginAccountRecord);
        copyStringN(request.unknown.name, LoginAccountText);
        copyStringN(request.unknown.device, "0f-18-19-23-34-32");
    }
    return request;
}

static _SCSLoadPlayer loadRequest() {
    // The account id must be known from the login server by now, and the game server id set for
    // the server about to be connected.
    _SCSLoadPlayer request{.accountId = g_nAccountId,
                           .platformId = g_nPlatformId,
                           .serverId = g_nGameServerId,
                           .one = 1,
                           .versions = versionNumbers()};
    copyStringN(request.account, LoginAccountRecord);
    return request;
}

// The first request of a connection, on the network thread.
template <class Request>
static void sendFirst(int kind, int code, MessageName message, const Request &request, ConnectPhase phase) {
    if (kind != NetTcpUnit::kKeyExchange)
        logAssert();
    if (code != NetTcpUnit::kSucceeded)
        logAssertInfo("Read key Success");
    // If the send fails, the phase stays as it was, and checkHeartbeat keeps still unless it was
    // already PlayerAskedFor.
    if (SendRequest(message, request))
        g_nConnectPhase = phase;
}

static void handleLoginNetworkCallback(int kind, int code, const StrLoginAccountInfo &request) {
    sendFirst(kind, code, kAccountSignIn, request, SignInSent);
}

static void handleGameNetworkCallback(int kind, int code, const _SCSLoadPlayer &request) {
    sendFirst(kind, code, g_bReconnect ? kReloadPlayer : kLoadPlayer, request, PlayerAskedFor);
    if (g_bReconnect.exchange(0))
        g_bReconnected = 1;
}

static void handleNetworkException(int code, const char *) {
    // The range check relies on the order of the error codes. The line is given up only for a code
    // within it, and the code is kept for the player only if disconnectFailed returns true.
    if (code >= NoSocket && code <= OtherNetError && g_pNetTcpUnit->disconnectFailed())
        g_nLastNetError = code;
}

// The request is written here, on the main thread, which alone touches the texts in it.
template <class Request>
static void connectWith(const Request &request, void (*callback)(int kind, int code, const Request &request)) {
    g_pNetTcpUnit->SetKeyText(ServerKey);
    // Copies of the callback share one constant request, which lives as long as the last of them.
    // Address, key text and both callbacks must be set before Connect.
    g_pNetTcpUnit->SetNetworkCallback([callback, kept = std::make_shared<const Request>(request)](
                                          int kind, int code, const char *) { callback(kind, code, *kept); });
    g_pNetTcpUnit->SetExceptionCallback(handleNetworkException);
    g_pNetTcpUnit->Connect();
}

// The configured servers in turn; an entry without a port is none.
static const SLoginServerAddress &nextLoginServer() {
    // Returns the present entry and moves the index on, round to 0 after the last. With two
    // entries and no port in entry 1, index 1 gives entry 1, then entry 0, and leaves the index at
    // 1.
    const auto next = [] {
        const auto &server = LoginServerAddress[g_nLoginServerIndex];
        g_nLoginServerIndex = (g_nLoginServerIndex + 1) % int(LoginServerAddress.size());
        return &server;
    };
    const auto *server = next();
    return server->Port != 0 ? *server : *next();
}

void connectLoginServer() {
    g_nDisconnectMsgCount = 0;
    const SLoginServerAddress &server = nextLoginServer();
    g_pNetTcpUnit->SetServerAddress(server.Ip, server.host, server.Port, g_nUseHost != 0);
    connectWith(loginRequest(), handleLoginNetworkCallback);
}

static void connectGameServer(std::uint16_t index, bool isReconnect) {
    g_bReconnect = isReconnect;
    // Leaving AtGameServer also halts the heartbeat timer while the line is made anew.
    g_nServerStage = AtLoginServer;
    g_nDisconnectMsgCount = 0;
    if (index >= g_gsServerList.size()) {
        logAssertInfo("connectGameServer Index>= 0 && Index<g_gsServerList.size() ");
        return;
    }
    const _SGameServerInfo &server = g_gsServerList[index];
    g_nLastServerIndex = index;
    // Must come before loadRequest, which copies this id into the request.
    g_nGameServerId = server.id;
    const std::string address = fieldText(server.address), host = fieldText(server.host);
    // The same text in both fields means that the host is to be used, as g_nUseHost decides for
    // the login server.
    if (address == host)
        g_pNetTcpUnit->SetServerAddress(address, host, server.port, true);
    else
        g_pNetTcpUnit->SetServerAddress(address, server.port);
    connectWith(loadRequest(), handleGameNetworkCallback);
}

void connectGameServer(std::uint16_t index) {
    connectGameServer(index, false);
}

void reconnectGameServer() {
    // The place in the list is kept, not the id, so the list must not change its order between the
    // two connections.
    connectGameServer(std::uint16_t(g_nLastServerIndex), true);
}

void disconnectGameNetwork() {
    g_pNetTcpUnit->Disconnect();
}

ConnectState getNetConnectState() {
    return g_pNetTcpUnit ? g_pNetTcpUnit->GetConnectState() : LineNotMade;
}

void sendCreateCharacter() {
    if (auto *packet = g_pGameNetManager->CreatePacket(kCreateRole, sizeof(_SCSCreateChar))) {
        auto *request = packet->PushPtr<_SCSCreateChar>();
        copyStringN(request->name, g_createRoleName);
        request->figure = g_selectRoleIndex;
        g_pGameNetManager->SendPacket(packet);
    }
}

void sendReportText(const char *text) {
    const std::size_t length = std::strlen(text);
    // Two bytes of length, the text and a zero need length + 3 bytes; this takes the next multiple
    // of 4 above that, at most 2048. A text of 5 gives 12. A text of 3000 gives 2048, and 2045
    // bytes of it are sent. The size is at least 4, so size - 3 stays positive.
    const auto size = std::uint16_t(std::min<std::size_t>((length + 7) / 4 * 4, 2048));
    const auto sent = std::uint16_t(std::min<std::size_t>(length, size - 3));
    if (auto *packet = g_pGameNetManager->CreatePacket(kReportText, size)) {
        packet->PushRef<std::uint16_t>() = sent;
        packet->Push(text, sent);
        packet->PushRef<char>() = '\0';
        g_pGameNetManager->SendPacket(packet);
    }
}

void checkHeartbeat(float frameTime) {
    constexpr float kSecondsOfSilence = 15;
    if (g_nServerStage != AtGameServer || g_nConnectPhase != PlayerAskedFor)
        return;
    s_heartbeatTimer += frameTime;
    if (s_heartbeatTimer <= kSecondsOfSilence)
        return;
    // Set back before sending, so a failed send is tried again after another 15 seconds and not on
    // the next frame.
    s_heartbeatTimer = 0;
    // This heartbeat takes a number of its own, so that answers stay matched to requests. After
    // request 5 it is 6, and the next request becomes 7; uncounted, its answer would end that next
    // request too early. One that has not left must not be counted.
    if (SendRequest(kHeartbeat))
        g_pGameNetManager->openRequests().onSilence();
}

void resetHeartbeatTimer() {
    s_heartbeatTimer = 0;
}
