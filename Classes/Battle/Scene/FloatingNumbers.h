#pragma once

#include "Classes/Battle/Rules/WarEvents.h"
#include "extensions/Studio/GUI/Widget.h"

namespace Dunmarrow::Battle {

// Shows a hit's number at this place of the field, above all fighters and effects and whole on the screen; it goes by
// itself. A critical hit pops, a skill's is thrown aside, all others rise.
void showFloatingNumber(orvel2d::ui::Widget *field, const orvel2d::CCPoint &place, const strNumberEvent &number,
                        bool isFromTheLeft);

} // namespace Dunmarrow::Battle
