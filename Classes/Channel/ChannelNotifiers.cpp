/*
 * Turns the channel service's answers into steps of the game. The result of the start goes to the
 * root scene as a status, a login leads on to the login server, a logout leads back to the login
 * interface, and a payment that comes to nothing ends the wait that RequestPlatformPay began.
 * RegisterPlatformNotifiers hands one object for each of these to PlatformSdkBridge, which does
 * the calling.
 */
#include "Classes/Channel/ChannelAccount.h"
#include "Classes/Channel/PlatformSdkBridge.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Player/CChatRules.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/StartRoutine.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/ServerConnections.h"
#include "engine/base/CCLog.h"

#include <string>

using orvel2d::CCLog;

namespace Dunmarrow::Game {

namespace {

class InitNotifierImpl final : public InitNotifier {
    void onSuccess() override { CRootScene::getInstance()->SetRegisterSDKNotifierStatus(CRootScene::ServiceReady); }
    void onFailed() override { CRootScene::getInstance()->SetRegisterSDKNotifierStatus(CRootScene::ServiceFailed); }
};

// The game's servers know the player by the service's name for them and the channel. Nothing in the sign-in can carry
// the token, so they have to take that name on trust.
class LoginNotifierImpl final : public LoginNotifier {
    void onSuccess(const char *uid, const char *, const char *) override {
        constexpr std::size_t kLongestKey = 255;
        const std::string channel = "_" + std::to_string(PlatformChannelType());
        // The user's name is cut and not the channel, so the ending that tells channels apart
        // survives. For channel 12 the ending "_12" leaves 252 characters for the name. The key is
        // stored before the connection is begun.
        SetPlatformAccount((std::string(uid).substr(0, kLongestKey - channel.size()) + channel).c_str());
        connectLoginServer();
        constexpr int kToolBar = 103;
        if (PlatformIsFunctionSupported(kToolBar))
            CCLog("show tool bar: %d", PlatformCallFunction(kToolBar));
    }
};

class LogoutNotifierImpl final : public LogoutNotifier {
    // Reached only after a logout that worked, as the bridge does not pass on a failed one.
    void onSuccess() override {
        CChatRules::getInstance().clearChatUnits();
        onReturnToLogin(nullptr);
        OpenInterface(LoginInterface);
    }
};

// The game server gives what was paid for, and its message ends the wait.
class PayNotifierImpl final : public PayNotifier {
    void onSuccess(const char *sdkOrderId, const char *gameOrderId, const char *) override {
        log("success", sdkOrderId, gameOrderId);
    }
    void onCancel(const char *sdkOrderId, const char *gameOrderId) override {
        log("cancel", sdkOrderId, gameOrderId);
        endInVain(kCancelledText);
    }
    void onFailed(const char *sdkOrderId, const char *gameOrderId) override {
        log("failed", sdkOrderId, gameOrderId);
        endInVain(kFailedText);
    }

    static constexpr std::uint32_t kCancelledText = 820, kFailedText = 821;

    // After a cancelled or failed payment the server has nothing to give, so the wait has to end
    // here, or the layer would stay over the game.
    static void endInVain(std::uint32_t text) {
        RemoveNetDelayLayer();
        ShowTipsMessage(GetString(text));
    }
    // An id that the service did not send arrives as an empty text and leaves a gap in the line.
    static void log(const char *result, const char *sdkOrderId, const char *gameOrderId) {
        CCLog("pay %s{sdkOrderID:%s, cpOrderID:%s}", result, sdkOrderId, gameOrderId);
    }
};

} // namespace

void CRootScene::RegisterPlatformNotifiers() {
    // The bridge keeps bare pointers, so these objects must last as long as the program. A second
    // call registers the same ones again.
    static InitNotifierImpl s_init;
    static LoginNotifierImpl s_login;
    static LogoutNotifierImpl s_logout;
    static PayNotifierImpl s_pay;
    PlatformSdkBridge &bridge = PlatformSdkBridge::shareInstance();
    // If the service has already reported its start, this calls the notifier at once, before the
    // other three are registered. The root scene must be able to take its status by then.
    bridge.setInitNotifier(&s_init);
    bridge.setLoginNotifier(&s_login);
    bridge.setLogoutNotifier(&s_logout);
    bridge.setPayNotifier(&s_pay);
}

} // namespace Dunmarrow::Game
