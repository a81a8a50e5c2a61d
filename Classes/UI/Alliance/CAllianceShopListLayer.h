#pragma once

#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Alliance/AllianceViews.h"
#include "Classes/UI/Shared/RowList.h"
#include "Classes/UI/Shared/Tabs.h"

namespace Dunmarrow {

struct SAllianceShopData;

// One of the goods, with its price.
class CAllianceShopItemLayer : public ListRow {
public:
    static CAllianceShopItemLayer *create() { return orvel2d::createObject<CAllianceShopItemLayer>(); }
    bool init() override { return initRow("json/gonghui_item_layer07.json"); }

    void setGoods(const SAllianceShopData &entry);
};

// What the alliance's level has opened, for the player's donation points. The latest goods are at the top.
class CAllianceShopListLayer : public CAlliancePage, public SingleInstance<CAllianceShopListLayer> {
public:
    static CAllianceShopListLayer *create() { return orvel2d::createObject<CAllianceShopListLayer>(); }
    bool init() override;
    void onEnter() override;

    static void onBuyResult(); // the price is the client's to take, even when the screen is gone

private:
    void refreshShop();

    Tabs m_tabs;
    RowList *m_list = nullptr;
};

} // namespace Dunmarrow
