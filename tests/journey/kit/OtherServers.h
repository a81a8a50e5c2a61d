#pragma once

#include "standin/Server.h"

#include <span>

// Servers that keep what the game may rely on, but not the habits of ours:
//     play({.name = "…", .prepare = server.prepare}, …);
struct OtherServer {
    const char *name;
    void (*prepare)(standin::Server &server);
    double delay; // seconds after which all that was done is told
};
std::span<const OtherServer> otherServers(); // ours is the first
