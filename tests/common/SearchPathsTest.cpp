/*
 * Checks that initializePaths() puts the downloaded assets before the package, so that a patched
 * file hides the packaged one of the same name.
 */
#include "Classes/Game/SearchPaths.h"

#include "engine/files/CCFileUtils.h"
#include "platform/Folders.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>

using orvel2d::CCFileUtils;
using testing::ElementsAre;

TEST(SearchPaths, patchesComeBeforeThePackage) {
    const TemporaryFolder folder;
    // Both folders are given without a closing slash, which the paths expected below do have.
    platform::Folders::setPackage(folder.path() + "package");
    platform::Folders::setWritable(folder.path() + "own");
    const std::string packaged = folder.write("package/both.txt", "old");
    const std::string patched = folder.write("own/download/assets/both.txt", "new");
    // This file exists only in the package, so the search has to go on past the download folder.
    const std::string only = folder.write("package/only.txt", "");

    initializePaths();
    auto *files = CCFileUtils::sharedFileUtils();
    EXPECT_EQ(RootWritePath, folder.path() + "own/");
    EXPECT_THAT(files->getSearchPaths(),
                ElementsAre(folder.path() + "own/download/assets/", folder.path() + "package/", ""));
    EXPECT_EQ(files->fullPathForFilename("both.txt"), patched);
    EXPECT_EQ(files->fullPathForFilename("only.txt"), only);

    CCFileUtils::purgeFileUtils();
    // The folders are process-wide and would otherwise still point into the deleted temporary
    // folder.
    platform::Folders::setPackage("");
    platform::Folders::setWritable("");
}
