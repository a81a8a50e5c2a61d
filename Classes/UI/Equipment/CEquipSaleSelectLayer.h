#pragma once

#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Equipment/CEquipPartingLayer.h"

void showEquipSaleSelectLayer();

namespace Dunmarrow {

// Pieces are sold for the gold that its foot shows. The server's answer closes it.
class CEquipSaleSelectLayer : public CEquipPartingLayer, public SingleInstance<CEquipSaleSelectLayer> {
public:
    static CEquipSaleSelectLayer *create() { return orvel2d::createObject<CEquipSaleSelectLayer>(); }
    bool init() override;

    static void OnSaleSuccess(); // the server tells of the gold by itself

private:
    void onTicksChanged() override { RefreshSaleInfo(); }
    void RefreshSaleInfo();
};

} // namespace Dunmarrow
