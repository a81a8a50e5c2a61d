#pragma once

#include "Classes/Data/Player/ListSelections.h"
#include "Classes/UI/Shared/PendingRequest.h"

#include <map>
#include <string>
#include <vector>

// What the lists of pieces and of items have in common: their order, and the ticks in g_SelectIndexList.

namespace Dunmarrow {

inline constexpr std::size_t kMostTicked = 255; // a request counts them in one byte

BagList<Data::CItem> listItems();

bool isTicked(const Data::CGameObject &thing);
void setTicked(const Data::CGameObject &thing, bool ticked); // one more than a request holds is refused, with a word

// Those of the list that are ticked, in the order of their ticks. A number that the list doesn't show counts for
// nothing.
template <class Object>
std::vector<Object *> tickedOf(const BagList<Object> &listed) {
    std::map<int, Object *> byIndex;
    for (const Remembered<Object> &entry : listed)
        if (Object *thing = entry.find())
            byIndex[thing->GetIndex()] = thing;
    std::vector<Object *> ticked;
    for (const int index : g_SelectIndexList)
        if (const auto found = byIndex.extract(index))
            ticked.push_back(found.mapped());
    return ticked;
}

std::string atOnceText(int most);              // "Up to 100 at once"
std::string equipCountText(std::size_t count); // of those that the bag has room for

} // namespace Dunmarrow
