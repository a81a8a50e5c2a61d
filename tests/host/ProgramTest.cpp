/*
 * Runs the whole program in a child process, feeds it window events at chosen frames and expects
 * exit code 0. play() counts the frames by posting itself to the main queue again after each one.
 */
#include "ios/AppController.h"
#include "platform/MainQueue.h"
#include "platform/Settings.h"

#include <SDL.h>
#include <gtest/gtest.h>
#include <map>

using namespace platform;

namespace {

// What the window does, by the frame in which it does it.
using Script = std::multimap<int, SDL_Event>;

SDL_Event window(SDL_WindowEventID what) {
    SDL_Event event{.type = SDL_WINDOWEVENT};
    event.window.event = what;
    return event;
}

const SDL_Event kClose{.type = SDL_QUIT};

// The script is captured by reference and must outlive the main loop; runProgram() holds it until
// the process ends.
void play(const Script &script, int frame = 0) {
    MainQueue::post([&script, frame] {
        for (auto [event, end] = script.equal_range(frame); event != end; ++event) {
            // SDL_PushEvent() takes a pointer to a writable event, and the script is const.
            SDL_Event copy = event->second;
            SDL_PushEvent(&copy);
        }
        play(script, frame + 1);
    });
}

[[noreturn]] void runProgram(const Script &script) {
    int result = 0;
    {
        // std::exit() destroys no locals, so the controller has to end with this block.
        AppController controller({});
        play(script);
        result = Life::run(controller);
    }
    std::exit(result); // the sanitizer counts what is left
}

class ProgramDeathTest : public testing::Test {
protected:
    // This style starts the test program anew for the child instead of going on from a fork, which
    // could inherit locks but not their threads.
    ProgramDeathTest() { GTEST_FLAG_SET(death_test_style, "threadsafe"); }
};

} // namespace

TEST_F(ProgramDeathTest, closesCleanlyAtAnyMoment) {
    for (const int frame : {0, 1, 3, 10, 31, 35, 40, 60, 120})
        EXPECT_EXIT(runProgram({{frame, kClose}}), testing::ExitedWithCode(0), "") << frame;
}

TEST_F(ProgramDeathTest, comesBackFromTheBackground) {
    const long launches = Settings::integer("appNumberCount");
    EXPECT_EXIT(runProgram({{5, window(SDL_WINDOWEVENT_FOCUS_GAINED)},
                            {8, window(SDL_WINDOWEVENT_MINIMIZED)},
                            {20, window(SDL_WINDOWEVENT_RESTORED)},
                            {21, window(SDL_WINDOWEVENT_FOCUS_GAINED)},
                            {30, kClose}}),
                testing::ExitedWithCode(0), "");
    // The child's count comes back through the saved settings: one run with one return adds two.
    EXPECT_EQ(Settings::integer("appNumberCount"), launches + 2);
    EXPECT_EXIT(runProgram({{8, window(SDL_WINDOWEVENT_MINIMIZED)}, {20, kClose}}), testing::ExitedWithCode(0), "");
}
