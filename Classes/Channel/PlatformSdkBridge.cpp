/*
 * Stands between the game and ChannelService. Notices from the service come in through four
 * observers, are judged by their error code and go on to the notifier registered for them; the
 * free functions at the end carry the game's requests the other way. A start result is kept until
 * a notifier has heard it, whereas a login, logout or payment that finds no notifier is dropped.
 */
#include "Classes/Channel/PlatformSdkBridge.h"

#include "engine/base/CCLog.h"

#include <algorithm>
#include <iterator>
#include <utility>

using platform::ChannelService;

// A missing key gives an empty text and not null. The pointer belongs to the notice and is good
// only as long as the notice is.
static const char *text(const platform::Notices::Notice &notice, const char *key) {
    const auto found = notice.texts.find(key);
    return found == notice.texts.end() ? "" : found->second.c_str();
}

PlatformSdkBridge &PlatformSdkBridge::shareInstance() {
    // The first call builds the bridge, and the observing begins with it.
    static PlatformSdkBridge bridge;
    return bridge;
}

PlatformSdkBridge::PlatformSdkBridge() {
    // Binds a notice to one of the handlers. The closure holds this, which stays valid because the
    // single bridge is never moved.
    const auto observe = [this](const char *name, void (PlatformSdkBridge::*handler)(const Notice &notice)) {
        return platform::Notices::observe(name, [this, handler](const Notice &notice) { (this->*handler)(notice); });
    };
    m_observers[0] = observe(ChannelService::kInitialised, &PlatformSdkBridge::initResult);
    m_observers[1] = observe(ChannelService::kLogin, &PlatformSdkBridge::loginResult);
    m_observers[2] = observe(ChannelService::kLogout, &PlatformSdkBridge::logoutResult);
    m_observers[3] = observe(ChannelService::kPayment, &PlatformSdkBridge::rechargeResult);
}

void PlatformSdkBridge::setInitNotifier(InitNotifier *notifier) {
    m_initNotifier = notifier;
    tellInitState();
}

void PlatformSdkBridge::initResult(const Notice &notice) {
    m_initState = notice.error == 0;
    tellInitState();
}

void PlatformSdkBridge::tellInitState() {
    // Called both when the notifier is set and when the result comes, so whichever is later sets
    // it off.
    if (!m_initNotifier || !m_initState)
        return;
    // The result is taken out before the call, so it is told once, even if a notifier is set
    // again. The star reads the bool inside; without it a stored failure would count as true.
    if (*std::exchange(m_initState, std::nullopt))
        m_initNotifier->onSuccess();
    else
        m_initNotifier->onFailed();
}

void PlatformSdkBridge::loginResult(const Notice &notice) {
    if (notice.error != 0 || !m_loginNotifier)
        return;
    orvel2d::CCLog("loginResult: signed in"); // who, and with what token, is nobody else's business
    m_loginNotifier->onSuccess(text(notice, "uid"), text(notice, "user_name"), text(notice, "user_token"));
}

void PlatformSdkBridge::logoutResult(const Notice &notice) {
    if (notice.error == 0 && m_logoutNotifier)
        m_logoutNotifier->onSuccess();
}

void PlatformSdkBridge::rechargeResult(const Notice &notice) {
    if (!m_payNotifier)
        return;
    const char *sdkOrderId = text(notice, "orderId"), *gameOrderId = text(notice, "cpOrderId");
    // Zero is success, and cancelling has a code of its own; whatever else comes counts as failed.
    if (notice.error == 0)
        m_payNotifier->onSuccess(sdkOrderId, gameOrderId, text(notice, "extraParams"));
    else if (notice.error == ChannelService::kPaymentCancelled)
        m_payNotifier->onCancel(sdkOrderId, gameOrderId);
    else
        m_payNotifier->onFailed(sdkOrderId, gameOrderId);
}

void PlatformLogin() {
    ChannelService::shared().login();
}

void PlatformUpdateRoleInfo(const platform::PlatformRoleInfo &role, bool isNew) {
    ChannelService::shared().updateRole(role, isNew);
}

void PlatformPay(const platform::PlatformOrderInfo &order, const platform::PlatformRoleInfo &role) {
    ChannelService::shared().pay(order, role);
}

int PlatformChannelType() {
    return ChannelService::shared().channelType();
}

bool PlatformIsFunctionSupported(int function) {
    // The game's number first, the service's second: 103 is asked for as 5. A number that is not
    // listed, such as 105, gives false without asking the service.
    constexpr std::pair<int, int> kTypes[] = {{101, 3}, {102, 2}, {103, 5}, {104, 6}, {130, 7}};
    const auto known = std::ranges::find(kTypes, function, &std::pair<int, int>::first);
    return known != std::end(kTypes) && ChannelService::shared().isFunctionSupported(known->second);
}
