/*
 * Connects the game to iOS. The one application object registers itself when constructed, and run
 * launches the game and hands the frames over to CCDirectorCaller. Language, device kind and time
 * are asked of the platform layer.
 */
#include "engine/platform/ios/CCApplication.h"
#include "engine/platform/ios/CCDirectorCaller.h"
#include "platform/Clock.h"
#include "platform/Device.h"

#include <cassert>

namespace orvel2d {

CCApplication *CCApplication::sm_pSharedApplication = nullptr;

CCApplication::CCApplication() {
    assert(!sm_pSharedApplication);
    // Set in the base constructor, so sharedApplication already works in the constructor of the
    // game's own class.
    sm_pSharedApplication = this;
}

CCApplication::~CCApplication() {
    assert(this == sm_pSharedApplication);
    sm_pSharedApplication = nullptr;
}

CCApplication *CCApplication::sharedApplication() {
    assert(sm_pSharedApplication);
    return sm_pSharedApplication;
}

int CCApplication::run() {
    if (applicationDidFinishLaunching())
        CCDirectorCaller::sharedDirectorCaller()->startMainLoop();
    // The result is 0 even when the launch returned false and no loop was started.
    return 0;
}

void CCApplication::setAnimationInterval(double seconds) {
    // Starts the frame loop as well, at the new interval.
    CCDirectorCaller::sharedDirectorCaller()->setAnimationInterval(seconds);
}

ccLanguageType CCApplication::getCurrentLanguage() {
    static const std::map<std::string, ccLanguageType> kLanguages = {
        {"en", kLanguageEnglish}, {"zh", kLanguageChinese},  {"fr", kLanguageFrench},    {"it", kLanguageItalian},
        {"de", kLanguageGerman},  {"es", kLanguageSpanish},  {"nl", kLanguageDutch},     {"ru", kLanguageRussian},
        {"ko", kLanguageKorean},  {"ja", kLanguageJapanese}, {"hu", kLanguageHungarian}, {"pt", kLanguagePortuguese},
        {"ar", kLanguageArabic}};
    // The code has to match a key exactly; one that isn't in the table gives English.
    const auto found = kLanguages.find(platform::Device::language());
    return found == kLanguages.end() ? kLanguageEnglish : found->second;
}

TargetPlatform CCApplication::getTargetPlatform() {
    return platform::Device::kind() == platform::Device::Kind::tablet ? kTargetIpad : kTargetIphone;
}

void CCApplication::openURL(const char *address) {
    platform::Device::openAddress(address);
}

int getTimeOfDay(timeval *time, void *timeZone) {
    if (time) {
        const std::int64_t now = platform::Clock::now();
        // The clock counts microseconds: 1'500'000 becomes 1 second and 500'000 microseconds.
        time->tv_sec = now / 1'000'000;
        time->tv_usec = now % 1'000'000;
    }
    return 0;
}

} // namespace orvel2d
