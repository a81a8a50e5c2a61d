/*
 * Runs whole updates of a game's resources against a test server and looks at what they leave
 * behind. The fixture offers version 1.0.1, lets kits work on its own threads, then compares the
 * reported ending, the files of the patch, the recorded version and the requests that the server
 * got. The download folder outlives a run, so tests call update() repeatedly with the server or
 * the disk changed in between, and the state left by one run is the input of the next. Tests that
 * act in the middle of a run use start(), a stalled file and end() instead.
 */
#include "Classes/Patch/patcher-files.h"
#include "tests/patch/Installation.h"
#include "tests/support/LogLines.h"

using patcher::AssetsKits;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

// 100,000 bytes divided by 1024 give the 97.7KB of the progress strings below; the three bytes of
// the other changed file do not alter the rounded figure.
const std::string kLarge(100'000, 'h');
// The second name holds signs that mean something else in a URL or may not stand there. Unless
// they are escaped on the way, the server is asked for another name.
const Files kChanges = {{"data/Hero.dat", kLarge}, {"json/new folder/100% new? #1+é.json", "new"}};

// insert() leaves keys that are already there, so a changed file wins over the packaged one of the
// same name: {"a.txt", "third"} stays "third", and the remaining packaged files are added around
// it.
Files packagedWith(Files changes) {
    changes.insert(Installation::kPackaged.begin(), Installation::kPackaged.end());
    return changes;
}

// Installation is a base and the server a member, so the server is built after kits and destroyed
// before it.
class Update : public testing::Test, protected Installation {
protected:
    Update() {
        useServer(server.address());
        server.offer("1.0.1", packagedWith(kChanges));
    }
    // The workers have to end here, while the server still exists; it is destroyed right after
    // this body, and kits only later with the base.
    ~Update() override { kits.stop(); }

    PatchServer server;
};

} // namespace

// Parts count as numbers, so 1.10.0 is newer than 1.9.9 although it sorts lower as text. Missing
// parts are zero and a fourth is ignored. "v2.1" has to come out below 0.0.1, so nothing after the
// letter may count, and a number too long for an integer must stay large instead of wrapping
// round.
TEST(Versions, areComparedByThreeNumbers) {
    const struct {
        const char *version, *other;
        AssetsKits::Age age;
    } cases[] = {{"1.2", "1.2.0", AssetsKits::kEqual},
                 {"1.10.0", "1.9.9", AssetsKits::kNewer},
                 {"", "0.0.0", AssetsKits::kEqual},
                 {"2.0.0.7", "2.0.0", AssetsKits::kEqual},
                 {"-1.0.0", "0.0.0", AssetsKits::kOlder},
                 {"v2.1", "0.0.1", AssetsKits::kOlder},
                 {"99999999999999999999999", "9.9", AssetsKits::kNewer}};
    for (const auto &[version, other, age] : cases)
        EXPECT_EQ(AssetsKits::compareVersion(version, other), age) << version;
}

// The two files are fetched by several workers, so their order is open. The second run finds the
// recorded version equal to the offered one and stops after the version file, with the progress
// back at zero.
TEST_F(Update, fetchesWhatDiffersOnceAndThenNothing) {
    EXPECT_EQ(update(), "finished");
    EXPECT_EQ(patched(), kChanges);
    EXPECT_EQ(recorded(), R"({"res_version":"1.0.1"})");
    EXPECT_EQ(kits.getProgressString(), "100-97.7KB/97.7KB");
    EXPECT_THAT(server.takeRequests(),
                UnorderedElementsAre("http_server.json", "res/resource_md5.json", "res/data/Hero.dat",
                                     "res/json/new folder/100% new? #1+é.json"));
    EXPECT_EQ(update(), "finished");
    EXPECT_THAT(server.takeRequests(), ElementsAre("http_server.json"));
    EXPECT_EQ(kits.getProgressString(), "0-0.0B/0.0B");
}

TEST_F(Update, sharesManyFilesAmongItsWorkers) {
    Files many;
    // Lengths run from 1 to 200 and the letters change from file to file, so content that lands
    // under a wrong name or is mixed between workers shows in the comparison.
    for (int i = 0; i < 200; ++i)
        many["many/" + std::to_string(i % 7) + "/" + std::to_string(i)] = std::string(i + 1, char('a' + i % 26));
    server.offer("1.0.1", many);
    EXPECT_EQ(update(), "finished");
    EXPECT_EQ(patched(), many);
    // 200 files, the version file and the manifest: a file fetched twice would make it more.
    EXPECT_EQ(server.takeRequests().size(), 202u);
}

