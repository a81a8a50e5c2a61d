#pragma once

#include "engine/base/CCGeometry.h"

// Where things stand on the battlefield, in the points of its layout. A slot is a fighter's position.

namespace Dunmarrow::Battle {

inline constexpr float kFieldWidth = 768;
inline const orvel2d::CCPoint kFieldCentre(384, 640);

// From back to front. The layout has its shade at 5, and what stands round the field at 10.
enum FieldDepth : int {
    GroundDepth = 1,
    MonsterDepth,
    BossDepth,
    HeroDepth,
    EffectDepth = 6,
    LitDepth,
    NumberDepth,
    GreatNumberDepth,
    BackdropDepth = 11
};

// Where a fighter's bars are: at its feet, but a boss's above it.
orvel2d::CCPoint GetHeroNodePoint(int slot); // of either side
orvel2d::CCPoint GetMonsterNodePoint(int slot);
orvel2d::CCPoint GetMonsterBossNodePoint();

// Each own hero has its own spot on a boss: where its missiles go, and, from the boss's bars, where they burst.
orvel2d::CCPoint GetBossHitPoint(int slot);
orvel2d::CCPoint GetBossHitOffset(int slot);

bool isInBackRow(int slot);

// Clockwise, in degrees: turns what points upwards to the target.
float GetFlightRotation(const orvel2d::CCPoint &from, const orvel2d::CCPoint &to);

// The nearest place at which something of this width is whole on the screen.
orvel2d::CCPoint keptOnField(const orvel2d::CCPoint &middle, float width);

} // namespace Dunmarrow::Battle
