#pragma once

#include "engine/files/CCFileUtils.h"
#include "platform/Folders.h"
#include "tests/support/Stage.h"

// A stage with the game's own pictures and fonts that, unlike the tests', paints every frame.
class PaintedStage : public Stage {
public:
    PaintedStage() { orvel2d::CCFileUtils::sharedFileUtils()->addSearchPath(platform::Folders::package()); }
    ~PaintedStage() { orvel2d::CCFileUtils::purgeFileUtils(); }
};
