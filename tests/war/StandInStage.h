#pragma once

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/CBattleStage.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Game/StartRoutine.h"

#include <optional>

namespace Dunmarrow::Battle {

// A stage without a screen. It takes its time over attacks as the scene does, calls the next wave when one has gone,
// and presses every ultimate as soon as its icon is there. Its frames are those of the game, as far as a war needs
// them.
class StandInStage : public CBattleStage {
public:
    // Seconds
    static constexpr float kMovement = 0.25f, kFlight = 0.25f, kCaptainsUltimate = 1;

    bool pressesUltimates = true;
    Grade grade = NoGrade;
    bool hasStory = false; // for the next time that one is asked for
    int resultsShown = 0;

    StandInStage() { RegisterBattleEventHandlers(); }

    void frame(float dt) {
        moveCaptain(dt);
        DispatchBaseEvents();
        Front::tickWarFront(dt);
        battleDataUpdate(dt);
    }

    void QueueAttackEffect(const strAttackEffectEvent &event) override {
        m_data.pushAttackEffectUIEvent(
            {.attack = event.attack, .effectId = event.effectId, .firstDelay = kMovement, .isFirstPhase = true});
    }
    void ShowTapAttack(const strReleaseShotEvent &event) override {
        m_data.pushAttackEffectUIEvent(strAttackEffectUIEvent::shot(event.attacker, event.target, kFlight));
    }
    float ShowAttackEffect(const strAttackEffectUIEvent &) override { return kFlight; }
    void ShowChantStart(const strChantStartEvent &event) override { m_data.removeAttackEffectUIEvent(event.position); }
    void ShowMissileAttack(const strMissileAttackEvent &event) override {
        m_ultimate = event.attack;
        m_ultimateLeft = kCaptainsUltimate;
    }

    void ShowFighter(const strFighterEnterEvent &event) override {
        if (event.position == kOwnCaptain) { // a new war
            m_enemies = 0;
            m_ultimate.reset();
        }
        m_enemies += isEnemyPosition(event.position);
    }
    void ShowMonsterRemoval(const strMonsterDeathEvent &) override {
        if (--m_enemies == 0)
            PushNextWaveEvent();
    }

    void UpdateMaxSkillIcon(UltimateState state, int position, int) override {
        if (state == UltimateSpent)
            m_data.removeMaxSkillIcon(position);
        else if (m_data.pushBackMaxSkillIcon(position) >= 0)
            press(position);
    }
    void SetUltimateIconEnabled(int position, bool) override { press(position); }
    void RequestPrompt(int position) override { PushHeroActionEvent(position, Ultimate, grade); }

    bool OpenBattleStory() override { return std::exchange(hasStory, false); }
    void OnWarOver() override {
        resultsShown += 1;
        m_data.resetBattleData();
    }

private:
    void press(int position) const {
        if (pressesUltimates && m_data.hasMaxSkillIcon(position))
            PushUltimateReadyEvent(position, false);
    }

    void moveCaptain(float dt) {
        m_ultimateLeft -= dt;
        if (!m_ultimate || m_ultimateLeft > 0)
            return;
        Front::CWarFront::getInstance().getSelfCaptain()->SetCaptainBusy(false);
        PushSkillHitEvent(*std::exchange(m_ultimate, std::nullopt), 0);
    }

    CBattleLayerData &m_data = CBattleLayerData::getInstance();
    int m_enemies = 0;
    std::optional<strAttack> m_ultimate;
    float m_ultimateLeft = 0;
};

} // namespace Dunmarrow::Battle
