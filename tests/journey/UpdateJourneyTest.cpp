#include "Classes/Common/ClientSettings.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/ItemTable.h"
#include "Classes/Patch/AssetsKits.h"
#include "engine/files/CCFileUtils.h"
#include "platform/Folders.h"
#include "platform/Settings.h"
#include "standin/MessageNames.h"
#include "standin/Server.h"
#include "tests/journey/kit/Traveller.h"
#include "tests/support/Browser.h"
#include "tests/support/shownPicture.h"
#include "tools/pack/files.h"
#include "tools/pack/patches.h"

// From its third launch on the game looks for updates.

namespace fs = std::filesystem;
using patcher::AssetsKits;

namespace {

constexpr char kLogo[] = "json/texture/pic/pic_logo_001.png", kItems[] = "data/ItemBaseData.dat";
constexpr char kTexts[] = "localization/chs/fonts/strings.xml";
constexpr char kLogin[] = "json/loginlayer_1.json", kSignIn[] = "loginlayer_1/5/1";
constexpr int kBread = 101, kLookingText = 32;

// With two launches on record, the coming one is the third. The unused server parameter lets this
// serve as a prepare function by itself.
void launchedTwice(standin::Server &) {
    platform::Settings::setInteger("appNumberCount", 2);
}

std::string packaged(const std::string &file) {
    return pack::readFile(platform::Folders::package() + file);
}

// Changes the first occurrence alone. If the words aren't there, find gives npos and replace
// throws std::out_of_range, so a test can't go on with an unchanged file.
std::string replaced(std::string text, const std::string &words, const std::string &others) {
    return text.replace(text.find(words), words.size(), others);
}

// A white board for a logo, another bread, other words, a new file, and one as it was.
void publish(standin::Server &server, const std::string &newerKind) {
    const TemporaryFolder next;
    // Just the leading digit of the chosen version changes: for "res_version", 1.0.0 becomes 2.0.0
    // and the other versions in the file stay as they are.
    next.write("app_internal.json",
               replaced(packaged("app_internal.json"), newerKind + "\": \"1.", newerKind + "\": \"2."));
    next.write(kItems, replaced(packaged(kItems), "Buttered Bread", "Honeyed Muffin"));
    next.write(kTexts, replaced(packaged(kTexts), "Looking for updates", "Asking for updates"));
    // One more newline makes the file differ from the packaged one, while the JSON still means the
    // same.
    next.write(kLogin, packaged(kLogin) + "\n");
    next.write("notes/new.txt", "new");
    next.write("json/logolayer.json", packaged("json/logolayer.json"));
    // Four bytes for each pixel, all 255, make opaque white: 688 * 96 * 4 = 264192 bytes.
    const std::vector<std::uint8_t> white(688 * 96 * 4, 255);
    platform::writePng(next.write(kLogo, ""), {.width = 688, .height = 96, .pixels = white});
    // The manifest has to wait until the files above are in the folder, and publishing has to wait
    // for the manifest.
    pack::writeManifest(next.path());
    pack::publish(next.path(), server.patchFolder());
    launchedTwice(server);
}

void newResources(standin::Server &server) {
    publish(server, "res_version");
}

// Reads one pixel inside the logo. Points count y upwards while picture rows count downwards,
// hence height minus y. In a picture of 768 by 1280 with the corner at pixel (46, 1206), the row
// is 74, the pixel 74 * 768 + 46 = 56878, and its first byte is at 227512. That one channel is
// enough to tell the white board from the packaged logo.
bool isLogoWhite() {
    const platform::Picture shown = shownPicture();
    const orvel2d::CCPoint corner = toPixels({46, 1206});
    const std::size_t pixel = std::size_t(shown.height - int(corner.y)) * shown.width + int(corner.x);
    return shown.pixels[pixel * 4] > 240;
}

// Looks in the patch folder alone, so a file that exists just in the package counts as not
// patched.
bool isPatched(const std::string &file) {
    return fs::exists(AssetsKits::getInstance().getPatchAssetsPath() + file);
}

// Waits for the sign-in screen, then checks one effect for each kind of change that publish makes:
// a picture, a table, a text, a new file, and a file that equals the packaged one and so must not
// be in the patch folder.
Script playsTheNewVersion(Traveller &traveller) {
    co_await traveller.shows("sign-in", kSignIn);
    EXPECT_TRUE(isLogoWhite());
    EXPECT_STREQ(Dunmarrow::CGameDataManager::getInstance().GetItemBaseByID(kBread)->name, "Honeyed Muffin");
    EXPECT_TRUE(std::string_view(GetString(kLookingText)).starts_with("Asking"));
    EXPECT_EQ(pack::readFile(orvel2d::CCFileUtils::sharedFileUtils()->fullPathForFilename("notes/new.txt")), "new");
    EXPECT_FALSE(isPatched("json/logolayer.json"));
    EXPECT_EQ(ResourceVersion[0], 2); // which the login server is told
}

} // namespace

TEST(UpdateJourney, fetchesANewVersionOnce) {
    const TemporaryFolder disk;
    play({.name = "update", .start = Start::launch, .folder = disk.path(), .prepare = newResources},
         [](Traveller &traveller) -> Script {
             co_await traveller.reads("deal_resources/4", "Looking for updates*");
             traveller.photograph("looking");
             // The packaged logo is still shown at this point, which proves that the white one
             // seen later came with the update.
             EXPECT_FALSE(isLogoWhite());
             co_await playsTheNewVersion(traveller);
         });

    // Without the files under res, the second launch can get the new content just from what the
    // first one left on the shared disk.
    const auto onlyTheVersion = [](standin::Server &server) { fs::remove_all(server.patchFolder() + "/res"); };
    play({.name = "updated", .start = Start::launch, .folder = disk.path(), .prepare = onlyTheVersion},
         playsTheNewVersion);
}

