/*
 * Keeps the mail box as one sorted list, shared through getInstance. Letters are addressed by
 * index, and changing their state sorts the list again, so an index from findGift must be looked
 * up anew after each such change.
 */
#include "Classes/Data/Player/CGiftData.h"

#include <algorithm>
#include <iterator>

namespace Dunmarrow {

using GameNet::_SSCPresent_Login;

CGiftData &CGiftData::getInstance() {
    static CGiftData s_gifts;
    return s_gifts;
}

void CGiftData::addGift(const _SSCPresent_Login &gift, bool sort) {
    _SSCPresent_Login &added = m_gifts.emplace_back(gift);
    *std::rbegin(added.title) = *std::rbegin(added.text) = '\0';
    if (sort)
        sortGiftList();
}

// The keys are compared without their sign: a received letter, and one from before 1970, stands before the others.
void CGiftData::sortGiftList() {
    // With times 100 and 200, received letters get the keys 2^32 - 100 and 2^32 - 200, and
    // unreceived ones wrap round to 2^64 - 100 and 2^64 - 200. The smaller key, the newer letter,
    // comes first in both groups.
    std::ranges::stable_sort(m_gifts, {}, [](const _SSCPresent_Login &gift) {
        return static_cast<std::uint64_t>((std::int64_t{gift.isReceived} << 32) - gift.time);
    });
}

bool CGiftData::hasUnreceivedGift() const {
    return std::ranges::any_of(m_gifts, [](const _SSCPresent_Login &gift) { return gift.isReceived == 0; });
}

const _SSCPresent_Login *CGiftData::getGift(int index) const {
    return index >= 0 && index < getGiftCount() ? &m_gifts[index] : nullptr;
}

int CGiftData::findGift(std::uint64_t id) const {
    const auto found = std::ranges::find_if(m_gifts, [id](const _SSCPresent_Login &gift) { return gift.id == id; });
    return found == m_gifts.end() ? -1 : int(found - m_gifts.begin());
}

void CGiftData::setGiftReceived(int index, bool isReceived) {
    if (getGift(index))
        m_gifts[index].isReceived = isReceived;
    sortGiftList();
}

void CGiftData::setAllGiftsReceived(bool areReceived) {
    for (_SSCPresent_Login &gift : m_gifts)
        gift.isReceived = areReceived;
    sortGiftList();
}

} // namespace Dunmarrow
