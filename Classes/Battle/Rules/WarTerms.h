#pragma once

#include "Classes/Data/Tables/BuffKinds.h"

#include <array>

// The words of the war, which its rules and its scene share.

namespace Dunmarrow::Battle {

// A fighter is named by its position: 1 to 11 on the own side, -1 to -11 on the enemy's, with the captains first.
inline constexpr int kSideSize = 11;
inline constexpr int kNobody = 0, kOwnCaptain = 1, kEnemyCaptain = -1;

constexpr bool isOwnPosition(int position) {
    return position >= 1 && position <= kSideSize;
}
constexpr bool isEnemyPosition(int position) {
    return position <= -1 && position >= -kSideSize;
}

// The rows of a side, without the sign.
inline constexpr int kFrontRow[] = {1, 2, 8, 9, 3};
inline constexpr int kBackRow[] = {4, 6, 10, 11, 7, 5};

// Positions, of one side at most.
class TargetList {
public:
    void add(int position) {
        if (m_count < kSideSize)
            m_positions[m_count++] = position;
    }
    int size() const { return m_count; }
    bool empty() const { return m_count == 0; }
    int operator[](int index) const { return m_positions[index]; }
    const int *begin() const { return m_positions.data(); }
    const int *end() const { return begin() + m_count; }

private:
    std::array<int, kSideSize> m_positions{};
    int m_count = 0;
};

// What a fighter does. Of the first three, a later one interrupts an earlier one.
enum Action { NoAction, NormalAttack, SmallSkill, Ultimate, CaptainShot };

// An action on its way, from its start to its hit.
struct strAttack {
    int attacker = kNobody;
    TargetList targets;       // are hit, or healed
    TargetList secondTargets; // get the buff
    Action action = NoAction;
};

// How well the player has timed an ultimate.
enum Grade { NoGrade, GoodGrade, GreatGrade, PerfectGrade };

inline constexpr int kFullEnergy = 1000;

// Whom a skill goes for, by the numbers of the skill table.
enum TargetKind : int {
    TargetNone,
    TargetEnemyCaptain,
    TargetAllEnemies,
    TargetRandomFrontEnemy,
    TargetFrontEnemies,
    TargetRandomBackEnemy,
    TargetBackEnemies,
    TargetSelf,
    TargetOwnCaptain,
    TargetAllAllies,
    TargetFrontAllies,
    TargetBackAllies,
    TargetKindCount
};

} // namespace Dunmarrow::Battle

namespace Dunmarrow::buff {

// One buff on one fighter. It ages only while the war runs.
struct strBuff {
    Battle::BuffKind kind = Battle::Buff_None;
    float value = 0;    // its sign tells whether the buff is counted as a positive or a negative one
    float duration = 0; // seconds, as the next
    double elapsed = 0;

    bool IsExpired() const { return elapsed > duration; }
};

} // namespace Dunmarrow::buff
