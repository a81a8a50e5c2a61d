/*
 * Checks how the patcher compares the server's manifest with the packaged one and the patch
 * folder, and what it queues from that. compare() parses both texts and builds the list, after
 * which queued() empties it in order. The tests cover the choice of files, the refusal of a
 * manifest with one bad entry, the adding up of sizes and the cache that keeps the texts.
 */
#include "Classes/Patch/DownFileList.h"

#include "tests/patch/Installation.h"

using namespace patcher;
using testing::ElementsAre;

namespace {

class Manifest : public testing::Test, protected Installation {
protected:
    // In both texts "@" stands for a sound entry.
    int compare(std::string web, std::string packaged) {
        for (std::string *text : {&web, &packaged})
            for (std::size_t at; (at = text->find('@')) != text->npos;)
                text->replace(at, 1, entryOf("sound"));
        return list.parseWebManifest(web) && list.parseLocalManifest(packaged) ? list.buildDownloadList() : -1;
    }
    // Takes the files out of the list, so a second call finds it empty.
    std::vector<std::string> queued() {
        std::vector<std::string> paths;
        while (const strDownInfo *file = list.nextDownloadInfo())
            paths.push_back(file->path);
        return paths;
    }

    DownFileList list;
};

} // namespace

TEST_F(Manifest, queuesWhatNeitherThePackageNorThePatchFolderHas) {
    // "same" is in the package, so its old patch is removed and nothing is fetched. "here" already
    // lies in the patch folder as wanted. "stale" lies there with other content and stays until
    // its successor has come.
    folder.write("download/assets/sub/same", "an old patch");
    folder.write("download/assets/sub/here", "sound");
    folder.write("download/assets/sub/stale", "an old patch");
    // A packaged entry that differs from the server's, so that the patch folder decides.
    const std::string other = entryOf("other");
    EXPECT_EQ(
        compare(R"({".": {"top": @}, "./sub": {"same": @, "here": @, "stale": @, "null": @}, "a/b": {"..c": @}})",
                R"({".": null, "./sub": {"same": @, "null": null, "here": )" + other + R"(, "stale": )" + other + "}}"),
        0);
    std::uint64_t bytes = 0, files = 0;
    list.getTotal(bytes, files);
    // Four files of 5 bytes: 20 * 100 + 4 = 2004.
    EXPECT_EQ(bytes * 100 + files, 2004u);
    EXPECT_THAT(queued(), ElementsAre("top", "sub/stale", "sub/null", "a/b/..c"));
    EXPECT_FALSE(list.nextDownloadInfo());
    EXPECT_EQ(patched(), (Files{{"sub/here", "sound"}, {"sub/stale", "an old patch"}}));
    // The folders for queued files are made along with the list, before anything is fetched.
    EXPECT_TRUE(std::filesystem::is_directory(kits.getPatchAssetsPath() + "a/b"));
}

