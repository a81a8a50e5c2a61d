/*
 * Shows a single shop as a popup with its title, its money and its goods. createExchangeShop
 * records the shop type and returns the new layer without adding it to a scene, which is left to
 * the caller. RefreshScoreInfo draws the changing part and can be called again later, but it needs
 * the shop and the list that initWithShop sets first.
 */
#include "Classes/UI/Shops/CPkShopLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Shops/CPkShopItemLayer.h"

using namespace Dunmarrow;
using namespace orvel2d;

// While one such shop is open the result is null and the recorded shop type stays as it was.
CGameBaseLayer *createExchangeShop(ShopType type) {
    if (CPkShopLayer::isOpen())
        return nullptr;
    CGameDataManager::getInstance().setShopType(type);
    return CPkShopLayer::create(type);
}

namespace Dunmarrow {

CPkShopLayer *CPkShopLayer::create(ShopType shop) {
    return createWith<CPkShopLayer>(&CPkShopLayer::initWithShop, shop);
}

bool CPkShopLayer::initWithShop(ShopType shop) {
    constexpr std::uint32_t kTitleTexts = 800; // and the shop
    if (!initializeFilterLayerFromJsonFile("json/dui_huan_shoplayer.json", kExchangeShopPriority))
        return false;
    m_shop = shop;
    m_list = RowList::create(find("rows"));
    // The title's number follows from the shop's value: a shop with value 5 would read text 805.
    find<ui::Label>("text", find("title"))->setText(GetString(kTitleTexts + std::uint32_t(shop)));
    find<ui::Label>("money")->setText(GetString(ShopMoney::of(shop).nameText));
    onTap("close", [this] {
        PushMusicMsg(kHomeMusic);
        close();
    });
    RefreshScoreInfo();
    return true;
}

void CPkShopLayer::RefreshScoreInfo() {
    const ShopMoney &money = ShopMoney::of(m_shop);
    money.show(find("LabelScore"), money.owned());
    CPkShopItemLayer::showAll(*m_list, m_shop);
}

} // namespace Dunmarrow
