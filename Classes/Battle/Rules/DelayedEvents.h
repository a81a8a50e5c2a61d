#pragma once

#include "Classes/Battle/Rules/WarTerms.h"

// What waits for its time before it becomes an event. The battle data's step moves both lists on.

namespace Dunmarrow::Battle {

// The number and the damage of a hit. Several blows share the damage, and are spread over the time of the effect.
void RaiseHitEvents(int attacker, int target, int effectId, Action action, int damage, int hitCount, float critical);
void UpdateMoreTimeAtkList(float dt); // blows that are still to fall are lost when the war stops running
void ClearMoreTimeAtkList();

// The stage darkens around a fighter, from the next step on if the start is pending, and for so many seconds.
void PushShadeEvent(int position, bool isStartPending, float time);
void UpdateShadeEventList(float dt);
void ClearShadeEventList();

} // namespace Dunmarrow::Battle
