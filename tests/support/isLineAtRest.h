#pragma once

#include "Classes/NetWork/NetTcpUnit.h"
#include "standin/Server.h"

// Whether every byte that one side has sent has arrived at the other, and both agree on whether there is a line. A test
// lets the game's time pass only then. On the servers' thread.
inline bool isLineAtRest(NetTcpUnit &client, standin::Server &server) {
    const auto traffic = client.trafficAtRest();
    if (!traffic)
        return false;
    if (!traffic->isOpen)
        return server.sessions().empty();
    if (server.sessions().size() != 1)
        return false;
    const standin::Session &session = server.sessions().front();
    return !session.hasToSend() && traffic->bytesOut == std::uint64_t(session.bytesIn()) &&
           traffic->bytesIn == std::uint64_t(session.bytesOut());
}
