#include "standin/shared/Bag.h"

#include <algorithm>

namespace standin {

std::uint64_t Bag::addEquip(int id, int level) {
    equips.push_back({id, ++lastCode, level, 0});
    return lastCode;
}

void Bag::addItem(int id, int count) {
    const auto pile = std::ranges::find(items, id, &Item::id);
    if (pile == items.end())
        items.push_back({id, ++lastCode, count});
    else
        pile->count += count;
}

} // namespace standin
