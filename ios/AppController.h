#pragma once

#include "engine/platform/ios/EAGLView.h"
#include "ios/AppDelegate.h"
#include "platform/ChannelService.h"
#include "platform/Life.h"

#include <memory>
#include <string>
#include <vector>

// What the system talks to: opens the window with the GL view in it, starts the game and the channel's service, and
// tells both how the window fares. Closing the window and the game's own way out are one: the next frame takes the
// engine down, and with its view the program ends.
class AppController final : public platform::Life::Application {
public:
    explicit AppController(std::vector<std::string> launchOptions) : m_launchOptions(std::move(launchOptions)) {}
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
    std::vector<std::string> m_launchOptions;
    AppDelegate m_application;
    std::unique_ptr<orvel2d::EAGLView> m_view;
};
