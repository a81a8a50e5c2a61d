// What a player owns on his disk, damaged between two evenings.

#include "Classes/Data/Player/CPrivateChatHistory.h"
#include "platform/Settings.h"
#include "tests/journey/kit/Traveller.h"
#include "tests/support/TemporaryFolder.h"

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;
using Dunmarrow::CPrivateChatHistory;
using Dunmarrow::SRecordChatMsg;

namespace {

constexpr int kFriend = 7;

// Binary mode keeps the bytes as they are, so that two files can be compared exactly. A file that
// can't be opened gives an empty string and no error.
std::string contentOf(const fs::path &file) {
    std::ifstream stream(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

// Opening for both reading and writing keeps the rest of the file; writing alone would empty it
// first. Only the first byte is replaced, and the length stays the same.
void changeAByte(const fs::path &file) {
    std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).put('&');
}
void cutShort(const fs::path &file) {
    fs::resize_file(file, fs::file_size(file) / 2);
}
// Even for who may read everything.
void makeUnreadable(const fs::path &file) {
    // The file steps aside, a folder takes its name, and the file goes into that folder as
    // "whole". Opening the old name for reading then fails whatever rights one has, while the
    // content is kept for a later comparison.
    fs::rename(file, file.string() + "~");
    fs::create_directory(file);
    fs::rename(file.string() + "~", file / "whole");
}

// Folders are listed in no fixed order, so the ending should fit one entry only. Without a match
// the path is empty.
fs::path find(const fs::path &folder, const std::string &ending) {
    for (const fs::directory_entry &entry : fs::directory_iterator(folder))
        if (entry.path().string().ends_with(ending))
            return entry.path();
    return {};
}

// Settings, messages and role.
struct Belongings {
    // The disk's path is joined to the names as plain text, so it must end with a slash. The
    // messages are known by a file name that begins with a digit.
    explicit Belongings(const std::string &disk)
        : settings(disk + "client/settings.plist"), role(find(disk + "servers", "-2.json")) {
        for (const fs::directory_entry &entry : fs::directory_iterator(disk + "client"))
            if (std::isdigit(entry.path().filename().string()[0]))
                messages = entry.path();
    }
    fs::path settings, messages, role;
};

Script writesToAFriend(Traveller &) {
    platform::Settings::setText("notes", "whole");
    CPrivateChatHistory::getInstance().append(kFriend, SRecordChatMsg::kSent, "Until tomorrow");
    co_return;
}

} // namespace

TEST(DamagedFiles, stayBesideTheNewOnes) {
    const TemporaryFolder first;
    play({.name = "files-whole", .frame = 0.25, .folder = first.path()}, writesToAFriend);
    const struct {
        const char *name;
        void (*spoil)(const fs::path &file);
        // An unreadable role is left out here, since it stops the player from entering; the test
        // below is about that.
        bool isRoleSpoilt;
    } cases[] = {{"changed", changeAByte, true}, {"cut", cutShort, true}, {"unreadable", makeUnreadable, false}};
    for (const auto &[name, spoil, isRoleSpoilt] : cases) {
        const TemporaryFolder disk;
        fs::copy(first.path(), disk.path(), fs::copy_options::recursive | fs::copy_options::copy_symlinks);
        // The paths are looked up before anything is spoilt. Later a ".damaged" copy of the
        // messages would begin with a digit as well and could be taken for them.
        const Belongings his(disk.path());
        std::vector<fs::path> spoilt{his.settings, his.messages};
        if (isRoleSpoilt)
            spoilt.push_back(his.role);
        const auto prepare = [&](standin::Server &) { std::ranges::for_each(spoilt, spoil); };
        play({.name = "files-" + std::string(name), .frame = 0.25, .folder = disk.path(), .prepare = prepare},
             writesToAFriend);

        const std::string log = contentOf(disk.path() + "client/game.log");
        for (const fs::path &file : spoilt) {
            SCOPED_TRACE(name + (" " + file.filename().string()));
            // The second evening has written a new file under the old name, and the damaged one
            // lies beside it.
            EXPECT_TRUE(fs::is_regular_file(file));
            EXPECT_TRUE(fs::exists(file.string() + ".damaged"));
            EXPECT_TRUE(file == his.role || log.find(file.string()) != log.npos);
        }
        // What was set aside is the folder that makeUnreadable made, so the old messages are still
        // inside it, byte for byte.
        if (!isRoleSpoilt)
            EXPECT_EQ(contentOf(his.messages.string() + ".damaged/whole"),
                      contentOf(Belongings(first.path()).messages));
    }
}

TEST(DamagedFiles, aRoleThatCannotBeReadIsLeftAlone) {
    const TemporaryFolder disk;
    play({.name = "role-whole", .frame = 0.25, .folder = disk.path()}, writesToAFriend);
    const fs::path role = Belongings(disk.path()).role;
    const std::string whole = contentOf(role);
    const auto prepare = [&](standin::Server &) { makeUnreadable(role); };
    play({.name = "role-unreadable", .start = Start::launch, .folder = disk.path(), .prepare = prepare},
         [](Traveller &traveller) -> Script {
             traveller.expects("Failed to read socket");
             co_await traveller.taps("loginlayer_1/5/1");
             co_await traveller.taps("gonggaolayer/6");
             co_await traveller.taps("accountlayer/Button_2344");
             co_await traveller.sees("'The connection was lost.'");
         });
    // The role is still the folder with the old file in it: it was neither replaced by a new role
    // nor moved to another name.
    EXPECT_EQ(contentOf(role / "whole"), whole);
    EXPECT_NE(contentOf("build/shots/role-unreadable.log").find(role.string() + " can't be read"), std::string::npos);
}
