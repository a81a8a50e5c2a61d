#pragma once

#include "Classes/Data/Tables/CRowTable.h"
#include "Classes/Data/Tables/Rewards.h"

#include <cstdint>

// The wizard contest: who meets whom and what the ranks bring.

namespace Dunmarrow {

struct SWizardMatchData {
    std::int32_t id;
    std::int32_t lowestLevel, highestLevel; // of the player
    std::int32_t mission;
    std::int32_t ranks[10][3]; // the first number is shown beside the rank
};

class CWizardMatchData : public CRowTable<SWizardMatchData> {
public:
    const SWizardMatchData *getWizardMatchBase(int level) const;

protected:
    void readBuffer() override;
};

struct SWizardRankBaseData {
    std::int32_t rankFrom, rankTo;
    SRewardItem rewards[5];
};

class CWizardRankBaseData : public CRowTable<SWizardRankBaseData> {
public:
    const SWizardRankBaseData *getWizardRankBase(int index) const; // from 0
    int GetWizardRankNum() const { return GetBaseDataNum(); }

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
