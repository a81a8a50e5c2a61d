#pragma once

#include "Classes/Game/EffectFigure.h"
#include "Classes/UI/Heroes/CTrainingPage.h"
#include "Classes/UI/Shared/PendingRequest.h"

namespace Dunmarrow {

// A step that a hero has just made.
struct Evolution {
    Remembered<Data::CHero> hero;
    TrainedProps propsBefore{};
    int openSkillsBefore = 0;
    std::vector<const SItemBaseData *> consumed;
};

// The show of an evolution: the materials spiral into the hero, a light bursts, and there stands what he has gained.
// Only then a touch closes it.
class EvolutionAnimationLayer : public CFilterLayer {
public:
    static EvolutionAnimationLayer *create(Evolution evolution);
    void ccTouchEnded(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;

private:
    bool initWithEvolution(Evolution evolution);
    void PlayGatherAnimation();
    void OnMaterialArrived(orvel2d::CCNode *icon, bool isLast);
    void OnBurstFinished();
    void ShowResultPanel(const Data::CHero &hero);
    void showNewSkill(const SKillBaseData *skill);

    Evolution m_evolution;
    bool m_isClosable = false;
    orvel2d::ui::Widget *m_figureHolder = nullptr;
    ScreenEffects m_effects;
    EffectFigure m_closingHint;
};

} // namespace Dunmarrow
