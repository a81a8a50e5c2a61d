/*
 * Checks what Settings keeps and how it gets over a file it can't read, and where Folders puts the
 * writable folder. Each test points Folders at a place of its own before it asks for anything, so
 * the settings of one don't show up in another. Files are changed behind the back of Settings,
 * which has to notice at the next question.
 */
#include "platform/Settings.h"
#include "platform/Complaint.h"
#include "platform/Folders.h"
#include "tests/support/TemporaryFolder.h"

#include <filesystem>
#include <gmock/gmock.h>

using namespace platform;

TEST(Settings, keepsValuesOfThreeKinds) {
    const TemporaryFolder folder;
    Folders::setWritable(folder.path());
    // Asking for a missing number gives 0 and doesn't create it, as the next line shows.
    EXPECT_EQ(Settings::integer("appNumberCount"), 0);
    EXPECT_FALSE(Settings::has("appNumberCount"));

    // Too low for 32 bits, which end at -2,147,483,648, so the whole way must be 64 bits wide.
    Settings::setInteger("appNumberCount", -3'000'000'000);
    Settings::setFlag("skip", true);
    Settings::setText("notes", "<b>新版本</b> & more\n");
    EXPECT_EQ(Settings::integer("appNumberCount"), -3'000'000'000);
    EXPECT_TRUE(Settings::flag("skip"));
    EXPECT_EQ(Settings::text("notes"), "<b>新版本</b> & more\n");
    // A value of another kind reads as 0 or false and isn't an error.
    EXPECT_EQ(Settings::integer("notes"), 0);
    EXPECT_FALSE(Settings::flag("notes"));

    Settings::remove("skip");
    EXPECT_FALSE(Settings::has("skip"));
    EXPECT_TRUE(Settings::has("notes"));
}

// People write into it, and one "&" is enough.
TEST(Settings, startAnewBesideAFileThatCannotBeRead) {
    // Static, so that the listener can reach it without capturing anything.
    static std::string s_complaint;
    setComplaintListener([](const char *text) { s_complaint = text; });
    const TemporaryFolder folder;
    Folders::setWritable(folder.path());
    const std::string name = "settings.plist", path = folder.path() + name;
    Settings::setText("name", "Mara");
    const std::string whole = folder.read(name);
    std::string slip = whole;
    // "&Mara" opens an entity that never ends, which makes the whole file malformed.
    slip.insert(slip.find("Mara"), "&");
    int number = 0;
    // The first question finds the damage and moves the file aside; only then is a new one
    // written. The names go .damaged, .damaged2, .damaged3, so no earlier copy is overwritten.
    const auto startsAnew = [&] {
        const std::string aside = name + ".damaged" + (++number > 1 ? std::to_string(number) : "");
        EXPECT_EQ(Settings::text("name"), "");
        EXPECT_THAT(s_complaint, testing::EndsWith("it is kept as " + folder.path() + aside));
        Settings::setText("name", "Osk");
        EXPECT_EQ(Settings::text("name"), "Osk");
        return aside;
    };
    for (const std::string &damaged : {slip, std::string(), whole.substr(0, whole.size() / 2)}) {
        folder.write(name, damaged);
        EXPECT_EQ(folder.read(startsAnew()), damaged);
    }
    std::filesystem::remove(path);
    // A folder in the file's place must be moved aside with all it holds.
    std::filesystem::create_directory(path);
    folder.write(name + "/inside", "whole");
    EXPECT_EQ(folder.read(startsAnew() + "/inside"), "whole");
    std::filesystem::remove(path);
    // A link to itself can be neither opened nor followed, yet it takes up the name.
    std::filesystem::create_symlink(path, path);
    startsAnew();
    setComplaintListener(nullptr);
}

TEST(Folders, writableOneFollowsTheUsersDataHome) {
    const TemporaryFolder folder;
    // Set before writable() is asked, since the answer is made from it.
    setenv("XDG_DATA_HOME", folder.path().c_str(), 1);
    Folders::setWritable("");
    const std::string &path = Folders::writable();
    EXPECT_TRUE(path.ends_with("/dunmarrow/")) << path;
    // Only the owner may read, write or enter the folder.
    EXPECT_EQ(std::filesystem::status(path).permissions(), std::filesystem::perms::owner_all);
}
