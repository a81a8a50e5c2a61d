#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/UI/Shared/Tabs.h"
#include "extensions/Studio/GUI/ListView.h"

namespace Dunmarrow {

struct SHeroBaseData;

// The handbook: every hero of the game, a tab for each race and in it a section for each aptitude. Those that the
// player lacks are dark, and can be looked at all the same.
class CTuJianLayer : public CFilterLayer {
public:
    static CTuJianLayer *create() { return orvel2d::createObject<CTuJianLayer>(); }
    bool init() override;
    void onEnter() override;

    void SelectRace(int race); // 1 to 3

private:
    using Heroes = std::vector<const SHeroBaseData *>;

    void addSection(int aptitude, const Heroes &heroes);
    void showHero(orvel2d::ui::Widget *cell, const SHeroBaseData &hero);

    orvel2d::ui::ListView *m_sections = nullptr;
    Tabs m_tabs;
    int m_race = 0;
};

} // namespace Dunmarrow
