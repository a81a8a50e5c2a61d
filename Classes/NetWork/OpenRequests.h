#pragma once

#include "Classes/NetWork/MessageName.h"
#include "Classes/NetWork/NetPacket.h"

#include <cstdint>
#include <deque>
#include <optional>
#include <vector>

// What the player has asked for and the server may still answer or refuse, in the order in which it left.
//
// An answer tells only its own name, a refusal not even that, and some requests have no answer. So a heartbeat follows
// each of them: the server takes one after the other, and when it answers the heartbeat, the request before it is over.
//
// Some servers answer none. So one leaves ahead of all requests, and until it is answered, any other sign will do: the
// answer to a later request ends all before it, a refusal ends what has been awaited longest, a second wait in vain
// ends that wait, and fifteen seconds what was applied.
//
// Main thread only.
class OpenRequests {
public:
    using Number = unsigned; // of a request and the heartbeat behind it, from 1
    enum Kind : std::uint8_t {
        Awaited, // the answer brings the result
        Applied, // the result shows already, and only a refusal will be heard
    };

    Number add(const Dunmarrow::Net::_SNetPacket &request, Kind kind);

    Number find(const Dunmarrow::Net::_SNetPacket &request) const; // awaited, and the same word for word; 0 for none
    bool isOpen(Number number) const;
    bool isAnyApplied() const;
    bool isApplied(MessageName message) const;

    void onAnswer(MessageName message);
    bool onHeartbeat(); // true: the player waits again for what is over, and for nothing else
    void onRefusal();
    void onSilence();          // a heartbeat has left that follows no request
    bool takeAppliedRefused(); // true once, when what was applied has been refused: all must come anew

    // A second press sends nothing, but the player waits again.
    void waitAgain(Number number);
    void onWaitInVain();

    // The player has been loaded on a new line, and its first heartbeat leaves. What was open on the old one is lost.
    void onNewLine();
    bool isLost(Number number) const;

private:
    struct Request {
        Number number = 0;
        MessageName message;
        std::vector<std::uint8_t> fields;
        Kind kind = Awaited;
        bool isAwaitedAgain = false;
    };

    bool isAnyAwaited() const;
    void endApplied();
    void refuseApplied();

    std::deque<Request> m_requests;
    std::deque<Request> m_lost;
    Number m_last = 0;     // of the heartbeats that have left
    Number m_answered = 0; // of those that were answered
    bool m_areHeartbeatsAnswered = false;
    std::optional<MessageName> m_doubtful; // ended by a refusal that may have meant what was applied before it
    bool m_isAppliedRefused = false;
};
