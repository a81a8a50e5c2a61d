#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"

namespace Dunmarrow {

struct SPlotBaseData;

// The dialogues of the story.
class CPlotRevalLayer : public CFilterLayer, public SingleInstance<CPlotRevalLayer> {
public:
    static CPlotRevalLayer *create();

    void setPlotData(const SPlotBaseData *plot) {}
};

} // namespace Dunmarrow
