/*
 * Checks that an application registers itself as the single shared one, takes the language from
 * the environment, and fills a timeval from the platform clock.
 */
#include "engine/platform/ios/CCApplication.h"
#include "platform/Clock.h"

#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

class Program : public CCApplication {
public:
    bool applicationDidFinishLaunching() override { return false; }
    void applicationDidEnterBackground() override {}
    void applicationWillEnterForeground() override {}
};

} // namespace

TEST(Application, knowsThePlayersLanguage) {
    Program program;
    EXPECT_EQ(CCApplication::sharedApplication(), &program);
    for (const auto &[locale, language] :
         {std::pair("zh_CN", kLanguageChinese), {"pt_BR", kLanguagePortuguese}, {"sv_SE", kLanguageEnglish}}) {
        setenv("LANGUAGE", locale, 1);
        EXPECT_EQ(program.getCurrentLanguage(), language) << locale;
    }
    unsetenv("LANGUAGE");
}

TEST(Application, thereIsOnlyOne) {
    // Has to run before the object below exists, since this check fails only while none is
    // registered.
    EXPECT_DEATH(CCApplication::sharedApplication(), "sm_pSharedApplication");
    Program program;
    EXPECT_DEATH(Program(), "!sm_pSharedApplication");
}

TEST(Application, timeOfDayIsInSecondsAndMicroseconds) {
    // Held still, the clock splits exactly: 12'000'345 microseconds are 12 seconds and 345
    // microseconds.
    platform::Clock::hold(12'000'345);
    timeval time{};
    EXPECT_EQ(getTimeOfDay(&time), 0);
    EXPECT_EQ(time.tv_sec, 12);
    EXPECT_EQ(time.tv_usec, 345);
    EXPECT_EQ(getTimeOfDay(nullptr), 0);
    platform::Clock::release();
}
