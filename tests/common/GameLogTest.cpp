/*
 * Checks the exact lines that the logging calls put into the log file and on the console. The
 * fixture owns a temporary file; open() hands it to the logger, and a test that skips this sees
 * the behaviour without a log file. written() empties the file, runs one call with the console
 * captured and gives back what reached the file, so each expectation covers that call alone.
 */
#include "Classes/Common/GameLog.h"

#include <gmock/gmock.h>

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

namespace {

class GameLog : public testing::Test {
protected:
    // The logger has to let go of the file before it is closed, or a later log call would write to
    // a closed stream.
    ~GameLog() override {
        setLogFile(nullptr);
        std::fclose(m_file);
    }

    // What the call writes to the file; the console's share is in `console`.
    std::string written(const std::function<void()> &call) {
        // Truncating does not move the stream's position. Without going back to the start, the
        // next write would leave a gap of zero bytes before it.
        std::fseek(m_file, 0, SEEK_SET);
        if (ftruncate(fileno(m_file), 0) != 0)
            ADD_FAILURE();
        testing::internal::CaptureStdout();
        call();
        // Text still in the buffer of stdout would otherwise miss the capture and turn up in a
        // later one.
        std::fflush(stdout);
        console = testing::internal::GetCapturedStdout();
        std::string text(4096, '\0');
        // C streams need a seek or flush between writing and reading. The read takes at most 4096
        // bytes, which bounds what a test can compare.
        std::fseek(m_file, 0, SEEK_SET);
        text.resize(std::fread(text.data(), 1, text.size(), m_file));
        return text;
    }

    void open() { setLogFile(m_file); }

    std::string console;

private:
    std::FILE *m_file = std::tmpfile();
};

} // namespace

TEST_F(GameLog, withoutFileOnlyTheConsoleIsWritten) {
    EXPECT_EQ(logError("lost"), -1);
    EXPECT_EQ(written([] { logTips("ready"); }), "");
    EXPECT_THAT(console, HasSubstr("[ORVEL]: TIPS: Info{ready} [func=operator(),line="));
}

TEST_F(GameLog, levelsHaveTags) {
    open();
    EXPECT_EQ(written([] {
                  logTrace("%d", 1);
                  logDebug("%d", 2);
                  logInfo("%d", 3);
                  logWarning("%d", 4);
                  logError("%d", 5);
                  logFatal("%d", 6);
              }),
              "[T]1\n[D]2\n[I]3\n[W]4\n[E]5\n[F]6\n");
    // The tags belong to levels 1 to 6; the numbers on either side, 0 and 7, and negative ones get
    // the neutral tag.
    EXPECT_STREQ(logLevelTag(0), "[N]");
    EXPECT_STREQ(logLevelTag(7), "[N]");
    EXPECT_STREQ(logLevelTag(-1), "[N]");
}

TEST_F(GameLog, formsSayWhatTheyMean) {
    open();
    const auto file = written([] { gameLog::assertion("GetEvolutionCoefficientData", 133); });
    EXPECT_EQ(file, "[E][ORVEL]: ASSERT: {GetEvolutionCoefficientData, 133}\n");
    // A bare assertion goes to the file alone, while assertInfo below also gives a tip on the
    // console.
    EXPECT_EQ(console, "");

    EXPECT_EQ(written([] { gameLog::assertInfo("id<max", "Register", 7); }),
              "[E][ORVEL]: ASSERT: Info{id<max} {Register, 7}\n");
    EXPECT_THAT(console, HasSubstr("[ORVEL]: TIPS: Info{id<max} [func=Register,line=7]"));

    EXPECT_EQ(written([] { gameLog::errorValue(20001, "GetItemBaseByID", 9); }),
              "[E][ORVEL]: ERROR: [20001] {GetItemBaseByID, 9}\n");
    EXPECT_EQ(written([] { logErrorFormat("Query", 3, "%s", ""); }), "[F][ORVEL]: ERROR: Info{} [func=Query,line=3]\n");
}

TEST_F(GameLog, birthAndDeathNameTheClass) {
    struct CTopMoneyLayer {
        CTopMoneyLayer() { logCreateNow("CTopMoneyLayer", this); }
        ~CTopMoneyLayer() { logDestroyNow("CTopMoneyLayer", this); }
    };
    open();
    // The temporary dies at the end of its own statement, so both lines land in one captured text.
    EXPECT_THAT(written([] { CTopMoneyLayer(); }),
                AllOf(HasSubstr("{CTopMoneyLayer}: create now![0x"), HasSubstr("[func=CTopMoneyLayer, line="),
                      HasSubstr("{CTopMoneyLayer}: destroy now![0x"), HasSubstr("[func=~CTopMoneyLayer, line=")));
}

TEST_F(GameLog, longTextsAreCut) {
    open();
    // Of the 3001 characters 2047 stay, which with the terminator makes 2048. The closing brace is
    // still written, but the exclamation mark is lost.
    const std::string line = written([] { logTipsFormat("f", 1, "%s!", std::string(3000, 'x').c_str()); });
    EXPECT_THAT(line, AllOf(HasSubstr("{" + std::string(2047, 'x') + "}"), Not(HasSubstr("!"))));
}
