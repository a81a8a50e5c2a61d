#include "Classes/Battle/CBattleLayerData.h"

#include "Classes/Common/GameLog.h"

namespace Dunmarrow::Battle {

CBattleLayerData &CBattleLayerData::getInstance() {
    static CBattleLayerData s_data;
    return s_data;
}

void CBattleLayerData::initPreloadEffectList() {
    logTips("there are no battles yet");
}

} // namespace Dunmarrow::Battle
