#pragma once

#include "Classes/Data/Tables/CRowTable.h"

#include <cstdint>

// What it costs and brings to make a hero stronger than its base record.

namespace Dunmarrow {

struct SHeroEnhanceData {
    std::int32_t level;
    std::int32_t goldCost; // to the next level
};

class CHeroEnhanceDataList : public CRowTable<SHeroEnhanceData> {
public:
    const SHeroEnhanceData *GetHeroEnhanceDataByLvl(int level) const; // never the last row

protected:
    void readBuffer() override;
};

struct SHeroEvolutionData {
    std::int32_t key; // race * 100 + the step that the hero stands at
    std::int32_t race;
    std::int32_t step; // the one it leads to
    std::int32_t goldCost;
    struct Material {
        std::int32_t itemId; // 0: none
        std::int32_t count;

        void readCells(auto &cells) { cells(itemId, count); }
    } materials[8];
};

class CHeroEvolutionDataList : public CRowTable<SHeroEvolutionData> {
public:
    const SHeroEvolutionData *GetHeroEvolutionDataByUnion(int key) const { return findRow(key); }

protected:
    void readBuffer() override;
};

// What an evolution step brings. The step is the row's place, from 1.
struct SEvolutionCoefficientData {
    std::int32_t step;
    float growthFactors[3]; // of properties 0 to 2, times the growth of the line's first form
    float criticalRate;
    std::int32_t colourGrade;
    std::int32_t nameSuffix; // "+2"
    std::int32_t heroLevel;  // needed for the step
};

class CEvolutionCoefficientDataList : public CRowTable<SEvolutionCoefficientData> {
public:
    const SEvolutionCoefficientData *GetEvolutionCoefficientData(int step) const;
    int GetEvoLvlLimt() const { return GetBaseDataNum(); }

protected:
    void readBuffer() override;
};

struct SHeroBreakData {
    std::int32_t heroId;
    std::int32_t nextHeroId;
    std::int32_t goldCost;
    std::int32_t fragmentCost;
};

class CBreakThroughDataList : public CRowTable<SHeroBreakData> {
public:
    const SHeroBreakData *GetBreakThroughDataById(int heroId) const { return findRow(heroId); }

protected:
    void readBuffer() override;
};

struct SHeroShengGeData {
    std::int32_t level;
    std::int32_t experience;   // to the next level
    std::int32_t costPerPoint; // of experience, in items
    float percents[3];         // for properties 0 to 2
};

// The ranks that heroes are promoted through.
class CShengGeDataList : public CRowTable<SHeroShengGeData> {
public:
    const SHeroShengGeData *GetShengGeDataByLvl(int level) const { return rowAt(level, 1); }

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
