// What the login server answers to a sign-in: an error, or the game servers to choose from.

#include "Classes/Common/GameLog.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/LoginInfo.h"
#include "Classes/NetWork/LoginRecords.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/NetWork/ServerConnections.h"

#include <algorithm>

using namespace Dunmarrow::GameNet;
using Dunmarrow::Net::_SNetPacket;

// Handles the answer to a sign-in, which is a header followed by as many server records as it
// counts. A result other than zero ends in a tip and a log line, with nothing stored. Otherwise
// the account is kept, the server list is filled anew and the screen to choose from it opens.
static void showLoginError(std::uint32_t result) {
    constexpr std::uint32_t kTextBeforeFirst = 264, kLastWithText = 7;
    // Result 3 shows text 267; 7 and everything above it share text 271.
    ShowTipsMessage(GetString(kTextBeforeFirst + std::min(result, kLastWithText)));
    logTipsFormat("Recv_NLL_Login_Merge", __LINE__,
                  "[ORVEL]: ERROR: Login fail, receive error no[%d] from login server!", int(result));
}

// A text stays as the server sent it, to the last byte of its field; what stands behind its end is cleared.
template <std::size_t N>
static void clearBehindEnd(char (&text)[N]) {
    // Without a null in the field, find returns its end and nothing is cleared, so such a text has
    // no terminator and must be read by the size of its field.
    std::fill(std::ranges::find(text, '\0'), std::end(text), '\0');
}

static void Recv_NLL_Login_Merge(_SNetPacket::Iterator &reader) {
    constexpr int kMostServers = 128;
    // This comes before the first read, so the layer is gone on every path, the error one
    // included.
    RemoveNetDelayLayer();
    const auto &reply = reader.PopRef<_SLoginSucInfo>();
    logTrace("Recv_NLL_Login_Merge() start!");
    if (reply.result != 0)
        return showLoginError(reply.result);

    g_nAccountId = reply.accountId;
    copyStringN(LoginAccountRecord, reply.account);
    // The account is already stored here, but the stage and the old server list stay untouched.
    if (reply.serverCount == 0)
        return disconnectGameNetwork();

    g_nServerStage = AtLoginServer;
    g_gsServerList.clear();
    // The limit bounds the list whatever the header says: of 200 announced servers the first 128
    // are read and the rest stay in the packet.
    for (int left = std::min<int>(reply.serverCount, kMostServers); left > 0; --left) {
        _SGameServerInfo &server = g_gsServerList.emplace_back(reader.PopRef<_SGameServerInfo>());
        // The clearing works on the element in the list, not on the record in the packet.
        clearBehindEnd(server.address);
        clearBehindEnd(server.host);
        clearBehindEnd(server.name);
    }
    OpenInterface(SelectServerInterface);
    logTrace("Recv_NLL_Login_Merge() - OpenInterface(Game::UILT_LoginSelectSever) Done");
}

static constexpr MessageHandler kHandlers[] = {{kAccountSignIn, Recv_NLL_Login_Merge}};
static const MessageTable s_table(kHandlers);
