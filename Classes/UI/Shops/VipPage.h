#pragma once

#include "Classes/Game/CGameBaseLayer.h"

// The server has sold the gift that was asked for.
void OnVipGiftReceived();

namespace Dunmarrow {

struct SVipBaseData;

// The other face of the diamonds' shop: what one VIP level allows, and its gift. Arrows lead from level to level. A
// member of its screen.
class VipPage {
public:
    void bind(CGameBaseLayer &screen, orvel2d::ui::Widget *panel);

    void open(); // at the player's own level
    void close();
    bool isOpen() const { return m_panel->isVisible(); }
    void RefreshVipPage();

private:
    void turnTo(int level);
    void showPrivileges(const SVipBaseData &row);
    void buyGift() const;

    CGameBaseLayer *m_screen = nullptr;
    orvel2d::ui::Widget *m_panel = nullptr;
    int m_level = 1;
};

} // namespace Dunmarrow
