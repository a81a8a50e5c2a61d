/*
 * Acts on the login server's answer about versions: an outdated program leads to the update page,
 * while the other results are only logged.
 */
#include "Classes/Channel/AppUpdate.h"

#include "Classes/Channel/ZMCheckManager.h"
#include "Classes/Common/ClientSettings.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Patch/AssetsKits.h"
#include "engine/base/CCLog.h"
#include "engine/platform/ios/CCApplication.h"

using orvel2d::CCLog;
using patcher::AssetsKits;

void onUpdateResourceResult(unsigned flags, const char *version, const char *) {
    constexpr unsigned kApplication = 1, kResources = 2;
    CCLog("update resource from appstore=%d", int(flags));
    // This bit goes before the resource bit, so with flags of 3 the page opens. The version must
    // not be null then, as it becomes a std::string.
    if (flags & kApplication) {
        AssetsKits::getInstance().loadInternalVersion(); // no update has read it in the first two launches
        OpenAppUpdatePage(IosAppId, version);
    } else {
        CCLog(flags & kResources ? "update resource=%d" : "update error=%d", int(flags));
    }
}

void OpenAppUpdatePage(const std::string &appId, const std::string &version) {
    ZMCheckManager &checker = ZMCheckManager::sharedCheckManager();
    // These fields stay in the shared checker after the page has opened, and its updateVersion
    // dialog takes its text and address from them.
    checker.gameAppId = appId;
    checker.countryAbbreviation = "cn";
    checker.lastVersionInfo = formatString(GetWord("您有新版本更新(%s)"), version.c_str());
    checker.gameVemtoUrl = GetAppUpdatePageUrl();
    orvel2d::CCApplication::sharedApplication()->openURL(checker.gameVemtoUrl.c_str());
}

std::string GetAppUpdatePageUrl() {
    return AssetsKits::getInstance().getIosUpdatePageUrl();
}
