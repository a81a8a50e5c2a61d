#pragma once

#include "Classes/Game/CGameBaseLayer.h"

#include <functional>
#include <vector>

namespace Dunmarrow {

// A row of tabs (the kind `tab`), of which one is open. A tap opens its tab, then tells the screen:
//
//     m_tabs.add(*this, find<ui::Button>(8), [this] { ShowHeroList(); });
//     m_tabs.add(*this, find<ui::Button>(9), [this] { ShowSoulList(); });
//
// They count from 0, as they were added; at first that one is open. A member of its screen.
class Tabs {
public:
    void add(CGameBaseLayer &screen, orvel2d::ui::Button *tab, std::function<void()> onTapped);

    void open(std::size_t index); // without telling
    std::size_t opened() const { return m_opened; }
    void setNews(std::size_t index, bool hasNews) const;

    const std::vector<orvel2d::ui::Button *> &buttons() const { return m_tabs; }

private:
    std::vector<orvel2d::ui::Button *> m_tabs;
    std::size_t m_opened = 0;
};

} // namespace Dunmarrow
