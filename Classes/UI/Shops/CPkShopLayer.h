#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/RowList.h"
#include "Classes/UI/Shops/ShopScreens.h"

namespace Dunmarrow {

// One shop alone, over the event that earns its money: the quiz, the crazy adventure or the boss.
class CPkShopLayer : public CFilterLayer, public SingleInstance<CPkShopLayer> {
public:
    static CPkShopLayer *create(ShopType shop);

    void RefreshScoreInfo(); // the money and the goods

private:
    bool initWithShop(ShopType shop);

    ShopType m_shop = QuizShop;
    RowList *m_list = nullptr;
};

} // namespace Dunmarrow
