#pragma once

#include "Classes/Data/Tables/CRowTable.h"

#include <cstdint>

// Opponents that the game plays itself, in the arena tournament and in the wizard contest.

extern std::int32_t g_nPkRobootNum; // robots of the tournament; their ids run from 1 to it

namespace Dunmarrow {

// A band serves some stages of the tournament: 1 to 3, 4 to 7, 8 to 10.
struct SPkRobootData {
    std::int32_t id;
    struct Band {
        std::int32_t minimum, maximum;
        std::int32_t percent; // of the robots drawn that get their flag

        void readCells(auto &cells) { cells(minimum, maximum, percent); }
    } bands[3];
};

class CSPkRobootData : public CRowTable<SPkRobootData> {
public:
    const SPkRobootData *GetPkRobootDataByID(int id) const;

protected:
    void readBuffer() override;
};

struct SMagicRobotData {
    std::int32_t id; // the captain's hero id too
    const char *name;
    std::int32_t value1;
    std::int32_t battleValue;
    std::int32_t values[2];
    std::int32_t turnTimes[10]; // milliseconds
};

// Robots for the places of the wizard contest that players leave free. Their ids run from 1 to GetDataNum().
class CMagicRobotData : public CRowTable<SMagicRobotData> {
public:
    const SMagicRobotData *GetMagicRobotDataByID(int id) const;
    int GetDataNum() const { return keyCount(); }

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
