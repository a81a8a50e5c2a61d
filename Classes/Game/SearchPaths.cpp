/*
 * Sets the root paths and tells the file utilities where to look for resources.
 */
#include "Classes/Game/SearchPaths.h"

#include "Classes/Patch/AssetsKits.h"
#include "engine/base/CCLog.h"
#include "engine/files/CCFileUtils.h"
#include "platform/Clock.h"

#include <ctime>

using orvel2d::CCLog;

void initializePaths() {
    auto *files = orvel2d::CCFileUtils::sharedFileUtils();
    const std::time_t now = platform::Clock::seconds();
    CCLog("-------------------------APP START[%s]------------------------------------", std::ctime(&now));
    PlatformType = IosPlatform;
    RootWritePath = files->getWritablePath();
    CCLog("RootWritePath: {%s}", RootWritePath.c_str());
    RootFullPath = RootWritePath + "Res/";
    CCLog("RootFullPath: {%s}", RootFullPath.c_str());

    CCLog("Add Ios App search file path");
    files->addSearchPath(getBundlePath());
    auto &kits = patcher::AssetsKits::getInstance();
    // The folders must be set before the next line asks for the patch path.
    kits.setPaths(getBundlePath(), RootWritePath + "download");
    // The package is already in the list, so the patch folder is put in front of it; otherwise a
    // patched file would lose to the packaged one.
    files->addSearchPath(kits.getPatchAssetsPath(), true);
}
