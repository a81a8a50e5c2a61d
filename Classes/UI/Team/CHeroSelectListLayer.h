#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/HeroViews.h"
#include "Classes/UI/Shared/PendingRequest.h"
#include "Classes/UI/Shared/RowList.h"
#include "extensions/Studio/GUI/CheckBox.h"

namespace Dunmarrow {

// A hero with a box to tick him. A touch can't take a tick away, only move it to another hero.
class CHeroSelectListItem : public ListRow {
public:
    static CHeroSelectListItem *create() { return orvel2d::createObject<CHeroSelectListItem>(); }
    bool init() override;

    void SetHeroInfo(const Data::CHero &hero, bool showsPlace, std::function<void()> onChosen);

private:
    void OnCheckBoxEvent(orvel2d::CCObject *, orvel2d::ui::CheckBoxEventType event);

    std::optional<HeroRow> m_hero;
    orvel2d::ui::CheckBox *m_box = nullptr;
    std::function<void()> m_onChosen;
};

// The player chooses one of his heroes, for a place in the team or for a search for treasure. The choice is the one
// number in g_SelectIndexList; confirming without one only closes the list.
class CHeroSelectListLayer : public CFilterLayer, public SingleInstance<CHeroSelectListLayer> {
public:
    static CHeroSelectListLayer *create(int mode) {
        return orvel2d::createWith<CHeroSelectListLayer>(&CHeroSelectListLayer::initWithMode, mode);
    }
    void onEnter() override;

    void RefreshHeroList();

private:
    bool initWithMode(int mode);
    bool canBeChosen(const Data::CHero &hero) const;
    void choose(std::int16_t bagIndex);
    void OnFilterClicked();
    void OnConfirmClicked();
    void ConfirmSelection();

    int m_mode = -1; // the interface that asks
    RowList *m_list = nullptr;
    BagList<Data::CHero> m_heroes;
};

} // namespace Dunmarrow
