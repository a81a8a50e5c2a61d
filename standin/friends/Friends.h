#pragma once

#include <nlohmann/json.hpp>
#include <string>
#include <vector>

namespace standin {

struct Friends {
    static constexpr const char *kName = "friends";

    struct Friend {
        std::string name;     // of one of the others
        bool follows = false; // wants to become a friend
        bool isGiven = false; // stamina by the player, today
        int gift = 0;         // stamina from this friend: 1 waits, 2 was collected

        NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Friend, name, follows, isGiven, gift)
    };

    std::vector<Friend> all;

    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Friends, all)
};

} // namespace standin
