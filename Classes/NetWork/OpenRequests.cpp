#include "Classes/NetWork/OpenRequests.h"

#include <algorithm>
#include <utility>

using Dunmarrow::Net::_SNetPacket;

static std::vector<std::uint8_t> fieldsOf(const _SNetPacket &request) {
    return {request.Data, request.Data + request.Size};
}

OpenRequests::Number OpenRequests::add(const _SNetPacket &request, Kind kind) {
    m_requests.push_back({++m_last, {request.MsgType, request.MsgId}, fieldsOf(request), kind});
    return m_last;
}

OpenRequests::Number OpenRequests::find(const _SNetPacket &request) const {
    const auto same = std::ranges::find_if(m_requests, [&, fields = fieldsOf(request)](const Request &one) {
        return one.kind == Awaited && one.message == MessageName{request.MsgType, request.MsgId} &&
               one.fields == fields;
    });
    return same != m_requests.end() ? same->number : 0;
}

bool OpenRequests::isOpen(Number number) const {
    return std::ranges::count(m_requests, number, &Request::number) > 0;
}

bool OpenRequests::isAnyAwaited() const {
    return std::ranges::count(m_requests, Awaited, &Request::kind) > 0;
}

bool OpenRequests::isAnyApplied() const {
    return std::ranges::count(m_requests, Applied, &Request::kind) > 0;
}

bool OpenRequests::isApplied(MessageName message) const {
    return std::ranges::any_of(m_requests,
                               [=](const Request &one) { return one.kind == Applied && one.message == message; });
}

void OpenRequests::endApplied() {
    m_doubtful.reset();
    std::erase_if(m_requests, [](const Request &one) { return one.kind == Applied; });
}

void OpenRequests::refuseApplied() {
    m_isAppliedRefused = true;
    endApplied();
}

// What was applied before it hasn't been refused. What is awaited may be answered later, for the server may also send a
// message of this name unasked; only where no heartbeat would ever tell, it is over too.
void OpenRequests::onAnswer(MessageName message) {
    const auto answered = std::ranges::find(m_requests, message, &Request::message);
    if (answered != m_requests.end()) {
        m_doubtful.reset();
        std::erase_if(m_requests, [this, number = answered->number](const Request &one) {
            const bool isOver = one.kind == Applied || !m_areHeartbeatsAnswered;
            return one.number == number || (one.number < number && isOver);
        });
    } else if (message == m_doubtful) {
        refuseApplied();
    }
}

bool OpenRequests::onHeartbeat() {
    m_areHeartbeatsAnswered = true;
    m_answered = std::min(m_answered + 1, m_last);
    if (!isOpen(m_answered))
        return false;
    const bool wasAwaitedAgain = m_requests.front().isAwaitedAgain;
    m_requests.pop_front();
    return wasAwaitedAgain && !isAnyAwaited();
}

// It means the first that is open. Where heartbeats don't tell, what was applied may have been taken long ago; so
// rather the first that is awaited, unless an answer to that still comes.
void OpenRequests::onRefusal() {
    const auto awaited = std::ranges::find(m_requests, Awaited, &Request::kind);
    if (!m_areHeartbeatsAnswered && awaited != m_requests.end()) {
        if (awaited != m_requests.begin())
            m_doubtful = awaited->message;
        m_requests.erase(awaited);
    } else if (awaited != m_requests.begin()) {
        refuseApplied();
    }
}

void OpenRequests::onSilence() {
    ++m_last;
    if (!m_areHeartbeatsAnswered)
        endApplied(); // it would have been refused by now
}

bool OpenRequests::takeAppliedRefused() {
    return std::exchange(m_isAppliedRefused, false);
}

void OpenRequests::waitAgain(Number number) {
    if (const auto request = std::ranges::find(m_requests, number, &Request::number); request != m_requests.end())
        request->isAwaitedAgain = true;
}

void OpenRequests::onWaitInVain() {
    if (!m_areHeartbeatsAnswered)
        std::erase_if(m_requests, &Request::isAwaitedAgain);
}

void OpenRequests::onNewLine() {
    m_lost = std::exchange(m_requests, {});
    m_answered = m_last++;
    m_areHeartbeatsAnswered = false; // it may lead to another server
    m_doubtful.reset();
    m_isAppliedRefused = false;
}

bool OpenRequests::isLost(Number number) const {
    return std::ranges::count(m_lost, number, &Request::number) > 0;
}
