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

} // namespace Dunmarrow
