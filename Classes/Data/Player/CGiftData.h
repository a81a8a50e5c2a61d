#pragma once

#include "Classes/NetWork/PlayerRecords.h"

#include <vector>

namespace Dunmarrow {

// The letters in the player's mail box. Those whose gifts were received stay in it.
class CGiftData {
public:
    static CGiftData &getInstance();

    void clearGiftList() { m_gifts.clear(); }
    void addGift(const GameNet::_SSCPresent_Login &gift, bool sort);
    void sortGiftList(); // the received ones first; of either the newest first

    bool hasUnreceivedGift() const;
    int getGiftCount() const { return static_cast<int>(m_gifts.size()); }
    const GameNet::_SSCPresent_Login *getGift(int index) const; // null outside
    int findGift(std::uint64_t id) const;                       // its index; -1 for none

    // Both sort the list anew.
    void setGiftReceived(int index, bool isReceived);
    void setAllGiftsReceived(bool areReceived);

private:
    std::vector<GameNet::_SSCPresent_Login> m_gifts;
};

} // namespace Dunmarrow
