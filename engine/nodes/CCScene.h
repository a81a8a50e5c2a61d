#pragma once

#include "engine/nodes/CCNode.h"

namespace orvel2d {

// The root that the director runs: a node as large as the window.
class CCScene : public CCNode {
public:
    static CCScene *create() { return createObject<CCScene>(); }

    CCScene();

    bool init() override;
};

} // namespace orvel2d
