#pragma once

namespace Dunmarrow::Battle {

// The rows of the table of skill effects that the war and its scene name themselves.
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
    SpotlightEffect = 999, // also on a hero who chants
    StrikeMarkEffect = 1000,
    PromptEffect = 1001,
    GoodEffect = 1002,
    GreatEffect = 1003,
    PerfectEffect = 1004,
    NumberCarrierEffect = 2000,
};

// How an effect gets from the attacker to its target.
enum Flight : int { NoFlight, MissileFlight, FullScreenFlight, BeamFlight, CaptainBeamFlight };

} // namespace Dunmarrow::Battle
