#pragma once

#include "Classes/Data/Tables/Rewards.h"
#include "Classes/Game/CGameBaseLayer.h"

// Fills a reward's cell: picture, frame, count and name. The cell is a `reward` or a `smallreward` of kinds.ui, or an
// image of 100, which gets a name below it. The colour is that of the count on its tag; a count of 0 isn't told, and
// the cell of a reward that doesn't exist is hidden.
void ShowGiftImage(orvel2d::ui::Widget *cell, int kind, int id, int count,
                   const orvel2d::ccColor3B &color = orvel2d::ccWHITE);

namespace Dunmarrow {

// While a finger rests on the widget, a tip says what the reward is.
void showTipWhileHeld(CGameBaseLayer &screen, orvel2d::ui::Widget *widget, int kind, int id);

// Both. The screen may be the row of a list.
void showReward(CGameBaseLayer &screen, orvel2d::ui::Widget *cell, const SRewardItem &reward);

} // namespace Dunmarrow
