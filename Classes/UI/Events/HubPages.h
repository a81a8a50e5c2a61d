#pragma once

#include "Classes/Data/Player/EventPages.h"

namespace Dunmarrow {
class CShapeLayer;
}

namespace Dunmarrow::Event {

CShapeLayer *createHubPage(EventPage page); // to lie below the hub's strip; null when it can't be made

} // namespace Dunmarrow::Event
