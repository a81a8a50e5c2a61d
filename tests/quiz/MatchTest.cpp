/*
 * Plays quiz matches by feeding in server messages and letting time pass, then checks the labels,
 * the buttons and the requests sent. A match against a person needs the opponent message, the
 * questions and then a round message for each change of turn; against a robot the opponent message
 * is enough and the turns go on by themselves. The opening countdown takes 3 seconds, hence the
 * pass(3.5) before many tests act, and a question lasts 20.
 */
#include "Classes/Common/SqliteQuery.h"
#include "Classes/Data/Tables/RobotTables.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Quiz/CPkToTheEndLayer.h"
#include "Classes/UI/Quiz/QuizPopups.h"
#include "extensions/Studio/GUI/LabelAtlas.h"
#include "tests/game/HomeStage.h"

using namespace Dunmarrow;
using namespace orvel2d;
using standin::Payload;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int kNext = 1, kGrabbed = 2, kChanged = 3;
constexpr const char *kMine = "Which planet is nearest to the sun?", *kOthers = "Which planet is the largest?";

struct QuizMatch : HomeStage {
    ~QuizMatch() override { CSqliteDatabase::getInstance().close(); }

    void tell(MessageName name, const Payload &payload = Payload()) { receive(name.type, name.id, payload); }
    // The match opens with the questions, not yet with the opponent. Side 1 lets the player begin,
    // side 2 the rival. Ten slots hold one question and ten another, so the title shows whose turn
    // it is.
    void beginAgainstPerson(int side) {
        tell(kQuizOpponent, Payload().u8(1).u8(side).u8(0).text("Bran", 24));
        EXPECT_FALSE(CPkToTheEndLayer::isOpen());
        Payload questions;
        for (int slot = 0; slot < 20; ++slot)
            questions.u16(1).u16(slot < 10 ? 1 : 2);
        tell(kQuizQuestions, questions);
    }
    void tellState(int state, bool isMyTurn, int round, int value, int first = 0, int second = 0) {
        tell(kQuizRound, Payload().u8(state).u8(isMyTurn).u8(round).u8(first).u8(second).i32(value));
    }

    static CPkToTheEndLayer *match() { return CPkToTheEndLayer::instance(); }
    static std::string text(const char *label) { return textOf(match(), label); }
    static bool takesTouches(const char *button) { return findWidget(match()->GetLayout(), button)->isTouchEnabled(); }
};

TEST_F(QuizMatch, theOneWhoIsSecondWaitsAndCanBeRobbed) {
    beginAgainstPerson(2);
    pass(3.5);
    EXPECT_EQ(text("LabelTitle"), kOthers);
    // The new question is packed into one value: 4 in the lower 16 bits and 1 above them.
    tellState(kChanged, false, 1, 4 | 1 << 16);
    EXPECT_EQ(text("LabelTitle"), "What is the capital of France?");
    pass(25);
    EXPECT_EQ(text("LabelDc"), "00.00");
    EXPECT_THAT(requests(), IsEmpty());

    // The scores come in the order of the sides, so on side 2 the second one is the player's own.
    // It travels as one byte, where -2 is 254, and has to be read back as signed.
    tellState(kNext, true, 1, 1, 1, -2);
    EXPECT_EQ(text("LabelTitle"), kMine);
    EXPECT_EQ(text("MyRightNum"), "-2");
    EXPECT_EQ(text("OtherRightNum"), "1");
    EXPECT_TRUE(takesTouches("btn1"));

    tellState(kGrabbed, false, 1, 1);
    for (const char *button : {"btn1", "BtnChange", "BtnReponder"})
        EXPECT_FALSE(takesTouches(button)) << button;
    pass(25);
    EXPECT_THAT(requests(), IsEmpty());
}

TEST_F(QuizMatch, theAnswersStayWhereTheyWereReadDuringTheCountdown) {
    const auto answers = [] {
        std::vector<std::string> texts;
        for (const char *button : {"btn1", "btn2", "btn3", "btn4"})
            texts.push_back(textOf(findWidget<ui::Label>(findWidget(match()->GetLayout(), button), "Label")));
        return texts;
    };
    // Repeated because a single match could agree by chance if the answers were placed anew after
    // the countdown.
    for (int round = 0; round < 8; ++round) {
        beginAgainstPerson(1);
        const std::vector<std::string> read = answers();
        pass(3.5);
        EXPECT_TRUE(takesTouches("btn1"));
        EXPECT_EQ(answers(), read);
        leaveHomePage();
    }
}

TEST_F(QuizMatch, whatIsOutOfRangeChangesNothing) {
    tellState(kNext, true, 1, 1); // without a match
    tell(kQuizOpponent, Payload().u8(9));
    beginAgainstPerson(1);
    pass(3.5);
    for (const int round : {0, 11, 255})
        for (const int state : {kNext, kGrabbed, kChanged})
            tellState(state, false, round, 1);
    tellState(9, true, 1, 1);
    tellState(kChanged, true, 1, -1);
    EXPECT_EQ(match()->getNowTrunk(), 1);
    EXPECT_EQ(text("LabelTitle"), kMine);

    press(match(), "BtnChange");
    press(match(), "btn1");
    EXPECT_THAT(requests(), ElementsAre("6/17:5", "6/17:2"));
}

TEST_F(QuizMatch, timeRunsOutOnceAndNotIntoTheNextMatch) {
    beginAgainstPerson(1);
    // One second short of the 23 that countdown and question take. A timer left over from this
    // match would fire early in the next one and send a request there.
    pass(22);
    leaveHomePage();
    beginAgainstPerson(1);
    pass(22);
    EXPECT_THAT(requests(), IsEmpty());
    pass(30);
    EXPECT_THAT(requests(), ElementsAre("6/17:2"));
}

