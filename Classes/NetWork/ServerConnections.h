#pragma once

#include "Classes/NetWork/NetStates.h"

#include <atomic>
#include <cstdint>

class GameNetManager;
class NetTcpUnit;

// The way to the login server and on to a game server. As soon as a connection has its keys, its first request goes out
// by itself: the sign-in, or the order to load the player.

extern NetTcpUnit *g_pNetTcpUnit;
extern GameNetManager *g_pGameNetManager;

// What the player signs in with, beside the account texts of ClientSettings.h.
extern char g_szPlatformRecord[1024]; // from the channel's login service
extern std::uint64_t g_nAccountId;    // from the login server
extern char g_createRoleName[25];
extern std::uint8_t g_selectRoleIndex; // the figure of the new role

extern int g_nLoginServerIndex;       // of the login server to try next
extern std::uint16_t g_nGameServerId; // of the server last connected

// Who has last accepted the player. In the game too he is back at the login server while the line is made anew.
enum ServerStage : int { SignedOut, AtLoginServer, AtGameServer };
extern ServerStage g_nServerStage;

// The first request of the present connection, until something is asked of a line that is gone.
enum ConnectPhase : int { NothingSent, SignInSent, PlayerAskedFor, LineMissed };
extern std::atomic<ConnectPhase> g_nConnectPhase;

extern std::atomic<int> g_bReconnect;    // only the player's record is asked for again
extern std::atomic<int> g_bReconnected;  // to be told to the player
extern std::atomic<int> g_nLastNetError; // likewise

bool initializeGameNetwork(); // once at start; starts the network thread
void stopGameNetwork();       // once, when the program ends

void connectLoginServer();                   // the configured servers in turn
void connectGameServer(std::uint16_t index); // of g_gsServerList; loads all that the player owns
void reconnectGameServer();                  // the last one, keeping what is loaded
void disconnectGameNetwork();
ConnectState getNetConnectState();

void sendCreateCharacter();
void sendReportText(const char *text);

// A silent server is asked for a sign of life every 15 seconds.
void checkHeartbeat(float frameTime);
void resetHeartbeatTimer();
