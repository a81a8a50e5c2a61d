/*
 * Sells the ticked pieces: each change of ticks renews the sum and the number in the foot, the
 * confirm button sends what is ticked, and the server's answer closes the popup.
 */
#include "Classes/UI/Equipment/CEquipSaleSelectLayer.h"

#include "Classes/Game/CRootScene.h"
#include "Classes/NetWork/MessageNames.h"

using namespace Dunmarrow;
using namespace orvel2d;

void showEquipSaleSelectLayer() {
    showPopup<CEquipSaleSelectLayer>();
}

namespace Dunmarrow {

bool CEquipSaleSelectLayer::init() {
    return initParting("json/sell_selectherolayer.json", SelectToSell, [this] { sendTicked(kSellEquips); });
}

void CEquipSaleSelectLayer::RefreshSaleInfo() {
    constexpr int kTotal = 4, kCount = 5;
    const std::vector<Data::CEquip *> ticked = tickedEquips();
    std::int64_t total = 0;
    for (const Data::CEquip *equip : ticked)
        total += equip->GetSellPrice();
    find<ui::Label>(kTotal, find("foot"))->setText(std::to_string(total));
    find<ui::Label>(kCount, find("foot"))->setText(std::to_string(ticked.size()));
}

void CEquipSaleSelectLayer::OnSaleSuccess() {
    // removeSent() stands first because it must run even when the popup is already closed.
    if (removeSent() && isOpen())
        instance()->close();
}

} // namespace Dunmarrow
