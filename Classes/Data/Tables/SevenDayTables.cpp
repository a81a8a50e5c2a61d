/*
 * Reads the tasks and awards of the seven-day carnival and keeps in the task rows which ones the
 * player has claimed. Each task is also listed with aboutPlayer as its row is read.
 */
#include "Classes/Data/Tables/SevenDayTables.h"

#include "Classes/Data/Tables/aboutPlayer.h"

namespace Dunmarrow {

void CSevenDayCarnivalData::readBuffer() {
    const auto readRow = [](auto &cells, SSevenDayCarnivalData &row) {
        // The field claimed has no cell; it changes only through SetRewardFlag and
        // clearPlayerMarks.
        cells(row.id, row.day, row.tab, row.tabTitle, row.text, row.type, row.target, row.parameter, row.rewards,
              row.canGo, row.value22);
    };
    readRows(readRow, &SSevenDayCarnivalData::id);
}

void CSevenDayCarnivalData::rowRead(SSevenDayCarnivalData &row) {
    aboutPlayer::listCarnivalTask(row.day, row.tab, row.type, row.id);
}

int CSevenDayCarnivalData::GetSevenDayFinishReward() const {
    return static_cast<int>(std::ranges::count(rows(), true, &SSevenDayCarnivalData::claimed));
}

void CSevenDayCarnivalData::SetRewardFlag(int position, bool claimed) {
    // Finds the task by place from 1, whereas GetSevenDayBaseData goes by id. Both mean the same
    // task only while the ids start at 1 and have no gap.
    if (SSevenDayCarnivalData *task = rowAt(position, 1, assertLine("SetRewardFlag", 67)))
        task->claimed = claimed;
}

void CSevenDayCarnivalData::clearPlayerMarks() {
    for (SSevenDayCarnivalData &task : rows())
        task.claimed = false;
}

void CSevenDayAllAwardData::readBuffer() {
    readRows([](auto &cells, SSevenDayAwardData &row) { cells(row.level, row.reward); }, &SSevenDayAwardData::level);
}

} // namespace Dunmarrow
