/*
 * Reads the reward tables of the events hub and notes where each list or group of rows starts, so
 * that later lookups are plain index arithmetic. Once the rows are in, initialize walks them a
 * single time and fills the ranges, which must start empty. A range keeps only a start and a
 * count, so a row out of place would shift the lookups.
 */
#include "Classes/Data/Tables/AwardTables.h"

#include <algorithm>

namespace Dunmarrow {

static int usedRewards(int count) {
    return std::clamp(count, 0, static_cast<int>(std::size(SAwardBaseData{}.rewards)));
}

void CAwardBaseData::readBuffer() {
    readRows([](auto &cells, SAwardBaseData &row) {
        // Column order, which differs from the struct: the count comes before the badge.
        cells(row.id, row.title, row.target, row.rewardCount, row.vipBadge, row.rewards);
        row.rewardCount = usedRewards(row.rewardCount);
    });
    initialize();
}

void CAwardBaseData::initialize() {
    for (int position = 0; const SAwardBaseData &row : rows()) {
        // Id 203 belongs to list 2. An id ending in 00 becomes None and is refused, as is 701,
        // whose list 7 equals ListCount.
        const int list = row.id % 100 != 0 ? row.id / 100 : None;
        if (list > None && list < ListCount) {
            Range &range = m_lists[list];
            if (range.count == 0)
                range.first = position;
            range.last = position;
            range.count += 1;
        } else
            gameLog::assertion("initialize", 109);
        // Refused rows count too, since a position is an index into the whole table.
        position += 1;
    }
}

const SAwardBaseData *CAwardBaseData::awardAt(List list, int position) const {
    const Range &range = m_lists[list];
    return position >= 0 && position < range.count ? rowAt(range.first + position, 0) : nullptr;
}

static constexpr int kChargeGroups[] = {16, 8, 4}; // of the activities 1 to 3

void CChargeExtraBaseData::readBuffer() {
    readRows([](auto &cells, SChargeExtraBaseData &row) {
        cells(row.id, row.title, row.group, row.iActivity, row.value, row.rewardCount, row.vipBadge, row.rewards);
        row.rewardCount = usedRewards(row.rewardCount);
    });
    initialize();
}

void CChargeExtraBaseData::initialize() {
    static constexpr int kWrongGroup[] = {278, 294, 310};
    for (int position = 0; const SChargeExtraBaseData &row : rows()) {
        if (Range *group = groupOf(row.group, row.iActivity)) {
            if (group->count == 0)
                group->first = position;
            group->count += 1;
        } else if (row.iActivity >= 1 && row.iActivity <= std::ssize(kWrongGroup))
            gameLog::assertion("initialize", kWrongGroup[row.iActivity - 1]);
        else
            gameLog::assertion("initialize", 315);
        position += 1;
    }
}

CChargeExtraBaseData::Range *CChargeExtraBaseData::groupOf(int group, int activity) {
    // Group 9 of activity 2 is refused, though the array has room for 16, because that activity
    // has 8 groups.
    if (activity < 1 || activity > std::ssize(kChargeGroups) || group < 1 || group > kChargeGroups[activity - 1])
        return nullptr;
    return &m_groups[activity - 1][group - 1];
}

int CChargeExtraBaseData::getExtraChargeNum(int group, int activity) const {
    const Range *range = groupOf(group, activity);
    return range ? range->count : 0;
}

const SChargeExtraBaseData *CChargeExtraBaseData::getExtraChargeData(int group, int activity) const {
    const Range *range = groupOf(group, activity);
    return range && range->count > 0 ? rowAt(range->first, 0) : nullptr;
}

int CChargeExtraBaseData::getExtraChargeRowValue(int activity, int group, int row) const {
    const Range *range = groupOf(group, activity);
    // Row 1 is the group's first row, hence the base of 1. The arguments of groupOf run the other
    // way round.
    return range && row >= 1 && row <= range->count ? rowAt(range->first + row, 1)->value : 0;
}

void C30DaysDebrisTurn::readBuffer() {
    readRows([](auto &cells, S30DaysDebrisData &row) { cells(row.values1, row.text3, row.debrisId, row.count); });
}

const S30DaysDebrisData *C30DaysDebrisTurn::Get30DaysDebrisByMonth(int month) const {
    return month <= 12 ? rowAt(month, 1) : nullptr;
}

} // namespace Dunmarrow
