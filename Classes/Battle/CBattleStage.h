#pragma once

#include "Classes/Battle/Rules/WarEvents.h"

namespace Dunmarrow {
struct SHeroBaseData;
}

namespace Dunmarrow::Battle {

struct strAttackEffectUIEvent;

// Whoever shows the war: the battle's scene, or a stand-in without a screen. It is all that the rules and the battle
// data know of it. The one made last is the current one for as long as it lives; without one, nothing is shown.
//
// The war goes on only when the stage answers the calls of the first group. The others are there to be seen; bars,
// buffs and numbers come only while the war runs.
class CBattleStage {
public:
    static CBattleStage *current() { return s_current; }

    CBattleStage(const CBattleStage &) = delete;
    CBattleStage &operator=(const CBattleStage &) = delete;

    // These two hand a record to the battle data (pushAttackEffectUIEvent), which raises the hit in its time.
    virtual void QueueAttackEffect(const strAttackEffectEvent &event) = 0;
    virtual void ShowTapAttack(const strReleaseShotEvent &event) = 0;
    // The first delay of such a record is over: its effect flies. The result is the seconds until it hits.
    virtual float ShowAttackEffect(const strAttackEffectUIEvent &record) = 0;
    // When the movement ends: PushSkillHitEvent, and the captain is no longer busy.
    virtual void ShowMissileAttack(const strMissileAttackEvent &event) = 0;
    // When the last of a wave has gone: PushNextWaveEvent.
    virtual void ShowMonsterRemoval(const strMonsterDeathEvent &event) = 0;
    // The icons on show are listed in the battle data. A press is PushUltimateReadyEvent(position, false).
    virtual void UpdateMaxSkillIcon(UltimateState state, int position, int iconId) = 0;
    // When the prompt is hit or over: PushHeroActionEvent(position, Ultimate, grade).
    virtual void RequestPrompt(int position) = 0;
    // Opens the dialogue that belongs to the battle, if one is due. Its end calls CWarFront::setWarStart.
    virtual bool OpenBattleStory() = 0;
    virtual void OnWarOver() = 0;

    virtual void ShowFighter(const strFighterEnterEvent &event) {}
    virtual void PreloadReserve(const SHeroBaseData &hero) {} // a frame before the next
    virtual void ShowReplacementFighter(const strFighterEnterEvent &event) {}
    virtual void ShowFighterDeath(int position) {}
    virtual void ShowCaptainChange(const strCaptainChangeEvent &event) {}

    virtual void ShowChantStart(const strChantStartEvent &event) {}
    virtual void SetChantPercent(int position, int percent) {}
    virtual void EndHeroChant(int position) {}

    virtual void ShowHitEffect(const strHitEffectEvent &event) {}
    virtual void ShowDamageNumber(const strNumberEvent &event) {}
    virtual void ShowBlockEffect(int position) {}
    virtual void ShowStrikeMark(int position) {}
    virtual void ShowBuffEffect(const strBuffIconEvent &event) {}
    virtual void ShowGoldDrop(int gold) {}

    virtual void SetHeroHpPercent(int position, int percent) {}
    virtual void SetHeroEnergyPercent(int position, int percent) {}
    virtual void SetCaptainShieldPercent(int position, int percent) {}

    virtual void SetUltimateIconEnabled(int position, bool isEnabled) {}
    virtual void SetFighterShade(int position, bool isOn) {}
    virtual void AdvanceBattleGuide() {} // the battle data's guide time is over

protected:
    CBattleStage() { s_current = this; }
    virtual ~CBattleStage() {
        if (s_current == this)
            s_current = nullptr;
    }

private:
    static inline CBattleStage *s_current = nullptr;
};

} // namespace Dunmarrow::Battle
