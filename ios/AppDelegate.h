#pragma once

#include "engine/platform/ios/CCApplication.h"

// The game as the engine's application: starts it, and carries it into the background and back.
class AppDelegate : public orvel2d::CCApplication {
public:
    bool applicationDidFinishLaunching() override;
    void applicationDidEnterBackground() override;
    void applicationWillEnterForeground() override;
};
