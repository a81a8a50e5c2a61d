#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/PendingRequest.h"

void showUseTipsLayer(const Dunmarrow::Data::CItem &item);

namespace Dunmarrow {

// Asks how many items of a pile are to be used, and hands the answer to the list of items.
class CUseTipsLayer : public CFilterLayer, public SingleInstance<CUseTipsLayer> {
public:
    static CUseTipsLayer *create() { return orvel2d::createObject<CUseTipsLayer>(); }
    bool init() override;

    void SetItemInfo(const Data::CItem &item);

private:
    void setCount(int count); // as far as the pile allows
    void OnUseBtnTouched();

    Remembered<Data::CItem> m_item;
    int m_count = 1;
};

} // namespace Dunmarrow
