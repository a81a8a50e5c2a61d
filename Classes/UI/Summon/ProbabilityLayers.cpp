#include "Classes/UI/Summon/ProbabilityLayers.h"

#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchPriorities.h"

using namespace Dunmarrow;

bool CProbabilityLayer::initWithLayout(const char *file) {
    if (!initializeFilterLayerFromJsonFile(file, kOddsPriority))
        return false;
    onTap(4, [this] { close(); });
    return true;
}

// The popups go by their rank: the booth that takes gold is the lesser, the silver one.
void showProbabilityLayer(SummonKind kind) {
    if (kind == GoldSummon)
        Game::CRootScene::getInstance()->Add1stNodeChild(CProbabilitySilverLayer::create());
    else if (kind == DiamondSummon)
        Game::CRootScene::getInstance()->Add1stNodeChild(CProbabilityGoldLayer::create());
}
