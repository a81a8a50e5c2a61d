#pragma once

#include "Classes/Game/CFilterLayer.h"

namespace Dunmarrow {

struct SPlotBaseData;

// A dialogue of the story, over everything. Any tap brings the next line; after the last, what has waited goes on.
class CPlotRevalLayer : public CFilterLayer {
public:
    static CPlotRevalLayer *create() { return orvel2d::createObject<CPlotRevalLayer>(); }
    bool init() override;
    void ccTouchEnded(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;

    void setPlotData(const SPlotBaseData &plot); // it has a line at least

private:
    void showLine();

    const SPlotBaseData *m_plot = nullptr;
    std::size_t m_line = 0;
};

} // namespace Dunmarrow
