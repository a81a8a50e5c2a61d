#pragma once

#include "standin/Hooks.h"
#include "standin/Player.h"

namespace standin {

// What a role begins with on a server.
Start startOn(int serverId);
void makeRole(Player &player, const std::string &name, int gender, Start start);

// The player has signed in: he is asked to make a role, or is told all he has and let in.
void loadPlayer(Player &player);

} // namespace standin
