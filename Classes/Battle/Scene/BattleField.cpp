/*
 * Finds places on the battlefield from tables indexed by slot number, and works out the angles and
 * limits for what moves or appears there. The sign of a slot matters only for heroes, where it
 * picks the side's table.
 */
#include "Classes/Battle/Scene/BattleField.h"

#include "Classes/Battle/Rules/WarTerms.h"
#include "Classes/Common/LayoutConstants.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using orvel2d::CCPoint;

namespace Dunmarrow::Battle {

static const CCPoint &pointOf(const SlotPoints &points, int slot) {
    // Slot -3 reads entry 3; one beyond 11, such as 12, falls back to entry 0.
    return points[std::abs(slot) <= kSideSize ? std::abs(slot) : kNobody];
}

CCPoint GetHeroNodePoint(int slot) {
    return pointOf(slot > 0 ? HeroSlotPoints : EnemyHeroSlotPoints, slot);
}

CCPoint GetMonsterNodePoint(int slot) {
    return pointOf(MonsterSlotPoints, slot);
}

CCPoint GetMonsterBossNodePoint() {
    return {384, 1150};
}

CCPoint GetBossHitPoint(int slot) {
    return pointOf(BossSlotPoints, slot);
}

CCPoint GetBossHitOffset(int slot) {
    return pointOf(BossSlotOffsets, slot);
}

bool isInBackRow(int slot) {
    return std::ranges::count(kBackRow, std::abs(slot)) > 0;
}

float GetFlightRotation(const CCPoint &from, const CCPoint &to) {
    if (to.x == from.x || to.y == from.y)
        return 0;
    // With x before y the angle counts from straight up: 10 right and 10 up give 45 degrees.
    return std::atan2(to.x - from.x, to.y - from.y) * 180 / std::numbers::pi_v<float>;
}

CCPoint keptOnField(const CCPoint &middle, float width) {
    // Capping the width keeps the lower limit from passing the upper: 200 allows x from 100 to
    // 668, 900 only 384.
    const float half = std::min(width, kFieldWidth) / 2;
    return {std::clamp(middle.x, half, kFieldWidth - half), middle.y};
}

} // namespace Dunmarrow::Battle
