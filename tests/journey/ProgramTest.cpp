#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "platform/Settings.h"
#include "tests/journey/Traveller.h"

#include <SDL.h>
#include <gtest/gtest.h>

// The program's life from its launch to its end, whenever that comes.

namespace {

void window(SDL_WindowEventID what) {
    SDL_Event event{.type = SDL_WINDOWEVENT};
    event.window.event = what;
    SDL_PushEvent(&event);
}

Traveller::Wait readsTables(Traveller &traveller) {
    return traveller.until("the tables", [] { return !PlatformName.empty(); }); // that file is the last before them
}

Script atLaunch(Traveller &traveller) {
    co_await traveller.frames(0);
}

Script atLogo(Traveller &traveller) {
    co_await traveller.glimpses("logolayer");
}

Script whileLoading(Traveller &traveller) {
    co_await readsTables(traveller);
}

Script whileSigningIn(Traveller &traveller) {
    traveller.servers.tell([](auto &server) { server.login.faults.add("silent"); });
    co_await traveller.taps("loginlayer_1/5/1");
}

Script whileAway(Traveller &traveller) {
    co_await traveller.sees("loginlayer_1");
    window(SDL_WINDOWEVENT_MINIMIZED);
    co_await traveller.frames(10);
}

Script awayWhileLoading(Traveller &traveller) {
    window(SDL_WINDOWEVENT_FOCUS_GAINED);
    co_await readsTables(traveller);
    window(SDL_WINDOWEVENT_MINIMIZED);
    co_await traveller.until("the sounds", [] { return g_nTableLoadState == 2; });
    window(SDL_WINDOWEVENT_RESTORED);
    window(SDL_WINDOWEVENT_FOCUS_GAINED);
    co_await traveller.taps("loginlayer_1/5/1");
    co_await traveller.sees("accountlayer");
}

class ProgramDeathTest : public testing::Test {
protected:
    ProgramDeathTest() { GTEST_FLAG_SET(death_test_style, "threadsafe"); }
};

} // namespace

TEST_F(ProgramDeathTest, closesCleanlyAtAnyMoment) {
    for (const auto moment : {atLaunch, atLogo, whileLoading, whileSigningIn, whileAway})
        EXPECT_EXIT(Traveller::play("closed", moment), testing::ExitedWithCode(0), "");
}

TEST_F(ProgramDeathTest, comesBackFromTheBackground) {
    const long launches = platform::Settings::integer("appNumberCount");
    EXPECT_EXIT(Traveller::play("away", awayWhileLoading), testing::ExitedWithCode(0), "");
    EXPECT_EQ(platform::Settings::integer("appNumberCount"), launches + 2);
}
