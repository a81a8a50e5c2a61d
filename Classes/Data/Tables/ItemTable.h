#pragma once

#include "Classes/Data/Tables/CRowTable.h"

#include <cstdint>

namespace Dunmarrow {

struct SItemBaseData {
    std::int32_t id;
    const char *name;
    const char *description;
    std::int32_t sellPrice;
    std::int32_t icon;
    std::int32_t quality; // 1 to 6
    std::int32_t type;    // 2 brings stamina, 3 holds a reward: both are used from the bag
    std::int32_t value8;  // unused, as value10
    std::int32_t canBeUsed;
    std::int32_t value10;
    std::int32_t useValue; // the stamina that one brings
};

class CItemBaseData : public CRowTable<SItemBaseData> {
public:
    const SItemBaseData *GetItemBaseByID(int id) const;

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
