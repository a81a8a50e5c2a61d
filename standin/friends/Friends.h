#pragma once

#include "standin/Player.h"
#include "standin/shared/Others.h"

namespace standin {

struct Friend {
    enum Gift { noGift, giftWaits, giftTaken };

    std::string name;     // of one of the others
    bool follows = false; // wants to become a friend
    bool isGiven = false; // stamina by the player, today
    Gift gift = noGift;   // stamina from this friend

    REMEMBERED(Friend, name, follows, isGiven, gift)
};

struct Friends {
    std::vector<Friend> all;
    int giftsTaken = 0; // today

    REMEMBERED(Friends, all, giftsTaken)
};

constexpr double kSecondsToAnswer = 2; // that the other people take

const Other &otherWithId(std::uint64_t id); // or refuses
bool isFriend(Player &player, const Other &other);

} // namespace standin
