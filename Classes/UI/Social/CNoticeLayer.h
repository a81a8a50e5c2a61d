#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "extensions/Studio/GUI/ListView.h"

namespace Dunmarrow {

// The board with the game's notices. It hangs before the choice of a server, and the menu opens it. A touch on a title
// unfolds its notice, and folds the one that was open.
class CNoticeLayer : public CFilterLayer {
public:
    static CNoticeLayer *create() { return orvel2d::createObject<CNoticeLayer>(); }
    bool init() override;

private:
    void onNoticeItemTouched(orvel2d::ui::Widget *title, int number);
    void openNotice(orvel2d::ui::Widget *title, int number);
    void closeNotice(); // the one that is unfolded, if any

    orvel2d::ui::ListView *m_list = nullptr;    // the titles, and below one of them its notice
    orvel2d::ui::Widget *m_openTitle = nullptr; // an item of the list
};

} // namespace Dunmarrow
