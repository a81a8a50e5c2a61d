/*
 * Plays the store with a local web page and checks what a version check leads to: a question, a
 * saved setting, a browser call or nothing. check() serves one answer, starts the checker and
 * pumps the main queue until the answer has been handled, then returns the dialog's text. The last
 * test takes another road, where the patch callbacks and an address from the package lead to the
 * page.
 */
#include "Classes/Channel/AppUpdate.h"
#include "Classes/Channel/ZMCheckManager.h"
#include "Classes/Common/ClientSettings.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Patch/AssetsKits.h"
#include "platform/Dialog.h"
#include "platform/Folders.h"
#include "platform/MainQueue.h"
#include "platform/Settings.h"
#include "tests/support/Browser.h"
#include "tests/support/Stage.h"
#include "tests/support/WebPage.h"

#include <gtest/gtest.h>

namespace Dialog = platform::Dialog;
namespace Settings = platform::Settings;

namespace {

// A store that has some version of the game, and a player who may be asked.
class UpdateCheck : public testing::Test {
protected:
    UpdateCheck() {
        platform::Folders::setWritable(m_folder.path());
        BinaryVersion = {1, 9, 9};
        BundleId = "game.test";
        // The checker is a singleton that outlives the fixture; a country or skip title set by one
        // test would otherwise reach the next.
        checker = {};
    }
    ~UpdateCheck() override { BinaryVersion = {1, 0, 0}; }

    // The question that follows; "" for none.
    std::string check(const std::string &version) {
        WebPage store(WebPage::ok(
            R"({"resultCount": 1, "results": [{"version": ")" + version +
            R"(", "releaseNotes": "notes", "trackViewUrl": "https://store.test/game", "trackId": 5000000000}]})"));
        // The return of this setting is the sign that the answer has been handled, so a value from
        // an earlier call must go first. 5000000000 doesn't fit into 32 bits: an id cut short on
        // the way would not match either.
        Settings::remove("TRACKID");
        StoreURL = store.address();
        checker.checkVersion();
        while (Settings::text("TRACKID") != "5000000000")
            pause();
        request = store.request();
        return Dialog::current() ? Dialog::current()->title + ": " + Dialog::current()->text : "";
    }
    static void pause() {
        // The sleep gives the answer time to arrive; run() then carries out on this thread what
        // was posted meanwhile.
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        platform::MainQueue::run();
    }

    ZMCheckManager &checker = ZMCheckManager::sharedCheckManager();
    std::string request;

private:
    TemporaryFolder m_folder;
};

} // namespace

TEST_F(UpdateCheck, asksOnlyWhenTheStoreIsNewer) {
    const struct {
        std::array<int, 3> running;
        const char *store;
        bool asks;
    } cases[] = {{{1, 9, 9}, "2.0", true},    {{1, 10, 0}, "1.9", false},   {{1, 2, 0}, "1.2", true},
                 {{1, 3, 0}, "1.3.0", false}, {{1, 3, 0}, "1.3.0.1", true}, {{1, 3, 0}, "", false}};
    for (const auto &[running, store, asks] : cases) {
        BinaryVersion = running;
        EXPECT_EQ(check(store), asks ? GetWord("发现新版本") + std::string(": notes") : "") << store;
        // Without an answer the question would still be open in the next row, which may expect
        // none.
        Dialog::press(1);
    }
    EXPECT_TRUE(request.starts_with("GET /lookup?bundleId=game.test ")) << request;
    checker.countryAbbreviation = "cn";
    check("1.0");
    EXPECT_TRUE(request.starts_with("GET /lookup?country=cn&bundleId=game.test ")) << request;
}

TEST_F(UpdateCheck, skipsAVersionUntilTheNext) {
    const Browser browser;
    checker.skipVersionTitle = "skip";
    EXPECT_NE(check("2.0"), "");
    // Button 2 skips 2.0 alone: the same version stays silent, while 2.1 asks again and clears the
    // flag.
    Dialog::press(2);
    EXPECT_EQ(check("2.0"), "");
    EXPECT_NE(check("2.1"), "");
    EXPECT_FALSE(Settings::flag("SKIPCURRENTVERSION"));
    Dialog::press(0);
    EXPECT_EQ(browser.opened(), "https://store.test/game");
}

TEST_F(UpdateCheck, endsWithoutAWordOnAnyOtherAnswer) {
    for (const char *body : {"", "{", "[]", R"({"resultCount": 0, "results": []})", R"({"resultCount": 1})",
                             R"({"resultCount": 1, "results": []})", R"({"resultCount": 1, "results": [7]})",
                             R"({"resultCount": "1", "results": [{"version": "9"}]})"}) {
        WebPage store(WebPage::ok(body));
        StoreURL = store.address();
        checker.checkVersion();
        // A request only proves that the checker has asked. Silence has no sign of its own, so
        // twenty more rounds let the answer be worked on before looking.
        while (store.request().empty())
            pause();
        for (int i = 0; i < 20; ++i)
            pause();
        EXPECT_FALSE(Settings::has("APPLastVersion")) << body;
        EXPECT_FALSE(Dialog::current()) << body;
    }
}

TEST_F(UpdateCheck, serversWordOpensThePageOfTheNewProgram) {
    const Stage stage;
    const Browser browser;
    const TemporaryFolder package;
    // Long enough to show that the address reaches the browser uncut.
    const std::string server = "http://patch.test/" + std::string(600, 'p') + "/";
    package.write("app_internal.json", R"({"platform": "ios", "IosURL": ")" + server + "\"}");
    patcher::AssetsKits::getInstance().setPaths(package.path(), package.path() + "download");
    onUpdateResourceResult(0, "", "");
    onUpdateResourceResult(2, "9.9", "");
    // The version shown comes from this call; the 9.9 of the call before must not appear.
    onUpdateResourceResult(3, "1.0.5", "");
    EXPECT_EQ(browser.opened(), server + "ipa/vemto-ios.html");
    EXPECT_TRUE(checker.lastVersionInfo.ends_with("(1.0.5)")) << checker.lastVersionInfo;
    EXPECT_FALSE(Dialog::current());

    checker.updateVersion();
    EXPECT_EQ(Dialog::current()->text, checker.lastVersionInfo);
    Dialog::press(0);
    EXPECT_EQ(browser.opened(), server + "ipa/vemto-ios.html");
}
