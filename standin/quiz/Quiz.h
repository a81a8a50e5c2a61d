#pragma once

#include "standin/Player.h"

namespace standin {

// The score lies in the purse.
struct Quiz : Daily {
    int matches = 0;

    REMEMBERED(Quiz, matches)
};

} // namespace standin
