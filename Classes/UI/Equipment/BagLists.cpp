/*
 * Gathers the bag's items best first and keeps the ticks of the choice popups in
 * g_SelectIndexList, by the index of each thing. isTicked reads that list, and setTicked changes
 * it and holds it to kMostTicked.
 */
#include "Classes/UI/Equipment/BagLists.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Game/TipsMessage.h"

#include <algorithm>

namespace Dunmarrow {

BagList<Data::CItem> listItems() {
    std::vector<Data::CItem *> items;
    Data::CPlayer::getInstance().getItemInBag(items);
    return bestFirst(items);
}

bool isTicked(const Data::CGameObject &thing) {
    return std::ranges::find(g_SelectIndexList, thing.GetIndex()) != g_SelectIndexList.end();
}

void setTicked(const Data::CGameObject &thing, bool ticked) {
    // The index goes out first, so that it never stands in the list twice. With 254 others it is
    // added as the 255th; with 255 others it is refused.
    g_SelectIndexList.remove(thing.GetIndex());
    if (ticked && g_SelectIndexList.size() >= kMostTicked)
        ShowTipsMessage(atOnceText(kMostTicked).c_str());
    else if (ticked)
        g_SelectIndexList.push_back(thing.GetIndex());
}

std::string atOnceText(int most) {
    constexpr std::uint32_t kUpToText = 165, kAtOnceText = 166;
    return GetString(kUpToText) + std::to_string(most) + GetString(kAtOnceText);
}

std::string equipCountText(std::size_t count) {
    return formatString("%d/%d", int(count), Data::CPlayer::getInstance().GetEquipNumLimt());
}

} // namespace Dunmarrow
