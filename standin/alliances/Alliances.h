#pragma once

#include "standin/Player.h"

namespace standin {

// The donation points lie in the purse.
struct Membership {
    int allianceId = 0;                 // 0: in none
    std::vector<std::uint64_t> fellows; // the other members, who answer in the alliance's chat

    REMEMBERED(Membership, allianceId, fellows)
};

struct AllianceDay : Daily {
    int donations = 0;
    int boxesOpened = 0; // a bit for each

    REMEMBERED(AllianceDay, donations, boxesOpened)
};

} // namespace standin
