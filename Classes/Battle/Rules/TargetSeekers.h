#pragma once

#include "Classes/Battle/Rules/CWarSide.h"

namespace Dunmarrow::Front {

// Who looks for targets, and among whom.
struct TargetSearch {
    const Hero::CHeroInWar &seeker;
    const CWarSide &allies;
    const CWarSide &enemies;
};

// The living whom a skill of that kind goes for. Where a row is empty the other one stands in, and for a fallen captain
// somebody else does.
Battle::TargetList seekTargets(Battle::TargetKind kind, const TargetSearch &search);

} // namespace Dunmarrow::Front
