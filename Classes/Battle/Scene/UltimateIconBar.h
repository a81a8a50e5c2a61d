#pragma once

#include "Classes/Game/CGameBaseLayer.h"
#include "extensions/Studio/GUI/ScrollView.h"

#include <functional>

namespace Dunmarrow::Battle {

// The portraits of the heroes whose ultimates are armed, in the order that the battle data keeps. Each has its slot as
// its tag. When there are more than fit, the row scrolls, and arrows say so.
class UltimateIconBar {
public:
    void init(CGameBaseLayer &screen, std::function<void(int slot)> onPress);

    void AddUltimateIcon(int lookId, int slot); // one that the battle data has just listed
    void RemoveUltimateIcon(int slot);
    void clear();
    void setIconEnabled(int slot, bool isEnabled);
    void showPress(int slot);
    void AutoPressUltimateIcons(); // each once, until it is enabled again

private:
    void ResizeIconBar();
    void scrollBy(float pages);

    CGameBaseLayer *m_screen = nullptr;
    std::function<void(int slot)> m_onPress;
    orvel2d::ui::ScrollView *m_row = nullptr;
    orvel2d::ui::Widget *m_arrows[2] = {};
};

} // namespace Dunmarrow::Battle
