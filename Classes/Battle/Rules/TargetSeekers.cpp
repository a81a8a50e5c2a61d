#include "Classes/Battle/Rules/TargetSeekers.h"

#include "platform/Chance.h"

namespace Dunmarrow::Front {

using namespace Battle;

namespace {

using Row = std::span<const int>;
constexpr int kWholeSide[] = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11};

TargetList living(const CWarSide &side, Row row) {
    TargetList found;
    for (const int place : row)
        if (side[place - 1].IsAlive())
            found.add(side[place - 1].GetPos());
    return found;
}

TargetList living(const CWarSide &side, Row row, Row otherwise) {
    const TargetList found = living(side, row);
    return found.empty() ? living(side, otherwise) : found;
}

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

} // namespace

TargetList seekTargets(TargetKind kind, const TargetSearch &search) {
    const auto &[seeker, allies, enemies] = search;
    switch (kind) {
    case TargetEnemyCaptain:
        return enemies[0].IsAlive() ? alone(enemies[0]) : seekTargets(TargetRandomFrontEnemy, search);
    case TargetAllEnemies:
        return living(enemies, kWholeSide);
    case TargetRandomFrontEnemy:
        return oneOf(living(enemies, kFrontRow, kBackRow));
    case TargetFrontEnemies:
        return living(enemies, kFrontRow, kBackRow);
    case TargetRandomBackEnemy:
        return oneOf(living(enemies, kBackRow, kFrontRow));
    case TargetBackEnemies:
        return living(enemies, kBackRow, kFrontRow);
    case TargetSelf:
        return alone(seeker);
    case TargetOwnCaptain:
        return alone(allies[0].IsAlive() ? allies[0] : seeker);
    case TargetAllAllies:
        return living(allies, kWholeSide);
    case TargetFrontAllies:
        return living(allies, kFrontRow, kBackRow);
    case TargetBackAllies:
        return living(allies, kBackRow, kFrontRow);
    default:
        return {};
    }
}

} // namespace Dunmarrow::Front
