/*
 * Holds the game servers and the index of the last one.
 */
#include "Classes/NetWork/LoginRecords.h"

std::vector<Dunmarrow::GameNet::_SGameServerInfo> g_gsServerList;
std::uint32_t g_nLastServerIndex = 0;
