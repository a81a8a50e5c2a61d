#pragma once

#include "standin/Session.h"

namespace standin {

// Why the game server refuses a request. The client has a text for each.
enum class Error {
    InvalidName = 7,
    NameIsTaken = 14,
    InvalidAccount = 17,
    TooFewDiamonds = 23,
    BoughtOften = 59,
};

inline void sendError(Session &session, Error error) {
    session.send(2, 1, Payload().i32(int(error)));
}

} // namespace standin
