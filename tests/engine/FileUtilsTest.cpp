/*
 * Exercises CCFileUtils against real files in a temporary folder: the search for a name, the
 * reading of bytes, property lists and zip archives. A lookup goes through the search paths in
 * order and through the resolution folders, and its result is remembered until the cache is
 * dropped. The order in which the tests write files, look them up and purge therefore matters. The
 * fixture uses one CCFileUtils within a test and gives it up at the end, so that paths and cache
 * don't reach the next test.
 */
#include "engine/files/CCFileUtils.h"

#include "engine/base/CCArray.h"
#include "engine/base/CCDictionary.h"
#include "engine/base/CCLog.h"
#include "engine/base/CCString.h"
#include "engine/base/CCValues.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <zip.h>

using namespace orvel2d;
using testing::ElementsAre;

namespace {

class FileUtils : public testing::Test {
protected:
    // Runs before the members are destroyed, so the file utils are given up while the folder still
    // exists.
    ~FileUtils() override { CCFileUtils::purgeFileUtils(); }

    std::string read(const std::string &name) {
        // Starts at a wrong size, so that "missing 0" proves that a failed read sets it to 0.
        unsigned long size = 99;
        const auto bytes = files->getFileData(name, "rb", &size);
        return bytes ? std::string(reinterpret_cast<char *>(bytes.get()), size) : "missing " + std::to_string(size);
    }

    TemporaryFolder folder;
    CCFileUtils *files = CCFileUtils::sharedFileUtils();
};

} // namespace

TEST_F(FileUtils, patchComesBeforePackageAndIsRemembered) {
    const std::string packaged = folder.write("package/json/login.json", "packaged");
    files->addSearchPath(folder.path() + "package");
    files->addSearchPath(folder.path() + "patch", true);
    EXPECT_EQ(files->fullPathForFilename("json/login.json"), packaged);

    const std::string patched = folder.write("patch/json/login.json", "patched");
    // The patch folder comes first by now, yet the remembered path wins, and taking a search path
    // away doesn't forget it either. Only the purge makes the new file visible.
    EXPECT_EQ(read("json/login.json"), "packaged");
    files->removeSearchPath(folder.path() + "package");
    EXPECT_EQ(read("json/login.json"), "packaged");
    files->purgeCachedEntries();
    EXPECT_EQ(files->fullPathForFilename("json/login.json"), patched);
    EXPECT_EQ(read("json/login.json"), "patched");
}

TEST_F(FileUtils, neverLooksInTheFolderThatTheGameWasStartedFrom) {
    folder.write("stray.plist", "<plist><dict/></plist>");
    const auto before = std::filesystem::current_path();
    std::filesystem::current_path(folder.path());
    EXPECT_EQ(read("stray.plist"), "missing 0");
    EXPECT_FALSE(CCDictionary::createWithContentsOfFile("stray.plist"));
    // The working directory belongs to the whole process, and the temporary folder is about to go.
    std::filesystem::current_path(before);
}

TEST_F(FileUtils, searchPathsKeepTheirOrder) {
    files->setSearchPaths({"/a", "/b/", "/c"});
    // A missing slash is added, and the empty path is put last unless the list has one already.
    EXPECT_THAT(files->getSearchPaths(), ElementsAre("/a/", "/b/", "/c/", ""));
    files->setSearchPaths({"/a", "", "/b"});
    EXPECT_THAT(files->getSearchPaths(), ElementsAre("/a/", "", "/b/"));
    // The new path takes the first place and the former first one moves to the end, behind /b/.
    files->addSearchPath("/d", true);
    EXPECT_THAT(files->getSearchPaths(), ElementsAre("/d/", "", "/b/", "/a/"));
    files->removeSearchPath("/nowhere");
    files->removeSearchPath("/b");
    EXPECT_THAT(files->getSearchPaths(), ElementsAre("/d/", "", "/a/"));
}

