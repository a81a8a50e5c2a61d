#include "Classes/NetWork/OpenRequests.h"

#include "Classes/NetWork/MessageNames.h"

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

void OpenRequests::addHeartbeat() {
    m_requests.push_back({.message = kHeartbeat, .isOver = true});
}

OpenRequests::Number OpenRequests::find(const _SNetPacket &request) const {
    const auto same = std::ranges::find_if(m_requests, [&, fields = fieldsOf(request)](const Request &one) {
        return !one.isOver && one.kind == Awaited && one.message == MessageName{request.MsgType, request.MsgId} &&
               one.fields == fields;
    });
    return same != m_requests.end() ? same->number : 0;
}

bool OpenRequests::isOpen(Number number) const {
    return std::ranges::any_of(m_requests, [=](const Request &one) { return one.number == number && !one.isOver; });
}

bool OpenRequests::isAnyAwaited() const {
    return std::ranges::any_of(m_requests, [](const Request &one) { return !one.isOver && one.kind == Awaited; });
}

int OpenRequests::countApplied() const {
    return int(std::ranges::count_if(m_requests, [](const auto &one) { return !one.isOver && one.kind == Applied; }));
}

int OpenRequests::countApplied(MessageName message) const {
    return int(std::ranges::count_if(
        m_requests, [=](const Request &one) { return !one.isOver && one.kind == Applied && one.message == message; }));
}

// What was applied before it hasn't been refused. What is awaited may be answered later, for the server may also send a
// message of this name unasked.
void OpenRequests::onAnswer(MessageName message) {
    const auto answered =
        std::ranges::find_if(m_requests, [=](const Request &one) { return !one.isOver && one.message == message; });
    if (answered == m_requests.end())
        return;
    answered->isOver = true;
    std::for_each(m_requests.begin(), answered, [](Request &one) { one.isOver |= one.kind == Applied; });
}

bool OpenRequests::onHeartbeat() {
    m_areHeartbeatsAnswered = true;
    if (m_requests.empty())
        return false;
    const Request first = std::move(m_requests.front());
    m_requests.pop_front();
    return first.isAwaitedAgain && !first.isOver && !isAnyAwaited();
}

bool OpenRequests::onRefusal() {
    const auto refused = std::ranges::find(m_requests, false, &Request::isOver);
    if (refused == m_requests.end() || refused->kind != Applied)
        return false;
    for (Request &one : m_requests)
        one.isOver |= one.kind == Applied;
    return true;
}

void OpenRequests::waitAgain(Number number) {
    if (const auto request = std::ranges::find(m_requests, number, &Request::number); request != m_requests.end())
        request->isAwaitedAgain = true;
}

void OpenRequests::onWaitInVain() {
    for (Request &one : m_requests)
        one.isOver |= one.isAwaitedAgain && !m_areHeartbeatsAnswered;
}

void OpenRequests::onNewLine() {
    m_lost.clear();
    for (const Request &one : std::exchange(m_requests, {}))
        if (!one.isOver)
            m_lost.push_back(one.number);
}

bool OpenRequests::isLost(Number number) const {
    return std::ranges::find(m_lost, number) != m_lost.end();
}
