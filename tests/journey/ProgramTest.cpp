/*
 * Ends or interrupts the program at chosen moments between launch and sign-in. A script only
 * brings the program to its moment; when it returns, play closes the program there, so the test
 * passes if each of these moments can be left without trouble. The window events are sent by hand,
 * so no real window has to be minimised.
 */
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "platform/Settings.h"
#include "standin/Server.h"
#include "tests/journey/kit/Traveller.h"
#include "tests/journey/kit/windowEvent.h"

#include <SDL.h>

// The program's life from its launch to its end, whenever that comes.

namespace {

Traveller::Wait readsTables(Traveller &traveller) {
    return traveller.until("the tables", [] { return !PlatformName.empty(); }); // that file is the last before them
}

Script atLaunch(Traveller &traveller) {
    // Ends at once; the co_return is what makes a coroutine of a function that awaits nothing.
    co_return;
}

Script atLogo(Traveller &traveller) {
    co_await traveller.glimpses("logolayer");
}

Script whileLoading(Traveller &traveller) {
    co_await readsTables(traveller);
}

Script whileSigningIn(Traveller &traveller) {
    traveller.server().login.faults.add("join 2"); // the answer is kept back
    co_await traveller.taps("loginlayer_1/5/1");
}

Script whileAway(Traveller &traveller) {
    co_await traveller.sees("loginlayer_1");
    sendWindowEvent(SDL_WINDOWEVENT_MINIMIZED);
    co_await traveller.frames(10);
}

Script awayWhileLoading(Traveller &traveller) {
    sendWindowEvent(SDL_WINDOWEVENT_FOCUS_GAINED);
    co_await readsTables(traveller);
    sendWindowEvent(SDL_WINDOWEVENT_MINIMIZED);
    // The loading goes on while the window is minimised, and he comes back only once the sounds
    // are loaded.
    co_await traveller.until("the sounds", [] { return g_nTableLoadState == SoundsLoaded; });
    co_await traveller.frames(1);
    sendWindowEvent(SDL_WINDOWEVENT_RESTORED);
    sendWindowEvent(SDL_WINDOWEVENT_FOCUS_GAINED);
    co_await traveller.taps("loginlayer_1/5/1");
    co_await traveller.sees("accountlayer");
    EXPECT_EQ(platform::Settings::integer("appNumberCount"), 2); // the return counts as a launch
}

} // namespace

TEST(Program, closesCleanlyAtAnyMoment) {
    for (const auto moment : {atLaunch, atLogo, whileLoading, whileSigningIn, whileAway})
        play({.name = "closed", .start = Start::launch, .isHasty = true}, moment);
}

TEST(Program, comesBackFromTheBackground) {
    play({.name = "away", .start = Start::launch, .isHasty = true}, awayWhileLoading);
}
