#pragma once

#include "standin/Player.h"
#include "standin/shared/Reward.h"

namespace standin {

struct Letter {
    std::uint64_t id = 0;
    std::string title;
    std::string text;
    Rewards rewards;
    Moment time = 0;
    bool isReceived = false;

    REMEMBERED(Letter, id, title, text, rewards, time, isReceived)
};

// The player's mail box.
struct Letters {
    std::vector<Letter> all;
    std::uint64_t lastId = 0;
    bool isCodeUsed = false; // the one gift code that there is

    REMEMBERED(Letters, all, lastId, isCodeUsed)
};

// A letter holds five rewards, so more of them come in several. In the game he hears of it at once.
void sendLetter(Player &player, const std::string &title, const std::string &text, const Rewards &rewards);

} // namespace standin
