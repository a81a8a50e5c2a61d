#pragma once

#include "Classes/Battle/Rules/WarTerms.h"
#include "Classes/NetWork/BattleEvents.h"

// All that happens in a war is one of these events, and is handled in the frame after it was raised: by the war front
// if it is a matter of the rules, by the stage if it is to be seen. Fighters are named by their positions, effects by
// their rows in the table of skill effects.

namespace Dunmarrow::Battle {

enum BattleEventType {
    AutoReleaseEvent = 1,
    AddBuffEvent = 2,
    PassiveSkillEvent = 3,
    DamageEvent = 4,
    DeathEvent = 5,
    HitEffectEvent = 6,
    HeroActionEvent = 7,
    MonsterActionEvent = 8,
    ChantStartEvent = 9,
    ChantBreakEvent = 10,
    ChantDoneEvent = 11,
    ChantPercentEvent = 12,
    AttackEffectEvent = 13,
    SkillHitEvent = 14,
    NextWaveEvent = 15,
    FighterEnterEvent = 16,
    EnergyPercentEvent = 17,
    HpPercentEvent = 18,
    ShieldPercentEvent = 19,
    MaxSkillStateEvent = 20,
    ReleaseShotEvent = 21,
    MissileAttackEvent = 22,
    BuffIconEvent = 23,
    NumberEvent = 24,
    RemoveFighterEvent = 25,
    MonsterDeathEvent = 26,
    CaptainChangeEvent = 27,
    WarOverEvent = 28,
    PvpMinuteEvent = 29,
    UltimateUnavailableEvent = 30,
    UltimateReadyEvent = 31,
    ManualReleaseEvent = 32,
    ReleaseFlashEvent = 33,
    GoldDropEvent = 34,
    BlockEvent = 35,
};

// The base of the record of one type: strDamageEvent{{}, attacker, target, damage}.
template <BattleEventType type>
struct EventOf : strBaseEvent {
    static constexpr BattleEventType kType = type;

