#pragma once

#include "standin/Player.h"

namespace standin {

struct ChatBan {
    Moment end = 0;
    int seconds = kWeek; // that it lasts
    int count = 0;       // of all that he has had

    REMEMBERED(ChatBan, end, seconds, count)
};

// When one of the others was last heard in a chat; 0 if nobody remembers.
Moment lastHeard(Player &player, std::uint64_t id);

// The herald carries it across the home page.
void announce(Player &player, const std::string &text, int seconds = 30);

} // namespace standin
