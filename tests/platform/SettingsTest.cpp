#include "platform/Settings.h"
#include "platform/Folders.h"
#include "platform/WholeFile.h"
#include "tests/support/TemporaryFolder.h"

#include <filesystem>
#include <gtest/gtest.h>

using namespace platform;

TEST(Settings, keepsValuesOfThreeKinds) {
    const TemporaryFolder folder;
    Folders::setWritable(folder.path());
    EXPECT_EQ(Settings::integer("appNumberCount"), 0);
    EXPECT_FALSE(Settings::has("appNumberCount"));

    Settings::setInteger("appNumberCount", -3'000'000'000);
    Settings::setFlag("skip", true);
    Settings::setText("notes", "<b>新版本</b> & more\n");
    EXPECT_EQ(Settings::integer("appNumberCount"), -3'000'000'000);
    EXPECT_TRUE(Settings::flag("skip"));
    EXPECT_EQ(Settings::text("notes"), "<b>新版本</b> & more\n");
    EXPECT_EQ(Settings::integer("notes"), 0);
    EXPECT_FALSE(Settings::flag("notes"));

    Settings::remove("skip");
    EXPECT_FALSE(Settings::has("skip"));
    EXPECT_TRUE(Settings::has("notes"));
}

TEST(Settings, startAnewFromADamagedFile) {
    const TemporaryFolder folder;
    Folders::setWritable(folder.path());
    Settings::setInteger("count", 7);
    const std::string name = std::filesystem::directory_iterator(folder.path())->path().filename();
    std::size_t size = 0;
    const auto file = readWholeFile(folder.path() + name, size);
    const std::string whole(reinterpret_cast<const char *>(file.get()), size);
    for (const std::size_t length : {std::size_t(0), whole.size() / 2, whole.size() - 2}) {
        folder.write(name, whole.substr(0, length));
        EXPECT_EQ(Settings::integer("count"), 0) << length;
    }
    Settings::setInteger("count", 8);
    EXPECT_EQ(Settings::integer("count"), 8);
}

TEST(Folders, writableOneFollowsTheUsersDataHome) {
    const TemporaryFolder folder;
    setenv("XDG_DATA_HOME", folder.path().c_str(), 1);
    Folders::setWritable("");
    const std::string &path = Folders::writable();
    EXPECT_TRUE(path.ends_with("/dunmarrow/")) << path;
    EXPECT_EQ(std::filesystem::status(path).permissions(), std::filesystem::perms::owner_all);
}
