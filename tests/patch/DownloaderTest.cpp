/*
 * Runs the downloader against a patch server in the same process and checks what it requests,
 * leaves on disk and reports. The fixture offers one file of ten bytes; fetch() describes that
 * file to the downloader and runs the download to its end, after which takeRequests() tells what
 * it cost. The tests vary what an earlier run left behind, how the server misbehaves and how long
 * the downloader waits.
 */
#include "Classes/Patch/patcher-loader.h"

#include "tests/patch/Installation.h"

using patcher::downloader;
using testing::ElementsAre;

namespace {

const std::string kContent = "0123456789";

class Downloader : public testing::Test, protected Installation {
protected:
    Downloader() { server.put("file", kContent); }

    // Size and checksum are those of kContent, whatever the server holds, so a test can put other
    // content there and see it refused.
    int fetch(downloader &loader) {
        loader.setDownloadInfo(server.address() + "file", folder.path() + "file", true, "2.0", md5Of(kContent), true,
                               kContent.size());
        return loader.download();
    }

    PatchServer server;
    downloader patient{{}, {kForEver, kForEver, kForEver}};
};

} // namespace

TEST_F(Downloader, goesOnOnlyWithWhatWasBegunForThisVersion) {
    using namespace std::string_literals;
    // The marker beside a file is the length of the version in four bytes, lowest first, and then
    // the version, here the "2.0" that fetch() asks for.
    const std::string same = "\3\0\0\0"s + "2.0";
    // With 5 of 10 bytes there, "file@5" asks for the rest. The damaged half becomes "xxxxx56789",
    // fails its checksum and is fetched again from the start. The marker that is too long is
    // consistent in itself, 32 being 3 + 29, and still isn't this version.
    const struct {
        const char *what;
        std::string marker, file;
        std::vector<std::string> requests;
        PatchServer::Fault fault = PatchServer::kWell;
    } cases[] = {
        {"half", same, "01234", {"file@5"}},
        {"whole", same, kContent, {}},
        {"too long", same, kContent + "!", {"file"}},
        {"damaged", same, "xxxxx", {"file@5", "file"}},
        {"another version", "\3\0\0\0"s + "1.9", "01234", {"file"}},
        {"a marker cut short", "\3\0"s, "01234", {"file"}},
        {"a marker too long", "\x20\0\0\0"s + "2.0" + std::string(29, '\0'), "01234", {"file"}},
        {"a marker of negative length", "\xff\xff\xff\xff"s + "2.0", "01234", {"file"}},
        {"a server without ranges", same, "01234", {"file@5", "file"}, PatchServer::kIgnoresRange},
    };
    for (const auto &[what, marker, file, requests, fault] : cases) {
        SCOPED_TRACE(what);
        folder.write("file", file);
        folder.write("file.dl.info", marker);
        server.spoil("file", fault);
        EXPECT_EQ(fetch(patient), downloader::kSuccess);
        EXPECT_EQ(server.takeRequests(), requests);
        EXPECT_EQ(folder.read("file"), kContent);
        EXPECT_EQ(folder.read("file.dl.info"), same);
    }
}

TEST_F(Downloader, triesAsOftenAsItIsToldAndAtLeastOnce) {
    // The length is right and the checksum wrong, so each try fails after the whole file has come.
    // Ten tries are the default, and 0 still means one.
    server.put("file", "9876543210");
    EXPECT_EQ(fetch(patient), downloader::kFailure);
    EXPECT_EQ(server.takeRequests().size(), 10u);
    patient.setRetryTimes(0);
    EXPECT_EQ(fetch(patient), downloader::kFailure);
    EXPECT_THAT(server.takeRequests(), ElementsAre("file"));
    EXPECT_FALSE(std::filesystem::exists(folder.path() + "file"));
}

TEST_F(Downloader, givesUpOnASilentServer) {
    server.spoil("file", PatchServer::kSilent);
    // Only the third limit is short, so that one must end the wait for a server that accepts the
    // request and says nothing.
    downloader hasty({}, {kForEver, kForEver, std::chrono::seconds(1)});
    hasty.setRetryTimes(1);
    EXPECT_EQ(fetch(hasty), downloader::kFailure);
    std::string text;
    EXPECT_FALSE(hasty.downloadToString(server.address() + "file", text));
}

// The player sees how far a file has come, but not that a document will take the whole day.
TEST_F(Downloader, waitsForASlowFileAndForNoDrippingDocument) {
    // At a byte every 100 milliseconds the document would need 100 seconds, far beyond the 2
    // allowed for it as a whole.
    downloader hasty({}, {kForEver, kForEver, std::chrono::seconds(2)});
    server.put("file", std::string(1000, ' '));
    server.spoil("file", PatchServer::kDrips);
    std::string text;
    EXPECT_FALSE(hasty.downloadToString(server.address() + "file", text));

    // The file still drips, since put() changes the content and not the fault. Ten bytes at 100 +
    // 200 milliseconds take 3 seconds, longer than the limit, but no single pause comes near it.
    server.put("file", kContent);
    server.onEveryHalf = [] { std::this_thread::sleep_for(std::chrono::milliseconds(200)); };
    EXPECT_EQ(fetch(hasty), downloader::kSuccess); // in three seconds
}

TEST_F(Downloader, saysWhatWentWrongAndWhere) {
    std::string page;
    EXPECT_FALSE(patient.downloadToString(server.address() + "missing", page));
    EXPECT_EQ(patient.failure(), server.address() + "missing: HTTP 404");
    // A success clears the text of the failure before it.
    EXPECT_EQ(fetch(patient), downloader::kSuccess);
    EXPECT_EQ(patient.failure(), "");
}
