#pragma once

#include "Classes/Battle/CBattleStage.h"
#include "Classes/Battle/Scene/CBattleHeroNode.h"
#include "Classes/Battle/Scene/CGoldSystemLayer.h"
#include "Classes/Battle/Scene/CTimingPromptLayer.h"
#include "Classes/Battle/Scene/FloatingNumbers.h"
#include "Classes/Battle/Scene/UltimateIconBar.h"
#include "Classes/Game/CGameBaseLayer.h"

#include <array>
#include <optional>
#include <vector>

namespace orvel2d::ui {
class LabelAtlas;
}
namespace Dunmarrow {
struct SMissionBaseData;
}

namespace Dunmarrow::Battle {

// The battle's scene. It shows what the war's events tell, gives the rules their time (an attack hits when it is seen
// to, a wave ends when its last monster has faded), and turns the player's touches into events. It is opened by
// CBattleLayerData::initPreloadEffectList. One scene may serve battle after battle: whatever a battle has added to the
// layout goes when it leaves, and a war that is still on ends with it.
class CBattleLayer : public CGameBaseLayer, public CBattleStage {
public:
    static CBattleLayer *create() { return orvel2d::createObject<CBattleLayer>(); }
    CBattleLayer();
    ~CBattleLayer() override;

    bool init() override;
    void onEnter() override;
    void onExit() override;
    void update(float dt) override;
    bool ccTouchBegan(orvel2d::CCTouch *, orvel2d::CCEvent *) override { return true; }
    void ccTouchEnded(orvel2d::CCTouch *touch, orvel2d::CCEvent *) override;

    // What has reached the counters, and the wave, from 1.
    int getTrueGoldNum() const { return m_gold; }
    int getTrueBoxNum() const { return m_boxes; }
    int getTrueNowSchedule() const;
    CBattleHeroNode &GetFighterNode(int slot);
    orvel2d::CCPoint GetFighterCenter(int slot) { return GetFighterNode(slot).GetBodyCenterPoint(); }
    const CTimingPromptLayer &getPrompts() const { return *m_prompts; }

    // The opening battle: its dialogues call these at their ends.
    void PrologueShowFormation();
    void PrologueStartWar();

    // The stage
    void ShowFighter(const strFighterEnterEvent &event) override;
    void PreloadReserve(const SHeroBaseData &hero) override;
    void ShowReplacementFighter(const strFighterEnterEvent &event) override;
    void ShowFighterDeath(int position) override;
    void ShowMonsterRemoval(const strMonsterDeathEvent &event) override;
    void ShowCaptainChange(const strCaptainChangeEvent &event) override;
    void QueueAttackEffect(const strAttackEffectEvent &event) override;
    float ShowAttackEffect(const strAttackEffectUIEvent &record) override;
    void ShowTapAttack(const strReleaseShotEvent &event) override;
    void ShowMissileAttack(const strMissileAttackEvent &event) override;
    void ShowChantStart(const strChantStartEvent &event) override;
    void SetChantPercent(int position, int percent) override;
    void EndHeroChant(int position) override { GetFighterNode(position).StopChant(); }
    void ShowHitEffect(const strHitEffectEvent &event) override;
    void ShowDamageNumber(const strNumberEvent &event) override;
    void ShowBlockEffect(int position) override { GetFighterNode(position).PlayEffect(BlockEffect); }
    void ShowStrikeMark(int position) override;
    void ShowBuffEffect(const strBuffIconEvent &event) override {
        GetFighterNode(event.position).ShowBuffEffect(event);
    }
    void ShowGoldDrop(int gold) override;
    void SetHeroHpPercent(int position, int percent) override { GetFighterNode(position).SetHpPercent(percent); }
    void SetHeroEnergyPercent(int position, int percent) override {
        GetFighterNode(position).SetEnergyPercent(percent);
    }
    void SetCaptainShieldPercent(int position, int percent) override;
    void UpdateMaxSkillIcon(UltimateState state, int position, int iconId) override;
    void SetUltimateIconEnabled(int position, bool isEnabled) override { m_icons.setIconEnabled(position, isEnabled); }
    void RequestPrompt(int position) override { m_prompts->ShowPrompt(position, GetFighterCenter(position)); }
    void SetFighterShade(int position, bool isOn) override;
    void AdvanceBattleGuide() override;
    bool OpenBattleStory() override;
    void OnWarOver() override;

private:
    // The light that follows the player's blade. Ten of them take turns.
    struct SwingPool {
        std::array<orvel2d::extension::CCArmature *, 10> lights{};
        int swings = 0;
    };
    struct ShieldBar {
        orvel2d::ui::Widget *ground = nullptr;
        orvel2d::ui::LoadingBar *bar = nullptr;
    };

