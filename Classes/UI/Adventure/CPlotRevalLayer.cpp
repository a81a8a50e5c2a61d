#include "Classes/UI/Adventure/CPlotRevalLayer.h"

namespace Dunmarrow {

CPlotRevalLayer *CPlotRevalLayer::create() {
    logTips("the story has no dialogues yet");
    return nullptr;
}

} // namespace Dunmarrow
