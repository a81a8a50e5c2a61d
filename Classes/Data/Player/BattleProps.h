#pragma once

namespace Dunmarrow {

// What a fighter is made of. Tables name a property by its number. Where skills name the interval, they mean the speed
// percentage.
enum EBattleProp {
    MaxHp,
    Attack,
    Defence,
    CriticalRate, // this and the next fractions: 0.05 is 5 %
    CriticalDamage,
    AttackInterval, // seconds
    CriticalResistance,
    BlockRate,
    BlockReduction, // of the damage that is blocked
    BlockBreak,     // taken off the block rate of the one attacked
    SpeedPercent = 11,
    BattlePropCount
};

// Screens show them through GetWord.
inline constexpr const char *BattlePropName[BattlePropCount] = {
    "生命", "攻击", "防御", "暴击率", "暴击伤害", "攻击速率", "抗暴率", "格挡率", "格挡减免", "减伤", "none", ""};

// What screens and messages take of a value, without what follows the point.
constexpr int wholeOf(float value) {
    constexpr float kMost = 2'000'000'000;
    return static_cast<int>(value < -kMost ? -kMost : value < kMost ? value : kMost);
}

} // namespace Dunmarrow
