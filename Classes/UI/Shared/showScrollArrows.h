#pragma once

#include "extensions/Studio/GUI/ListView.h"

namespace Dunmarrow {

// Of the arrows at a list's two ends, those are shown behind which there is more.
inline void showScrollArrows(orvel2d::ui::ListView *list, orvel2d::ui::Widget *toStart, orvel2d::ui::Widget *toEnd) {
    using enum orvel2d::ui::ListViewScrollState;
    const orvel2d::ui::ListViewScrollState state = list->getScrollState();
    toStart->setVisible(state == atEnd || state == between);
    toEnd->setVisible(state == atStart || state == between);
}

} // namespace Dunmarrow
