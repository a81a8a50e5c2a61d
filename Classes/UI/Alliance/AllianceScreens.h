#pragma once

#include "Classes/NetWork/AllianceRecords.h"

#include <span>

// The alliances, as other screens reach them.

// For players of its level: the home of his alliance, once the server has told of it, or the ways into one.
void enterAlliance();

inline bool g_bAllianceOpenHome = false;   // the home opens when the members have arrived
inline bool g_bAllianceHomeIsAsked = true; // it doesn't ask for them itself this time

// The alliances, the best first, as the server has last ranked them. The screen that has asked by requestRanking hears
// CPlayerObserver::onRankList.
std::span<const Dunmarrow::GameNet::_SSCGuildListData> getAllianceRanking();
