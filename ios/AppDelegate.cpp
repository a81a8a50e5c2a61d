#include "ios/AppDelegate.h"
#include "Classes/Game/StartRoutine.h"
#include "audio/SimpleAudioEngine.h"
#include "engine/base/CCLog.h"
#include "engine/director/CCDirector.h"
#include "engine/platform/ios/CCEGLView.h"

using namespace orvel2d;
using OrvelSound::SimpleAudioEngine;

AppDelegate::AppDelegate() {
    CCLog("AppDelegate child application start....");
}

AppDelegate::~AppDelegate() {
    SimpleAudioEngine::end();
}

bool AppDelegate::applicationDidFinishLaunching() {
    CCDirector *director = CCDirector::sharedDirector();
    director->setOpenGLView(CCEGLView::sharedOpenGLView());
    director->setDisplayStats(false);
    director->setAnimationInterval(1.0 / 60);
    initializeRoutine();
    return true;
}

void AppDelegate::applicationDidEnterBackground() {
    CCDirector::sharedDirector()->stopAnimation();
    SimpleAudioEngine::sharedEngine()->pauseBackgroundMusic();
    appDidEnterBackground();
}

void AppDelegate::applicationWillEnterForeground() {
    appWillEnterForeground();
    CCDirector::sharedDirector()->startAnimation();
    SimpleAudioEngine::sharedEngine()->resumeBackgroundMusic();
}
