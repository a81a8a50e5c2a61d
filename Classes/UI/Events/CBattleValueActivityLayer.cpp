/*
 * Shows the event of the team's power in three tabs: goals to claim, the ranking, and the prizes
 * for its places. fill sets title and tabs and then builds the rows of the open tab alone. It
 * reads tables and player data anew at each call, so the observer methods need only ask for a
 * refill. The ranking lies in a store shared with other screens, which is why leaving this one
 * clears it under a condition.
 */
#include "Classes/UI/Events/CBattleValueActivityLayer.h"

#include "Classes/Data/Player/BattleValueActivity.h"
#include "Classes/Data/Player/CRankListData.h"
#include "Classes/Data/Tables/ActivityTables.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Arena/RankRows.h"
#include "Classes/UI/Events/EventClaims.h"
#include "Classes/UI/Events/EventTexts.h"

using namespace Dunmarrow::Event;
using Dunmarrow::Data::CPlayer;

namespace Dunmarrow {

static const InterfaceScreen<CBattleValueActivityLayer> s_screen(BattleValueActivityInterface);

// Places in the list given to setTabs. The prizes come third and have no constant, as fill shows
// them for whatever isn't one of these two.
static constexpr std::size_t kGoalsTab = 0, kRankingTab = 1;

bool CBattleValueActivityLayer::init() {
    return initList(ShapeFrame::page(HomePageInterface));
}

// The screen that comes next may have asked for a ranking of its own.
void CBattleValueActivityLayer::onExit() {
    if (CRankListData::getInstance().isFromBattleValueLayer())
        CRankListData::getInstance().clearAllRankData();
    // Should the layer enter again, it begins with the goals.
    openTab(kGoalsTab);
    CListShape::onExit();
}

void CBattleValueActivityLayer::fill() {
    setTitle(say(kPowerText));
    // Only the goals are given a dot; the rows of prizes have nothing to claim.
    setTabs({{say(kGoalsText), tables().IsExistBattleValueActivityRedFlag()}, {say(kRankingText)}, {say(kPrizesText)}});
    if (openedTab() == kGoalsTab)
        showGoals();
    else if (openedTab() == kRankingTab)
        refreshRankList();
    else
        showPrizes();
}

std::string CBattleValueActivityLayer::headLine() const {
    return timeLeftText(g_nBattleValueActivityTime);
}

void CBattleValueActivityLayer::showGoals() {
    // Read once, so that all goals are measured against the same figure. With a power of 5000,
    // goals of 4000 and 5000 are reached and one of 6000 is still on the way.
    const int power = CPlayer::getInstance().GetDeckBattleValue();
    std::vector<ClaimRow> rows;
    // Rows count from 1 up to and including the number of items, and one that the table lacks is
    // skipped. The goal's id goes out in 16 bits, so it must stay below 65536.
    for (int row = 1; row <= tables().GetBattleValueFinishedItemNum(); ++row)
        if (const SActivityBasicData *goal = tables().GetBattleValueFinishedInfo(row))
            rows.push_back({.picture = "json/texture/events/power.png",
                            .title = goal->text,
                            .done = power,
                            .aim = goal->threshold,
                            .rewards = listOf(goal->rewards),
                            .state = stateOf(goal->collected, power >= goal->threshold, ClaimState::OnTheWay),
                            .verb = claimVerbWithPower(kClaimBattleValueGoal, std::uint16_t(goal->id))});
    showRows(std::move(rows));
}

void CBattleValueActivityLayer::refreshRankList() {
    // The player's own row is handed over apart from the others. Until the ranking arrives this
    // shows what the store holds, and onRankList then fills the tab again.
    showRows(rankRows(), ownRankRow());
}

void CBattleValueActivityLayer::showPrizes() {
    std::vector<ClaimRow> rows;
    // Counted from 1 like the goals, but with neither progress nor a button: a line of text stands
    // in for them.
    for (int row = 1; row <= tables().GetBattleValueRewardItemNum(); ++row)
        if (const SActivityBasicData *prize = tables().GetBattleValueRewardInfo(row))
            rows.push_back({.picture = "json/texture/pic/achieve_arena.png",
                            .title = prize->text,
                            .text = say(kPrizeByLetterText),
                            .rewards = listOf(prize->rewards)});
    showRows(std::move(rows));
}

} // namespace Dunmarrow
