#pragma once

#include "Classes/Game/CGameBaseLayer.h"

namespace Dunmarrow {

// One row of a RowList, as large as its layout. It is filled again and again, each time with another entry, so whoever
// fills it sets everything that can differ, the handlers too. A drag on one of its buttons scrolls the list and presses
// nothing. A row with much to do is a class of its own:
//
//     bool CMailRow::init() {
//         if (!initRow("json/mailrow.json"))
//             return false;
//         onTap("open", [this] { openMail(m_mail); });
//         return true;
//     }
class ListRow : public CGameBaseLayer {
public:
    static ListRow *create(const char *layout);

    void onEnter() override;
    void onExit() override;

    using CGameBaseLayer::find;

protected:
    [[nodiscard]] bool initRow(const char *layout);
};

} // namespace Dunmarrow
