#pragma once

#include "Classes/Data/Tables/CRowTable.h"

#include <cstdint>

// Where the player can get a material or the souls of a hero that are missing.

namespace Dunmarrow {

struct SMaterialSkipData {
    std::int32_t itemId;
    std::int32_t sourceCount; // of those with a value
    struct Source {
        std::int32_t kind;  // 1 an event copy, 2 a mission
        std::int32_t value; // its id; 0: none

        void readCells(auto &cells) { cells(kind, value); }
    } sources[8];
};

class CSkipToMaterialData : public CRowTable<SMaterialSkipData> {
public:
    const SMaterialSkipData *GetSkipMaterialBaseByID(int itemId) const;

protected:
    void readBuffer() override;
};

struct SHeroSoulSkipData {
    std::int32_t lineId;       // the first form of the hero's line
    std::int32_t kind;         // 1: in the elite missions below; else the text says where
    std::int32_t missionCount; // of those that are not 0
    std::int32_t missionIds[6];
    const char *text;
};

class CSkipToHeroSoulData : public CRowTable<SHeroSoulSkipData> {
public:
    const SHeroSoulSkipData *GetSkipHeroSoulDataBaseByID(int heroId) const; // of any form

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
