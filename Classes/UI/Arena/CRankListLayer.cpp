/*
 * Shows the rankings in one tabbed page and asks for them as they are needed. The tapped tab is
 * written to CRankListData as the current type, and fill() reads it back from there to choose the
 * tab, the title and the rows. m_arrived keeps which types have been answered, and onRankList sets
 * it and draws the list anew.
 */
#include "Classes/UI/Arena/CRankListLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/UI/Alliance/AllianceScreens.h"
#include "Classes/UI/Alliance/CAllianceApplicationList.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Arena/RankRows.h"

#include <algorithm>

namespace Dunmarrow {

static const InterfaceScreen<CRankListLayer> s_screen(RankListInterface);

// The position is the tab and the value its type. They differ, so openedTab() has to go through
// this table, and fill() searches it for the way back.
static constexpr RankType kTabs[] = {BattleValueRanks,    MissionStarRanks, ArenaRanks,
                                     CrazyAdventureRanks, BossRanks,        AllianceRanks};

static CRankListData &rankings() {
    return CRankListData::getInstance();
}

bool CRankListLayer::init() {
    constexpr std::uint32_t kTabText = 1310; // and the type
    if (!initList(ShapeFrame::page(HomePageInterface)))
        return false;
    std::vector<Tab> tabs;
    for (const RankType type : kTabs)
        tabs.push_back({GetString(kTabText + type)});
    setTabs(tabs);
    return true;
}

// The screen that comes next may have asked for a ranking of its own.
void CRankListLayer::onExit() {
    if (rankings().isFromAllRankLayer())
        rankings().clearAllRankData();
    // The next visit starts with nothing arrived and asks again.
    m_arrived.reset();
    CListShape::onExit();
}

void CRankListLayer::onTabTapped(TabRow) {
    const RankType type = kTabs[openedTab()];
    // The type is set before the refresh below, or fill() would open the former tab again.
    rankings().setRankType(type);
    rankings().setRankListLayerType(RanksForRankList);
    if (!m_arrived[type] || rankings().getRankNum() == 0) { // the alliances are never among its records
        // The mark is taken back before the request, so that fill() shows a blank list during the
        // wait instead of saying that nobody is ranked.
        m_arrived.reset(type);
        requestRanking(type, RanksForRankList);
    }
    refreshRankList();
}

void CRankListLayer::onRankList() {
    // An answer that was asked for by another screen, or that comes while this one isn't running,
    // is left alone.
    if (!isRunning() || !rankings().isFromAllRankLayer())
        return;
    m_arrived.set(rankings().getRankType());
    refreshRankList();
}

void CRankListLayer::refreshRankList() {
    refill();
    list()->toStart();
}

void CRankListLayer::fill() {
    const RankType *tab = std::ranges::find(kTabs, rankings().getRankType());
    // A type without a tab, such as WizardRanks, falls back to the first one.
    if (tab == std::end(kTabs))
        tab = kTabs;
    openTab(tab - kTabs);
    setTitle(rankingTitle(*tab));
    if (!m_arrived[*tab]) {
        list()->setEmptyTexts("", ""); // it isn't known yet that nobody is there
        return showRows(std::vector<RankRow>());
    }
    setNobodyIsRanked(*list());
    if (*tab == AllianceRanks)
        showAlliances();
    else
        showPlayers();
}

void CRankListLayer::showPlayers() {
    std::vector<RankRow> rows = rankRows();
    // rankRows() makes one row per record in the same order, so the running index finds the record
    // of each row. The handler keeps a copy of it and doesn't depend on the ranking data when the
    // portrait is tapped.
    for (int index = 0; RankRow & row : rows)
        row.onHead = [player = *rankings().getRankInfo(index++)] { AddDeckHeroesLayer(player); };
    showRows(std::move(rows), ownRankRow());
}

void CRankListLayer::showAlliances() {
    const GuildList alliances(getAllianceRanking().begin(), getAllianceRanking().end());
    showRows(std::vector<RankRow>()); // without a line of his own
    // The rows are of another class here, so they go straight to the list after showRows has
    // emptied it. The closure carries its own copy of the alliances.
    list()->show<CAllianceApplyItemLayer>(
        alliances.size(),
        [alliances](CAllianceApplyItemLayer &row, std::size_t index) { row.SetGuildInfo(index, alliances[index]); });
}

} // namespace Dunmarrow
