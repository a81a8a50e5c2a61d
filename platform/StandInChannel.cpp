#include "platform/StandInChannel.h"
#include "platform/MainQueue.h"
#include "platform/Notices.h"
#include "platform/Settings.h"

#include <string_view>
#include <utility>

namespace platform {

static constexpr const char *kUser = "ChannelUser";

ChannelService &ChannelService::shared() {
    return StandInChannel::instance();
}

StandInChannel &StandInChannel::instance() {
    static StandInChannel channel;
    return channel;
}

int StandInChannel::answer(const char *name, std::map<std::string, std::string> texts) {
    const int error = std::exchange(m_nextError, 0);
    MainQueue::post([notice = Notices::Notice{name, error, std::move(texts)}] { Notices::post(notice); });
    return error;
}

int StandInChannel::initialise(const Configuration &, std::span<const std::string> launchOptions) {
    constexpr std::string_view kOption = "--user=";
    for (const std::string &option : launchOptions)
        if (option.starts_with(kOption))
            Settings::setText(kUser, option.substr(kOption.size()));
    return answer(kInitialised);
}

void StandInChannel::login() {
    const std::string user = Settings::has(kUser) ? Settings::text(kUser) : "player";
    if (answer(kLogin, {{"uid", user}, {"user_name", user}, {"user_token", ""}}) == 0)
        m_userId = user;
}

void StandInChannel::logout() {
    if (answer(kLogout) == 0)
        m_userId.clear();
}

void StandInChannel::pay(const PlatformOrderInfo &order, const PlatformRoleInfo &role) {
    m_order = order;
    m_role = role;
    answer(kPayment, {{"orderId", "stand-in " + order.gameOrderId},
                      {"cpOrderId", order.gameOrderId},
                      {"extraParams", order.extraParams}});
}

void StandInChannel::updateRole(const PlatformRoleInfo &role, bool isNew) {
    m_role = role;
    m_isNewRole = isNew;
}

} // namespace platform
