#pragma once

#include "engine/platform/ios/EAGLView.h"
#include "platform/Life.h"

#include <memory>

// What the system talks to: opens the window with the GL view in it, starts the engine, and tells it how the window
// fares. Closing the window and the director's own `end` leave by the same road: the next frame takes the engine down,
// and with its view the program ends.
class AppController final : public platform::Life::Application {
public:
    AppController() = default;
    AppController(const AppController &) = delete;
    AppController &operator=(const AppController &) = delete;
    ~AppController();

    bool didFinishLaunching() override;
    void willResignActive() override;
    void didBecomeActive() override;
    void didEnterBackground() override;
    void willEnterForeground() override;
    void willTerminate() override;

private:
    std::unique_ptr<orvel2d::EAGLView> m_view;
};
