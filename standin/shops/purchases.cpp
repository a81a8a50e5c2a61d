// What is bought for diamonds.

#include "standin/Errors.h"
#include "standin/Player.h"
#include "standin/Replies.h"
#include "standin/Tables.h"
#include "standin/events/Events.h"
#include "standin/shared/Role.h"

#include <algorithm>

namespace standin {

static void sendDiamonds(Session &session) {
    constexpr int kDiamonds = 1;
    session.send(2, 15, Payload().u8(kDiamonds).i32(session.player().part<Role>().diamonds));
}

static void buy(Session &session, Fields request) {
    constexpr int kStamina = 1, kPoints = 100, kMostStamina = 9999, kVipLevel = 0;
    const int kind = request.u8();
    if (kind != kStamina)
        return;
    Role &role = session.player().part<Role>();
    int &bought = today(session.player()).staminaPurchases;
    const TableRow &offer = table("ReSetBuyTimes").at(kind);
    const int price = int(offer.value("costs", bought));
    if (bought >= offer.value("vipTimes", kVipLevel))
        return sendError(session, Error::BoughtOften);
    if (role.diamonds < price)
        return sendError(session, Error::TooFewDiamonds);
    countStamina(role, session.player().now());
    role.stamina = std::min(role.stamina + kPoints, kMostStamina);
    role.diamonds -= price;
    ++bought;
    countForEvents(session.player(), StaminaPurchases, 1);
    countForEvents(session.player(), DiamondsSpent, price);
    session.send(7, 4, Payload().u8(kind));
    sendDiamonds(session);
}

static const Replies s_replies{{7, 4, buy}};

} // namespace standin
