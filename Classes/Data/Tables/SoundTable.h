#pragma once

#include "Classes/Data/Tables/CRowTable.h"

#include <cstdint>

namespace Dunmarrow {

struct strSoundBaseData {
    std::int32_t id;
    const char *file;  // in the sound folder of this platform
    std::int32_t loop; // not 0: played over and over
};

// All music and effects, by the ids that the game plays them by.
class CSoundBaseData : public CRowTable<strSoundBaseData> {
public:
    int GetSoundBaseDataNum() const { return GetBaseDataNum(); }
    const strSoundBaseData *getSoundByArray(unsigned int index) const; // from 0
    const strSoundBaseData *GetSoundBaseDataByMap(int id) const { return findRow(id); }

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
