/*
 * Shows the ranking of a trial in a popup. The tab decides only the title; the rows and their
 * captions follow the type held in CRankListData, so the two have to agree when it opens.
 */
#include "Classes/UI/Arena/CEventWizardRankLayer.h"

#include "Classes/Game/CRootScene.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Arena/RankRows.h"

using Dunmarrow::CEventWizardRankLayer;

void AddEventWizardRankLayer(CEventWizardRankLayer::RankTab tab) {
    showPopup<CEventWizardRankLayer>(tab);
}

namespace Dunmarrow {

CEventWizardRankLayer *CEventWizardRankLayer::create(RankTab tab) {
    return orvel2d::createWith<CEventWizardRankLayer>(&CEventWizardRankLayer::initWithTab, tab);
}

bool CEventWizardRankLayer::initWithTab(RankTab tab) {
    if (!initList(ShapeFrame::popup("ranking", kSecondPopupPriority)))
        return false;
    // This needs the list, which initList has to make first.
    setNobodyIsRanked(*list());
    selectTab(tab);
    return true;
}

void CEventWizardRankLayer::selectTab(RankTab tab) {
    // The order is that of RankTab: BossTab, 1, gives BossRanks.
    constexpr RankType kTypes[] = {WizardRanks, BossRanks, CrazyAdventureRanks};
    setTitle(rankingTitle(kTypes[tab]));
}

void CEventWizardRankLayer::fill() {
    showRows(rankRows(), ownRankRow());
}

} // namespace Dunmarrow
