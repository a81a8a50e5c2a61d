#pragma once

#include "Classes/Data/Tables/CRowTable.h"

#include <cstdint>

namespace Dunmarrow {

// One of the five boxes of the mysterious treasure.
struct SMyseriousTreasureBaseData {
    std::int32_t id;
    const char *name;
    const char *description;
    std::int32_t openLevel; // of the player
    std::int32_t seconds;   // that searching it takes
    std::int32_t missionId; // who guards it
};

class CMyseriousTreasureBaseData : public CRowTable<SMyseriousTreasureBaseData> {
public:
    const SMyseriousTreasureBaseData *GetMyseriousTreasureBaseData(int index) const; // 0 to 4

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
