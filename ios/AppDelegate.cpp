#include "ios/AppDelegate.h"
#include "Classes/Common/SearchPaths.h"
#include "engine/director/CCDirector.h"
#include "engine/platform/ios/CCEGLView.h"
#include "ios/Showcase.h"

using namespace orvel2d;

bool AppDelegate::applicationDidFinishLaunching() {
    initializePaths();
    CCDirector *director = CCDirector::sharedDirector();
    CCEGLView *view = CCEGLView::sharedOpenGLView();
    director->setOpenGLView(view);
    director->setAnimationInterval(1.0 / 60);
    view->setDesignResolutionSize(768, 1280, kResolutionShowAll);
    director->setDisplayStats(true);
    director->runWithScene(Showcase::create());
    return true;
}

void AppDelegate::applicationDidEnterBackground() {
    CCDirector::sharedDirector()->stopAnimation();
}

void AppDelegate::applicationWillEnterForeground() {
    CCDirector::sharedDirector()->startAnimation();
}
