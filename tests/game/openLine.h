#pragma once

#include "Classes/NetWork/NetTcpUnit.h"
#include "tests/network/RawServer.h"

// From here on requests leave the game, and the test hears them.
inline void openLine(NetTcpUnit &unit, RawServer &server) {
    unit.SetServerAddress("127.0.0.1", server.port());
    unit.Connect();
    unit.Step();
    server.accept();
    unit.Step();
}