TEST_F(FileUtils, looksInResolutionFolders) {
    files->setSearchResolutionsOrder({"hd"});
    EXPECT_THAT(files->getSearchResolutionsOrder(), ElementsAre("hd/", ""));
    files->setSearchPaths({folder.path()});
    const std::string plain = folder.write("pic/a.png", "");
    EXPECT_EQ(files->fullPathForFilename("pic/a.png"), plain);
    files->purgeCachedEntries();
    const std::string sharp = folder.write("pic/hd/a.png", "");
    EXPECT_EQ(files->fullPathForFilename("pic/a.png"), sharp);

    // No purge is needed after this: setting the order is enough for the lookup to give the plain
    // file instead of the remembered hd one.
    files->setSearchResolutionsOrder({"", "hd"});
    EXPECT_THAT(files->getSearchResolutionsOrder(), ElementsAre("", "hd/"));
    EXPECT_EQ(files->fullPathForFilename("pic/a.png"), plain);
}

TEST_F(FileUtils, readsRegularFilesOnly) {
    files->setSearchPaths({folder.path()});
    // The explicit length keeps the zero byte, at which a plain C string would end.
    folder.write("fx/full.bin", std::string("a\0b", 3));
    folder.write("empty", "");
    EXPECT_EQ(read("fx/full.bin"), std::string("a\0b", 3));
    EXPECT_EQ(read("empty"), "");
    for (const char *name : {"", "fx", "fx/", "none", "/none"}) {
        EXPECT_EQ(read(name), "missing 0") << name;
        EXPECT_EQ(files->fullPathForFilename(name), name);
        EXPECT_FALSE(files->isFileExist(folder.path() + name)) << name;
    }
    EXPECT_TRUE(files->isFileExist(folder.path() + "empty"));
}

TEST_F(FileUtils, saysWhatGivesWayToAnOlderFile) {
    static std::string s_errors;
    setErrorListener([](const char *text) { s_errors += text; });
    folder.write("patch/folder/in", "");
    // A link that points to itself and so can't be followed.
    std::filesystem::create_symlink("link", folder.path() + "patch/link");
    folder.write("patch/new", "a file where the package has a folder");
    files->setSearchPaths({folder.path() + "patch", folder.path() + "package"});
    // The first three names meet something in the patch folder that can't be read as a file, and
    // this is reported. For "new/in" the patch has a file where a folder would be needed, so the
    // name counts as simply absent and nothing is said.
    for (const auto &[name, isTold] :
         {std::pair{"folder", true}, {"link", true}, {"link/in", true}, {"new/in", false}}) {
        // "link" is written as a file and then needed as a folder, so the package starts empty
        // each time.
        std::filesystem::remove_all(folder.path() + "package");
        folder.write("package/" + std::string(name), "packaged");
        EXPECT_EQ(read(name), "packaged");
        EXPECT_EQ(std::exchange(s_errors, "").starts_with(folder.path() + "patch/" + name), isTold) << name;
    }
    setErrorListener(nullptr);
}

TEST_F(FileUtils, lookupDictionaryGivesFilesOtherNames) {
    files->setSearchPaths({folder.path()});
    folder.write("new.txt", "new");
    folder.write("old.txt", "old");
    const auto list = [](int version) {
        return "<plist><dict><key>metadata</key><dict><key>version</key><integer>" + std::to_string(version) +
               "</integer></dict><key>filenames</key><dict><key>old.txt</key><string>new.txt</string></dict>"
               "</dict></plist>";
    };
    folder.write("2.plist", list(2));
    // Version 2 isn't accepted, and old.txt is read as itself. That result must not stick once
    // version 1 has renamed the file.
    files->loadFilenameLookupDictionaryFromFile("2.plist");
    EXPECT_EQ(read("old.txt"), "old");
    folder.write("1.plist", list(1));
    files->loadFilenameLookupDictionaryFromFile("1.plist");
    EXPECT_EQ(read("old.txt"), "new");
    EXPECT_STREQ(files->fullPathFromRelativeFile("old.txt", "fonts/a.fnt"), "fonts/new.txt");
    EXPECT_STREQ(files->fullPathFromRelativeFile("a.png", "a.fnt"), "a.png");
}

