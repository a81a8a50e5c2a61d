#pragma once

#include <span>
#include <string>

namespace platform {

// The player's role, as the channel keeps it.
struct PlatformRoleInfo {
    std::string serverId;
    std::string serverName;
    std::string name;
    std::string id;
    std::string balance;
    std::string vipLevel;
    std::string level;
    std::string party;
    std::string createTime; // seconds
};

struct PlatformOrderInfo {
    std::string goodsId;
    std::string productName;
    std::string gameOrderId;
    int count = 0;
    float amount = 0;
    std::string callbackAddress;
    std::string extraParams;
};

// Login and payment of the channel through which the game is published. What it is asked for it answers later, by one
// of the notices below, on the main thread; their error is 0 for success.
class ChannelService {
public:
    static constexpr const char *kInitialised = "channel service initialised";
    static constexpr const char *kLogin = "channel service login";     // "uid", "user_name", "user_token"
    static constexpr const char *kLogout = "channel service logout";   // also when the player leaves by its own pages
    static constexpr const char *kPayment = "channel service payment"; // "orderId", "cpOrderId", "extraParams"
    static constexpr int kPaymentCancelled = -401;

    struct Configuration {
        std::string productCode;
        std::string productKey;
    };
    enum class LifeEvent { willResignActive, didBecomeActive, didEnterBackground, willEnterForeground, willTerminate };

    static ChannelService &shared();

    virtual ~ChannelService() = default;

    // The options are the program's arguments. Not 0: the service can't be used, and says why by this number.
    virtual int initialise(const Configuration &configuration, std::span<const std::string> launchOptions) = 0;
    virtual void lifeChanged(LifeEvent event) {}

    virtual void login() = 0;
    virtual void logout() = 0;
    virtual void pay(const PlatformOrderInfo &order, const PlatformRoleInfo &role) = 0;
    virtual void updateRole(const PlatformRoleInfo &role, bool isNew) = 0;

    virtual int channelType() const = 0;
    virtual std::string userId() const = 0;                                   // "" while nobody is signed in
    virtual std::string configurationValue(const std::string &key) const = 0; // what the channel sets for the game

    // Pages and a bar of the channel's own, where it has them.
    virtual bool isFunctionSupported(int type) const = 0;
    virtual void enterUserCenter() = 0;
    virtual void showToolBar(int position) = 0;
    virtual void hideToolBar() = 0;
};

} // namespace platform
