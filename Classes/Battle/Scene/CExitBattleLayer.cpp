/*
 * Builds the question from its layout file and wires the two buttons: one only closes it, the
 * other ends the war first and then closes it.
 */
#include "Classes/Battle/Scene/CExitBattleLayer.h"

#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Game/TouchPriorities.h"

namespace Dunmarrow::Battle {

bool CExitBattleLayer::init() {
    constexpr int kCancel = 3, kConfirm = 4;
    if (!initializeFilterLayerFromJsonFile("json/battle_tips_layer.json", kExitBattlePriority))
        return false;
    onTap(kCancel, [this] { close(); });
    onTap(kConfirm, [this] {
        Front::CWarFront::getInstance().exitWar();
        close();
    });
    return true;
}

// May be called when the question is not open; then nothing happens.
void CExitBattleLayer::dismiss() {
    if (isOpen())
        instance()->close();
}

} // namespace Dunmarrow::Battle
