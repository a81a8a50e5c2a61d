/*
 * Finds out whether the store has a newer version, and offers it to the player. checkVersion sends
 * the request; takeStoreReply keeps the answer in the settings, decides whether a skipped version
 * still counts as skipped, and lets compareWithCurrentVersion ask the player. The settings outlast
 * the program, so a choice to skip holds at the next start. updateVersion is a separate way in: it
 * asks with the text and address that were put into the checker's fields.
 */
#include "Classes/Channel/ZMCheckManager.h"

#include "Classes/Common/ClientSettings.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Common/SettingsObject.h"
#include "engine/base/CCLog.h"
#include "platform/Device.h"
#include "platform/Dialog.h"
#include "platform/Settings.h"
#include "platform/Web.h"

#include <cstdlib>
#include <cstring>
#include <vector>

namespace Settings = platform::Settings;

static constexpr const char *kVersion = "APPLastVersion";
static constexpr const char *kNotes = "APPReleaseNotes";
static constexpr const char *kPage = "APPTRACKVIEWURL";
static constexpr const char *kItem = "TRACKID";
static constexpr const char *kSkippedVersion = "SKIPVERSION";
static constexpr const char *kIsSkipped = "SKIPCURRENTVERSION"; // by the player, as long as the store has no newer one

// Joins the numbers with points, so 1, 2 and 0 give "1.2.0".
static std::string runningVersion() {
    std::string text;
    for (const int number : BinaryVersion)
        text += (text.empty() ? "" : ".") + std::to_string(number);
    return text;
}

ZMCheckManager &ZMCheckManager::sharedCheckManager() {
    static ZMCheckManager checker;
    return checker;
}

void ZMCheckManager::checkVersion() {
    // Without a country the parameter is left out altogether.
    const std::string country = countryAbbreviation.empty() ? "" : "country=" + countryAbbreviation + "&";
    platform::Web::get(StoreURL + "lookup?" + country + "bundleId=" + BundleId,
                       [this](const platform::Web::Reply &reply) { takeStoreReply(reply); });
}

static void keep(const char *key, const std::string &text) {
    // An empty text removes the key, so that nothing from an earlier answer is left beside the new
    // one.
    if (text.empty())
        Settings::remove(key);
    else
        Settings::setText(key, text);
}

void ZMCheckManager::takeStoreReply(const platform::Web::Reply &reply) {
    constexpr int kFound = 200;
    if (reply.status != kFound)
        return;
    const auto answer = SettingsObject::fromText(reply.body, "the store's answer");
    const std::vector<SettingsObject> results = answer.objects("results");
    int count = 0;
    answer.read("resultCount", count);
    // Anything but exactly one result ends here, with the settings as they were.
    if (count != 1 || results.empty())
        return;

    std::string version, notes, page;
    std::int64_t item = 0;
    results[0].read("version", version);
    results[0].read("releaseNotes", notes);
    results[0].read("trackViewUrl", page);
    keep(kVersion, version);
    keep(kNotes, notes);
    keep(kPage, page);
    keep(kItem, results[0].read("trackId", item) ? std::to_string(item) : "");

    // Skipping holds for one version only. If 1.3 was skipped and the store still has 1.3, the
    // flag stays; with 1.4 it is cleared, and the check below can ask again. So this has to come
    // first.
    if (version == runningVersion() || version != Settings::text(kSkippedVersion))
        Settings::setFlag(kIsSkipped, false);
    if (!Settings::flag(kIsSkipped) && !isEqualByCompareLastVersion(version, runningVersion()))
        compareWithCurrentVersion();
}

// The number that the text begins with; the text goes on after the next point.
static long takePart(const char *&text) {
    // "12.3" gives 12 and leaves "3"; "3b.1" gives 3 and leaves "1". At the end of the text it
    // gives 0 and does not move on.
    char *end = nullptr;
    const long part = std::strtol(text, &end, 10);
    text = end + std::strcspn(end, ".");
    text += *text == '.';
    return part;
}

// True when the running version is the higher one, false when it is equal or lower. Parts are
// compared as numbers, so 1.10 is above 1.9, and a part that one text lacks counts as 0.
bool ZMCheckManager::isEqualByCompareLastVersion(const std::string &store, const std::string &running) {
    const char *storePart = store.c_str(), *runningPart = running.c_str();
    while (*storePart || *runningPart) {
        const long runningNumber = takePart(runningPart), storeNumber = takePart(storePart);
        if (runningNumber != storeNumber)
            return runningNumber > storeNumber;
    }
    return false;
}

void ZMCheckManager::compareWithCurrentVersion() {
    // Read back from the settings, so takeStoreReply must have stored it before.
    const std::string version = Settings::text(kVersion);
    if (version == runningVersion())
        return;
    std::vector<std::string> buttons{GetWord(confimTitle.c_str()), GetWord(nextTimeTitle.c_str())};
    // The third button exists only with a title, and its place in the list is what the enum below
    // calls Skip.
    if (!skipVersionTitle.empty())
        buttons.push_back(skipVersionTitle);
    // The answer comes after this function may have returned, so the version is captured by value;
    // the one skipped is the one that was offered.
    platform::Dialog::ask({GetWord(alertTitle.c_str()), Settings::text(kNotes), buttons}, [version](int button) {
        enum Button { Update, Later, Skip };
        if (button == Update)
            platform::Device::openAddress(Settings::text(kPage));
        if (button == Skip) {
            Settings::setFlag(kIsSkipped, true);
            Settings::setText(kSkippedVersion, version);
        }
    });
}

void ZMCheckManager::updateVersion() {
    const std::vector<std::string> buttons{GetWord(confimTitle.c_str()), GetWord(nextTimeTitle.c_str())};
    // The address is read when the button is pressed, so a change made while the dialog is open
    // still counts.
    platform::Dialog::ask({GetWord(alertTitle.c_str()), lastVersionInfo, buttons}, [this](int button) {
        enum Button { Update, Later, Skip };
        if (button == Update)
            orvel2d::CCLog("open url result:%d", platform::Device::openAddress(gameVemtoUrl));
    });
}
