#include "tests/journey/Traveller.h"

#include <gtest/gtest.h>

namespace {

Script signIn(Traveller &traveller) {
    co_await traveller.sees("logolayer");
    traveller.photograph("logo"); // at once: it doesn't stay
    co_await traveller.shows("sign-in", "loginlayer_1");
    co_await traveller.taps("loginlayer_1/5/1");
    co_await traveller.shows("notices", "gonggaolayer");
    co_await traveller.taps("gonggaolayer/6");
    co_await traveller.shows("server", "accountlayer");
}

Script enterGame(Traveller &traveller) {
    co_await signIn(traveller);
    co_await traveller.taps("accountlayer/Button_2344");
}

Script newPlayer(Traveller &traveller) {
    co_await signIn(traveller);
    co_await traveller.taps("accountlayer/Button_5075_0");
    co_await traveller.shows("all-servers", "orvel_2");
    co_await traveller.taps("loginselectitem/fwqxz_0");
    co_await traveller.taps("gonggaolayer/6"); // the notices come each time
    co_await traveller.taps("accountlayer/Button_2344");

    co_await traveller.shows("choice-of-role", "roleselectlayer");
    co_await traveller.taps("roleselectlayer/9");
    co_await traveller.taps("roleselectlayer/7");
    co_await traveller.shows("name", "createnamelayer");
    co_await traveller.types("Wren", "createnamelayer/8");
    co_await traveller.taps("createnamelayer/3");
    co_await traveller.shows("home", "titlelayer");
}

Script comesBack(Traveller &traveller) {
    co_await enterGame(traveller);
    co_await traveller.shows("home", "titlelayer");
}

class JourneyDeathTest : public testing::Test {
protected:
    JourneyDeathTest() { GTEST_FLAG_SET(death_test_style, "threadsafe"); }
};

} // namespace

TEST_F(JourneyDeathTest, aNewPlayerComesHomeAndIsFoundAgain) {
    EXPECT_EXIT(Traveller::play("new-player", newPlayer), testing::ExitedWithCode(0), "");
    EXPECT_EXIT(Traveller::play("second-start", comesBack), testing::ExitedWithCode(0), "");
}
