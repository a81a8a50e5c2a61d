#pragma once

#include "platform/ChannelService.h"

#include <map>

namespace platform {

// Where the game is published through no channel. It signs in whom the setting "ChannelUser" names, without asking; the
// program's argument --user=NAME changes that. It takes no money, but tells the game's server of each order as a real
// channel would, at the address in the setting "ChannelPayURL": the payment succeeds when the server accepts it.
class StandInChannel final : public ChannelService {
public:
    static constexpr int kPaymentFailed = -400;

    static StandInChannel &instance();

    // What it is asked for next fails with this error, or is cancelled.
    void failNext(int error) { m_nextError = error; }

    // What it was told last.
    const PlatformRoleInfo &role() const { return m_role; }
    bool isNewRole() const { return m_isNewRole; }
    const PlatformOrderInfo &order() const { return m_order; }

    int initialise(const Configuration &configuration, std::span<const std::string> launchOptions) override;
    void login() override;
    void logout() override;
    void pay(const PlatformOrderInfo &order, const PlatformRoleInfo &role) override;
    void updateRole(const PlatformRoleInfo &role, bool isNew) override;
    int channelType() const override { return 0; }
    std::string userId() const override { return m_userId; }
    std::string configurationValue(const std::string &key) const override { return ""; }
    bool isFunctionSupported(int type) const override { return false; }
    void enterUserCenter() override {}
    void showToolBar(int position) override {}
    void hideToolBar() override {}

private:
    int answer(const char *name, std::map<std::string, std::string> texts = {}); // gives the error

    int m_nextError = 0;
    std::string m_userId;
    PlatformRoleInfo m_role;
    bool m_isNewRole = false;
    PlatformOrderInfo m_order;
};

} // namespace platform
