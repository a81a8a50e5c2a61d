#pragma once

#include <functional>

// The program's life as the system sees it.
namespace platform::Life {

// Notices for those who aren't the application, posted just before it is called.
constexpr const char *kWillResignActive = "application will resign active";
constexpr const char *kDidBecomeActive = "application did become active";
constexpr const char *kWillTerminate = "application will terminate";

// Every call comes on the main thread.
class Application {
public:
    virtual bool didFinishLaunching() = 0;  // false ends the program
    virtual void willResignActive() = 0;    // the window lost the focus
    virtual void didBecomeActive() = 0;     // it has the focus again
    virtual void didEnterBackground() = 0;  // minimised
    virtual void willEnterForeground() = 0; // restored
    virtual void willTerminate() = 0; // the player closed the window, or the system asks to stop: tidy up and quit

protected:
    ~Application() = default;
};

// Launches the application, then runs events and frames until `quit`. Returns the program's exit code.
// Whoever keeps the time himself gives `pace`: it is called before every frame, in place of waiting for its turn.
int run(Application &application, const std::function<void()> &pace = {});
void quit();

} // namespace platform::Life