TEST_F(Update, followsTheServerForwardAndBack) {
    const struct {
        const char *version;
        Files changes;
        const char *recorded;
    } steps[] = {{"1.0.1", {{"a.txt", ""}}, R"({"res_version":"1.0.1"})"},
                 {"1.0.3", {{"a.txt", "third"}, {"json/menu.json", "third"}}, R"({"res_version":"1.0.3"})"},
                 {"1.0.2", {{"a.txt", "second"}}, R"({"res_version":"1.0.2"})"},
                 {"1.0.4", {{"a.txt", ""}}, R"({"res_version":"1.0.4"})"},
                 {"1.0.5", {{"a.txt", ""}}, R"({"res_version":"1.0.5"})"},
                 {"1.0.0", {}, ""}};
    for (const auto &step : steps) {
        server.offer(step.version, packagedWith(step.changes));
        EXPECT_EQ(update(), "finished") << step.version;
        EXPECT_EQ(patched(), step.changes) << step.version;
        EXPECT_EQ(recorded(), step.recorded);
    }
}

TEST_F(Update, aNameChangesBetweenFileAndFolder) {
    // Here a folder takes the name of a packaged file. The next version wants that file back, so
    // the folder has to go from the patch.
    server.offer("1.0.1", {{"new", "a file"}, {"a.txt/in", "its folder hides the package's file"}});
    ASSERT_EQ(update(), "finished");
    // "new" is first a file that must make room for a folder, then a folder, two levels deep, that
    // must make room for a file.
    for (const auto &[version, path] : {std::pair{"1.0.2", "new/deep/in"}, {"1.0.3", "new"}}) {
        const Files changes = {{path, version}};
        server.offer(version, packagedWith(changes));
        EXPECT_EQ(update(), "finished") << version;
        EXPECT_EQ(patched(), changes) << version;
    }
}

TEST_F(Update, isNotTakenBackFurtherThanToThePackage) {
    // The fixture's server still offers 1.0.1, which is older than this package, so the run ends
    // after the version file.
    install("1.0.2");
    EXPECT_EQ(update(), "finished");
    EXPECT_THAT(server.takeRequests(), ElementsAre("http_server.json"));
    EXPECT_THAT(patched(), IsEmpty());

    server.offer("1.0.3", packagedWith({{"a.txt", "third"}}));
    ASSERT_EQ(update(), "finished");
    // The patch is now at 1.0.3 and the server at 1.0.1, below the package's 1.0.2. The nearest
    // state that can be reached is the bare package, so the patch is dropped and none of kChanges
    // is fetched.
    server.offer("1.0.1", packagedWith(kChanges));
    EXPECT_EQ(update(), "finished");
    EXPECT_THAT(patched(), IsEmpty());
    EXPECT_EQ(recorded(), "");
}

// The patch of 1.0.1 is older than the package installed over it. Its Hero.dat would hide what the
// package brings, so the files of 1.0.6 alone may be left.
TEST_F(Update, aNewerPackageIsNotHiddenByOldPatches) {
    ASSERT_EQ(update(), "finished");
    install("1.0.5");
    server.offer("1.0.6", packagedWith({{"a.txt", "sixth"}}));
    EXPECT_EQ(update(), "finished");
    EXPECT_EQ(patched(), (Files{{"a.txt", "sixth"}}));
}

TEST_F(Update, aDamagedRecordIsNotBelieved) {
    ASSERT_EQ(update(), "finished");
    // The version is a number where a string is expected. Reading this as "no patch" would be
    // wrong too: the server offers the package's own version, and the files of 1.0.1 would stay in
    // front of the package.
    folder.write("download/app_local.json", R"({"res_version": 1})");
    server.offer("1.0.0", kPackaged);
    EXPECT_EQ(update(), "finished");
    EXPECT_THAT(patched(), IsEmpty());
    EXPECT_EQ(recorded(), "");
}

