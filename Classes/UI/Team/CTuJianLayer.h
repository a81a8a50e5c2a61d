#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/UI/Shared/Tabs.h"
#include "extensions/Studio/GUI/ListView.h"

namespace Dunmarrow {

struct SHeroBaseData;

// The handbook's heroes of one aptitude, four in a row. It is as high as they need.
class CTuJianItem : public orvel2d::ui::Layout {
public:
    using Heroes = std::vector<const SHeroBaseData *>;

    static CTuJianItem *create() { return orvel2d::createObject<CTuJianItem>(); }
    bool init() override;

    void SetHeroList(CGameBaseLayer &screen, int aptitude, const Heroes &heroes); // once; the screen hears the taps

private:
    void addRows(int count);
    void InitTitle(int aptitude, const Heroes &heroes);
    void InitHeroIcons(CGameBaseLayer &screen, const Heroes &heroes);

    orvel2d::ui::Widget *m_ground = nullptr;
    orvel2d::ui::Widget *m_content = nullptr;
};

// The handbook: every hero of the game, a tab for each race and in it a section for each aptitude. Those that the
// player lacks are dark, and can be looked at all the same.
class CTuJianLayer : public CFilterLayer {
public:
    static CTuJianLayer *create() { return orvel2d::createObject<CTuJianLayer>(); }
    bool init() override;
    void onEnter() override;

    void SelectRace(int race); // 1 to 3

private:
    void RefreshProgress(std::int64_t owned, std::int64_t listed);

    orvel2d::ui::ListView *m_sections = nullptr;
    Tabs m_tabs;
    int m_race = 0;
};

} // namespace Dunmarrow
