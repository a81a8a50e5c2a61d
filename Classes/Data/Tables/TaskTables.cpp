/*
 * Reads the daily tasks, their reward boxes and the growth plan, and picks from them by the state
 * of the signed-in player. That state is asked through aboutPlayer at each call, so an answer can
 * change when the player gains a level or takes a gift.
 */
#include "Classes/Data/Tables/TaskTables.h"

#include "Classes/Data/Tables/aboutPlayer.h"

#include <ranges>

namespace Dunmarrow {

void CEveryDayTaskData::readBuffer() {
    const auto readRow = [](auto &cells, SEveryDayTaskData &row) {
        cells(row.id, row.type, row.name, row.value4, row.value5, row.line, row.target, row.lowestLevel,
              row.highestLevel, row.activityPoints, row.text11, row.values12, row.rewards);
    };
    readRows(readRow, &SEveryDayTaskData::id);
}

const SEveryDayTaskData *CEveryDayTaskData::GetEveryDayTaskBaseDataByID(int id) const {
    return findRow(id, assertLine("GetEveryDayTaskBaseDataByID", 115));
}

int CEveryDayTaskData::GetEveryDayTaskBaseDataIDByType(int type) const {
    // The level range of a VIP task holds VIP levels, so it must be compared with that number.
    const int level = type == kVipTask ? aboutPlayer::vipLevel() : aboutPlayer::level();
    // Both ends belong to the range. Where ranges of a type overlap, the earlier row wins.
    const SEveryDayTaskData *task = firstRow([type, level](const SEveryDayTaskData &row) {
        return row.type == type && row.lowestLevel <= level && level <= row.highestLevel;
    });
    return task ? task->id : 0;
}

void CEveryDayTaskBox::readBuffer() {
    if (GetBaseDataNum() > kBoxes)
        logAssert();
    readRows([](auto &cells, SEveryDayTaskBoxData &row) { cells(row.box, row.rewards); });
}

// The result is the first index into rewards: level 15 gives 0, 16 and 29 give 1, 30 gives 2.
static int levelTier() {
    const int level = aboutPlayer::level();
    return level < 16 ? 0 : level < 30 ? 1 : 2;
}

// Numbers out of range give null, but a box without a row gives an empty reward that can be read
// like any other.
const SRewardItem *CEveryDayTaskBox::GetDailyBoxData(int box, int reward) const {
    static constexpr SRewardItem kNone = {};
    if (box < 0 || box >= kBoxes || reward < 0 || reward >= 3)
        return nullptr;
    const SEveryDayTaskBoxData *row = rowAt(box, 0);
    return row ? &row->rewards[levelTier()][reward] : &kNone;
}

void CGrowUpData::readBuffer() {
    readRows([](auto &cells, SGrowUpData &row) { cells(row.id, row.level, row.amount); }, &SGrowUpData::id);
}

const SGrowUpData *CGrowUpData::GetGrowUpDataByID(int id) const {
    return findRow(id, assertLine("GetGrowUpDataByID", 39));
}

// The player's gift word has a bit for every five levels. What lies beyond it can't be given, so it counts as received.
static bool isGrowUpReceived(const SGrowUpData &row) {
    // Level 5 has bit 1 and level 10 bit 2. Level 160 would need bit 32, one more than the word
    // has.
    const int bit = row.level / 5;
    return bit < 0 || bit >= 32 || (aboutPlayer::growthGiftsTaken() >> bit & 1);
}

// True as soon as one reward is reached and not yet taken; without the fund there is none.
bool CGrowUpData::IsCanReceiveGrowUp() const {
    return aboutPlayer::hasGrowthFund() &&
           std::ranges::any_of(rows() | std::views::drop(1), [](const SGrowUpData &row) {
               return row.level <= aboutPlayer::level() && !isGrowUpReceived(row);
           });
}

// A single reward that is still out of reach or not taken makes this false.
bool CGrowUpData::IsGrowUpOver() const {
    return std::ranges::all_of(rows() | std::views::drop(1), [](const SGrowUpData &row) {
        return row.level <= aboutPlayer::level() && aboutPlayer::hasGrowthFund() && isGrowUpReceived(row);
    });
}

} // namespace Dunmarrow
