#pragma once

#include "standin/shared/Fighters.h"

#include <cstdint>
#include <string>
#include <vector>

namespace standin {

// Another player of the server. They are always the same ones.
struct Other {
    std::uint64_t id;
    std::string name;
    int gender;
    int level;
    std::vector<Fighter> heroes; // those in the formation

    int value() const; // of them all
};

const std::vector<Other> &others();
Other asOthersSee(Player &player);
int powerOf(Player &player); // also where the client hasn't told of it lately

} // namespace standin
