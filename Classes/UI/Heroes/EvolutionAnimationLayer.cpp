/*
 * Shows an evolution that has already happened: the consumed pieces circle in to the centre, the
 * last one sets off the burst, and the burst's end opens the result and allows closing. Each stage
 * starts the next through a callback. The hero already has his new values, so those from before
 * come along in the Evolution.
 */
#include "Classes/UI/Heroes/EvolutionAnimationLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Data/Tables/SkillTables.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Heroes/CCHelicalMove.h"
#include "Classes/UI/Shared/HeroDisplay.h"
#include "Classes/UI/Shared/ValueTexts.h"

#include <numbers>

using namespace orvel2d;
using Dunmarrow::Data::CHero;

namespace Dunmarrow {

static constexpr CCPoint kCentre{384, 623};

EvolutionAnimationLayer *EvolutionAnimationLayer::create(Evolution evolution) {
    return createWith<EvolutionAnimationLayer>(&EvolutionAnimationLayer::initWithEvolution, std::move(evolution));
}

bool EvolutionAnimationLayer::initWithEvolution(Evolution evolution) {
    const CHero *hero = evolution.hero.find();
    if (!hero || !initializeFilterLayerFromJsonFile("json/evolutionlayerCircle.json", kSecondPopupPriority))
        return false;
    // From here on only the member may be read, as the argument has been moved away.
    m_evolution = std::move(evolution);
    m_figureHolder = find(3);
    showHeroArmatureInWidget(m_figureHolder, hero->GetIconId(), kFeetBelow, 1);
    m_effects.play(m_layout, kEvolvingEffect, {kCentre});
    // Without pieces no arrival would ever set off the burst, so the result opens at once.
    if (m_evolution.consumed.empty())
        OnBurstFinished();
    else
        PlayGatherAnimation();
    return true;
}

void EvolutionAnimationLayer::PlayGatherAnimation() {
    constexpr float kPi = std::numbers::pi_v<float>, kDuration = 8, kRadius = 350;
    constexpr int kIconZ = 10000;
    const int count = int(m_evolution.consumed.size());
    for (int i = 0; i < count; ++i) {
        ui::Widget *icon = find("material")->clone();
        find<ui::ImageView>(1, icon)->loadTexture(
            formatString("json/texture/daoju/daoju_%03d.png", m_evolution.consumed[i]->icon));
        icon->setVisible(true);
        m_layout->addChild(icon, kIconZ);
        // The angles go down from pi in equal parts of a full turn, which spreads the icons
        // evenly: four of them get pi, pi/2, 0 and -pi/2.
        auto *spiral =
            CCHelicalMove::create(kDuration, kPi - 2 * kPi * float(i) / float(count), 5 * kPi, kRadius, kCentre);
        // All icons take the same time, so one of them is enough to set off the burst, and it must
        // be only one.
        spiral->SetCallBack([this, icon, isLast = i == count - 1] { OnMaterialArrived(icon, isLast); });
        icon->runAction(spiral);
    }
}

void EvolutionAnimationLayer::OnMaterialArrived(CCNode *icon, bool isLast) {
    constexpr int kBurstZ = 1000;
    icon->removeFromParentAndCleanup(true);
    if (!isLast)
        return;
    m_effects.play(m_layout, kEvolvedEffect, {kCentre, 1.5f, kBurstZ}, [this] { OnBurstFinished(); });
    PushSoundEffectMsg(kEvolveSound);
}

void EvolutionAnimationLayer::OnBurstFinished() {
    // The hero may have gone during the animation. Then there is no result, but the layer can
    // still be closed.
    if (const CHero *hero = m_evolution.hero.find()) {
        ShowResultPanel(*hero);
        showHeroEvoEffect(m_figureHolder, hero);
        // The number of open skills is also the position of the newest: going from 2 to 3 shows
        // the one at 3. If several open at once, only the last is shown.
        if (hero->GetOpenSkillNum() > m_evolution.openSkillsBefore)
            showNewSkill(hero->GetSkillBaseDataByPos(hero->GetOpenSkillNum()));
    }
    m_closingHint.show(m_layout, 0, kGoOnEffect, {384, 1123});
    m_isClosable = true;
}

void EvolutionAnimationLayer::ShowResultPanel(const CHero &hero) {
    constexpr int kFirstRowTag = 1, kValueTag = 2, kGainTag = 3;
    ui::Widget *panel = find(5);
    panel->setVisible(true);
    // The first name is drawn with the step before, the second as he is now: at step 3 the first
    // takes the data of step 2.
    setHeroNameLabelByCoefficient(find<ui::Label>(5, panel), hero.GetHeroName(),
                                  CHero::GetEvolutionCoefficientData(hero.GetEvoLvl() - 1));
    setHeroNameLabel(find<ui::Label>(6, panel), &hero);
    for (int prop = 0; prop < kTrainedProps; ++prop) {
        ui::Widget *row = find(kFirstRowTag + prop, panel);
        const float now = hero.GetBattlePropValue(prop), before = m_evolution.propsBefore[prop];
        setBattlePropText(find<ui::Label>(kValueTag, row), prop, nullptr, now);
        // Up to Defence the whole values are subtracted, so that the gain fits the whole numbers
        // before and after. The critical rate keeps its fraction.
        setBattlePropText(find<ui::Label>(kGainTag, row), prop, "+",
                          prop <= Defence ? float(wholeOf(now) - wholeOf(before)) : now - before);
    }
}

void EvolutionAnimationLayer::showNewSkill(const SKillBaseData *skill) {
    auto *panel = find<ui::ImageView>(4);
    setSkillIcon(panel, skill);
    if (!skill)
        return;
    find<ui::Label>(4, panel)->setText(skill->name);
    find<ui::Label>(2, panel)->setText(GetSkillDescription(skill, 1));
}

void EvolutionAnimationLayer::ccTouchEnded(CCTouch *, CCEvent *) {
    // Touches during the animation are ignored, so the guide can't move on before the result has
    // been shown.
    if (!m_isClosable)
        return;
    close();
    nextGuideStepIfTriggerIn({kEvolvedTrigger});
}

} // namespace Dunmarrow
