#pragma once

#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/awaitedPage.h"
#include "Classes/NetWork/AllianceRecords.h"

#include <span>
#include <vector>

// The alliances, as other screens reach them.

// For players of its level: the home of his alliance, once the server has told of it, or the ways into one.
void enterAlliance();

inline bool g_bAllianceHomeIsAsked = true; // it doesn't ask for them itself this time

// Sends a request that is answered with the members, and waits for them. False when nothing has left.
template <class... Fields>
bool askForAllianceHome(MessageName request, const Fields &...fields) {
    if (sendAndWait(writeRequest(request, fields...)) == 0)
        return false;
    awaitPage(AllianceHomeInterface); // the members come last
    return true;
}

// The alliances, the best first, as the server has last ranked them. The screen that has asked by requestRanking hears
// CPlayerObserver::onRankList, and shows each in a CAllianceApplyItemLayer (CAllianceApplicationList.h).
std::span<const Dunmarrow::GameNet::_SSCGuildListData> getAllianceRanking();
void setAllianceRanking(std::vector<Dunmarrow::GameNet::_SSCGuildListData> alliances);
