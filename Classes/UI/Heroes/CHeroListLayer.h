#pragma once

#include "Classes/UI/Shared/HeroViews.h"
#include "Classes/UI/Shared/PendingRequest.h"
#include "Classes/UI/Shared/RowList.h"
#include "Classes/UI/Shared/Tabs.h"

namespace Dunmarrow {

// Two lists under two tabs: the player's heroes, from where they are looked at and trained, and his souls, of which
// enough make a hero whom he lacks.
class CHeroListLayer : public CGameBaseLayer, public SingleInstance<CHeroListLayer> {
public:
    static CHeroListLayer *create() { return orvel2d::createObject<CHeroListLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void RefreshHeroList(); // the heroes, from their top
    void refill();          // the open list, where it is

    void raise(const SHeroBaseData &line);
    void ReceiveRaiseHeroFromServer(std::uint64_t uniqueCode);

private:
    enum Page { Heroes, Souls };

    void turnTo(Page page);
    void ShowHeroList();
    void ShowSoulList();

    Tabs m_tabs;
    RowList *m_list = nullptr;
    PendingRequest<const SHeroBaseData *> m_raising;
};

// A hero's row.
class CHeroListItem : public ListRow {
public:
    static CHeroListItem *create() { return orvel2d::createObject<CHeroListItem>(); }
    bool init() override;

    void SetHero(const Data::CHero &hero);

private:
    Remembered<Data::CHero> m_hero;
    std::optional<HeroRow> m_view;
    orvel2d::ui::Button *m_train = nullptr;
};

// The row of the souls of a line, which its first form stands for.
class CHeroSoulListItem : public ListRow {
public:
    static CHeroSoulListItem *create() { return orvel2d::createObject<CHeroSoulListItem>(); }
    bool init() override { return initRow("json/herolistitemlayer_1.json"); }

    void SetDebris(const SHeroBaseData &line, CHeroListLayer &screen);
};

} // namespace Dunmarrow
