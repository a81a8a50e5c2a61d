#pragma once

namespace standin {

class Player;

// What a new role begins with: on most servers a few evenings lie behind it, on the Trapdoor nothing does.
void begin(Player &player, bool fromNothing);

} // namespace standin
