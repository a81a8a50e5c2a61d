#pragma once

#include "engine/files/CCFileUtils.h"
#include "platform/Folders.h"
#include "tests/support/Stage.h"

// A stage whose pictures and fonts are the game's own. They fill the screen, so it paints only when a test looks.
class PackageStage : public Stage {
public:
    explicit PackageStage(int width = 768, int height = 1280) : Stage(width, height) {
        paintOnlyWhenLookedAt();
        orvel2d::CCFileUtils::sharedFileUtils()->addSearchPath(platform::Folders::package());
    }
    ~PackageStage() { orvel2d::CCFileUtils::purgeFileUtils(); }
};
