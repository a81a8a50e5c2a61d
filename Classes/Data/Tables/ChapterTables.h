#pragma once

#include "Classes/Data/Tables/CRowTable.h"
#include "Classes/Data/Tables/Rewards.h"

#include <cstdint>
#include <vector>

// The chapters of the adventure and the rewards for the stars earned in them.

namespace Dunmarrow {

inline constexpr int kAllEliteMissionsWon = 12657; // stands for the player's next elite mission when none is left

// Chapters come in groups: a big chapter, one page of the map each.
struct SChapterBaseData {
    std::int32_t id;
    std::int32_t index;           // of the row, from 0
    std::int32_t positionInGroup; // from 1
    std::int32_t bigId;           // the group
    std::int32_t endsGroup;       // 1 where another group follows
    const char *name;
    std::int32_t value4;
    std::int32_t x, y;        // of its button on the page
    std::int32_t missions[9]; // 0: none
    std::int32_t maxStars;
    std::int32_t eliteMission;
};

// The groups stand one after another, the first has the big id 1.
class CChapterBaseDataList : public CRowTable<SChapterBaseData> {
public:
    const SChapterBaseData *GetBaseChapterData(int id) const { return findRow(id); }
    const SChapterBaseData *GetChapterBaseByIndex(int index) const { return rowAt(index, 0); }
    const SChapterBaseData *GetEndChapterBaseByBigID(int bigId) const;
    const SChapterBaseData *GetChapterBaseByEliteMissionID(int mission) const;
    // That mission and the elite missions of all chapters before, the nearest first.
    void GetEliteMissionIdVector(std::vector<int> &missions, int eliteMission) const;
    int GetFinalMissionId() const;
    int GetFinalEliterMissionId() const;

protected:
    void readBuffer() override;
    void rowRead(SChapterBaseData &row) override;
};

inline constexpr int kCrazyAdventureRewards = 3; // their kind

struct SBattleLvRewardData {
    std::int32_t position; // of the row, from 1
    std::int32_t chapter;  // a big chapter, 1 to 50
    std::int32_t kind;     // 1 its ordinary missions, 2 its elite ones, 3 floors of the crazy adventure
    std::int32_t stars;    // that it asks for; its name within chapter and kind
    SNamedRewardItem rewards[4];
    bool received;
};

// The rows of one chapter and kind stand together.
class CBattleLvRewardData : public CRowTable<SBattleLvRewardData> {
public:
    struct Group {
        std::int32_t first; // position of its first row, 0 without any
        std::int32_t count;
        bool rewardReady; // enough stars for one that wasn't received
    };

    // The table made last, which is the configuration's own.
    static CBattleLvRewardData &getInstance();

    CBattleLvRewardData();
    ~CBattleLvRewardData() override;

    const SBattleLvRewardData *getBattleLvRewardBase(int position) const;
    const Group *getChapterRewardData(int chapter, int kind);
    void updateChapterRewardFlag(int chapter, int kind);
    void setRewardReceived(int chapter, int kind, int stars);
    void clearRewardsReceived(int kind);
    // Another player signs in.
    void clearPlayerMarks();

protected:
    void readBuffer() override;
    void rowRead(SBattleLvRewardData &row) override;

private:
    static constexpr int kChapters = 50;
    static constexpr int kKinds = 3;

    Group *groupOf(int chapter, int kind);
    std::span<SBattleLvRewardData> rowsOf(const Group &group);

    Group m_groups[kChapters][kKinds] = {};
};

} // namespace Dunmarrow