    // CBattleLayer.cpp: the screen round the field
    void fadeIn();
    void SetupTopBar();
    void ShowStageBanner();
    void SetupCounters();
    void ClearSceneNodes();
    std::string stageImage() const;
    void OnAutoButton();
    void RefreshAutoButton();
    void OnExitButton();
    void OnUltimateIconTouched(int slot);
    void attackByTouch(const orvel2d::CCPoint &place);
    void StartShake();
    void UpdateShake(float dt);

    // CBattleLayerFighters.cpp: who comes and goes, and what they leave
    void showShield(int captain, bool isShown);
    void PlaceGraveMark(int slot);
    void OnCaptainChangeDone(int captain, int successor);
    void OnEnemyRemoved();
    void EndWave();
    void DropWaveRewards();
    void DropWaveBox(int wave);
    void DropWaveGold(int wave);
    void GrantPromptReward(Grade grade);
    void count(Effect::LootKind kind, int value);

    // CBattleLayerAttacks.cpp
    orvel2d::extension::CCArmature *addEffect(int effectId, Looping loop, const orvel2d::CCPoint &place);
    void OnEffectDoneAfter(orvel2d::CCNode *effect, float seconds);
    float PlayEffectAtFighter(int slot, int effectId);
    orvel2d::CCPoint aimAt(int source, int target);
    float fillStage(int effectId, int source);
    float PlayFlightEffect(int effectId, Flight flight, int source, int target);
    void PlayTapSwing(int effectId, int attacker);
    void PlayMonsterHurtSound(int slot);

    // CBattleLayerOpening.cpp: the first battle, and its guide
    void markGuideTargets(bool isOnStage);
    void releaseWarBehindGuide();
    void teachUltimate();
    void onBestMoment();
    void CheckBattleGuideClick();
    void SetGuideCountdown(float seconds) { m_guideCountdown = seconds; }
    void UpdateGuideCountdown(float dt);
    void StartPrologueIntro();
    void ShowPrologueBackdrop();
    void addToBackdrop(orvel2d::extension::CCArmature *effect, const orvel2d::CCPoint &place);
    void EndPrologueBattle();

    const SMissionBaseData *m_mission = nullptr;               // none in the arena
    std::array<CBattleHeroNode, 2 * kSideSize + 1> m_fighters; // by slot, from -11; the middle one is nobody's
    std::array<ShieldBar, 2> m_shields;                        // own, enemy
    SwingPool m_swingPool;
    UltimateIconBar m_icons;
    FloatingNumbers m_numbers;
    Effect::CGoldSystemLayer *m_loot = nullptr;
    CTimingPromptLayer *m_prompts = nullptr;

    std::vector<orvel2d::CCObject *> m_layoutWidgets; // what stays from battle to battle
    orvel2d::ui::Label *m_boxLabel = nullptr;
    orvel2d::ui::Label *m_goldLabel = nullptr;
    orvel2d::ui::LabelAtlas *m_waveLabel = nullptr;
    orvel2d::ui::ImageView *m_shade = nullptr;
    orvel2d::ui::Button *m_autoButton = nullptr;
    orvel2d::ui::ImageView *m_backdrop = nullptr; // these three only while a battle has them
    orvel2d::extension::CCArmature *m_banner = nullptr;
    orvel2d::extension::CCArmature *m_strikeMark = nullptr;

    std::vector<int> m_lit; // a slot for each shade
    int m_gold = 0;
    int m_boxes = 0;
    int m_heldAtStep = 0; // of the guide, for which the war stands still
    bool m_isCaptainChanging = false;
    float m_touchCoolDown = 0; // seconds, as the rest
    float m_guideCountdown = 0;
    std::optional<float> m_shakeTime;
};

inline CBattleLayer *g_CurBattleLayer = nullptr; // while there is a scene

// Whether the novice guide leads through the opening battle, and hasn't come to this step yet.
bool isGuideBefore(int step);
bool isRingTaught();

} // namespace Dunmarrow::Battle
