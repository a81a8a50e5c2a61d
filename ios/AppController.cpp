#include "ios/AppController.h"
#include "engine/director/CCDirector.h"
#include "ios/AppDelegate.h"
#include "platform/Display.h"

using namespace orvel2d;

static AppDelegate s_application;

AppController::~AppController() {
    m_view.reset();
    platform::Display::close();
}

bool AppController::didFinishLaunching() {
    if (!platform::Display::open("Dunmarrow"))
        return false;
    const auto [width, height] = platform::Display::size();
    m_view = EAGLView::viewWithFrame({0, 0, float(width), float(height)}, kEAGLColorFormatRGBA8, kDepth24Stencil8);
    return m_view && CCApplication::sharedApplication()->run() == 0;
}

void AppController::willResignActive() {
    CCDirector::sharedDirector()->pause();
}

void AppController::didBecomeActive() {
    CCDirector::sharedDirector()->resume();
}

void AppController::didEnterBackground() {
    CCApplication::sharedApplication()->applicationDidEnterBackground();
}

void AppController::willEnterForeground() {
    CCApplication::sharedApplication()->applicationWillEnterForeground();
}

void AppController::willTerminate() {
    CCDirector::sharedDirector()->end();
}
