#pragma once

#include "Classes/Battle/Rules/SkillEffects.h"
#include "extensions/Studio/Armature/CCArmature.h"

// The effects that a battle shows by itself, and how any of them is made and taken away.

namespace Dunmarrow::Battle {

enum Looping : int { AsDrawn = -1, Once = 0 };

// The five blows of a captain, and of the light that follows his blade.
inline constexpr const char *kSwings[] = {"hui01", "hui02", "hui03", "hui04", "hui05"};

// Each is null, with a line in the log, when its row or its file is missing. An effect's position is that of its
// origin.
orvel2d::extension::CCArmature *createArmatureAndPlayDefaultByName(const char *name, int loop);
orvel2d::extension::CCArmature *createSkillEffect(int effectId, Looping loop);
orvel2d::extension::CCArmature *addSkillEffect(orvel2d::CCNode *parent, int effectId, Looping loop,
                                               const orvel2d::CCPoint &position, int z); // with its sound
void playSkillEffectSound(int effectId);
Flight flightOf(int effectId);

// Gives the seconds until then. An effect that is missing takes no time.
float removeAtEnd(orvel2d::extension::CCArmature *effect);
void removeAfter(orvel2d::CCNode *node, float seconds);

} // namespace Dunmarrow::Battle
