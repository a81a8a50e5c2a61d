/*
 * Has three threads read files through one shared CCFileUtils while the main thread keeps changing
 * its search paths, cache and resolution folders. The folder with the files stays among the paths
 * throughout, so each read must succeed.
 */
#include "engine/files/CCFileUtils.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>
#include <thread>

using orvel2d::CCFileUtils;

// The loaders read their files while the main thread loads pictures, adds the patch folder and drops the cache.
TEST(FileUtilsThreads, readWhileThePathsChange) {
    const TemporaryFolder folder;
    // Each file holds its own number, so a mixed-up path or buffer shows.
    for (int i = 0; i < 50; ++i)
        folder.write("data/" + std::to_string(i), std::to_string(i));
    CCFileUtils *files = CCFileUtils::sharedFileUtils();
    files->setSearchPaths({folder.path()});

    // Atomic, since the readers all count in it.
    std::atomic<int> wrong = 0;
    std::vector<std::thread> readers;
    for (int reader = 0; reader < 3; ++reader) {
        readers.emplace_back([&] {
            for (int i = 0; i < 1000; ++i) {
                const std::string expected = std::to_string(i % 50);
                unsigned long size = 0;
                const auto bytes = files->getFileData("data/" + expected, "rb", &size);
                if (!bytes || std::string(reinterpret_cast<char *>(bytes.get()), size) != expected)
                    ++wrong;
            }
        });
    }
    for (int i = 0; i < 200; ++i) {
        files->addSearchPath("/nowhere" + std::to_string(i));
        files->purgeCachedEntries();
        files->setSearchResolutionsOrder({"hd"});
    }
    for (std::thread &reader : readers)
        reader.join();
    EXPECT_EQ(wrong, 0);
    // Only after the join, as the readers use the instance.
    CCFileUtils::purgeFileUtils();
}
