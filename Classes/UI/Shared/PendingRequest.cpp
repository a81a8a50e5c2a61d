/*
 * Tells whether a request is still awaited by comparing the round stamped on it with a shared
 * counter. Giving up raises the counter, so all requests of earlier rounds lapse at once without a
 * list of them. Awaiting stamps the request and puts up the wait overlay, which an answer takes
 * down.
 */
#include "Classes/UI/Shared/PendingRequest.h"

#include "Classes/Common/GameLog.h"

namespace Dunmarrow {

static unsigned s_round = 1; // what was asked in an earlier one is no longer awaited

void giveUpPendingRequests() {
    ++s_round;
}

bool PendingRequestBase::isNotGivenUp() const {
    return m_round == s_round;
}

bool PendingRequestBase::isAwaited() const {
    return isNotGivenUp() && g_pGameNetManager && g_pGameNetManager->IsConnected();
}

bool PendingRequestBase::isJustGivenUp() const {
    // A request stamped in round 3 counts as just given up while the counter is 4, and no longer
    // at 5.
    return m_round + 1 == s_round;
}

void PendingRequestBase::await() {
    m_round = s_round;
    AddNetDelayLayer(true);
}

void PendingRequestBase::answered(bool wasAsked) const {
    RemoveNetDelayLayer();
    if (!wasAsked)
        logAssertInfo("an answer follows its request");
}

} // namespace Dunmarrow
