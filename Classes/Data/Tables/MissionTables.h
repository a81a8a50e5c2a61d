#pragma once

#include "Classes/Data/Tables/CRowTable.h"

#include <cstdint>
#include <vector>

namespace Dunmarrow {

struct SMissionBaseData {
    std::int32_t id;
    std::int32_t index; // the row's place, from 0
    const char *name;
    std::int32_t kind;        // 1 ordinary, 2 elite, 3 those of events
    std::int32_t stageImage;  // number of the battle's background
    std::int32_t stageBanner; // 1: its banner is shown
    std::int32_t playerLevel; // needed
    std::int32_t values7[2];  // these and the others with a number: unused
    std::int32_t staminaCost;
    std::int32_t dailyAttempts;
    std::int32_t experience; // for a win; the server counts it
    std::int32_t value12;
    std::int32_t goldBase; // what can fall, of which each wave has its part
    std::int32_t value14;
    struct Levels {
        float attack, life, defence; // the first is the speed's too

        void readCells(auto &cells) { cells(attack, life, defence); }
    } levels, bossLevels;
    std::int32_t value21;
    std::int32_t waveCount;
    struct Wave {
        std::int32_t monsterGroup;
        float value2;
        std::int32_t bossPosition; // 1 to 11; 0: none
        float goldRate;
        std::int32_t values5[2];

        void readCells(auto &cells) { cells(monsterGroup, value2, bossPosition, goldRate, values5); }
    } waves[20];
    std::int32_t itemCount; // how many fall of each item among the rewards; the server counts them out
    std::int32_t values144[2];
    std::int32_t rewardCount;
    struct Reward {
        std::int32_t kind, id;

        void readCells(auto &cells) { cells(kind, id); }
    } rewards[7];

    int getStoryId() const { return id / 100; } // the chapter's
};

class CMissionBaseDataList : public CRowTable<SMissionBaseData> {
public:
    const SMissionBaseData *GetBaseMissionData(int id) const { return findRow(id); }
    const SMissionBaseData *GetMissionBaseByIndex(int index) const; // from 0
    int GetDataNum() const { return GetBaseDataNum(); }
    // The mission and all before it, nearest first; none for an unknown one.
    void GetPlotMissionIdVector(std::vector<int> &ids, int missionId) const;

protected:
    void readBuffer() override;
    void rowRead(SMissionBaseData &row) override;
};

// The monsters of one wave.
struct SMonsterGroupData {
    std::int32_t id;
    struct Position {
        std::int32_t monsterId; // 0: nobody
        float scale;

        void readCells(auto &cells) { cells(monsterId, scale); }
    } positions[11];
};

class CMonsterGroupDataList : public CRowTable<SMonsterGroupData> {
public:
    const SMonsterGroupData *GetMonsterGroup(int id) const { return findRow(id); }

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
