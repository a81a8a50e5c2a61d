/*
 * Plays the part of a channel within the program. Each request is answered by a notice, so that
 * the game hears of the outcome as an observer and not from the call itself. An error prepared
 * with `failNext` is used up by the first request that reaches `answer`, while a payment without
 * one is decided by the server's reply.
 */
#include "platform/StandInChannel.h"
#include "platform/MainQueue.h"
#include "platform/Notices.h"
#include "platform/Settings.h"
#include "platform/Web.h"

#include <string_view>
#include <utility>

namespace platform {

static constexpr const char *kUser = "ChannelUser", *kPayAddress = "ChannelPayURL";
static constexpr const char *kStandInsPayAddress = "http://127.0.0.1:9080/pay";

ChannelService &ChannelService::shared() {
    return StandInChannel::instance();
}

StandInChannel &StandInChannel::instance() {
    static StandInChannel channel;
    return channel;
}

int StandInChannel::answer(const char *name, std::map<std::string, std::string> texts) {
    // Taking the error resets it: after `failNext(5)` one request fails with 5 and the following
    // one succeeds.
    const int error = std::exchange(m_nextError, 0);
    // Queued, so that observers run on the main thread when the queue next does, not inside the
    // request.
    MainQueue::post([notice = Notices::Notice{name, error, std::move(texts)}] { Notices::post(notice); });
    return error;
}

int StandInChannel::initialise(const Configuration &, std::span<const std::string> launchOptions) {
    constexpr std::string_view kOption = "--user=";
    // The name is stored as a setting and so holds for later launches as well; of several such
    // options the last one wins.
    for (const std::string &option : launchOptions)
        if (option.starts_with(kOption))
            Settings::setText(kUser, option.substr(kOption.size()));
    return answer(kInitialised);
}

void StandInChannel::login() {
    // `has` and not a test for empty text: a user stored as "" signs in as "", and "player" is
    // used only without the setting.
    const std::string user = Settings::has(kUser) ? Settings::text(kUser) : "player";
    // The user changes at once, before the notice is delivered; a failed login leaves the former
    // one.
    if (answer(kLogin, {{"uid", user}, {"user_name", user}, {"user_token", ""}}) == 0)
        m_userId = user;
}

void StandInChannel::logout() {
    if (answer(kLogout) == 0)
        m_userId.clear();
}

void StandInChannel::pay(const PlatformOrderInfo &order, const PlatformRoleInfo &role) {
    // Kept before the outcome is known, so that `order` and `role` show a failed payment too.
    m_order = order;
    m_role = role;
    const std::map<std::string, std::string> texts{{"orderId", "stand-in " + order.gameOrderId},
                                                   {"cpOrderId", order.gameOrderId},
                                                   {"extraParams", order.extraParams}};
    // Only looked at here, since `answer` must still find the error to take it; the server isn't
    // asked.
    if (m_nextError != 0) {
        answer(kPayment, texts);
        return;
    }
    const std::string address = Settings::has(kPayAddress) ? Settings::text(kPayAddress) : kStandInsPayAddress;
    // The texts are captured by value because the reply may come after this call has returned.
    Web::post(address, {{"order", order.gameOrderId}, {"goods", order.goodsId}}, [texts](const Web::Reply &reply) {
        constexpr int kAccepted = 200;
        Notices::post({kPayment, reply.status == kAccepted ? 0 : kPaymentFailed, texts});
    });
}

void StandInChannel::updateRole(const PlatformRoleInfo &role, bool isNew) {
    m_role = role;
    m_isNewRole = isNew;
}

} // namespace platform
