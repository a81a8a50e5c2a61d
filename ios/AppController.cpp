#include "ios/AppController.h"
#include "Classes/Channel/PlatformSdkBridge.h"
#include "Classes/Common/GameLog.h"
#include "Classes/Game/StartRoutine.h"
#include "engine/base/CCLog.h"
#include "engine/director/CCDirector.h"
#include "platform/Complaint.h"
#include "platform/Display.h"
#include "platform/Folders.h"
#include "platform/Settings.h"

using namespace orvel2d;
using platform::ChannelService;
using LifeEvent = ChannelService::LifeEvent;

AppController::~AppController() {
    m_view.reset();
    platform::Display::close();
}

// Launches and returns to the window are counted together.
static void appLaunchNumber() {
    constexpr const char *kCount = "appNumberCount";
    const long count = platform::Settings::integer(kCount) + 1;
    SetAppLaunchNumber(int(count));
    platform::Settings::setInteger(kCount, count);
}

// The product's code and key stand in the player's settings, which nobody else may read.
static void startChannelService(const std::vector<std::string> &launchOptions) {
    PlatformSdkBridge::shareInstance(); // hears how it goes
    const ChannelService::Configuration configuration{platform::Settings::text("ChannelProductCode"),
                                                      platform::Settings::text("ChannelProductKey")};
    const int error = ChannelService::shared().initialise(configuration, launchOptions);
    if (error != 0)
        CCLog("can not initialize:%d", error);
}

// Anew at each launch. It stays open to the end of the process, since threads write to the last.
static void openLogFile() {
    const std::string path = platform::Folders::writable() + "game.log";
    std::FILE *file = std::fopen(path.c_str(), "we");
    if (!file)
        CCLog("There will be no log: %s can't be written", path.c_str());
    setLogFile(file);
    platform::setComplaintListener([](const char *text) { logWarning("%s", text); });
}

bool AppController::didFinishLaunching() {
    openLogFile();
    appLaunchNumber();
    if (!platform::Display::open("Dunmarrow"))
        return false;
    const auto [width, height] = platform::Display::size();
    m_view = EAGLView::viewWithFrame({0, 0, float(width), float(height)}, kEAGLColorFormatRGBA8);
    if (!m_view)
        return false;
    m_application.run();
    startChannelService(m_launchOptions);
    return true;
}

void AppController::willResignActive() {
    CCDirector::sharedDirector()->pause();
    ChannelService::shared().lifeChanged(LifeEvent::willResignActive);
}

void AppController::didBecomeActive() {
    CCDirector::sharedDirector()->resume();
    ChannelService::shared().lifeChanged(LifeEvent::didBecomeActive);
}

// The service is told each time that the end may be near.
void AppController::didEnterBackground() {
    ChannelService::shared().lifeChanged(LifeEvent::didEnterBackground);
    m_application.applicationDidEnterBackground();
    ChannelService::shared().lifeChanged(LifeEvent::willTerminate);
}

void AppController::willEnterForeground() {
    appLaunchNumber();
    m_application.applicationWillEnterForeground();
    ChannelService::shared().lifeChanged(LifeEvent::willEnterForeground);
}

void AppController::willTerminate() {
    quitGame();
}
