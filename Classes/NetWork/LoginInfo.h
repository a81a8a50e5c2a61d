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
extern std::int32_t HasLastLoginInfo; // 1 the file was read, 2 back at the login screen

void readLoginInfo();  // once, at start
void writeLoginInfo(); // the player has entered a game server
