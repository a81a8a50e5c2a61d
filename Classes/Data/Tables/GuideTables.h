#pragma once

#include "Classes/Data/Tables/CRowTable.h"

#include <cstdint>

// The steps of the novice guide, and the features that open as the player rises.

namespace Dunmarrow {

struct SFreshmanGuide {
    std::int32_t id;
    std::int32_t value2;
    std::int32_t target; // tag of the widget to press
    std::int32_t value4; // with value6: whether the step shows at once, waits hidden or is silent
    std::int32_t nextStep;
    std::int32_t value6;
    const char *text;
    std::int32_t values7[3];
    std::int32_t trigger; // by which features know the step
    std::int32_t overlayMode;
};

class CFreshmanGuideData : public CRowTable<SFreshmanGuide> {
public:
    // Of two rows with one id the later counts.
    const SFreshmanGuide *GetGuideInfoData(int id) const { return findRow(id); }

protected:
    void readBuffer() override;
};

struct SFunctionOpen {
    std::int32_t level;
    std::int32_t values2[2];
    const char *name;
    const char *description;
    std::int32_t jumpCode; // the interface that "Go" opens, and what it is told
    std::int32_t jumpParameter;
    std::int32_t pointerX, pointerY;
};

class COpenFunctionData : public CRowTable<SFunctionOpen> {
public:
    const SFunctionOpen *GetOpenFunctionBaseByLvl(int level) const { return findRow(level); }

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
