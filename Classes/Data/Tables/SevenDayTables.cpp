#include "Classes/Data/Tables/SevenDayTables.h"

#include "Classes/Data/Player/CSevenDayUIData.h"

namespace Dunmarrow {

void CSevenDayCarnivalData::readBuffer() {
    const auto readRow = [](auto &cells, SSevenDayCarnivalData &row) {
        cells(row.id, row.day, row.tab, row.tabTitle, row.text, row.type, row.target, row.parameter, row.rewards,
              row.canGo, row.value22);
    };
    readRows(readRow, &SSevenDayCarnivalData::id);
}

void CSevenDayCarnivalData::rowRead(SSevenDayCarnivalData &row) {
    CSevenDayUIData &carnival = CSevenDayUIData::getInstance();
    carnival.setSevenDayUIItemInfo(row.day, row.tab, row.id);
    carnival.setSevenDayTypeAtDay(row.type, row.day);
}

int CSevenDayCarnivalData::GetSevenDayFinishReward() const {
    return static_cast<int>(std::ranges::count(rows(), true, &SSevenDayCarnivalData::claimed));
}

void CSevenDayCarnivalData::SetRewardFlag(int position, bool claimed) {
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
