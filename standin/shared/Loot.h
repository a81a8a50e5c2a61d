#pragma once

#include "standin/Player.h"
#include "standin/shared/Reward.h"

#include <optional>

namespace standin {

// One draw by the weights of Loot.csv from a source, such as "gold summon", "item 111" or "treasure 2"; if asked for,
// among those of one kind only. It isn't granted yet.
Reward drawLoot(Player &player, const std::string &source, std::optional<Kind> only = {});

// One of the rows, each as likely as its number in the column says.
const TableRow &drawRow(Player &player, const std::vector<const TableRow *> &rows, const std::string &weight);

} // namespace standin
