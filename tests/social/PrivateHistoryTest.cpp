/*
 * Checks how private chats are stored, in a file per role named after its id. The history is one
 * instance shared by the tests, and signInAs() ends a session: unsaved lines of the role that
 * leaves are written, and its conversations are gone from memory. After that shownWith() loads the
 * file of whoever is signed in. Tests that want to see what was really stored therefore sign in
 * once more before they look.
 */
#include "Classes/Common/Paths.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/CPrivateChatHistory.h"
#include "standin/Payload.h"
#include "tests/data/signIn.h"
#include "tests/support/LogLines.h"
#include "tests/support/TemporaryFolder.h"

#include <csignal>
#include <gmock/gmock.h>
#include <sys/resource.h>

using namespace Dunmarrow;
using standin::Payload;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The length covers the first letter of the text, s for sent or r for received, and no zero ends
// it.
Payload message(std::uint64_t time, const std::string &text) {
    return Payload().u64(time).i32(std::ssize(text)).bytes(text);
}

class PrivateHistory : public testing::Test {
protected:
    PrivateHistory() {
        RootWritePath = folder.path();
        signInAs(7);
    }
    // The role leaves while the path is still set, as that can write a file; the folder is a
    // member and outlives this body.
    ~PrivateHistory() override {
        Data::CPlayer::getInstance().ReleaseAllData();
        RootWritePath.clear();
    }

    // Who was there leaves.
    static void signInAs(std::uint64_t roleId) {
        signIn([=](auto &record) { record.roleId = roleId; });
    }
    std::vector<std::string> shownWith(std::uint64_t friendId) {
        history.loadPrivateChatRecords();
        history.sortByTime(friendId);
        std::vector<std::string> texts;
        for (const SRecordChatMsg &each : history.conversationWith(friendId))
            texts.push_back(each.text);
        return texts;
    }

    TemporaryFolder folder;
    CPrivateChatHistory &history = CPrivateChatHistory::getInstance();
    // Two friends, the first without messages: 4 + 12 + 12 bytes for the number of friends and
    // their ids and counts, then two messages of 8 + 4 + 4 bytes, 60 in all.
    const std::string stored =
        Payload().i32(2).u64(1).i32(0).u64(2).i32(2).add(message(10, "sone")).add(message(20, "rtwo")).str();
};

using PrivateHistoryDeathTest = PrivateHistory;

} // namespace

TEST_F(PrivateHistory, isWrittenAsItWasRead) {
    folder.write("7.bin", stored);
    EXPECT_THAT(shownWith(2), ElementsAre("sone", "rtwo"));
    EXPECT_THAT(shownWith(2), ElementsAre("sone", "rtwo")) << "read once";
    std::filesystem::remove(folder.path() + "7.bin");
    signInAs(8);
    EXPECT_EQ(folder.read("7.bin"), stored);
}

TEST_F(PrivateHistory, keepsOldMessagesThatWereNeverShownAndGivesThemToNoOtherRole) {
    folder.write("7.bin", stored);
    // Added before the file was ever loaded, so saving has to join the two stored messages with
    // the new one.
    history.append(2, SRecordChatMsg::kReceived, "three");
    history.savePrivateChatRecords(); // the game is put away
    signInAs(8);
    EXPECT_THAT(shownWith(2), IsEmpty());
    history.append(2, SRecordChatMsg::kSent, "of another");
    signInAs(7);
    EXPECT_THAT(shownWith(2), ElementsAre("sone", "rtwo", "rthree"));
}

TEST_F(PrivateHistory, aFileIsLeftAloneWhileNothingIsWritten) {
    folder.write("7.bin", "rubbish");
    signInAs(7);
    EXPECT_EQ(folder.read("7.bin"), "rubbish");
}

TEST_F(PrivateHistory, survivesACutAtAnyByte) {
    // The first message ends at byte 44: a cut of 43 bytes keeps nothing, one of 44 to 59 keeps
    // that message.
    const std::size_t endOfFirst = stored.find("sone") + 4;
    for (std::size_t length = 0; length < stored.size(); ++length) {
        SCOPED_TRACE(length);
        const std::string role = std::to_string(100 + length), cut = stored.substr(0, length);
        folder.write(role + ".bin", cut);
        signInAs(100 + length);
        history.append(2, SRecordChatMsg::kReceived, "new");
        signInAs(100 + length);
        if (length < endOfFirst)
            EXPECT_THAT(shownWith(2), ElementsAre("rnew"));
        else
            EXPECT_THAT(shownWith(2), ElementsAre("sone", "rnew"));
        EXPECT_TRUE(std::filesystem::exists(folder.path() + role + ".bin.damaged"));
        EXPECT_EQ(folder.read(role + ".bin.damaged"), cut);
    }
}

TEST_F(PrivateHistory, believesNoCountOrLength) {
    const Payload lies[] = {Payload().u64(1).i32(-1), Payload().u64(1).i32(0x7FFFFFFF),
                            message(1, std::string(1024, 'r'))};
    for (std::uint64_t role = 100; const Payload &lie : lies) {
        Payload file;
        // Both counts claim far more than the file holds. The empty text is skipped, the next ends
        // at its zero although its length says 9, and the lie behind them doesn't cost the good
        // message.
        file.i32(0x7FFFFFFF).u64(2).i32(0x7FFFFFFF).add(message(1, "")).add(message(2, {"rgood\0bad", 9})).add(lie);
        folder.write(std::to_string(++role) + ".bin", file.str());
        signInAs(role);
        EXPECT_THAT(shownWith(2), ElementsAre("rgood"));
    }
}

TEST_F(PrivateHistory, whatCannotBeSavedIsReportedAndDropped) {
    LogLines log;
    RootWritePath = folder.path() + "missing/";
    history.append(2, SRecordChatMsg::kSent, "lost");
    signInAs(8);
    EXPECT_THAT(log.take(), testing::Contains(testing::HasSubstr("can't be saved")));
    RootWritePath = folder.path();
    EXPECT_THAT(shownWith(2), IsEmpty());
}

// The system kills whoever writes past the limit.
TEST_F(PrivateHistoryDeathTest, survivesAKillWhileItIsWritten) {
    // The fast style forks right at the check, so the child has the history in memory, while its
    // extra line and its limits never reach this process.
    GTEST_FLAG_SET(death_test_style, "fast");
    folder.write("7.bin", stored);
    const auto leaveUntilByte = [this](rlim_t byte) {
        history.append(2, SRecordChatMsg::kSent, "last words");
        const rlimit limit{byte, byte}, noCore{0, 0};
        setrlimit(RLIMIT_CORE, &noCore);
        setrlimit(RLIMIT_FSIZE, &limit);
        // If the signal were ignored, the write would fail with an error instead of killing the
        // process.
        std::signal(SIGXFSZ, SIG_DFL);
        history.savePrivateChatRecords();
    };
    // The new file would be 83 bytes, the old 60 and a message of 8 + 4 + 11, so the limits stop
    // it at the start, inside the first message and inside the new one.
    for (const rlim_t byte : {rlim_t{0}, rlim_t{30}, rlim_t{stored.size() + 5}}) {
        EXPECT_EXIT(leaveUntilByte(byte), testing::KilledBySignal(SIGXFSZ), "");
        EXPECT_EQ(folder.read("7.bin"), stored);
    }
    history.append(2, SRecordChatMsg::kSent, "three");
    signInAs(7);
    EXPECT_THAT(shownWith(2), ElementsAre("sone", "rtwo", "sthree"));
}
