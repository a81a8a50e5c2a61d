/*
 * Keeps a row of tab buttons of which one looks open, and passes taps on to the screen after the
 * switch.
 */
#include "Classes/UI/Shared/Tabs.h"

#include "Classes/UI/Shared/Kinds.h"

using namespace orvel2d;

namespace Dunmarrow {

// The index is taken before the button is added, so the first gets 0. The handler holds `this`, so
// the object must stay where it is.
void Tabs::add(CGameBaseLayer &screen, ui::Button *tab, std::function<void()> onTapped) {
    screen.onTap(tab, [this, index = m_tabs.size(), onTapped = std::move(onTapped)] {
        open(index);
        onTapped();
    });
    m_tabs.push_back(tab);
    open(m_opened);
}

// The open one wears its disabled look.
void Tabs::open(std::size_t index) {
    constexpr ccColor3B kClosed{0xD5, 0xE6, 0xE0};
    m_opened = index;
    for (std::size_t i = 0; i < m_tabs.size(); ++i) {
        m_tabs[i]->setBright(i != index);
        setWordColor(m_tabs[i], i == index ? kInk : kClosed);
    }
}

void Tabs::setNews(std::size_t index, bool hasNews) const {
    constexpr int kNews = 1;
    if (index < m_tabs.size())
        findWidget(m_tabs[index], kNews)->setVisible(hasNews);
}

} // namespace Dunmarrow
