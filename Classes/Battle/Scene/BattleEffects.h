#pragma once

#include "extensions/Studio/Armature/CCArmature.h"

#include <functional>

// The effects that a battle shows by itself, and how any of them is made and taken away.

namespace Dunmarrow::Battle {

// Rows of the table of skill effects.
enum SkillEffect : int {
    OwnCastEffect = 1,
    OwnGreatCastEffect = 2,
    StrikeEffect = 40,
    BlockEffect = 137,
    EnemyCastEffect = 701,
    EnemyGreatCastEffect = 702,
    MonsterChantEffect = 703,
    OpeningGateEffect = 704,
    OpeningCurtainEffect = 705,
    ShotEffect = 986,
    EntranceEffect = 988,
    GraveEffect = 989,
    SuccessorEffect = 990,
    CrownFlightEffect = 991,
    CrowningEffect = 992,
    DeathEffect = 997,
    BossDeathEffect = 998,
    SpotlightEffect = 999,
    StrikeMarkEffect = 1000,
    PromptEffect = 1001,
    GoodEffect = 1002,
    GreatEffect = 1003,
    PerfectEffect = 1004,
    NumberCarrierEffect = 2000,
};

// How an effect gets from the attacker to its target.
enum Flight : int { NoFlight, MissileFlight, FullScreenFlight, BeamFlight, CaptainBeamFlight };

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
