#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/RowList.h"
#include "Classes/UI/Shops/VipPage.h"

namespace Dunmarrow {

// Diamonds for money. Under a head that tells how far the next VIP level is, it shows either the offers or what the
// levels bring.
class CShopLayer : public CFilterLayer, public SingleInstance<CShopLayer> {
public:
    static CShopLayer *create() { return orvel2d::createObject<CShopLayer>(); }
    bool init() override;
    void SetLayerTouchEnabled(bool enabled) override { m_touchGroup->setTouchEnabled(enabled); }

    void showFace(bool isVipPage);
    void refresh(); // after a payment or a gift

private:
    void RefreshVipInfo();

    RowList *m_offers = nullptr;
    VipPage m_vipPage;
};

} // namespace Dunmarrow
