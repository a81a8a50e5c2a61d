#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/EffectFigure.h"
#include "Classes/Game/SingleInstance.h"

namespace Dunmarrow {

// The curtain call after a battle that is won. The player has his experience and his level as soon as it opens; then it
// slides in and tells of them: stars, drops, new heroes, the bar that counts up, a new level. Its buttons come last. It
// stays until the player goes back, or the next mission's battle is ready.
class CBattleWinLayer : public CFilterLayer, public SingleInstance<CBattleWinLayer> {
public:
    static CBattleWinLayer *create() { return orvel2d::createObject<CBattleWinLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void ccTouchEnded(orvel2d::CCTouch *, orvel2d::CCEvent *) override { SkipExpAnimation(); }

    void EnableButtons(); // all is told

private:
    void ShowRewardSummary();
    void takeExperience();
    void onEnterActionDone();
    void ShowStars();
    void ShowDropList();
    void shapeCard();
    bool ShowNewHeroes(); // false without any

    void StartExpAnimation();
    void onExpTick(float dt);
    void SkipExpAnimation();
    void FinishExpAnimation();
    void showExperience(int level, int experience);

    void OnButtonTouched();
    void OnNextButtonTouched();

    orvel2d::ui::Button *m_back = nullptr;
    orvel2d::ui::Button *m_next = nullptr;
    EffectFigure m_headline;
    EffectFigure m_rankUp;

    int m_mission = 0; // asking for the next changes the current one, even if that is refused
    int m_startLevel = 0;
    int m_shownLevel = 0;
    int m_shownExperience = 0;
    int m_experienceStep = 0; // 0: none was gained
    bool m_isCounting = false;
};

} // namespace Dunmarrow
