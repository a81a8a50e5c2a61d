/*
 * Stores the names used for signing in, and tells the channel's service about the player's role
 * and orders. Role and order records are built afresh from CPlayer and the server's id for each
 * call, and go out only on the channel's platform. Level changes arrive through the observer at
 * the end, which passes them on to UpdatePlatformRoleInfo.
 */
#include "Classes/Channel/ChannelAccount.h"

#include "Classes/Channel/PlatformSdkBridge.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/NetWork/LoginInfo.h"
#include "Classes/NetWork/ServerConnections.h"
#include "engine/base/CCLog.h"
#include "platform/Clock.h"

#include <algorithm>
#include <utility>

using Dunmarrow::Data::CPlayer;

void SetLoginAccount(const char *account, const char *text) {
    if (isNonEmptyString(account))
        copyStringN(LoginAccountRecord, account);
    if (isNonEmptyString(text))
        copyStringN(LoginAccountText, text);
}

void SetPlatformAccount(const char *key) {
    if (isNonEmptyString(key))
        copyStringN(g_szPlatformRecord, key);
}

static bool isOnChannel() {
    constexpr int kChannelPlatform = 14;
    return g_nPlatformId == kChannelPlatform;
}

static platform::PlatformRoleInfo FillPlatformRoleInfo() {
    const CPlayer &player = CPlayer::getInstance();
    const std::string server = std::to_string(g_nGameServerId);
    // On server 7 the name is "server_7". Balance and party are fixed texts and are not read from
    // the player.
    return {.serverId = server,
            .serverName = "server_" + server,
            .name = player.GetPlayerName(),
            .id = std::to_string(player.GetRoleId()),
            .balance = "0",
            .vipLevel = std::to_string(player.GetVipLvl()),
            .level = std::to_string(player.GetLevel()),
            .party = "-",
            .createTime = std::to_string(player.GetCreateTime())};
}

void UpdatePlatformRoleInfo() {
    // The flag for a new role is cleared only when a report goes out, so off the channel it stays
    // set, and on it a role is reported as new once.
    if (isOnChannel())
        PlatformUpdateRoleInfo(FillPlatformRoleInfo(), std::exchange(g_isNewRole, false));
}

// Role, second and server. Of two orders within a second the later takes the next.
static std::string MakeGameOrderId() {
    static std::int64_t s_lastSecond = 0;
    // With the last order at second 100, another in that second gets 101 and a third 102. The
    // number also keeps rising if the clock is set back while the program runs.
    s_lastSecond = std::max(platform::Clock::seconds(), s_lastSecond + 1);
    return std::to_string(CPlayer::getInstance().GetRoleId()) + "_" + std::to_string(s_lastSecond) + "_" +
           std::to_string(g_nGameServerId);
}

void RequestPlatformPay(int amount, int count, int goodsIndex) {
    if (!isOnChannel())
        return;
    // The goods index counts from 0 and the id from 1, so index 0 becomes "No.1".
    const platform::PlatformOrderInfo order{.goodsId = "No." + std::to_string(goodsIndex + 1),
                                            .productName = "Diamond",
                                            .gameOrderId = MakeGameOrderId(),
                                            .count = count,
                                            .amount = float(amount)};
    orvel2d::CCLog("order:%s", order.gameOrderId.c_str());
    // The pay notifier takes this layer away again when the payment is cancelled or fails.
    AddNetDelayLayer(true); // a second tap would be a second order
    PlatformPay(order, FillPlatformRoleInfo());
}

namespace {

struct RoleReport : Dunmarrow::Data::CPlayerObserver {
    void onLevelSet(bool hasRisen) override {
        if (hasRisen)
            onPlayerLevelUp(CPlayer::getInstance().GetLevel());
        // Sent even if the level has not risen, so a level that is merely loaded is reported too.
        UpdatePlatformRoleInfo();
    }
};
const RoleReport s_report;

} // namespace
