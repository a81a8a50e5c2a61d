/*
 * Keeps a written record of a battle by putting one function of its own in front of the handlers
 * registered for the events. Each event passes through hear, which turns it into a line of text,
 * or gives it to the listener, and then calls the handler it displaced, so the battle runs on as
 * usual. Tests read the lines with take, which also empties the record. Only one Chronicle may
 * exist at a time: a second would save hear as the handler to pass on to, and hear would call
 * itself without end.
 */
#pragma once

#include "Classes/Battle/Rules/WarEvents.h"

#include <array>
#include <functional>
#include <initializer_list>
#include <sstream>
#include <string>
#include <vector>

namespace Dunmarrow::Battle {

// Writes down every event before it is handled, as its name and its fields: "damage 2 -1 100".
class Chronicle {
public:
    using Lines = std::vector<std::string>;

    // While this is set no lines are written, so take finds nothing new; the displaced handler is
    // still called afterwards.
    std::function<void(const strBaseEvent &)> listener; // in place of the writing

    Chronicle() {
        // Set before the first registration, because hear relies on it. RegisterBaseEventHandler
        // returns the handler it replaces, so those of the game must be registered before a
        // Chronicle is made.
        s_current = this;
        for (int type = AutoReleaseEvent; type <= BlockEvent; ++type)
            m_handlers[type] = RegisterBaseEventHandler(type, hear);
    }
    ~Chronicle() {
        for (int type = AutoReleaseEvent; type <= BlockEvent; ++type)
            RegisterBaseEventHandler(type, m_handlers[type]);
    }

    // What has happened since the last look; only what begins with one of these words, if there are any.
    Lines take(std::initializer_list<std::string_view> beginnings = {}) {
        // The whole record is emptied before the filter is applied, so lines that were not asked
        // for are gone as well. The beginnings are compared letter by letter: "chant" also finds
        // "chant broken", and "damage -1" also finds "damage -10".
        Lines lines = std::exchange(m_lines, {});
        std::erase_if(lines, [&](const std::string &line) {
            const auto begins = [&](std::string_view words) { return line.starts_with(words); };
            return beginnings.size() > 0 && std::ranges::none_of(beginnings, begins);
        });
        return lines;
    }

private:
    static void hear(strBaseEvent *event) {
        // Written before the handler runs, so that the line shows the event as it arrived and
        // stands ahead of whatever the handler sets off.
        if (s_current->listener)
            s_current->listener(*event);
        else
            s_current->m_lines.push_back(describe(*event));
        // A type that had no handler is null here and is only written down.
        if (const BattleEventHandler handler = s_current->m_handlers[event->getEventType()])
            handler(event);
    }

    static std::string line(const auto &first, const auto &...more) {
        std::ostringstream text;
        ((text << first), ..., (text << ' ' << more));
        return text.str();
    }
    static const char *name(Action action) {
        // The action's value is the index, so the words must keep the order of the enumeration.
        return std::array{"nothing", "attack", "skill", "ultimate", "shot"}[action];
    }
    // Gives "[1,2]", or "[]" when there is nobody.
    static std::string list(const TargetList &targets) {
        std::string text;
        for (const int target : targets)
            text += (text.empty() ? "" : ",") + std::to_string(target);
        return "[" + text + "]";
    }
    // The two lists stand side by side without a blank, targets first, as in "launch 2 skill
    // [-1][-1]".
    static std::string told(const strAttack &attack) {
        return line(attack.attacker, name(attack.action), list(attack.targets) + list(attack.secondTargets));
    }

    static std::string describe(const strBaseEvent &event) {
// Builds both the enumerator and the struct from one word: Damage gives DamageEvent and
// strDamageEvent. The cast is right only while each such pair belongs together. Rows that use no
// field, such as NextWave, leave e unused.
#define TELL(TYPE, ...)                                                                                                \
    case TYPE##Event: {                                                                                                \
        [[maybe_unused]] const auto &e = static_cast<const str##TYPE##Event &>(event);                                 \
        return line(__VA_ARGS__);                                                                                      \
    }
        // Heroes and monsters share the word "wish"; the sign of the position tells them apart.
        switch (event.getEventType()) {
            TELL(AutoRelease, "tap")
            TELL(AddBuff, "buff", e.position, e.buff.kind, e.buff.value, e.buff.duration)
            TELL(PassiveSkill, "passive", e.position, e.skillSlot)
            TELL(Damage, "damage", e.attacker, e.target, e.damage)
            TELL(Death, "death", e.position)
            TELL(HitEffect, "effect", e.attacker, e.target, e.effectId)
            TELL(HeroAction, "wish", e.position, name(e.action))
            TELL(MonsterAction, "wish", e.position, name(e.action))
            TELL(ChantStart, "chant", e.position, e.effectId, e.duration)
            TELL(ChantBreak, "chant broken", e.position)
            TELL(ChantDone, "chant done", told(e.attack))
            TELL(ChantPercent, "progress", e.position, e.percent)
            TELL(AttackEffect, "launch", told(e.attack))
            TELL(SkillHit, "hit", told(e.attack))
            TELL(NextWave, "next wave")
            TELL(FighterEnter, e.isReplacement ? "reserve" : "enter", e.position, e.iconId)
            TELL(EnergyPercent, "energy", e.position, e.percent)
            TELL(HpPercent, "life", e.position, e.percent)
            TELL(ShieldPercent, "shield", e.position, e.percent)
            TELL(MaxSkillState, "icon", e.position, e.state == UltimateArmed ? "on" : "off")
            TELL(ReleaseShot, "shot", e.attacker, e.target)
            TELL(MissileAttack, "leap", told(e.attack))
            TELL(BuffIcon, "sign", e.position, e.kind, e.isPositive ? '+' : '-',
                 e.change == BuffRemoved ? "off"
                 : e.isLasting           ? "on"
                                         : "once")
            TELL(Number, "number", e.attacker, e.target, e.value, e.kind, e.critical)
            TELL(RemoveFighter, "fallen", e.position)
            TELL(MonsterDeath, "slain", e.position)
            TELL(WarOver, e.isWon ? "won" : "lost")
            TELL(PvpMinute, "minute", e.minutes)
            TELL(UltimateUnavailable, "refused", e.position)
            TELL(UltimateReady, e.isGranted ? "granted" : "pressed", e.position)
            TELL(ReleaseFlash, "flash", e.position)
            TELL(GoldDrop, "gold", e.gold)
            TELL(Block, "block", e.position)
        }
#undef TELL
        // A type without a row above is still recorded, by its number.
        return line("event", event.getEventType());
    }

    // The handlers are plain functions that receive nothing but the event, so hear finds its
    // object through this.
    static inline Chronicle *s_current = nullptr;
    // Indexed by event type, hence one more than the last type; entries that are never filled stay
    // null.
    std::array<BattleEventHandler, BlockEvent + 1> m_handlers{};
    Lines m_lines;
};

} // namespace Dunmarrow::Battle
