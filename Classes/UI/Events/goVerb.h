#pragma once

#include "Classes/UI/Shared/ShapeRows.h"

// The carnival and the limited activities ask for the same things, and number them alike.

namespace Dunmarrow::Event {

// The button of a task that is still to be done: it closes the popup, and leads to where that happens. Below the level
// of that place it only says so.
Verb goVerb(CGameBaseLayer &popup, int type);

} // namespace Dunmarrow::Event