    EventOf() { setEventType(type); }
};

// Many events only name a fighter, or a fighter and what one of its bars shows.
template <BattleEventType type>
struct strFighterEvent : EventOf<type> {
    int position;
};
template <BattleEventType type>
struct strBarEvent : EventOf<type> {
    int position;
    int percent;
};

// Who comes and who goes

struct strFighterEnterEvent : EventOf<FighterEnterEvent> {
    bool isReplacement; // a reserve, in the place of one who fell
    int position;
    int iconId; // portrait and figure
    int race;
};
void PushFighterEnterEvent(bool isReplacement, int position, int iconId, int race);

using strDeathEvent = strFighterEvent<DeathEvent>;
void PushDeathEvent(int position);

using strRemoveFighterEvent = strFighterEvent<RemoveFighterEvent>; // a hero has fallen
void PushRemoveFighterEvent(int position);

struct strMonsterDeathEvent : EventOf<MonsterDeathEvent> {
    int position;
    int soundId;
};
void PushMonsterDeathEvent(int position, int soundId);

struct strCaptainChangeEvent : EventOf<CaptainChangeEvent> { // no rule raises it
    int captain;
    int successor;
};

using strNextWaveEvent = EventOf<NextWaveEvent>;
void PushNextWaveEvent();

struct strPvpMinuteEvent : EventOf<PvpMinuteEvent> {
    int minutes;
};
void PushPvpMinuteEvent(int minutes);

struct strWarOverEvent : EventOf<WarOverEvent> {
    bool isWon;
};
void PushWarOverEvent(bool isWon);

// An action: it is asked for, perhaps chanted, then shown, and hits when the stage says so.

struct strHeroActionEvent : EventOf<HeroActionEvent> {
    int position;
    Action action;
    Grade grade;
};
void PushHeroActionEvent(int position, Action action, Grade grade = NoGrade);

struct strMonsterActionEvent : EventOf<MonsterActionEvent> {
    int position;
    Action action;
};
void PushMonsterActionEvent(int position, Action action);

struct strChantStartEvent : EventOf<ChantStartEvent> {
    int position;
    int effectId;
    float duration; // seconds
};
void PushChantStartEvent(int position, int effectId, float duration);

using strChantPercentEvent = strBarEvent<ChantPercentEvent>;
void PushChantPercentEvent(int position, int percent);

using strChantBreakEvent = strFighterEvent<ChantBreakEvent>;
void PushChantBreakEvent(int position);

struct strChantDoneEvent : EventOf<ChantDoneEvent> {
    strAttack attack;
    int effectId;
};
void PushChantDoneEvent(const strAttack &attack, int effectId);

struct strAttackEffectEvent : EventOf<AttackEffectEvent> {
    strAttack attack;
    int effectId; // what flies; 0: nothing
    float speed;  // of the attacker's movement
};
void PushAttackEffectEvent(const strAttack &attack, int effectId, float speed);

struct strMissileAttackEvent : EventOf<MissileAttackEvent> { // in place of the last, for the own captain's ultimate
    strAttack attack;
};
void PushMissileAttackEvent(const strAttack &attack);

struct strSkillHitEvent : EventOf<SkillHitEvent> {
    strAttack attack;
    int displayValue; // how the effect has flown; only handed on to the hit's effect
};
void PushSkillHitEvent(const strAttack &attack, int displayValue);

// The captain's shot, and the strike by hand

using strAutoReleaseEvent = EventOf<AutoReleaseEvent>; // the player taps the field
void PushAutoReleaseEvent();

struct strReleaseShotEvent : EventOf<ReleaseShotEvent> {
    int effectId;
    int attacker;
    int target;
};
void PushReleaseShotEvent(int effectId, int attacker, int target);

struct strManualReleaseEvent : EventOf<ManualReleaseEvent> { // no control raises it
    int position;
    int multiplierIndex; // 0 to 3
};

using strReleaseFlashEvent = strFighterEvent<ReleaseFlashEvent>; // where that strike lands
void PushReleaseFlashEvent(int target);

// The ultimate: its icon appears, the player presses it, the rules agree, and a prompt for the timing follows.

enum UltimateState { UltimateSpent = 1, UltimateArmed = 2 };

struct strMaxSkillStateEvent : EventOf<MaxSkillStateEvent> {
    int position;
    int iconId;
    UltimateState state;
};
// Enemies, and everybody in the arena, have no icons: they use the ultimate as soon as it is armed.
void PushMaxSkillStateEvent(int position, int iconId, UltimateState state);

struct strUltimateReadyEvent : EventOf<UltimateReadyEvent> {
    int position;
    bool isGranted; // false: the stage asks; true: the rules agree
};
void PushUltimateReadyEvent(int position, bool isGranted);

struct strUltimateUnavailableEvent : EventOf<UltimateUnavailableEvent> {
    int position;
    bool isIconEnabled;
};
void PushUltimateUnavailableEvent(int position, bool isIconEnabled);

// What a hit does

struct strDamageEvent : EventOf<DamageEvent> {
    int attacker;
    int target;
    int damage;
};
void PushDamageEvent(int attacker, int target, int damage); // only while the war runs

struct strHitEffectEvent : EventOf<HitEffectEvent> {
    int attacker;
    int target;
    int effectId;
    Action action;
    int displayValue;
};
void PushHitEffectEvent(int attacker, int target, int effectId, Action action, int displayValue);

// Each kind has its own digits.
enum NumberKind { AttackNumber = 1, SkillNumber = 2, HeavyStrikeNumber = 3, HealNumber = 4, StrikeNumber = 7 };

struct strNumberEvent : EventOf<NumberEvent> {
    int attacker; // nobody, if a buff has done it
    int target;
    int value;
    NumberKind kind;
    float critical; // above 0 for a critical hit
};
// In an event copy, damage to an enemy drops gold too.
void PushNumberEvent(int attacker, int target, int value, NumberKind kind, float critical = 0);

using strBlockEvent = strFighterEvent<BlockEvent>;
void PushBlockEvent(int position);

struct strGoldDropEvent : EventOf<GoldDropEvent> {
    int gold;
};
void PushGoldDropEvent(int amount); // half of it drops

using strEnergyPercentEvent = strBarEvent<EnergyPercentEvent>;
void PushEnergyPercentEvent(int position, int percent); // only while the war runs

using strHpPercentEvent = strBarEvent<HpPercentEvent>;
void PushHpPercentEvent(int position, int percent);

using strShieldPercentEvent = strBarEvent<ShieldPercentEvent>;
void PushShieldPercentEvent(int position, int percent);

// Buffs and passive skills

struct strAddBuffEvent : EventOf<AddBuffEvent> {
    int position;
    buff::strBuff buff;
};
void PushAddBuffEvent(int position, BuffKind kind, float value, float duration);

enum BuffChange { BuffRemoved = 1, BuffAdded = 2 };

// Removed means that the fighter has no buff of that kind and sign now; it may have one of the other sign.
struct strBuffIconEvent : EventOf<BuffIconEvent> {
    int position;
    BuffKind kind;
    bool isPositive;
    bool isLasting; // the sign stays until it is removed; else it plays once
    BuffChange change;
};
void PushBuffIconEvent(int position, BuffKind kind, bool isPositive, bool isLasting, BuffChange change);

struct strPassiveSkillEvent : EventOf<PassiveSkillEvent> {
    int position;
    int skillSlot;
    bool isRemoved;
};
void PushPassiveSkillEvent(int position, int skillSlot, bool isRemoved = false);

} // namespace Dunmarrow::Battle
