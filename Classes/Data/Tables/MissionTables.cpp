/*
 * Reads the missions and the monster groups of their waves. Missions can be found by id or by
 * place; rowRead stores the place in the row, which lets GetPlotMissionIdVector go from an id to
 * all the rows before it.
 */
#include "Classes/Data/Tables/MissionTables.h"

#include <algorithm>
#include <iterator>
#include <ranges>

namespace Dunmarrow {

void CMissionBaseDataList::readBuffer() {
    const auto readRow = [](auto &cells, SMissionBaseData &row) {
        cells(row.id, row.name, row.kind, row.stageImage, row.stageBanner, row.playerLevel, row.values7,
              row.staminaCost, row.dailyAttempts, row.experience, row.value12, row.goldBase, row.value14, row.levels,
              row.bossLevels, row.value21, row.waveCount, row.waves, row.itemCount, row.values144, row.rewardCount,
              row.rewards);
        // The arrays are read whole whatever the counts say. The counts are then held to 0 to 20
        // and 0 to 7, so that loops over them stay inside.
        row.waveCount = std::clamp<std::int32_t>(row.waveCount, 0, std::size(row.waves));
        row.rewardCount = std::clamp<std::int32_t>(row.rewardCount, 0, std::size(row.rewards));
    };
    readRows(readRow, &SMissionBaseData::id);
}

void CMissionBaseDataList::rowRead(SMissionBaseData &row) {
    row.index = indexOf(row);
}

const SMissionBaseData *CMissionBaseDataList::GetMissionBaseByIndex(int index) const {
    return rowAt(index, 0, assertLine("GetMissionBaseByIndex", 125));
}

void CMissionBaseDataList::GetPlotMissionIdVector(std::vector<int> &ids, int missionId) const {
    ids.clear();
    // Earlier means earlier in the table, not a lower id. An index of 2 takes the first three rows
    // and gives the ids of the third, second and first. The ids were cleared before, so an unknown
    // mission leaves none.
    if (const SMissionBaseData *mission = findRow(missionId))
        for (const SMissionBaseData &row : rows().first(mission->index + 1) | std::views::reverse)
            ids.push_back(row.id);
}

void CMonsterGroupDataList::readBuffer() {
    readRows([](auto &cells, SMonsterGroupData &row) { cells(row.id, row.positions); }, &SMonsterGroupData::id);
}

} // namespace Dunmarrow