// What the player sees of it lasts for one launch.
TEST(UpdateJourney, aDamagedPatchLocksNobodyOut) {
    // Each round damages one file of a downloaded patch and demands that the sign-in screen is
    // still reached. Where a round settles for that screen, the next launch must show the whole
    // new version again.
    const TemporaryFolder disk;
    const std::string patch = disk.path() + "client/download/assets/";
    const auto launch = [&](const char *name, const Story &story, void (*prepare)(standin::Server &) = launchedTwice) {
        play({.name = name, .start = Start::launch, .folder = disk.path(), .prepare = prepare}, story);
    };
    launch("patch-whole", playsTheNewVersion, newResources);

    const auto spoil = [&](const char *file, const std::string &words, const std::string &others) {
        disk.write("client/download/assets/" + std::string(file),
                   replaced(pack::readFile(patch + file), words, others));
    };
    // Dropping the opening brace leaves JSON that can't be parsed.
    spoil(kLogin, "widgetTree\":{", "widgetTree\":");
    launch("patch-login", [](Traveller &traveller) -> Script {
        traveller.expects("read json file[json/loginlayer_1.json] error!");
        traveller.forgives("ASSERT: {initializeLayerFromJsonFile");
        co_await traveller.sees(kSignIn);
    });
    launch("patch-login-anew", playsTheNewVersion);

    spoil(kTexts, "</", "<&"); // which is seen before the game looks for updates
    launch("patch-texts", [](Traveller &traveller) -> Script {
        traveller.expects("strings.xml is missing or damaged");
        traveller.forgives("There is no text");
        co_await playsTheNewVersion(traveller);
    });

    // The first 100 bytes still hold the PNG signature and header, 8 + 25 bytes, so the file looks
    // like a picture until its data runs out.
    fs::resize_file(patch + kLogo, 100);
    // The old file has to go first, as a link can't be created under a name that is taken.
    fs::remove(patch + kTexts);
    fs::create_symlink("strings.xml", patch + kTexts); // to itself
    launch("patch-picture", [](Traveller &traveller) -> Script {
        traveller.expects("pic_logo_001.png is damaged");
        traveller.expects("strings.xml is there, but can't be opened as a file");
        co_await playsTheNewVersion(traveller);
    });

    fs::resize_file(patch + kItems, fs::file_size(patch + kItems) / 2);
    launch("patch-table", [](Traveller &traveller) -> Script {
        traveller.expects("data/ItemBaseData.dat]!");
        co_await traveller.sees(kSignIn);
    });
    launch("patch-table-anew", playsTheNewVersion);
}

TEST(UpdateJourney, goesOnWhenNothingIsPublished) {
    play({.name = "up-to-date", .start = Start::launch, .prepare = launchedTwice}, [](Traveller &traveller) -> Script {
        co_await traveller.glimpses("deal_resources");
        co_await traveller.sees(kSignIn);
        // is_empty throws when the folder doesn't exist, so this also demands that the folder is
        // there.
        EXPECT_TRUE(fs::is_empty(AssetsKits::getInstance().getPatchAssetsPath()));
    });
}

TEST(UpdateJourney, letsNobodyInUntilItHasWorked) {
    const auto tableMissing = [](standin::Server &server) {
        newResources(server);
        // The manifest still lists the table, so the download must fail. The path has to match the
        // version that publish makes, because remove doesn't complain about a missing file.
        fs::remove(server.patchFolder() + "/res/2.0.0/" + kItems);
    };
    play({.name = "update-fails", .start = Start::launch, .prepare = tableMissing}, [](Traveller &traveller) -> Script {
        traveller.expects("The update has failed");
        co_await traveller.shows("stopped", "net_exception_boxlayer");
        co_await traveller.taps("net_exception_boxlayer/2");
        // The first retry meets the same gap and must bring the box back. Publishing again while
        // the game runs closes the gap for the second retry.
        co_await traveller.sees("net_exception_boxlayer");
        newResources(traveller.server());
        co_await traveller.taps("net_exception_boxlayer/2");
        co_await playsTheNewVersion(traveller);
    });
}

TEST(UpdateJourney, aNewerApplicationIsFoundOnItsPage) {
    const Browser browser;
    const auto newApplication = [](standin::Server &server) { publish(server, "ios_version"); };
    play({.name = "outdated", .start = Start::launch, .prepare = newApplication}, [&](Traveller &traveller) -> Script {
        co_await traveller.taps(kSignIn);
        co_await traveller.rests();
        // The resource version is unchanged here, so the published files must not have been
        // fetched.
        EXPECT_FALSE(isPatched(kLogo));
        // The verdict goes to sessions that are already open, which is why the sign-in is tapped
        // and awaited first.
        for (standin::Session &session : traveller.server().sessions())
            session.send(standin::kVersionVerdict, standin::Payload().i32(1).text("2.0.0", 20).text("", 20));
        co_await traveller.frames(2);
        EXPECT_EQ(browser.opened(),
                  "http://127.0.0.1:" + std::to_string(traveller.server().webPort()) + "/ipa/vemto-ios.html");
    });
}

TEST(UpdateJourney, theWindowIsClosedMeanwhile) {
    // The script ends at the first glimpse of the update, so the game is closed while that is
    // under way.
    play({.name = "update-left", .start = Start::launch, .prepare = newResources, .isHasty = true},
         [](Traveller &traveller) -> Script { co_await traveller.glimpses("deal_resources"); });
}
