/*
 * Plays quiz matches with the requests of a client and reads turn, round and scores from the bytes
 * of kQuizRound. The number of matches already played decides the opponent. With none it is a
 * robot, and the client merely reports a result and a score; after one it is a person, who takes
 * turns and whose delays wait() lets pass. A match has to be begun first, as rounds outside of one
 * are refused.
 */
#include "standin/quiz/Quiz.h"
#include "standin/shared/Purse.h"
#include "tests/standin/RuleStage.h"

#include <set>

using namespace standin;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int kAnswer = 1, kGrab = 2, kChange = 3;

struct QuizMatches : RuleStage {
    Answers begin(int matchesBefore) {
        part<Quiz>().matches = matchesBefore;
        EXPECT_THAT(ask(kQuizStart).names(), ElementsAre(kQuizStart));
        return wait(2);
    }
    Answers beginAgainstRobot() { return begin(0); }
    Answers beginAgainstPerson() { return begin(1); }
    Answers say(int first, int second = 0) { return ask(kQuizRound, Payload().u8(first).u8(second)); }

    // State, whose turn, round, the player's score.
    static std::vector<int> state(const Answers &answers) {
        Fields fields = answers[kQuizRound];
        // The score can fall below zero and travels as a byte, so 255 is -1. The braces make sure
        // that the fields are read from left to right.
        return {fields.u8(), fields.u8(), fields.u8(), std::int8_t(fields.u8())};
    }
};

TEST_F(QuizMatches, aRobotsResultPaysOnce) {
    const struct {
        // A win is 1, a draw 2 and a loss 3. They bring 20, 10 and 5 points plus the score, as in
        // 20 + 13 = 33, but a score below zero takes nothing away: -3 still leaves 5.
        int result, score, points;
    } kCases[] = {{1, 13, 33}, {2, 4, 14}, {3, -3, 5}};
    for (const auto &[result, score, points] : kCases) {
        const int before = part<Purse>().quizScore;
        EXPECT_THAT(beginAgainstRobot().names(), ElementsAre(kQuizOpponent));
        EXPECT_EQ(say(4, 0).refusal(), Refusal::NoSuchBattle);
        EXPECT_EQ(say(1, 14).refusal(), Refusal::NoSuchBattle);

        const Answers end = say(result, score);
        Fields told = end[kQuizResult];
        EXPECT_EQ(told.u8(), result);
        EXPECT_EQ(told.u16() + told.u16(), points);
        EXPECT_EQ(say(result, score).refusal(), Refusal::NoSuchBattle);
        EXPECT_EQ(part<Purse>().quizScore, before + points);
        EXPECT_EQ(record(87).u8(), 1);
    }
}

TEST_F(QuizMatches, needTheLevelAndAreTenADay) {
    part<Quiz>().matches = 10;
    EXPECT_EQ(ask(kQuizStart).refusal(), Refusal::NoChallengesLeft);
    nextDay();
    EXPECT_TRUE(ask(kQuizStart).has(kQuizStart));
    beginAs(Start::levelNine);
    EXPECT_FALSE(ask(kQuizStart).has(kQuizStart));
}

TEST_F(QuizMatches, aPersonAnswersInHisHalfAndChangesHisFifthQuestion) {
    const Answers begun = beginAgainstPerson();
    std::set<int> questions;
    for (Fields dealt = begun[kQuizQuestions]; !dealt.isEmpty();)
        questions.insert(dealt.i32());
    EXPECT_EQ(questions.size(), 20);

    for (int round = 1, known = 0; round <= 10; ++round) {
        EXPECT_THAT(state(say(kAnswer, 0)), ElementsAre(1, 0, round, 0));
        EXPECT_EQ(say(kAnswer, 1).refusal(), Refusal::NoSuchBattle);
        const Answers meanwhile = wait(3);
        // He needs more than 3 seconds to answer, so nothing is heard of him yet, except in round
        // 5, when he swaps his question for one that isn't among the 20 dealt.
        ASSERT_EQ(meanwhile.has(kQuizRound), round == 5);
        if (round == 5) {
            EXPECT_THAT(state(meanwhile), ElementsAre(3, 0, 5, 0));
            EXPECT_FALSE(questions.contains(meanwhile[kQuizRound].skip(5).i32()));
        }
        const Answers his = wait(1);
        known += his[kQuizRound].skip(5).i32();
        EXPECT_EQ(his[kQuizRound].skip(4).u8(), known);
        ASSERT_EQ(his.has(kQuizResult), round == 10);
        if (round == 10)
            EXPECT_EQ(his[kQuizResult].u8(), known > 0 ? 3 : 2);
    }
}

TEST_F(QuizMatches, grabsAndChangesAreThreeEach) {
    beginAgainstPerson();
    const auto grabSucceeds = [&] { return say(kGrab)[kQuizRound].skip(5).i32() == 1; };
    // A grab that fails doesn't use up one of the three.
    EXPECT_FALSE(grabSucceeds()); // his own question
    for (int round = 1; round <= 3; ++round) {
        EXPECT_THAT(say(kChange).names(), IsEmpty());
        say(kAnswer, 0);
        EXPECT_TRUE(grabSucceeds());
        EXPECT_FALSE(wait(10).has(kQuizRound)); // the other no longer answers it
        // A wrong answer to a grabbed question costs a point, so the score goes -1, -2, -3.
        EXPECT_THAT(state(say(kAnswer, 0)), ElementsAre(1, 1, round + 1, -round));
    }
    EXPECT_EQ(say(kChange).refusal(), Refusal::NoSuchBattle);
    say(kAnswer, 0);
    EXPECT_FALSE(grabSucceeds());
}

TEST_F(QuizMatches, oneThatIsLeftDoesNotGoOn) {
    beginAgainstPerson();
    // The other's answer is still to come when the next match begins, and it must not arrive
    // there.
    say(kAnswer, 1);
    beginAgainstPerson();
    EXPECT_FALSE(wait(10).has(kQuizRound));
    EXPECT_THAT(state(say(kAnswer, 0)), ElementsAre(1, 0, 1, 0));

    beginAgainstRobot();
    signInAnew();
    EXPECT_EQ(say(1, 10).refusal(), Refusal::NoSuchBattle);
}

} // namespace
