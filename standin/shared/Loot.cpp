/*
 * Draws one row of a table by chance, in proportion to its weight, and turns it into a reward:
 * drawLoot narrows Loot to a source and perhaps a kind, and drawRow makes the draw.
 */
#include "standin/shared/Loot.h"

namespace standin {

const TableRow &drawRow(Player &player, const std::vector<const TableRow *> &rows, const std::string &weight) {
    int total = 0;
    for (const TableRow *row : rows)
        total += (*row)[weight];
    int left = player.roll(total);
    // With weights 5, 3 and 2, a roll of 6 leaves 1 and then -2, so the second row is taken. The
    // roll must stay below the total, or no row is found to dereference.
    return **std::ranges::find_if(rows, [&](const TableRow *row) { return (left -= (*row)[weight]) < 0; });
}

Reward drawLoot(Player &player, const std::string &source, std::optional<Kind> only) {
    std::vector<const TableRow *> rows;
    for (const TableRow &row : table("Loot").rows())
        if (row.text("source") == source && (!only || Kind(row["kind"]) == *only))
            rows.push_back(&row);
    if (rows.empty())
        throw std::out_of_range("no such loot in " + source);
    const TableRow &drawn = drawRow(player, rows, "weight");
    return {Kind(drawn["kind"]), drawn["id"], drawn["count"]};
}

} // namespace standin
