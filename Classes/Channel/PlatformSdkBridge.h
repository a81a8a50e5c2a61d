#pragma once

#include "platform/ChannelService.h"
#include "platform/Notices.h"

#include <optional>

// What the game wants to hear of the channel's login and payment service. The texts last for the call.

class InitNotifier {
public:
    virtual void onSuccess() = 0;
    virtual void onFailed() = 0;

protected:
    ~InitNotifier() = default;
};

class LoginNotifier {
public:
    virtual void onSuccess(const char *uid, const char *userName, const char *token) = 0;

protected:
    ~LoginNotifier() = default;
};

class LogoutNotifier {
public:
    virtual void onSuccess() = 0;

protected:
    ~LogoutNotifier() = default;
};

class PayNotifier {
public:
    virtual void onSuccess(const char *sdkOrderId, const char *gameOrderId, const char *extraParams) = 0;
    virtual void onCancel(const char *sdkOrderId, const char *gameOrderId) = 0;
    virtual void onFailed(const char *sdkOrderId, const char *gameOrderId) = 0;

protected:
    ~PayNotifier() = default;
};

// Between the game and the service. It hears the service from the launch on and tells the notifiers, which register
// once the game's scene stands. A login or logout that fails changes nothing, and nobody is told.
class PlatformSdkBridge {
public:
    static PlatformSdkBridge &shareInstance();

    void setInitNotifier(InitNotifier *notifier); // hears at once of a result that came before it
    void setLoginNotifier(LoginNotifier *notifier) { m_loginNotifier = notifier; }
    void setLogoutNotifier(LogoutNotifier *notifier) { m_logoutNotifier = notifier; }
    void setPayNotifier(PayNotifier *notifier) { m_payNotifier = notifier; }

private:
    using Notice = platform::Notices::Notice;

    PlatformSdkBridge();

    void initResult(const Notice &notice);
    void tellInitState();
    void loginResult(const Notice &notice);
    void logoutResult(const Notice &notice);
    void rechargeResult(const Notice &notice);

    std::optional<bool> m_initState; // a result that nobody has heard yet
    InitNotifier *m_initNotifier = nullptr;
    LoginNotifier *m_loginNotifier = nullptr;
    LogoutNotifier *m_logoutNotifier = nullptr;
    PayNotifier *m_payNotifier = nullptr;
    platform::Notices::Observer m_observers[4];
};

void PlatformLogin();
void PlatformUpdateRoleInfo(const platform::PlatformRoleInfo &role, bool isNew);
void PlatformPay(const platform::PlatformOrderInfo &order, const platform::PlatformRoleInfo &role);
int PlatformChannelType();

// What else a channel may offer, by the game's numbers: 101 to 104 and 130. On this platform none can be called.
bool PlatformIsFunctionSupported(int function);
inline bool PlatformCallFunction(int function) {
    return false;
}