TEST_F(FileUtils, propertyListsGoBothWays) {
    auto dictionary = StrongRef<CCDictionary>::adopt(new CCDictionary());
    dictionary->setObject(CCString::create("黄金 & silver"), "name");
    // Integers aren't written, which leaves two of the three entries.
    dictionary->setObject(CCInteger::create(3), "left out");
    CCArray *array = CCArray::create();
    array->addObject(CCString::create("first"));
    array->addObject(CCDictionary::create());
    dictionary->setObject(array, "array");
    const std::string path = folder.path() + "a.plist";
    ASSERT_TRUE(files->writeToFile(dictionary, path));
    EXPECT_FALSE(files->writeToFile(dictionary, folder.path() + "none/a.plist"));

    const auto read = StrongRef<CCDictionary>::adopt(files->createCCDictionaryWithContentsOfFile(path));
    ASSERT_TRUE(read);
    // The create methods hand over a reference, which adopt takes without another retain.
    EXPECT_EQ(read->retainCount(), 1u);
    EXPECT_EQ(read->count(), 2u);
    EXPECT_STREQ(read->valueForKey("name")->getCString(), "黄金 & silver");
    ASSERT_TRUE(read->find<CCArray>("array"));
    EXPECT_EQ(read->find<CCArray>("array")->count(), 2u);

    // Neither a dictionary for an array nor the other way round.
    EXPECT_EQ(StrongRef<CCArray>::adopt(files->createCCArrayWithContentsOfFile(path))->count(), 0u);
    const std::string list = folder.write("b.plist", "<plist><array><integer>5</integer></array></plist>");
    // A root of the wrong kind gives null here, but an empty array from the method for arrays.
    EXPECT_FALSE(files->createCCDictionaryWithContentsOfFile(list));
    EXPECT_FALSE(files->createCCDictionaryWithContentsOfFile("none"));
    const auto numbers = StrongRef<CCArray>::adopt(files->createCCArrayWithContentsOfFile(list));
    ASSERT_EQ(numbers->count(), 1u);
    EXPECT_STREQ(dynamic_cast<CCString *>(numbers->objectAtIndex(0))->getCString(), "5");
}

TEST_F(FileUtils, readsOneFileOfAnArchive) {
    const std::string path = folder.path() + "a.zip";
    const std::string content(5000, 'x');
    zipFile zip = zipOpen(path.c_str(), APPEND_STATUS_CREATE);
    zipOpenNewFileInZip(zip, "dir/a.txt", nullptr, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, 6);
    zipWriteInFileInZip(zip, content.data(), static_cast<unsigned>(content.size()));
    zipCloseFileInZip(zip);
    zipClose(zip, nullptr);

    unsigned long size = 0;
    const auto bytes = files->getFileDataFromZip(path, "dir/a.txt", &size);
    ASSERT_TRUE(bytes);
    EXPECT_EQ(std::string(reinterpret_cast<char *>(bytes.get()), size), content);
    // Names in the archive are matched with their case.
    EXPECT_FALSE(files->getFileDataFromZip(path, "dir/A.txt", &size));
    EXPECT_FALSE(files->getFileDataFromZip("", "dir/a.txt", &size));
    EXPECT_EQ(size, 0u);

    // A damaged archive gives the whole file or none of it.
    std::ifstream file(path, std::ios::binary);
    const std::string whole((std::istreambuf_iterator<char>(file)), {});
    // Each byte in turn is inverted. Damage to a byte that isn't needed may go unnoticed, and then
    // the whole content has to come out. Otherwise the size must be 0 again, though an earlier
    // round may have set it to 5000.
    for (std::size_t i = 0; i < whole.size(); ++i) {
        std::string damaged = whole;
        damaged[i] = static_cast<char>(~damaged[i]);
        const auto result = files->getFileDataFromZip(folder.write("damaged.zip", damaged), "dir/a.txt", &size);
        if (result)
            EXPECT_EQ(std::string(reinterpret_cast<char *>(result.get()), size), content) << i;
        else
            EXPECT_EQ(size, 0u);
    }
}
