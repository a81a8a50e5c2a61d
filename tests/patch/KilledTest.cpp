#include "tests/patch/Installation.h"

using testing::AnyOf;

namespace {

Files version(char letter) {
    Files files;
    for (const char *path : {"a.txt", "data/Hero.dat", "json/menu.json", "new/1", "new/2"})
        files[path] = std::string(50'000, letter) + path;
    return files;
}

std::string updateTo(Installation &game, const Files &files, int killedAt = -1) {
    PatchServer server;
    std::atomic<int> moment = 0;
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

} // namespace

TEST(KilledDeathTest, leavesWholeFilesAndTheNextLaunchFinishes) {
    GTEST_FLAG_SET(death_test_style, "fast");
    const Files before = version('b'), after = version('a');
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
        for (const auto &[path, content] : left)
            EXPECT_THAT(md5Of(content), AnyOf(md5Of(before.at(path)), md5Of(after.at(path)))) << path;
        EXPECT_EQ(game.recorded(), R"({"res_version":"1.0.1"})");

        EXPECT_EQ(updateTo(game, after), "finished");
        EXPECT_TRUE(game.patched() == after);
    }
}
