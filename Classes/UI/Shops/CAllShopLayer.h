#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/RowList.h"
#include "Classes/UI/Shared/Tabs.h"
#include "Classes/UI/Shops/ShopScreens.h"

// The grocery's goods have arrived: asked for, or because their time had come.
void onGroceryOffer();

namespace Dunmarrow {

// The page with a tab for the grocery and for each shop that takes honour, reputation or merit. The grocery gets other
// goods every few hours, or at once for diamonds.
class CAllShopLayer : public CGameBaseLayer, public SingleInstance<CAllShopLayer>, public Data::CPlayerObserver {
public:
    static CAllShopLayer *create() { return orvel2d::createObject<CAllShopLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void RefreshLayer(); // while it is kept for later, nothing

    void onShopTick() override { UpdateRefreshTime(); }
    void onPlayerChanged() override { RefreshCurrencyInfo(); }

private:
    ShopType shop() const;
    void turnToTab();
    void RefreshCurrencyInfo();
    void RefreshGroceryInfo();
    void UpdateRefreshTime();

    Tabs m_tabs;
    RowList *m_list = nullptr;
};

} // namespace Dunmarrow
