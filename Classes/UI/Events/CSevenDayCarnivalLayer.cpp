/*
 * Fills the carnival's two rows of tabs and its tasks, and the popup with its final prize. Days
 * and lists count from 1 in the data and from 0 in the tabs, so a passage between them adds or
 * takes 1. Both popups remember the day they were filled for and look every second: a new day
 * fills them again, day 0 closes them. isDue is the one test behind the tabs' marks, the choice of
 * the opened tab and the tasks' claim buttons.
 */
#include "Classes/UI/Events/CSevenDayCarnivalLayer.h"

#include "Classes/Data/Player/CSevenDayUIData.h"
#include "Classes/Data/Tables/SevenDayTables.h"
#include "Classes/Data/shorthands.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Events/EventScreens.h"
#include "Classes/UI/Events/EventTexts.h"
#include "Classes/UI/Events/goVerb.h"

#include <algorithm>

using namespace Dunmarrow::Event;
using Dunmarrow::Data::CPlayer;

Dunmarrow::CGameBaseLayer *createCarnivalPopup() {
    return Dunmarrow::CSevenDayCarnivalLayer::create();
}

namespace Dunmarrow {

static const CSevenDayUIData &carnival() {
    return CSevenDayUIData::getInstance();
}

// Days and tabs count from 1.
static std::vector<const SSevenDayCarnivalData *> tasksOf(int day, int tab) {
    std::vector<const SSevenDayCarnivalData *> tasks;
    for (const int id : carnival().getSevenDayUIItems(day, tab))
        if (const SSevenDayCarnivalData *task = tables().GetSevenDayBaseData(id))
            tasks.push_back(task);
    return tasks;
}

static bool isDue(const SSevenDayCarnivalData *task) {
    return !task->claimed && carnival().getTaskProgress(*task) >= task->target;
}

static int firstTabWithReward(int day) { // 0 for none
    for (int tab = 1; tab <= CSevenDayUIData::kTabs; ++tab)
        if (std::ranges::any_of(tasksOf(day, tab), isDue))
            return tab;
    return 0;
}

bool CSevenDayCarnivalLayer::init() {
    if (!initList(ShapeFrame::popup("carnival")))
        return false;
    setTitle(say(kCarnivalText));
    setHeadButton({say(kPrizeText), [this] { openPrizes(); }});
    // Walks from the first day to one with a reward, or stops at the open day: on day 4 with a
    // reward waiting on day 2 it opens 2, with none it opens 4.
    int day = 1;
    while (day < carnival().getOpenDay() && firstTabWithReward(day) == 0)
        ++day;
    openDay(day);
    return true;
}

void CSevenDayCarnivalLayer::openDay(int day) {
    openTab(day - 1);
    // firstTabWithReward gives 0 when nothing waits; max turns that into list 1, which is tab 0.
    openTab(std::max(firstTabWithReward(day), 1) - 1, LowerTabs);
}

void CSevenDayCarnivalLayer::onTabTapped(TabRow row) {
    // A new day picks its own list, the one with a reward if there is one, rather than keep the
    // list opened under the day before.
    if (row == UpperTabs)
        openDay(int(openedTab()) + 1);
    CListShape::onTabTapped(row);
}

void CSevenDayCarnivalLayer::fill() {
    // Set before showTabs, which makes a tab for each day up to it, and kept for everySecond to
    // compare.
    m_days = carnival().getOpenDay();
    showTabs();
    reloadTaskTable();
}

void CSevenDayCarnivalLayer::showTabs() {
    std::vector<Tab> days, lists;
    for (int day = 1; day <= m_days; ++day)
        days.push_back({say(kDayText, day), firstTabWithReward(day) != 0});
    setTabs(days);
    for (int tab = 1; tab <= CSevenDayUIData::kTabs; ++tab) {
        const auto tasks = tasksOf(int(openedTab()) + 1, tab);
        lists.push_back({tasks.empty() ? "" : tasks.front()->tabTitle, std::ranges::any_of(tasks, isDue)});
    }
    setTabs(lists, LowerTabs);
}

void CSevenDayCarnivalLayer::reloadTaskTable() {
    std::vector<ClaimRow> rows;
    for (const SSevenDayCarnivalData *task : tasksOf(int(openedTab()) + 1, int(openedTab(LowerTabs)) + 1))
        rows.push_back(
            {.title = task->text,
             .done = std::min(carnival().getTaskProgress(*task), task->target),
             .aim = task->target,
             .rewards = listOf(task->rewards),
             .state = stateOf(task->claimed, isDue(task), task->canGo ? ClaimState::Go : ClaimState::OnTheWay),
             .verb = isDue(task) ? claimVerb(task->id, kClaimCarnivalTask, std::uint8_t(task->id))
                                 : goVerb(*this, task->type)});
    showRows(std::move(rows));
}

void CSevenDayCarnivalLayer::everySecond() {
    // Returns at once, as a closed popup has nothing left to refresh.
    if (carnival().getOpenDay() == 0)
        return close();
    if (carnival().getOpenDay() != m_days)
        fill();
    CListShape::everySecond();
}

std::string CSevenDayCarnivalLayer::headLine() const {
    return timeLeftText(carnival().getCDTime());
}

// Beside this one, which lies in front of the usual popups.
void CSevenDayCarnivalLayer::openPrizes() {
    if (CSevenDayAllRewardLayer *prizes = CSevenDayAllRewardLayer::create())
        getParent()->addChild(prizes);
}

// --- The final prize

static constexpr int kPercentALevel = 10;

static int percentClaimed() {
    const int tasks = tables().GetSevenDayBaseDataNum();
    // Multiplied before the division, which drops the rest: 17 of 42 tasks give 1700 / 42 = 40.
    // The check keeps an empty table from dividing by 0.
    return tasks > 0 ? tables().GetSevenDayFinishReward() * 100 / tasks : 0;
}

static ClaimRow prizeRow(int level, Text text, ClaimState state) {
    const SSevenDayAwardData *prize = tables().GetSevenDayAllAwardData(level);
    return {.picture = "json/texture/events/prize.png",
            .title = say(kPrizeRowText, level * kPercentALevel),
            .text = say(text),
            .done = percentClaimed(),
            .aim = level * kPercentALevel,
            .rewards = {prize ? prize->reward : SRewardItem{}},
            .state = state,
            .verb = claimVerb(level, kClaimCarnivalPrize, std::uint8_t(level))};
}

void CSevenDayAllRewardLayer::fill() {
    m_day = carnival().getOpenDay();
    // At 47 percent with ten levels, reached is 4 and the rows are 4, 5 and 10. At 95 the next
    // level is the highest, so just 9 and 10 appear; at 100 only 10.
    const int highest = tables().GetSevenDayMaxLevel(), reached = std::min(percentClaimed() / kPercentALevel, highest);
    const bool isTaken = CPlayer::getInstance().GetStateFlag(CPlayer::SevenDayRewardTaken);
    const ClaimState ahead = isTaken ? ClaimState::None : ClaimState::OnTheWay;
    std::vector<ClaimRow> rows;
    // The reached prize is Ready on day kDays alone, unless it is taken; before that day its row
    // has state None.
    if (reached > 0)
        rows.push_back(
            prizeRow(reached, kPrizeRuleText, stateOf(isTaken, m_day == CSevenDayUIData::kDays, ClaimState::None)));
    if (reached + 1 < highest)
        rows.push_back(prizeRow(reached + 1, reached > 0 ? kNextPrizeText : kPrizeRuleText, ahead));
    if (reached < highest)
        rows.push_back(prizeRow(highest, kGrandPrizeText, ahead));
    setTitle(say(kPrizeTitleText));
    showRows(std::move(rows));
}

void CSevenDayAllRewardLayer::everySecond() {
    if (carnival().getOpenDay() == 0)
        close();
    else if (carnival().getOpenDay() != m_day)
        fill();
}

std::string CSevenDayAllRewardLayer::headLine() const {
    return say(kPercentDoneText, percentClaimed());
}

} // namespace Dunmarrow