// Goes back to the very version that was complete before the broken run, once without a patch and
// once with one. An equal version number is then no proof that the files are right: a.txt already
// has the content of 1.0.2.
TEST_F(Update, halfAnUpdateIsUndoneWhenTheServerTakesItBack) {
    const Files first = {{"a.txt", "first"}};
    for (const auto &[version, changes] : {std::pair{"1.0.0", Files{}}, {"1.0.1", first}}) {
        server.offer(version, packagedWith(changes));
        ASSERT_EQ(update(), "finished");
        server.offer("1.0.2", packagedWith({{"a.txt", "second"}, {"z/late", kLarge}}));
        server.spoil("res/z/late", PatchServer::kStalls);
        start();
        // z/late is held back by the server, so a.txt being in place shows that the run stands
        // between two versions. Stopping earlier would leave nothing to undo.
        while (patched()["a.txt"] != "second")
            std::this_thread::yield();
        kits.stop();
        server.mend();

        server.offer(version, packagedWith(changes));
        EXPECT_EQ(update(), "finished");
        EXPECT_EQ(patched(), changes);
    }
}

// Resources of 1.0.1 are on offer as well, but a newer application goes first: the run ends after
// the version file, and the page to update from is made from the server's address.
TEST_F(Update, aNewerApplicationIsLeftToTheStore) {
    server.offer("1.0.1", kChanges, {{"ios_version", PatchServer::offerOf("1.1")}});
    EXPECT_EQ(update(), "finished");
    EXPECT_THAT(server.takeRequests(), ElementsAre("http_server.json"));
    EXPECT_EQ(recorded(), "");
    EXPECT_EQ(kits.getIosUpdatePageUrl(), server.address() + "ipa/vemto-ios.html");
}

TEST_F(Update, anOutdatedApplicationKeepsAWholePatchButNoHalfOne) {
    const Files newerApplication = {{"ios_version", PatchServer::offerOf("1.1")}};
    ASSERT_EQ(update(), "finished");
    // The patch of 1.0.1 is complete, so it stays usable while the application waits for its own
    // update.
    server.offer("1.0.2", {}, newerApplication);
    EXPECT_EQ(update(), "finished");
    EXPECT_EQ(patched(), kChanges);

    server.offer("1.0.2", packagedWith({{"a.txt", "lost"}}));
    // The manifest asks for a.txt and the server no longer has it, so the run fails on the way
    // from 1.0.1 to 1.0.2. What is left belongs to neither version, and with the newer application
    // offered it is removed instead of completed.
    server.remove("res/a.txt");
    ASSERT_EQ(update(), "error 16");
    server.offer("1.0.2", {}, newerApplication);
    EXPECT_EQ(update(), "finished");
    EXPECT_THAT(patched(), IsEmpty());
    EXPECT_EQ(recorded(), "");
}

// The status tells the stage that failed: 8 for fetching the version file, 4 for its content, 7
// for fetching the manifest, 16 for a file of the patch. In "wrong digest" the content has the
// right length, so the digest alone can give it away.
TEST_F(Update, everyFaultOfTheServerIsReportedAndCanBeTriedAgain) {
    const std::string versions = "http_server.json", manifest = "res/resource_md5.json", file = "res/data/Hero.dat";
    const struct {
        const char *fault;
        std::function<void()> cause;
        int status;
    } cases[] = {
        {"away", [&] { useServer(kNoServer); }, 8},
        {"no web server", [&] { useServer("file://" + folder.path()); }, 8},
        {"no versions", [&] { server.remove(versions); }, 8},
        {"another's page", [&] { server.put(versions, "<html>Please pay for the network</html>"); }, 4},
        {"a kind missing",
         [&] {
             server.offer("1.0.1", kChanges, {{"ios_version", "null"}});
         },
         4},
        {"no manifest", [&] { server.remove(manifest); }, 7},
        {"a manifest of an error", [&] { server.spoil(manifest, PatchServer::kBusy); }, 7},
        {"manifest cut", [&] { server.spoil(manifest, PatchServer::kCut); }, 7},
        {"manifest without an end", [&] { server.spoil(manifest, PatchServer::kEndless); }, 7},
        {"no file", [&] { server.remove(file); }, 16},
        {"file cut", [&] { server.spoil(file, PatchServer::kCut); }, 16},
        {"file without an end", [&] { server.spoil(file, PatchServer::kEndless); }, 16},
        {"wrong digest", [&] { server.put(file, std::string(kLarge.size(), 'x')); }, 16},
    };
    for (const auto &[fault, cause, status] : cases) {
        SCOPED_TRACE(fault);
        // Every case starts from the same patch: Hero.dat is outdated and the json file already
        // right, so Hero.dat is what remains to be fetched.
        std::filesystem::remove_all(folder.path() + "download");
        folder.write("download/assets/data/Hero.dat", "an earlier patch");
        folder.write("download/assets/json/new folder/100% new? #1+é.json", "new");
        cause();
        EXPECT_EQ(update(), "error " + std::to_string(status));
        EXPECT_FALSE(kits.couldNotWrite());
        // A failed download must leave the earlier file whole, which rules out writing over it
        // while the bytes come in.
        EXPECT_EQ(patched()["data/Hero.dat"], "an earlier patch");
        kits.confirmDownload(); // there is nothing to agree to
        // Both parts have to be empty: no second ending after the reported error, and no recorded
        // version.
        EXPECT_EQ(end() + recorded(), "");

        // The causes changed the address, the files or the behaviour of the server; these three
        // calls undo all of that before the second try.
        useServer(server.address());
        server.mend();
        server.offer("1.0.1", packagedWith(kChanges));
        EXPECT_EQ(tryAgain(), "finished");
        EXPECT_EQ(patched(), kChanges);
    }
}

