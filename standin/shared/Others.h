#pragma once

#include "standin/shared/Heroes.h"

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
    std::vector<Hero> heroes; // those in the line-up

    int value() const; // of them all
};

const std::vector<Other> &others();

} // namespace standin
