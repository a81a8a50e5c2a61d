#pragma once

#include "Classes/UI/Heroes/CTrainingPage.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Shared/HeroViews.h"
#include "Classes/UI/Shared/PendingRequest.h"
#include "Classes/UI/Shared/Tabs.h"

namespace orvel2d::ui {
class ListView;
}

namespace Dunmarrow {

// The training: one hero on the stage, all the others in a strip below, and between them a tab for each way to make
// him stronger. It owns the choice of hero and tab; a tab's page is made when it is first shown, and kept.
class CHeroTrainLayer : public CGameBaseLayer, public SingleInstance<CHeroTrainLayer>, public Data::CPlayerObserver {
public:
    static CHeroTrainLayer *create() { return orvel2d::createObject<CHeroTrainLayer>(); }
    ~CHeroTrainLayer() override;
    bool init() override;
    void onEnter() override;
    void visit() override;

    // A hero has got another look or form. Wherever the heroes are listed they are read anew; this one is trained.
    static void showHeroesAnew(const Data::CHero *trained);

    void setReturnsToDeck(bool returnsToDeck) { m_returnsToDeck = returnsToDeck; }

    Data::CHero *GetCurHero() const { return m_hero.find(); }
    void SetCurHero(const Data::CHero *hero); // the strip is made anew; SelectTab or refresh shows him
    bool SelectTab(TrainingTab tab);          // one that is still shut says so, and nothing changes
    void refresh();                           // the stage and the open page
    void RefreshHeroTips();                   // the red dots of the tabs and of the strip

    void onPlayerChanged() override;

private:
    void addTab(TrainingTab tab);
    void choose(const Remembered<Data::CHero> &hero);
    void showChosenIcon();
    void showScrollArrows();
    void showOnStage(const Data::CHero *hero);
    void showPage(CTrainingPage *page);

    Remembered<Data::CHero> m_hero;
    BagList<Data::CHero> m_heroes; // as in the strip
    TrainingTab m_tab = EnhanceTab;
    bool m_returnsToDeck = false;
    bool m_isScrolledToHero = false;

    std::array<orvel2d::StrongRef<CTrainingPage>, PromotionTab + 1> m_pages;
    Tabs m_tabs;
    HeroNameCard m_nameCard;
    orvel2d::ui::Widget *m_modelHolder = nullptr;
    orvel2d::ui::ListView *m_strip = nullptr;
    orvel2d::ui::Widget *m_backwardArrow = nullptr;
    orvel2d::ui::Widget *m_forwardArrow = nullptr;
};

} // namespace Dunmarrow