// The true length is 100,000. The manifest says nothing, far too little or one byte too much, and
// the file is still taken because its digest is right.
TEST_F(Update, takesAFileWhoseLengthIsToldWrong) {
    for (const int size : {0, 1, 100'001}) {
        SCOPED_TRACE(size);
        std::filesystem::remove_all(folder.path() + "download");
        server.put("res/resource_md5.json", R"({"data": {"Hero.dat": {"md5": ")" + md5Of(kLarge) + R"(", "size": )" +
                                                std::to_string(size) + "}}}");
        EXPECT_EQ(update(), "finished");
        EXPECT_EQ(patched(), Files({{"data/Hero.dat", kLarge}}));
    }
}

// A failed run writes exactly one line, with the status and the full address. In the second half
// the manifest arrives but has a list where an object is expected, which is status 10 and not the
// 7 of a failed fetch.
TEST_F(Update, tellsTheLogWhatFailed) {
    LogLines log;
    server.remove("res/data/Hero.dat");
    EXPECT_EQ(update(), "error 16");
    EXPECT_THAT(log.take(), ElementsAre(HasSubstr("status 16: " + server.address() + "res/data/Hero.dat: HTTP 404")));
    server.put("res/resource_md5.json", R"({"data": []})");
    EXPECT_EQ(update(), "error 10");
    EXPECT_THAT(log.take(), ElementsAre(HasSubstr("status 10: " + server.address() + "res/resource_md5.json")));
}

TEST_F(Update, doesNotWaitForEverForAGameThatHangs) {
    folder.write("download/lock", "");
    {
        // Stands for a second game that holds the lock on the same download folder. Of the four
        // waiting times only the last is short, so the run gives up after 50 milliseconds. The
        // lock is released at the end of this block, before the second try.
        const patcher::FileLock held(folder.path() + "download/lock");
        ASSERT_TRUE(held.take());
        kits.setPatience({kForEver, kForEver, kForEver, std::chrono::milliseconds(50)});
        EXPECT_EQ(update(), "error 18");
    }
    EXPECT_EQ(tryAgain(), "finished");
    EXPECT_EQ(patched(), kChanges);
}

// What a screen has missed may be a damaged file of the patch, of which no version tells.
TEST_F(Update, aDoubtedPatchIsComparedAndMended) {
    kits.doubtPatch();
    EXPECT_EQ(update(), "finished");
    // One byte is missing while the recorded version still equals the offered one, so without the
    // doubt this run would end after the version file.
    folder.write("download/assets/data/Hero.dat", kLarge.substr(1));
    kits.doubtPatch();
    server.takeRequests();
    EXPECT_EQ(update(), "finished");
    // The doubt makes the run read the manifest and compare; the json file is right and not
    // fetched again. The last run shows that the doubt is used up by one update.
    EXPECT_THAT(server.takeRequests(), ElementsAre("http_server.json", "res/resource_md5.json", "res/data/Hero.dat"));
    EXPECT_EQ(patched(), kChanges);
    EXPECT_EQ(update(), "finished");
    EXPECT_THAT(server.takeRequests(), ElementsAre("http_server.json"));
}

TEST_F(Update, whatCannotBeOpenedGivesWay) {
    ASSERT_EQ(update(), "finished");
    const std::string patch = kits.getPatchAssetsPath();
    std::filesystem::remove_all(patch);
    // A folder with something in it stands where a file belongs. The two links below name
    // themselves as their target, so opening anything through them fails. This line comes first
    // because it also creates the patch folder that the links need.
    std::filesystem::create_directories(patch + "data/Hero.dat/in");
    std::filesystem::create_symlink("json", patch + "json");   // in place of a folder
    std::filesystem::create_symlink("a.txt", patch + "a.txt"); // the package's own is right
    // The record still says 1.0.1; the doubt is what makes the run look at the files.
    kits.doubtPatch();
    EXPECT_EQ(update(), "finished");
    EXPECT_EQ(patched(), kChanges);
    EXPECT_FALSE(std::filesystem::is_symlink(patch + "a.txt"));
}

TEST_F(Update, countsWhatHasComeOfAFile) {
    server.spoil("res/data/Hero.dat", PatchServer::kStalls);
    start();
    server.awaitStall();
    // The bytes are counted on another thread, so the test polls until half of the total has been
    // added, while the file is still unfinished.
    while (!kits.getProgressString().starts_with("50-"))
        std::this_thread::yield();
    EXPECT_TRUE(kits.isFetching());
    server.mend();
    EXPECT_EQ(end(), "finished");
    EXPECT_EQ(kits.getProgressString(), "100-97.7KB/97.7KB");
}

TEST_F(Update, aFullDiskIsToldApart) {
    // The size becomes the last part of the version, so 1.0.100000 is newer than 1.0.3000 and the
    // second round has something to fetch.
    for (const int size : {3'000, 100'000}) { // the smaller one fails only when it is closed
        const Files changes = {{"a.txt", std::string(size, 'a')}};
        server.offer("1.0." + std::to_string(size), changes);
        {
            const FullDisk disk;
            EXPECT_EQ(update(), "error 16");
        }
        // Status 16 is also what a failing server gives; this flag sets the full disk apart, and
        // it can still be read after the run has ended.
        EXPECT_TRUE(kits.couldNotWrite());
        EXPECT_EQ(tryAgain(), "finished");
        EXPECT_EQ(patched(), changes);
    }
}

TEST_F(Update, aDamagedPackageIsReported) {
    // A null content means that the file is absent. For each of the two files, being absent and
    // being unusable have different codes, and a manifest that is an object with a wrong entry in
    // it, 13, differs from one that is no object at all, 6.
    const struct {
        const char *file, *content, *end;
    } cases[] = {{"app_internal.json", nullptr, "error 1"},
                 {"app_internal.json", R"({"platform": "ios"})", "error 2"},
                 {"resource_md5.json", nullptr, "error 5"},
                 {"resource_md5.json", "[]", "error 6"},
                 {"resource_md5.json", R"({"json": 1})", "error 13"}};
    for (const auto &[file, content, end] : cases) {
        // Restores the whole package, so that each case has a single damaged file.
        install("1.0.0");
        const std::string path = folder.write(std::string("package/") + file, content ? content : "");
        if (!content)
            std::filesystem::remove(path);
        EXPECT_EQ(update(), end);
    }
}

// The calls arrive while Hero.dat is stalled. A second start must not begin a second run, so the
// file is requested once; the run ends with one error and leaves no version recorded.
TEST_F(Update, reportsOnceWhateverItIsToldMeanwhile) {
    server.spoil("res/data/Hero.dat", PatchServer::kStalls);
    start();
    server.awaitStall();
    kits.startUpdate();
    kits.confirmDownload();
    kits.executeCommand(AssetsKits::kRestart);
    kits.executeCommand(5);
    server.mend();
    EXPECT_EQ(end(), "error 17");
    EXPECT_THAT(server.takeRequests(), Contains("res/data/Hero.dat").Times(1));
    EXPECT_EQ(recorded(), "");
}

TEST_F(Update, stopsInTheMiddleWithoutAWordAndGoesOnLater) {
    for (const char *path : {"http_server.json", "res/resource_md5.json", "res/data/Hero.dat"}) {
        // Lives for one round, so kits has to be stopped before the round ends and the server
        // goes. The three paths stall the run in each of its stages: versions, manifest, files.
        PatchServer slow;
        slow.offer("1.0.1", packagedWith(kChanges));
        slow.spoil(path, PatchServer::kStalls);
        useServer(slow.address());
        start();
        slow.awaitStall();
        kits.stop();
        EXPECT_EQ(end() + recorded(), "");
        EXPECT_FALSE(patched().contains("data/Hero.dat"));
    }
    useServer(server.address());
    EXPECT_EQ(update(), "finished");
    EXPECT_EQ(patched(), kChanges);
}

// The kinds that replace code

TEST_F(Update, leavesCodeAloneOnThisPlatform) {
    // All three kinds are newer than what is installed, while the resources are at the package's
    // version, so any request after the first would be for code.
    const std::string newer = PatchServer::offerOf("2.0", "code", kLarge);
    server.offer("1.0.0", {}, {{"lib_version", newer}, {"jni_apk_version", newer}, {"full_apk_version", newer}});
    EXPECT_EQ(update(), "finished");
    EXPECT_THAT(server.takeRequests(), ElementsAre("http_server.json"));
}

TEST_F(Update, aPackageGoesOnWhereItStopped) {
    kits.setPlatform(AssetsKits::kAndroid);
    server.put("game.apk", kLarge);
    for (const auto &[kind, file] : {std::pair{"jni_apk_version", "download/Internal/apk/rud.apk"},
                                     {"full_apk_version", "download/Internal/Full_apk/rud.apk"}}) {
        server.offer("1.0.1", kChanges, {{kind, PatchServer::offerOf("2.0", "game.apk", kLarge)}});
        server.spoil("game.apk", PatchServer::kCut);
        EXPECT_EQ(update(), ""); // the platform hears of it, not the delegate
        // The half that arrived is kept; the next request asks for the file from byte 50,000 on,
        // and the progress counts the kept half as well.
        EXPECT_EQ(folder.read(file).size(), 50'000u);
        server.mend();
        server.takeRequests();
        EXPECT_EQ(update(), "");
        EXPECT_THAT(server.takeRequests(), ElementsAre("http_server.json", "game.apk@50000"));
        EXPECT_EQ(folder.read(file), kLarge);
        EXPECT_EQ(kits.getProgressString(), "100-97.7KB/97.7KB");

        // Now the file has its full length but wrong content. There is nothing to continue from,
        // so it is fetched from its beginning.
        folder.write(file, std::string(kLarge.size(), 'x'));
        update();
        EXPECT_THAT(server.takeRequests(), ElementsAre("http_server.json", "game.apk"));
        EXPECT_EQ(folder.read(file), kLarge);
    }
    EXPECT_THAT(patched(), IsEmpty());
}

// The manifest is read first, then the library, then the resources. One progress covers both
// downloads: 200,000 bytes are 195.3KB.
TEST_F(Update, aLibraryComesBeforeTheResourcesAndGoesWithItsVersion) {
    kits.setPlatform(AssetsKits::kAndroid);
    server.offer("1.0.1", {}, {{"lib_version", PatchServer::offerOf("1.1", "game.so", kLarge)}});
    server.put("code/game.so", kLarge);
    server.put("code/res/resource_md5.json", manifestOf({{"a.txt", kLarge}}));
    server.put("code/res/a.txt", kLarge);
    EXPECT_EQ(update(), "finished");
    EXPECT_THAT(server.takeRequests(),
                ElementsAre("http_server.json", "code/res/resource_md5.json", "code/game.so", "code/res/a.txt"));
    EXPECT_EQ(folder.read("package/lib/liborvel2dcpp.so"), kLarge);
    EXPECT_EQ(kits.getProgressString(), "100-195.3KB/195.3KB");

    // The offer no longer names a library, so the one from before must not stay to be loaded.
    server.offer("1.0.1", {});
    EXPECT_EQ(update(), "finished");
    EXPECT_FALSE(std::filesystem::exists(kits.getLibPath()));
}
