/*
 * Derives the carnival's open day from the seconds left, and a task's progress from that day and a
 * count. Both ways to set the time end in updateOpenDay(), so the day follows the seconds. Counts
 * come from the server, grow with addSevenDayTypeProgress(), or, for three types, are asked of the
 * player model. hasClaimableTask() puts the listed tasks, their targets and this progress
 * together.
 */
#include "Classes/Data/Player/CSevenDayUIData.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Common/fit.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/Counting.h"
#include "Classes/Data/Player/countDown.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/SevenDayTables.h"

#include <algorithm>

namespace Dunmarrow {

static constexpr std::size_t kTasksInTab = 10;
static constexpr int kDaySeconds = 24 * 60 * 60;

CSevenDayUIData &CSevenDayUIData::getInstance() {
    static CSevenDayUIData s_carnival;
    return s_carnival;
}

void CSevenDayUIData::setCDTime(int seconds) {
    m_secondsLeft = std::max(seconds, 0);
    updateOpenDay();
}

void CSevenDayUIData::updateCountdown(int seconds) {
    m_secondsLeft = countDown(m_secondsLeft, seconds);
    updateOpenDay();
}

// The last day is the one with less than a whole day left.
void CSevenDayUIData::updateOpenDay() {
    // With 604800 seconds left, 7 - 7 gives 0, which is raised to 1; 86400 left give 7 - 1 = 6,
    // and 86399 give 7. No time left gives 0.
    m_openDay = m_secondsLeft > 0 ? std::max(kDays - m_secondsLeft / kDaySeconds, 1) : 0;
}

void CSevenDayUIData::setSevenDayUIItemInfo(int day, int tab, int taskId) {
    if (day < 1 || day > kDays || tab < 1 || tab > kTabs) {
        gameLog::assertion("setSevenDayUIItemInfo", 37);
        return;
    }
    std::vector<int> &tasks = m_tasks[day - 1][tab - 1];
    if (tasks.size() < kTasksInTab)
        tasks.push_back(taskId);
    else
        gameLog::assertion("setID", 36);
}

void CSevenDayUIData::setSevenDayTypeAtDay(int type, int day) {
    if (type >= 0 && type < kTypes)
        m_typeDays[type] = day;
}

void CSevenDayUIData::setSevenDayTypeProgressFromSever(int type, int progress) {
    if (type >= 0 && type < kTypes)
        m_progress[type] = progress;
}

void CSevenDayUIData::addSevenDayTypeProgress(int type, int amount) {
    // Added in 64 bits, so that the sum can't overflow before fit() brings it back to an int.
    if (type < 0 || type >= kTypes)
        gameLog::assertion("addSevenDayTypeProgress", 63);
    else if (m_openDay >= m_typeDays[type])
        m_progress[type] = fit<int>(std::int64_t{m_progress[type]} + amount);
}

int CSevenDayUIData::getTaskProgress(const SSevenDayCarnivalData &task) const {
    // Until the type's day has come the progress reads as 0, even if the server has already sent a
    // count.
    if (task.type < 0 || task.type >= kTypes || m_openDay < m_typeDays[task.type])
        return 0;
    // Some count what the player owns, just as achievements do.
    Data::CPlayer &player = Data::CPlayer::getInstance();
    // For these three m_progress isn't looked at, whatever was set or added there.
    switch (task.type) {
    case kHeroesEvolved:
        return player.GetAchieveProgress(kEvolvedHeroesAchievement, task.parameter);
    case kHeroesPromoted:
        return player.GetAchieveProgress(kPromotedHeroesAchievement, task.parameter);
    case kPiecesRefined:
        return player.GetAchieveProgress(kRefinedPiecesAchievement, task.parameter);
    default:
        return m_progress[task.type];
    }
}

bool CSevenDayUIData::hasClaimableTask() const {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    for (const auto &tabs : m_tasks)
        for (const auto &tasks : tabs)
            for (const int id : tasks) {
                // An id that the table doesn't know is passed over.
                const SSevenDayCarnivalData *task = tables.GetSevenDayBaseData(id);
                if (task && !task->claimed && getTaskProgress(*task) >= task->target)
                    return true;
            }
    return false;
}

// Relies on setWaitAwardID() having been called with the task before.
void CSevenDayUIData::SetWaitAwardIDRewardFlag() {
    CGameDataManager::getInstance().SetSevenDayBaseDataRewardFlag(m_waitAwardId, true);
}

// The lists of tasks and the days on which types begin stay, as they aren't the player's. Setting
// the time to 0 closes the open day too.
void CSevenDayUIData::clearPlayerMarks() {
    std::ranges::fill(m_progress, 0);
    m_waitAwardId = 0;
    setCDTime(0);
}

} // namespace Dunmarrow
