#pragma once

#include "Classes/Game/CFilterLayer.h"

namespace Dunmarrow {

// The board with the game's notices. It hangs before the choice of a server, and the menu opens it.
class CNoticeLayer : public CFilterLayer {
public:
    static CNoticeLayer *create();
};

} // namespace Dunmarrow
