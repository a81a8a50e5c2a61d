/*
 * Turns a table column of triples into rewards, skipping triples of kind 0 and multiplying the
 * counts.
 */
#include "standin/shared/Reward.h"

namespace standin {

Rewards rewardsOf(const TableRow &row, const std::string &column, int times) {
    const std::vector<int> numbers = row.all(column);
    Rewards rewards;
    // An incomplete triple at the end is ignored: seven numbers give two rewards at most.
    for (std::size_t i = 0; i + 2 < numbers.size(); i += 3)
        if (numbers[i] != 0)
            rewards.push_back({Kind(numbers[i]), numbers[i + 1], numbers[i + 2] * times});
    return rewards;
}

} // namespace standin
