#pragma once

#include "Classes/Data/Tables/CRowTable.h"

#include <cstdint>

// Partners. No file comes with them, and nothing asks for them.

namespace Dunmarrow {

struct SPartnerBaseData {
    std::int32_t id;
    const char *name;
    std::int32_t values3[5];
    std::int32_t type; // the last of them in another order
    std::int32_t value8;
    struct Prop {
        std::int32_t kind;
        float value, growth;
        std::int32_t valueShown, growthShown;
    } props[3];
    std::int32_t propCount;
    std::int32_t value18;
    std::int32_t value19;
    float fraction19;
    const char *text20;
};

class CPartnerBaseData : public CRowTable<SPartnerBaseData> {
protected:
    void readBuffer() override;
};

struct SParntenEhanceData {
    std::int32_t id;
    std::int32_t value2;
};

class CPartnerEhanceData : public CRowTable<SParntenEhanceData> {
protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
