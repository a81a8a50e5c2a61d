#pragma once

#include "platform/ChannelService.h"

namespace platform {

// Where the game is published through no channel. It signs in whom the setting "ChannelUser" names, without asking, and
// every payment succeeds. The program's argument --user=NAME changes the setting.
class StandInChannel final : public ChannelService {
public:
    static StandInChannel &instance();

    // What it is asked for next fails with this error, or is cancelled.
    void failNext(int error) { m_nextError = error; }

    int initialise(const Configuration &configuration, std::span<const std::string> launchOptions) override;
    void login() override;
    void logout() override;
    void pay(const ChannelOrder &order, const ChannelRole &role) override;
    void updateRole(const ChannelRole &role, bool isNew) override;
    bool isFunctionSupported(int type) const override { return false; }
    int channelType() const override { return 0; }

private:
    int m_nextError = 0;
};

} // namespace platform
