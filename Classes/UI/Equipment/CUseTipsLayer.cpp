/*
 * Asks for a number between 1 and what the pile and kMostAtOnce allow. All the buttons that change
 * it go through setCount(), which limits it and renews the labels, so they needn't check anything
 * themselves. The use button passes the number to CItemListLayer, which sends the request.
 */
#include "Classes/UI/Equipment/CUseTipsLayer.h"

#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/UI/Equipment/CItemListLayer.h"

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CItem;

static constexpr int kMostAtOnce = 100;

void showUseTipsLayer(const CItem &item) {
    if (CUseTipsLayer *popup = showPopup<CUseTipsLayer>())
        popup->SetItemInfo(item);
}

namespace Dunmarrow {

bool CUseTipsLayer::init() {
    constexpr int kClose = 2, kMore = 3, kLess = 4, kMost = 5, kUse = 6;
    if (!initializeFilterLayerFromJsonFile("json/use_layer.json", kDialoguePriority))
        return false;
    find<ui::Label>("hint")->setText(atOnceText(kMostAtOnce));
    onQuietTap(kClose, [this] { close(); });
    onQuietTap(kMore, [this] { setCount(m_count + 1); });
    onQuietTap(kLess, [this] { setCount(m_count - 1); });
    onQuietTap(kMost, [this] { setCount(kMostAtOnce); });
    onQuietTap(kUse, [this] { OnUseBtnTouched(); });
    return true;
}

void CUseTipsLayer::SetItemInfo(const CItem &item) {
    constexpr int kIcon = 1;
    m_item = &item;
    ThingView{find<ui::ImageView>(kIcon), find<ui::Label>("name"), find<ui::Label>("description")}.show(item.GetBase());
    setCount(1);
}

void CUseTipsLayer::setCount(int count) {
    const CItem *item = m_item.find();
    const int held = item ? item->GetPileNum() : 0;
    // With 7 held, "most" asks for 100 and gets 7; "less" at 1 asks for 0 and gets 1. The outer
    // max also gives 1 when the item is gone and held is 0.
    m_count = std::max(1, std::min({count, held, kMostAtOnce}));
    find<ui::Label>("count")->setText(std::to_string(m_count));
    find<ui::Label>("held")->setText(std::to_string(held));
}

void CUseTipsLayer::OnUseBtnTouched() {
    const CItem *item = m_item.find();
    CItemListLayer *list = CItemListLayer::instance();
    // Closes when the item or the list is gone, or when the request has left. If use() refuses,
    // the popup stays open with its number.
    if (!item || !list || list->use(*item, m_count))
        close();
}

} // namespace Dunmarrow
