#pragma once

#include "Classes/Data/Tables/CRowTable.h"

#include <cstdint>

// The steps of the novice guide, and the features that open as the player rises.

namespace Dunmarrow {

// A click leads to the step with the next number or, where there is none, to nextStep.
struct SFreshmanGuide {
    static constexpr int kAside = 1; // as overlayMode: nothing is darkened, and touches reach the screen too

    std::int32_t id;
    std::int32_t level;    // the player's, below which the guide rests before this step
    std::int32_t target;   // the mark of the control to press, 0 for words alone
    std::int32_t waits;    // 1: hidden until its screen calls for it
    std::int32_t nextStep; // also where the guide stands after signing in; it goes on with the number after it
    std::int32_t silent;   // 1: shows nothing, and the next call shows the step after it
    const char *text;
    std::int32_t speechY; // the height of the words; 0 leaves it to the overlay
    std::int32_t values8[2];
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
