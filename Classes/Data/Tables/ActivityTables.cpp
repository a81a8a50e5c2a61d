/*
 * Reads the tables of limited activities, of the battle-value activity and of event copies and
 * challenges, and looks their rows up by id. Some rows do more as they are read: goals are
 * reported to the player's data through aboutPlayer, list entries are counted, and missions are
 * counted up to the first 0. The only mark of the player's own kept here is whether a battle-value
 * reward was collected, which has to be cleared between players.
 */
#include "Classes/Data/Tables/ActivityTables.h"

#include "Classes/Data/Tables/aboutPlayer.h"

namespace Dunmarrow {

void CLimitActivityData::readBuffer() {
    const auto readRow = [](auto &cells, SLimitActivityData &row) {
        cells(row.id, row.value2, row.title, row.text, row.kind, row.target, row.value7, row.rewards, row.canGo,
              row.value21);
    };
    readRows(readRow, &SLimitActivityData::id);
}

void CLimitActivityData::rowRead(SLimitActivityData &row) {
    constexpr int kLastKind = 20;
    if (row.kind >= 0 && row.kind <= kLastKind)
        aboutPlayer::listLimitedActivity(row.kind, row.id);
}

int CLimitActivityData::GetLimitTypeByID(int id) const {
    const SLimitActivityData *row = findRow(id);
    // An unknown id gives 0, which is also a valid kind, so the result alone doesn't tell the two
    // apart.
    return row ? row->kind : 0;
}

void CActivityTypeIDData::readBuffer() {
    readRows([](auto &cells, SActivityTypeID &row) { cells(row.id, row.finishedId, row.rewardId); },
             &SActivityTypeID::id);
}

void CActivityTypeIDData::rowRead(SActivityTypeID &row) {
    // Each comparison adds 0 or 1. The lists may differ in length: rows with the ids 11 and 21,
    // then 12 and 0, give 2 finished entries and 1 reward.
    m_finishedCount += row.finishedId != 0;
    m_rewardCount += row.rewardId != 0;
}

int CActivityTypeIDData::getValueFineshedID(int id) const {
    const SActivityTypeID *row = findRow(id, assertLine("getValueFineshedID", 50));
    // 0 stands both for a row that isn't there and for a place that this list leaves empty.
    return row ? row->finishedId : 0;
}

int CActivityTypeIDData::getValueRewardID(int id) const {
    const SActivityTypeID *row = findRow(id, assertLine("getValueRewardID", 61));
    return row ? row->rewardId : 0;
}

void CActivityBasicData::readBuffer() {
    const auto readRow = [](auto &cells, SActivityBasicData &row) {
        cells(row.id, row.kind, row.text, row.threshold, row.values5, row.rewards);
    };
    readRows(readRow, &SActivityBasicData::id);
}

const SActivityBasicData *CActivityBasicData::getActivityBasicData(int id) const {
    return findRow(id, assertLine("getActivityBasicData", 54));
}

void CActivityBasicData::SetBattleValueFinishedAwardFlag(int id, bool collected) {
    if (SActivityBasicData *row = findRow(id, assertLine("getActivityBasicData", 54)))
        row->collected = collected;
}

bool CActivityBasicData::IsExistBattleValueActivityRedFlag() const {
    constexpr int kBattleValueGoal = 1;
    const int battleValue = aboutPlayer::deckBattleValue();
    // One match is enough. A threshold equal to the deck's battle value counts as reached, and a
    // collected goal no longer raises the dot.
    return firstRow([battleValue](const SActivityBasicData &row) {
        return row.kind == kBattleValueGoal && !row.collected && row.threshold <= battleValue;
    });
}

void CActivityBasicData::clearPlayerMarks() {
    // The other fields come from the table and are the same for each player, so they stay.
    for (SActivityBasicData &row : rows())
        row.collected = false;
}

void ActivityItem::initialize() {
    // Missions 5, 6, 0 and so on give 2, and a 0 in front gives 0. Without a 0 the search ends
    // behind the array, which gives the full 10.
    missionCount = static_cast<std::int32_t>(std::ranges::find(missions, 0) - std::begin(missions));
}

void CGameActivityData::readBuffer() {
    const auto readRow = [](auto &cells, ActivityItem &row) {
        cells(row.id, row.picture, row.name, row.line, row.text5, row.pageSlot, row.value7, row.buttonImage, row.text9,
              row.value10, row.texts11, row.dailyChallenges, row.missions, row.values27);
    };
    readRows(readRow, &ActivityItem::id);
}

void CGameActivityData::rowRead(ActivityItem &row) {
    // The count is not among the cells read, so it has to be worked out here for each row.
    row.initialize();
}

const ActivityItem *CGameActivityData::getGameActivity(int id) const {
    return findRow(id, assertLine("getGameActivity", 79));
}

} // namespace Dunmarrow