TEST_F(Manifest, oneBadEntryRefusesAllAndTouchesNothing) {
    folder.write("download/precious", "the player's");
    // The package has this file as the server wants it, so a sound manifest would have the patched
    // copy removed.
    folder.write("download/assets/first/patched", "would be removed");
    const Files before = filesBelow(folder.path());
    // Sizes must be whole numbers from 0 to 2147483647, hence the case one above that. A name of
    // 256 bytes is one more than common file systems take, and the half million brackets must not
    // use up the stack. The packaged texts end in a comma because another member follows them.
    const struct {
        std::string web, packaged;
        int status;
    } cases[] = {
        {R"("..": {"precious": @})", "", 12},
        {R"("..": {"precious": @})", R"("..": {"precious": @},)", 10},
        {R"("./..": {"precious": @})", "", 12},
        {R"("a/../../b": {"c": @})", "", 12},
        {R"("..\u0000": {"precious": @})", "", 12},
        {R"("": {"tmp": @})", "", 12},
        {R"(".//tmp": {"c": @})", "", 12},
        {'"' + folder.path() + R"(": {"c": @})", "", 12},
        {R"(".": {"../precious": @})", R"(".": {"../precious": @},)", 9},
        {R"(".": {"../precious": @})", R"(".": {},)", 10},
        {R"(".": {"..": @})", "", 12},
        {R"(".": {"/etc/passwd": @})", "", 12},
        {R"(".": {"": @})", "", 12},
        {R"("first": {".": @})", "", 10},
        {R"(".": {"first/": @})", "", 12},
        {R"(".": {")" + std::string(256, 'n') + R"(": @})", "", 12},
        {'"' + std::string(2'000, 'n') + R"(": {"c": @})", "", 12},
        {R"("a": [])", "", 12},
        {R"("a": {"b": 7})", "", 12},
        {R"("a": {"b": {"md5": 7, "size": 1}})", R"("a": {},)", 10},
        {R"("a": {"b": {"md5": "0"}})", R"("a": {"b": @},)", 9},
        {R"("a": {"b": {"md5": "0", "size": 1.5}})", "", 12},
        {R"("a": {"b": {"md5": "0", "size": -1}})", "", 12},
        {R"("a": {"b": {"md5": "0", "size": 2147483648}})", "", 12},
        {R"("a": {"b": {"md5": ")" + std::string(40, '0') + R"(", "size": 1}})", "", 12},
        {R"("a": {"b": @})", R"("a": {"b": {}},)", 9},
        {R"("a": {"b": @})", R"("a": {"b": "text"},)", 11},
        {R"("a": {"b": @})", R"("a": true,)", 13},
        {R"("a": {"b": )" + std::string(500'000, '[') + std::string(500'000, ']') + "}", "", 12},
    };
    for (const auto &[web, packaged, status] : cases) {
        SCOPED_TRACE(web.substr(0, 80));
        // The bad entry stands behind two good ones, one that would remove a file and one that
        // would make a folder. That neither happens shows that the whole manifest is checked
        // before the disk is touched.
        EXPECT_EQ(compare(R"({"first": {"patched": @}, "made": {"new": @}, )" + web + "}",
                          "{" + packaged + R"("first": {"patched": @}})"),
                  status);
        EXPECT_EQ(filesBelow(folder.path()), before);
        EXPECT_FALSE(std::filesystem::exists(kits.getPatchAssetsPath() + "made"));
    }
    // None of these is a complete JSON object, so parsing itself refuses them.
    for (const char *text : {"", "[]", "null", "{", "<html>"})
        EXPECT_EQ(compare(text, "{}"), -1) << text;
}

// The sum is 20,000 * 2,147,483,647 = 42,949,672,940,000 bytes. Three such files are already too
// much for 32 bits.
TEST_F(Manifest, addsUpManyHugeFiles) {
    constexpr std::uint64_t kFiles = 20'000;
    std::string web = R"({"a": {)";
    for (std::uint64_t i = 0; i < kFiles; ++i)
        web += (i ? ",\"" : "\"") + std::to_string(i) + R"(": {"md5": "0", "size": 2147483647})";
    EXPECT_EQ(compare(web + "}}", "{}"), 0);
    std::uint64_t bytes = 0, files = 0;
    list.getTotal(bytes, files);
    EXPECT_EQ(files, kFiles);
    EXPECT_EQ(bytes, kFiles * 2147483647);
}

TEST(StringCache, keepsTextsInPlaceFromBlockToBlock) {
    StringCache cache;
    const char *empty = cache.addString2Cache(""), *first = cache.addString2Cache("first");
    // A text needs a byte for its closing zero, so kBlockSize characters don't fit and give null,
    // while one fewer fills a block exactly.
    const std::string huge(StringCache::kBlockSize, 'x');
    EXPECT_FALSE(cache.addString2Cache(huge));
    const char *whole = cache.addString2Cache(std::string_view(huge).substr(1));
    EXPECT_STREQ(cache.addString2Cache("last"), "last");
    EXPECT_EQ(std::strlen(whole), huge.size() - 1);
    // The earlier pointers are read after further blocks were needed: a text must not move when
    // the cache grows. They are not used again after clear().
    EXPECT_STREQ(empty, "");
    EXPECT_STREQ(first, "first");
    cache.clear();
    EXPECT_STREQ(cache.addString2Cache("anew"), "anew");
}
