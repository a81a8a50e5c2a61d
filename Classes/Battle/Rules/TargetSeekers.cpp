/*
 * Turns a kind of target into the positions of living fighters on the two sides that the search
 * hands in. seekTargets picks a function from a table by the kind, and most of these combine a few
 * helpers that filter a row, fall back to the other row or draw one by chance. An empty list means
 * that nobody fits, and tryAction then refuses the action.
 */
#include "Classes/Battle/Rules/TargetSeekers.h"

#include "platform/Chance.h"

#include <iterator>

namespace Dunmarrow::Front {

using namespace Battle;

namespace {

using Row = std::span<const int>;
// Rows hold places from 1, not slots, hence the subtraction in living. Place 3 is slot 2, and
// comes out as 3 or -3 depending on the side.
constexpr int kWholeSide[] = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11};

TargetList living(const CWarSide &side, Row row) {
    TargetList found;
    for (const int place : row)
        if (side[place - 1].IsAlive())
            found.add(side[place - 1].GetPos());
    return found;
}

// The second row counts only when nobody in the first lives: one survivor in front still shields
// the whole back row from a search for front enemies.
TargetList living(const CWarSide &side, Row row, Row otherwise) {
    const TargetList found = living(side, row);
    return found.empty() ? living(side, otherwise) : found;
}

// Each call draws anew, so two searches of the same kind may name different fighters.
// SeekSecondTargets therefore reuses the first list where both must agree.
TargetList oneOf(const TargetList &many) {
    TargetList chosen;
    if (!many.empty())
        chosen.add(many[platform::Chance::below(many.size())]);
    return chosen;
}

TargetList alone(const Hero::CHeroInWar &fighter) {
    TargetList found;
    if (fighter.IsAlive())
        found.add(fighter.GetPos());
    return found;
}

TargetList SeekNone(const TargetSearch &) {
    return {};
}

TargetList SeekAllEnemies(const TargetSearch &search) {
    return living(search.enemies, kWholeSide);
}

TargetList SeekFrontEnemies(const TargetSearch &search) {
    return living(search.enemies, kFrontRow, kBackRow);
}

TargetList SeekBackEnemies(const TargetSearch &search) {
    return living(search.enemies, kBackRow, kFrontRow);
}

TargetList SeekRandomFrontEnemy(const TargetSearch &search) {
    return oneOf(SeekFrontEnemies(search));
}

TargetList SeekRandomBackEnemy(const TargetSearch &search) {
    return oneOf(SeekBackEnemies(search));
}

TargetList SeekEnemyCaptain(const TargetSearch &search) {
    return search.enemies[0].IsAlive() ? alone(search.enemies[0]) : SeekRandomFrontEnemy(search);
}

TargetList SeekSelf(const TargetSearch &search) {
    return alone(search.seeker);
}

TargetList SeekOwnCaptain(const TargetSearch &search) {
    // With the captain fallen, the seeker himself is chosen, not another ally.
    return search.allies[0].IsAlive() ? alone(search.allies[0]) : SeekSelf(search);
}

TargetList SeekAllAllies(const TargetSearch &search) {
    return living(search.allies, kWholeSide);
}

TargetList SeekFrontAllies(const TargetSearch &search) {
    return living(search.allies, kFrontRow, kBackRow);
}

TargetList SeekBackAllies(const TargetSearch &search) {
    return living(search.allies, kBackRow, kFrontRow);
}

// In the order of the kinds.
constexpr TargetList (*kSeekers[])(const TargetSearch &) = {
    SeekNone,        SeekEnemyCaptain, SeekAllEnemies, SeekRandomFrontEnemy, SeekFrontEnemies, SeekRandomBackEnemy,
    SeekBackEnemies, SeekSelf,         SeekOwnCaptain, SeekAllAllies,        SeekFrontAllies,  SeekBackAllies};
// This checks the number of entries but not their order, so a kind that is moved in the enum must
// be moved in the table too.
static_assert(std::size(kSeekers) == TargetKindCount);

} // namespace

TargetList seekTargets(TargetKind kind, const TargetSearch &search) {
    // A kind outside the table is treated as TargetNone, which keeps the index in range.
    return kSeekers[kind >= 0 && kind < TargetKindCount ? kind : TargetNone](search);
}

} // namespace Dunmarrow::Front
