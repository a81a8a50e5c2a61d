/*
 * Lets the player tick pieces and take them apart for materials. The confirm button opens the
 * question only if something is ticked; a yes there calls SendFenJieRequest, and the answer
 * reaches OnDecomposeSuccess, which removes the pieces, adds the materials and shows them.
 */
#include "Classes/UI/Equipment/CEquipFenJieSelectLayer.h"

#include "Classes/Game/Awards.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Shared/CDropItemFlyLayer.h"

using namespace Dunmarrow;

void showEquipFenJieSelectLayer() {
    showPopup<CEquipFenJieSelectLayer>();
}

void showFenJieTipsLayer() {
    showPopup<CFenJieTipsLayer>();
}

namespace Dunmarrow {

bool CEquipFenJieSelectLayer::init() {
    return initParting("json/Equipfenjie_layer.json", SelectToDecompose, [this] {
        if (!tickedEquips().empty())
            showFenJieTipsLayer();
    });
}

void CEquipFenJieSelectLayer::SendFenJieRequest() {
    sendTicked(kDecomposeEquips);
}

void CEquipFenJieSelectLayer::OnDecomposeSuccess(std::span<const GameNet::SFenJieDropInfo> piles) {
    // Without a remembered request the answer is dropped here, before anything is awarded.
    if (!removeSent())
        return;
    std::vector<GameNet::SShowRaiseHero> returned;
    for (const GameNet::SFenJieDropInfo &pile : piles) {
        if (pile.count == 0)
            continue;
        returned.push_back({{GameNet::AwardItem, pile.itemId, pile.count, pile.uniqueCode}});
        AddOneItemAward(returned.back());
    }
    showDropItemFly(returned);
}

bool CFenJieTipsLayer::init() {
    constexpr int kConfirm = 6, kCancel = 7;
    if (!initializeFilterLayerFromJsonFile("json/fenjietipslayer.json", kSecondPopupPriority))
        return false;
    onTap(kConfirm, [this] {
        // The ticks are read only now, by the popup below; if that has closed meanwhile, nothing
        // is sent.
        if (CEquipFenJieSelectLayer::isOpen())
            CEquipFenJieSelectLayer::instance()->SendFenJieRequest();
        close();
    });
    onTap(kCancel, [this] { close(); });
    return true;
}

} // namespace Dunmarrow
