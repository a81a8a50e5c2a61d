#pragma once

#include "Classes/NetWork/MessageName.h"
#include "Classes/NetWork/NetPacket.h"

#include <cstdint>
#include <deque>
#include <vector>

// What the player has asked for and the server may still answer or refuse, in the order in which it left.
//
// An answer tells only its own name, a refusal not even that, and some requests have no answer. So a heartbeat follows
// each of them: the server takes one after the other, and when it answers the heartbeat, the request before it is over.
//
// Main thread only.
class OpenRequests {
public:
    using Number = unsigned; // of a request, from 1
    enum Kind : std::uint8_t {
        Awaited, // the answer brings the result
        Applied, // the result shows already, and only a refusal will be heard
    };

    Number add(const Dunmarrow::Net::_SNetPacket &request, Kind kind);
    void addHeartbeat(); // one that follows no request

    Number find(const Dunmarrow::Net::_SNetPacket &request) const; // awaited, and the same word for word; 0 for none
    bool isOpen(Number number) const;
    int countApplied() const;
    int countApplied(MessageName message) const;

    void onAnswer(MessageName message);
    bool onHeartbeat(); // true: the player waits again for what is over, and for nothing else
    bool onRefusal();   // true: it meant what was applied; nothing of that is open any more

    // A second press sends nothing, but the player waits again. If that is in vain too, and the server has never
    // answered a heartbeat, the next press counts.
    void waitAgain(Number number);
    void onWaitInVain();

    // The player has been loaded on a new line: what was open on the old one is lost.
    void onNewLine();
    bool isLost(Number number) const;

private:
    struct Request {
        Number number = 0;
        MessageName message;
        std::vector<std::uint8_t> fields;
        Kind kind = Awaited;
        bool isAwaitedAgain = false;
        bool isOver = false; // and its heartbeat still open
    };

    bool isAnyAwaited() const;

    std::deque<Request> m_requests; // one for each heartbeat that is to be answered
    std::vector<Number> m_lost;
    Number m_last = 0;
    bool m_areHeartbeatsAnswered = false;
};
