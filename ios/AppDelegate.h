#pragma once

#include "engine/platform/ios/CCApplication.h"

// The game as the engine's application: starts it, carries it into the background and back, and ends the sound with it.
class AppDelegate : public orvel2d::CCApplication {
public:
    AppDelegate();
    ~AppDelegate() override;

    bool applicationDidFinishLaunching() override;
    void applicationDidEnterBackground() override;
    void applicationWillEnterForeground() override;
};