TEST_F(QuizMatch, aStateDuringTheCountdownEndsIt) {
    beginAgainstPerson(2);
    tellState(kNext, true, 1, 0);
    press(match(), "btn1");
    pass(30);
    EXPECT_THAT(requests(), ElementsAre("6/17:2"));
}

TEST_F(QuizMatch, withoutRobotsInTheTableItIsADrawAndTheNextCanBePlayed) {
    // The table counts as empty for the first match only; the number is put back before the
    // checks, so the second match has robots again.
    const int robots = std::exchange(g_nPkRobootNum, 0);
    tell(kQuizOpponent, Payload().u8(2));
    pass(10 * 30, 0.1f);
    g_nPkRobootNum = robots;
    EXPECT_THAT(requests(), ElementsAre("6/17:2"));
    EXPECT_EQ(CPkToTheEndData::getInstance().getResult(), PkResult::Draw);

    leaveHomePage();
    tell(kQuizOpponent, Payload().u8(2));
    pass(3.5);
    press(match(), "BtnChange");
    EXPECT_EQ(text("ChangeNum"), "2");
    EXPECT_THAT(requests(), IsEmpty());
}

TEST_F(QuizMatch, aQuestionThatTheRobotHasAnsweredCannotBeGrabbed) {
    tell(kQuizOpponent, Payload().u8(2));
    pass(3.5);
    press(match(), "btn1");
    pass(1.5);
    ASSERT_TRUE(takesTouches("BtnReponder"));
    // The moment of the robot's answer is not known beforehand, so this steps in tenths of a
    // second, for at most the 20 seconds of a question, until the button goes dead. The press that
    // follows must not use up a grab.
    for (int tick = 0; tick < 200 && takesTouches("BtnReponder"); ++tick)
        pass(0.1);
    press(match(), "BtnReponder");
    EXPECT_FALSE(takesTouches("btn1"));
    pass(1.5);
    EXPECT_EQ(match()->getNowTrunk(), 2);
    EXPECT_EQ(text("ResponderNum"), "3");
}

TEST_F(QuizMatch, theWaitCountsDownToNothingAndStaysAWhile) {
    tell(kQuizStart);
    const auto *seconds = findWidget<ui::LabelAtlas>(CPkToTheEndWaitLayer::instance()->GetLayout(), "Image");
    pass(1.2);
    EXPECT_STREQ(seconds->getStringValue(), "9");
    tell(kQuizStart);
    pass(13);
    EXPECT_STREQ(seconds->getStringValue(), "0");
    tell(kQuizOpponent, Payload().u8(2));
    EXPECT_FALSE(shown<CPkToTheEndWaitLayer>());
}

TEST_F(QuizMatch, aSilentServerIsGivenUpOnWhereverItIsAwaited) {
    const auto isLeftAfter = [this](double seconds) {
        const auto isWaiting = [] { return CPkToTheEndLayer::isOpen() || CPkToTheEndWaitLayer::isOpen(); };
        // Looks one second before and one second after the limit, so the match has to be still
        // open at the first look and gone at the second.
        pass(seconds - 1);
        const bool hasWaited = isWaiting();
        pass(2);
        return hasWaited && !isWaiting() && scene->GetCurInterfaceLayer() == EventPkInterface;
    };
    tell(kQuizStart);
    tell(kQuizOpponent, Payload().u8(1).u8(1).u8(0).text("Bran", 24));
    EXPECT_TRUE(isLeftAfter(15)) << "for the questions";

    beginAgainstPerson(2);
    EXPECT_TRUE(isLeftAfter(3 + 20 + 15)) << "for the rival's answer";

    beginAgainstPerson(1);
    pass(3.5);
    press(match(), "btn1");
    // 14 seconds stay just below the limit of 15. The next round has to end that wait, or it would
    // run out one second into the new question; the second answer then starts a full wait of its
    // own.
    pass(14);
    tellState(kNext, true, 2, 0);
    pass(14);
    press(match(), "btn1");
    EXPECT_TRUE(isLeftAfter(15)) << "for the verdict on his own";
    EXPECT_EQ(player.getPkNum(), 0);
}

TEST_F(QuizMatch, theResultShowsUpToThreeDigitsAndCountsWhenItIsLeft) {
    // 7 points need one place and 120 need three; 1000 has more digits than there are places and
    // still shows three. Result 9 is unknown and hides the picture. Points are added when the
    // message arrives, the match is counted only on exit.
    const struct {
        int result, forMatch, forAnswers, digits;
    } kCases[] = {{3, 5, 2, 1}, {1, 100, 20, 3}, {9, 1000, 0, 3}};
    int total = 0, matches = 0;
    for (const auto &[result, forMatch, forAnswers, digits] : kCases) {
        tell(kQuizResult, Payload().u8(result).u16(forMatch).u16(forAnswers));
        const CPkEndLayer *end = shown<CPkEndLayer>();
        for (int place = 1; place <= 3; ++place)
            EXPECT_EQ(findWidget(end->GetLayout(), formatString("imageNum%d", place))->isVisible(), place <= digits);
        EXPECT_EQ(findWidget(end->GetLayout(), "image")->isVisible(), result <= 3);
        EXPECT_EQ(player.getPkScroce(), total += forMatch + forAnswers);
        EXPECT_EQ(player.getPkNum(), matches);
        press(end, "BtnExit");
        EXPECT_EQ(player.getPkNum(), ++matches);
    }
}

} // namespace
