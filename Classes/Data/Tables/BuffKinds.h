#pragma once

namespace Dunmarrow::Battle {

// What a buff does with its value, by the numbers of the skill table. The values of one kind add up; shares and chances
// are fractions.
enum BuffKind : int {
    Buff_None,
    Buff_AttackPowerVary,    // added to the attack
    Buff_DefencePowerVary,   // added to the defence
    Buff_AttackSpeedVary,    // percent
    Buff_RestoreHP_Inc,      // heals once a second
    Buff_ShieldHP_Inc,       // taken off each hit
    Buff_RageVary,           // energy, at once
    Buff_CriticalPowerVary,  // added to the chance of a critical hit
    Buff_CallGhost_Inc,      // hurts five times a second
    Buff_HurtHP_Inc,         // hurts once a second
    Buff_DizzyPower_Inc,     // the holder does nothing
    Buff_SilentPower_Inc,    // the holder uses no skill
    Buff_Rebound_Inc,        // this share of each hit goes back to the attacker
    Buff_Expose_Inc,         // the race that has the upper hand hurts the holder by this share more
    Buff_Violent_Inc,        // the holder's defence is gone, and this share of it is added to its attack
    Buff_SeriousInjury_Inc,  // this share of all healing is lost
    Buff_BloodFury_Inc,      // this share more attack for each tenth of life lost
    Buff_BlockRating_Change, // added to the chance of blocking
    Buff_BlockValue_Change,  // added to the share that a block keeps off
    Buff_DamageRate_Change,  // taken off the chance that the holder's target blocks
    BuffKindCount
};

} // namespace Dunmarrow::Battle
