// The opening battle: the scenes before and after it, and the steps of the novice guide in it.

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Scene/BattleField.h"
#include "Classes/Battle/Scene/BattleScreens.h"
#include "Classes/Battle/Scene/CBattleLayer.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Adventure/BattleEntry.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Shared/Animations.h"

using namespace orvel2d;
using Dunmarrow::Battle::g_CurBattleLayer;
using Dunmarrow::Front::CWarFront;
using orvel2d::extension::CCArmature;

void prologueShowFormation() {
    if (g_CurBattleLayer)
        g_CurBattleLayer->PrologueShowFormation();
}

void prologueStartWar() {
    if (g_CurBattleLayer)
        g_CurBattleLayer->PrologueStartWar();
}

namespace Dunmarrow::Battle {

static constexpr float kBackdropScale = 2;

// The guide

bool isGuideBefore(int step) {
    return FreshmanStatus != 0 && isOpeningBattle() && g_GuideId < step;
}

// A blow that meets the first ring must not answer its lesson before that is there.
bool isRingTaught() {
    return !isGuideBefore(kHitPromptStep) && (!isGuideStep(kHitPromptStep) || isNoviceGuideShown());
}

void CBattleLayer::markGuideTargets(bool isOnStage) {
    markGuideTarget(find("Stage"), isOnStage ? kTapStageStep : 0);
    markGuideTarget(m_autoButton, isOnStage ? kAutoButtonStep : 0);
}

void CBattleLayer::CheckBattleGuideClick() {
    if (isGuideStepIn({kTapStageStep, kAutoButtonStep, kPressIconStep, kHitPromptStep}))
        checkNoviceGuideClick();
    releaseWarBehindGuide();
}

// The war stands still while a step waits for the player.
void CBattleLayer::AdvanceBattleGuide() {
    nextGuideStepIfIn({kOpeningStep, kThreatStep, kHitPromptStep, kLastWordsStep});
    if (!isGuideStepIn({kTapStageStep, kPressIconStep, kHitPromptStep, kLastWordsStep}))
        return;
    CWarFront &war = CWarFront::getInstance();
    if (isGuideStep(kPressIconStep))
        war.FillEnergy(0);
    if (isGuideStep(kHitPromptStep)) {
        m_prompts->holdPrompt(kOwnCaptain);
        setGuidePointerVisible(false);
    }
    if (war.IsWarStart()) {
        war.setWarPause();
        m_heldAtStep = g_GuideId;
    }
}

void CBattleLayer::releaseWarBehindGuide() {
    if (m_heldAtStep == 0 || m_heldAtStep == g_GuideId)
        return;
    m_heldAtStep = 0;
    CWarFront::getInstance().setWarStart();
}

// The great strike is for the last wave's boss: before him, the stage may be empty by the time that it falls.
static bool isTimeForUltimate() {
    CWarFront &war = CWarFront::getInstance();
    return isGuideStep(kThreatStep) && war.IsWarStart() && war.IsLastMonster() &&
           war.getSelfCaptain()->CanAct(Ultimate);
}

void CBattleLayer::teachUltimate() {
    if (isTimeForUltimate())
        AdvanceBattleGuide();
}

// A ring that is held before it can be hit would never go.
void CBattleLayer::onBestMoment() {
    if (isGuideStep(kHitPromptStep) && m_prompts->gradeOf(kOwnCaptain) == PerfectGrade)
        AdvanceBattleGuide();
}

// The lesson of the ultimate comes with the next one that is ready. All may have become so before.
void CBattleLayer::UpdateGuideCountdown(float dt) {
    constexpr float kLongestWait = 2;
    releaseWarBehindGuide();
    if (!isTimeForUltimate())
        return;
    if (m_guideCountdown <= 0)
        SetGuideCountdown(kLongestWait);
    m_guideCountdown -= dt;
    if (m_guideCountdown <= 0)
        AdvanceBattleGuide();
}

// Before and after. Where a dialogue can't be shown, what its end would do follows at once.

void CBattleLayer::ShowPrologueBackdrop() {
    m_backdrop = ui::ImageView::create();
    m_backdrop->loadTexture(stageImage().c_str());
    m_backdrop->setPosition(kFieldCentre);
    m_backdrop->setScale(kBackdropScale);
    m_layout->addChild(m_backdrop, BackdropDepth);
    addToBackdrop(createSkillEffect(OpeningGateEffect, AsDrawn), kFieldCentre + CCPoint(0, 300));
}

// In its own size, at this place of the field.
void CBattleLayer::addToBackdrop(CCArmature *effect, const CCPoint &place) {
    if (!effect)
        return;
    effect->setPosition((place - kFieldCentre) * (1 / kBackdropScale));
    effect->setScale(1 / kBackdropScale);
    m_backdrop->addNode(effect, LitDepth);
}

void CBattleLayer::StartPrologueIntro() {
    ShowPrologueBackdrop();
    if (!OpenPlotLayer(PlotBeforeMission, 1))
        PrologueShowFormation();
}

void CBattleLayer::PrologueShowFormation() {
    if (!m_backdrop)
        return;
    for (int slot = kOwnCaptain + 1; slot <= kSideSize; ++slot)
        addToBackdrop(createSkillEffect(SpotlightEffect, AsDrawn), GetHeroNodePoint(slot) + CCPoint(0, 20));
    if (!OpenPlotLayer(PlotOfOpeningCompany, 1))
        PrologueStartWar();
}

void CBattleLayer::PrologueStartWar() {
    if (!m_backdrop)
        return;
    CCArmature *curtain = createSkillEffect(OpeningCurtainEffect, Once);
    addToBackdrop(curtain, kFieldCentre);
    playSkillEffectSound(OpeningCurtainEffect);
    callAfter(m_backdrop, curtain ? curtain->GetArmatureTotalTime() : 0, [this] {
        std::exchange(m_backdrop, nullptr)->removeFromParentAndCleanup(true);
        CWarFront::getInstance().InitWar();
        AdvanceBattleGuide();
    });
}

void CBattleLayer::EndPrologueBattle() {
    CBattleLayerData &data = CBattleLayerData::getInstance();
    hideNoviceGuide(); // no dialogue opens under it
    m_loot->setVisible(false);
    ShowPrologueBackdrop();
    data.resetBattleData();
    data.setTapState(ManualControl);
    g_playMode = OpeningFought;
    const bool isTold = OpenPlotLayer(PlotAfterOpening, 1);
    g_MissionProgress.missionId = kFirstMission;
    if (!isTold)
        callAfter(this, 0, [] { endPlotDialogue(PlotAfterOpening); });
}

} // namespace Dunmarrow::Battle
