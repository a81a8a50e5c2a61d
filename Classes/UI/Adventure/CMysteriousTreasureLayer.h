#pragma once

#include "Classes/UI/Shared/CEntryShape.h"
#include "Classes/UI/Shared/CListShape.h"

namespace Dunmarrow {

// The five treasures, each a door that says how it stands. A guarded one leads to its guard, one that is the player's
// to its search.
class CMysteriousTreasureLayer : public CListShape {
public:
    static CMysteriousTreasureLayer *create() { return orvel2d::createObject<CMysteriousTreasureLayer>(); }
    bool init() override;

private:
    void fill() override;
    void everySecond() override { fill(); }
};

// The selected treasure, and who must be beaten for it.
class CMysteriousTreasureDescribeLayer : public CEntryShape {
public:
    static CMysteriousTreasureDescribeLayer *create() {
        return orvel2d::createObject<CMysteriousTreasureDescribeLayer>();
    }
    bool init() override;

private:
    Poster poster() override;
};

} // namespace Dunmarrow
