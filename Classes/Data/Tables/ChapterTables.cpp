/*
 * Holds the chapters and the star rewards that belong to them. While a table loads, rowRead sees
 * each row in file order and derives what the file leaves out: a chapter's place among its
 * neighbours, or the run of reward rows for one chapter and kind. Both rely on related rows
 * standing next to each other. The reward rows also carry the player's received marks, and
 * rewardReady is worked out from these only when updateChapterRewardFlag is called.
 */
#include "Classes/Data/Tables/ChapterTables.h"

#include "Classes/Data/Tables/aboutPlayer.h"

#include <ranges>

namespace Dunmarrow {

void CChapterBaseDataList::readBuffer() {
    const auto readRow = [](auto &cells, SChapterBaseData &row) {
        cells(row.id, row.bigId, row.name, row.value4, row.x, row.y, row.missions, row.eliteMission);
    };
    readRows(readRow, &SChapterBaseData::id);
}

// Rows with bigId 1, 1, 2 get the positions 1, 2, 1, and the second is marked as the end of its
// group only when the third is read. Each mission that is not 0 adds 3 to maxStars.
void CChapterBaseDataList::rowRead(SChapterBaseData &row) {
    row.index = indexOf(row);
    row.positionInGroup = 1;
    row.maxStars = 3 * static_cast<std::int32_t>(std::ranges::count_if(row.missions, std::identity()));
    if (row.index == 0)
        return;
    SChapterBaseData &previous = rows()[row.index - 1];
    if (previous.bigId == row.bigId)
        row.positionInGroup = previous.positionInGroup + 1;
    else
        previous.endsGroup = 1;
}

const SChapterBaseData *CChapterBaseDataList::GetEndChapterBaseByBigID(int bigId) const {
    const auto endsIt = [&](const SChapterBaseData &row) {
        // No row follows the last one to set its endsGroup, so it is recognised by its address.
        return row.bigId == bigId && (row.endsGroup || &row == &rows().back());
    };
    return firstRow(endsIt, assertLine("GetEndChapterBaseByBigID", 115));
}

const SChapterBaseData *CChapterBaseDataList::GetChapterBaseByEliteMissionID(int mission) const {
    return firstRow([mission](const SChapterBaseData &row) { return row.eliteMission == mission; });
}

void CChapterBaseDataList::GetEliteMissionIdVector(std::vector<int> &missions, int eliteMission) const {
    missions.clear();
    if (eliteMission == kAllEliteMissionsWon)
        eliteMission = GetFinalEliterMissionId();
    // A chapter of index 2 gives three missions, its own first and that of index 0 last. A mission
    // that no chapter has leaves the list empty.
    if (const SChapterBaseData *chapter = GetChapterBaseByEliteMissionID(eliteMission))
        for (const SChapterBaseData &row : rows().first(chapter->index + 1) | std::views::reverse)
            missions.push_back(row.eliteMission);
}

int CChapterBaseDataList::GetFinalMissionId() const {
    if (rows().empty())
        return 0;
    const auto missions = rows().back().missions | std::views::reverse;
    // Unused places hold 0, so the search runs from the back: 7, 8, 0 gives 8.
    const auto last = std::ranges::find_if(missions, std::identity());
    return last != missions.end() ? *last : 0;
}

int CChapterBaseDataList::GetFinalEliterMissionId() const {
    return rows().empty() ? 0 : rows().back().eliteMission;
}

static CBattleLvRewardData *s_instance = nullptr;

CBattleLvRewardData &CBattleLvRewardData::getInstance() {
    if (s_instance)
        return *s_instance;
    static CBattleLvRewardData s_own;
    return s_own;
}

CBattleLvRewardData::CBattleLvRewardData() {
    // The object built last answers getInstance; a static one is made only when there is none.
    s_instance = this;
}

CBattleLvRewardData::~CBattleLvRewardData() {
    // An older object must not clear the pointer to a newer one.
    if (s_instance == this)
        s_instance = nullptr;
}

void CBattleLvRewardData::readBuffer() {
    readRows([](auto &cells, SBattleLvRewardData &row) {
        cells(row.position, row.chapter, row.kind, row.stars, row.rewards);
    });
}

// A group keeps its first position, counted from 1, and its number of rows: rows 5 to 7 give 5 and
// 3, which rowsOf turns into the span from index 4. A row whose chapter or kind is out of range
// stays in the table but joins no group.
void CBattleLvRewardData::rowRead(SBattleLvRewardData &row) {
    Group *group = groupOf(row.chapter, row.kind);
    if (!group)
        return;
    if (group->count == 0)
        group->first = indexOf(row) + 1;
    group->count += 1;
}

CBattleLvRewardData::Group *CBattleLvRewardData::groupOf(int chapter, int kind) {
    if (chapter < 1 || chapter > kChapters || kind < 1 || kind > kKinds)
        return nullptr;
    return &m_groups[chapter - 1][kind - 1];
}

std::span<SBattleLvRewardData> CBattleLvRewardData::rowsOf(const Group &group) {
    return group.count > 0 ? rows().subspan(group.first - 1, group.count) : std::span<SBattleLvRewardData>();
}

const SBattleLvRewardData *CBattleLvRewardData::getBattleLvRewardBase(int position) const {
    return rowAt(position, 1, assertLine("getBattleLvRewardBase", __LINE__));
}

const CBattleLvRewardData::Group *CBattleLvRewardData::getChapterRewardData(int chapter, int kind) {
    return groupOf(chapter, kind);
}

void CBattleLvRewardData::updateChapterRewardFlag(int chapter, int kind) {
    Group *group = groupOf(chapter, kind);
    if (!group)
        return;
    const int stars = aboutPlayer::chapterStars(chapter, kind);
    // With 6 stars, rewards at 3, 6 and 9 and only the first received, the second makes the group
    // ready.
    group->rewardReady = std::ranges::any_of(
        rowsOf(*group), [stars](const SBattleLvRewardData &row) { return !row.received && row.stars <= stars; });
}

void CBattleLvRewardData::setRewardReceived(int chapter, int kind, int stars) {
    const Group *group = groupOf(chapter, kind);
    if (!group)
        return;
    const auto rewards = rowsOf(*group);
    // Looks for the reward's own threshold, not the player's total, so a number between two
    // thresholds marks nothing.
    const auto reward = std::ranges::find(rewards, stars, &SBattleLvRewardData::stars);
    if (reward != rewards.end())
        reward->received = true;
}

void CBattleLvRewardData::clearRewardsReceived(int kind) {
    for (SBattleLvRewardData &row : rows())
        if (row.kind == kind)
            row.received = false;
}

void CBattleLvRewardData::clearPlayerMarks() {
    for (SBattleLvRewardData &row : rows())
        row.received = false;
    for (auto &kinds : m_groups)
        for (Group &group : kinds)
            group.rewardReady = false;
}

} // namespace Dunmarrow
