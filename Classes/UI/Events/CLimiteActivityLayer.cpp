/*
 * Shows the limited activities, one tab for each slot that CLimitUiData fills, and the goals of
 * the opened tab as rows to claim. Progress and states come from CLimitUiData, while texts,
 * targets and rewards come from the table, joined by the reward's id. A tab's index is its slot,
 * so reloadActivityTable and headLine find the activity by openedTab.
 */
#include "Classes/UI/Events/CLimiteActivityLayer.h"

#include "Classes/Data/Player/CLimitUiData.h"
#include "Classes/Data/Tables/ActivityTables.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Events/EventScreens.h"
#include "Classes/UI/Events/EventTexts.h"
#include "Classes/UI/Events/goVerb.h"

using namespace Dunmarrow::Event;

Dunmarrow::CGameBaseLayer *createLimitedActivitiesPopup() {
    return Dunmarrow::CLimiteActivityLayer::create();
}

namespace Dunmarrow {

static const SLimitItemInfo *activityIn(std::size_t slot) {
    return CLimitUiData::getInstance().getLimitInfoBySequenceIndex(int(slot));
}

static const SLimitActivityData *goalOf(const SLimitItemInfo::Reward &reward) {
    return CGameDataManager::getInstance().GetLimitBaseData(reward.id);
}

bool CLimiteActivityLayer::init() {
    if (!initList(ShapeFrame::popup("offers")))
        return false;
    setTitle(say(kOffersText));
    // Runs downwards so that the last tab opened, the one that stays, is the lowest slot with a
    // reward: with rewards in 1 and 3 it is 1.
    for (int slot = CLimitUiData::kSlots - 1; slot >= 0; --slot)
        if (CLimitUiData::getInstance().IsKindHasReward(slot))
            openTab(slot);
    return true;
}

void CLimiteActivityLayer::fill() {
    std::vector<Tab> tabs;
    // Stops at the first empty slot; skipping one instead would shift the tabs against their
    // slots.
    for (int slot = 0; const SLimitItemInfo *activity = activityIn(slot); ++slot) {
        const SLimitActivityData *first = goalOf(activity->rewards[0]);
        tabs.push_back({first ? first->title : "", CLimitUiData::getInstance().IsKindHasReward(slot)});
    }
    setTabs(tabs);
    reloadActivityTable();
}

void CLimiteActivityLayer::reloadActivityTable() {
    const SLimitItemInfo *activity = activityIn(openedTab());
    std::vector<ClaimRow> rows;
    for (int i = 0; activity && i < activity->rewardCount; ++i) {
        const SLimitActivityData *goal = goalOf(activity->rewards[i]);
        if (!goal)
            continue;
        // The entry's own state decides whether a reward is due; progress only feeds the bar,
        // capped so that 12 of 10 shows as 10.
        const int state = activity->rewards[i].state;
        const bool isDue = state == SLimitItemInfo::Reached;
        rows.push_back({.title = goal->text,
                        .done = std::min(activity->progress, goal->target),
                        .aim = goal->target,
                        .rewards = listOf(goal->rewards),
                        .state = stateOf(state == SLimitItemInfo::Received, isDue,
                                         goal->canGo ? ClaimState::Go : ClaimState::OnTheWay),
                        .verb = isDue ? claimVerb(goal->id, kClaimLimitActivity, std::uint16_t(goal->id))
                                      : goVerb(*this, goal->kind)});
    }
    showRows(std::move(rows));
}

std::string CLimiteActivityLayer::headLine() const {
    const SLimitItemInfo *activity = activityIn(openedTab());
    return timeLeftText(activity ? activity->cdTime : 0);
}

} // namespace Dunmarrow
