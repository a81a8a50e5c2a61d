#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/EffectFigure.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/NetWork/PlayerRecords.h"
#include "Classes/UI/Shared/HeroViews.h"

#include <deque>
#include <span>

namespace Dunmarrow {

// A new hero takes the stage: its figure spins in, and a touch brings the next one or closes. It lies over the popups.
// When it closes, a new hero may take a free place in the team.
//
//     if (CCallOnePreviewLayer *preview = CCallOnePreviewLayer::getInstance())
//         preview->ShowHeroList(rewards);
class CCallOnePreviewLayer : public CFilterLayer, public SingleInstance<CCallOnePreviewLayer> {
public:
    using Awards = std::span<const GameNet::SShowRaiseHero>;
    // Called once it has closed. The screen that asked may be gone by then: look for its instance.
    using Then = std::function<void()>;

    static CCallOnePreviewLayer *getInstance(); // the open one, or a new one; null without its layout
    bool init() override;
    void onExit() override;
    void ccTouchEnded(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;

    // One hero, as of a summon. For one that the tables lack it closes at once.
    void updateCallHeroInfo(const SHeroBaseData *hero, bool isOwned, Then then);
    // The heroes among these awards, in their order. Without one nothing happens.
    void ShowHeroList(Awards awards, Then then = {});
    void ShowHeroListFromBattle(Awards awards, Then then) { ShowHeroList(awards, std::move(then)); }

private:
    struct NewHero {
        const SHeroBaseData *base;
        bool isOwned; // then it has come as souls
    };

    void begin(std::deque<NewHero> heroes, Then then);
    void showNextOrClose();
    void showFacts(const NewHero &hero);
    void showSouls(int count);
    void spinIn(int figure);
    void RemoveEffects();

    std::deque<NewHero> m_waiting;
    Then m_then;

    HeroNameCard m_nameCard;
    orvel2d::ui::Widget *m_facts = nullptr;
    orvel2d::ui::Widget *m_souls = nullptr;
    orvel2d::ui::Widget *m_podium = nullptr;
    EffectFigure m_light;
    EffectFigure m_sparkle;
};

} // namespace Dunmarrow
