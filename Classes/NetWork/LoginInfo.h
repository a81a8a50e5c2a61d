#pragma once

#include "Classes/NetWork/LoginRecords.h"

#include <array>
#include <cstdint>

// LoginInfo.bin: who signed in last, and the servers entered, newest first. A file that is missing or damaged leaves
// these as they were.
extern char LoginAccountRecord[72];
extern char LoginAccountText[24];
extern std::uint8_t LastLoginServerCount;
extern std::array<Dunmarrow::GameNet::_SGameServerInfo, 2> LastLoginServers;

enum LastLogin : std::int32_t { NoLastLogin, LastLoginRead, BackAtLogin };
extern LastLogin HasLastLoginInfo; // until the choice of servers has used it

void readLoginInfo();  // once, at start
void writeLoginInfo(); // the player has entered a game server
