/*
 * Checks that a patch folder stays usable when two processes update it together and when one is
 * killed on the way. updateTo() runs a server and an update in the calling process, which can kill
 * itself at a chosen moment; startGame() makes a child that waits for a pipe to close before it
 * updates. The tests then compare files, recorded version and requests.
 */
#include "tests/patch/Installation.h"

#include <sys/wait.h>
#include <unistd.h>

using testing::AnyOf;

namespace {

// The content depends on both letter and path, so a mixture of two versions, or a file under the
// wrong name, has a checksum that fits neither.
Files version(char letter) {
    Files files;
    for (const char *path : {"a.txt", "data/Hero.dat", "json/menu.json", "new/1", "new/2"})
        files[path] = std::string(50'000, letter) + path;
    return files;
}

std::string updateTo(Installation &game, const Files &files, int killedAt = -1) {
    PatchServer server;
    std::atomic<int> moment = 0;
    // Counts the halves about to be sent, from 0, so -1 matches none. Server and patcher share the
    // process, so the signal takes both. The counter is atomic because answers are sent from
    // several threads.
    server.onEveryHalf = [&] {
        if (moment++ == killedAt)
            std::raise(SIGKILL);
    };
    server.offer("1.0.2", files);
    game.useServer(server.address());
    const std::string end = game.update();
    game.kits.stop(); // no thread is left to be forked with
    return end;
}

// A process that updates when the pipe is closed, and leaves with 0 when that has worked.
pid_t startGame(Installation &game, const int (&start)[2]) {
    const pid_t process = ::fork();
    // The child goes on below and closes its own writing end, or its read would wait for itself
    // and never see the pipe end.
    if (process != 0)
        return process;
    ::close(start[1]);
    char none;
    ::_exit(::read(start[0], &none, 1) == 0 && game.update() == "finished" ? 0 : 1);
}

} // namespace

TEST(TwoGames, thatStartTogetherUpdateOneFolder) {
    const Files files = version('a');
    for (int time = 0; time < 5; ++time) {
        SCOPED_TRACE(time);
        Installation game;
        int start[2];
        ASSERT_EQ(::pipe2(start, O_CLOEXEC), 0);
        const std::array processes{startGame(game, start), startGame(game, start)};
        PatchServer server; // its threads are not to be forked
        server.offer("1.0.2", files);
        // The children find the address in the settings on disk, so it is written before the pipe
        // is closed and lets both go.
        game.useServer(server.address());
        ::close(start[1]);
        ::close(start[0]);
        for (const pid_t process : processes) {
            int end = 0;
            ::waitpid(process, &end, 0);
            EXPECT_EQ(end, 0);
        }
        EXPECT_TRUE(game.patched() == files);
        EXPECT_EQ(game.recorded(), R"({"res_version":"1.0.2"})");
        // One process asks for the version, the manifest and five files, the other for the
        // version: 2 + 5 + 1 = 8.
        EXPECT_EQ(server.takeRequests().size(), files.size() + 3) << "the second asks for the version alone";
    }
}

TEST(KilledDeathTest, leavesWholeFilesAndTheNextLaunchFinishes) {
    // This style forks without starting the test program anew, so the child works on the very
    // folder that is looked at afterwards.
    GTEST_FLAG_SET(death_test_style, "fast");
    const Files before = version('b'), after = version('a');
    // With five files that is 2 * (2 + 5) = 14 moments, 0 to 13.
    const int moments = 2 * (2 + int(after.size())); // before each half of the versions, the manifest and the files
    for (int moment = 0; moment < moments; ++moment) {
        SCOPED_TRACE(moment);
        Installation game;
        for (const auto &[path, content] : before)
            game.folder.write("download/assets/" + path, content);
        game.folder.write("download/app_local.json", R"({"res_version":"1.0.1"})");
        EXPECT_EXIT(updateTo(game, after, moment), testing::KilledBySignal(SIGKILL), "");

        const Files left = game.patched();
        EXPECT_EQ(left.size(), before.size());
        // Old and new files may stand side by side, but each has to be whole.
        for (const auto &[path, content] : left)
            EXPECT_THAT(md5Of(content), AnyOf(md5Of(before.at(path)), md5Of(after.at(path)))) << path;
        // The last moment still lies before the second half of a file, so the new version can't
        // have been recorded yet.
        EXPECT_EQ(game.recorded(), R"({"res_version":"1.0.1"})");

        EXPECT_EQ(updateTo(game, after), "finished");
        EXPECT_TRUE(game.patched() == after);
    }
}
