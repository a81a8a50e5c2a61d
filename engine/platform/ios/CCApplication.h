#pragma once

#include <sys/time.h>

namespace orvel2d {

enum ccLanguageType {
    kLanguageEnglish,
    kLanguageChinese,
    kLanguageFrench,
    kLanguageItalian,
    kLanguageGerman,
    kLanguageSpanish,
    kLanguageDutch,
    kLanguageRussian,
    kLanguageKorean,
    kLanguageJapanese,
    kLanguageHungarian,
    kLanguagePortuguese,
    kLanguageArabic
};

enum TargetPlatform { kTargetIphone = 4, kTargetIpad = 5 };

class CCApplicationProtocol {
public:
    virtual ~CCApplicationProtocol() = default;

    virtual bool applicationDidFinishLaunching() = 0; // false: the frame loop doesn't start
    virtual void applicationDidEnterBackground() = 0;
    virtual void applicationWillEnterForeground() = 0;
    virtual void setAnimationInterval(double seconds) = 0;
    virtual ccLanguageType getCurrentLanguage() = 0;
    virtual TargetPlatform getTargetPlatform() = 0;
};

// The program as the engine knows it. The game derives from it; there is one for the life of the process.
class CCApplication : public CCApplicationProtocol {
public:
    CCApplication();
    ~CCApplication() override;

    static CCApplication *sharedApplication();

    int run(); // launches the game and starts the frame loop
    void setAnimationInterval(double seconds) override;
    ccLanguageType getCurrentLanguage() override;
    TargetPlatform getTargetPlatform() override;
    void openURL(const char *address); // http and https only

protected:
    static CCApplication *sm_pSharedApplication;
};

// The time behind every frame's delta. Always 0.
int getTimeOfDay(timeval *time, void *timeZone = nullptr);

} // namespace orvel2d
