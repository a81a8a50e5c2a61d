/*
 * Shows the items held in CBoxDropData, one card for each, until the foot button leaves. The items
 * must be there before fill() asks for their number, and leaving the screen empties the store.
 */
#include "Classes/UI/Adventure/CExploreRewardLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Player/CBoxDropData.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/UI/Shared/RewardCell.h"

using namespace orvel2d;

namespace Dunmarrow {

enum Text : std::uint32_t { kTitleText = 198, kDoneText = 915 };

bool CExploreRewardLayer::init() {
    if (!initList(ShapeFrame::popup("treasure")))
        return false;
    setTitle(GetString(kTitleText));
    setFootButton({GetString(kDoneText), [this] { leave(); }});
    return true;
}

static void showFind(ListRow &row, std::size_t index) {
    // The row's index is also the drop's index; if nothing is found there, the card stays as its
    // layout made it.
    const GameNet::SDropItem *find = CBoxDropData::getInstance().GetDropItem(int(index));
    if (!find)
        return;
    ui::Widget *card = row.find("card");
    auto *icon = row.find<ui::ImageView>("icon", card);
    setGoodsIcon(icon, row.find<ui::Label>("name", card), find->kind, find->id, 0);
    // The count is put on the icon, so both calls need the same widget.
    setAwardNumberLabel(icon, find->count);
    showTipWhileHeld(row, icon, find->kind, find->id);
}

void CExploreRewardLayer::fill() {
    const auto count = std::size_t(CBoxDropData::getInstance().GetDropNum());
    list()->show("json/treasure_find_row.json", count, showFind);
}

void CExploreRewardLayer::onExit() {
    CBoxDropData::getInstance().Clear(); // or the arena's next victory would show them
    CListShape::onExit();
}

} // namespace Dunmarrow
