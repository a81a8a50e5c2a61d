#pragma once

#include "Classes/UI/Shared/CListShape.h"

// The sweep has been answered, and the player has its experience. Levels rise here.
void showSweepResult();

namespace Dunmarrow {

// What a sweep has brought, run by run.
class CSaoDangEndLayer : public CListShape {
public:
    static CSaoDangEndLayer *create() { return orvel2d::createObject<CSaoDangEndLayer>(); }
    bool init() override;
    void onExit() override;

private:
    void fill() override;
    void leave() override;
};

} // namespace Dunmarrow
