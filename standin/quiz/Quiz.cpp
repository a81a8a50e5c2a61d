// The quiz. Against its robot the client plays alone and tells the result; against one of the others the server is
// referee and opponent. The player is first in every round. A match counts when it ends, so one that is left costs
// nothing.

#include "standin/quiz/Quiz.h"

#include "standin/Replies.h"
#include "standin/friends/Friends.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Purse.h"

#include <array>

namespace standin {

namespace {

constexpr int kMatchesADay = 10, kRounds = 10, kGrabs = 3, kChanges = 3;
constexpr double kSecondsToThink = 4;
constexpr int kRoundOfHisChange = 5;

enum Opponent { nobody, person, robot };
enum Result { win = 1, draw, loss };
enum Request { answer = 1, grab, change };
enum State { nextQuestion = 1, grabbed, changed };

struct QuizMatch {
    int opponent = nobody;
    int round = 1;
    bool isSecondHalf = false;
    bool isPlayersTurn = true;
    int score = 0;
    int othersScore = 0;
    int grabs = 0;
    int changes = 0;
    int spareQuestion = 0; // that the other changes to

    REMEMBERED(QuizMatch, opponent, round, isSecondHalf, isPlayersTurn, score, othersScore, grabs, changes,
               spareQuestion)
};

// Every turn of every match has its own number. What was planned in one is dropped in the next.
struct QuizTurns {
    int current = 0;

    REMEMBERED(QuizTurns, current)
};

void beginTurn(Player &player) {
    ++player.part<QuizTurns>().current;
}

void laterInThisTurn(Player &player, double seconds, void (*what)(Player &)) {
    player.later(seconds, [turn = player.part<QuizTurns>().current, what](Player &player) {
        if (player.part<QuizTurns>().current == turn)
            what(player);
    });
}

void dropMatch(Player &player) {
    player.part<QuizMatch>() = {};
    beginTurn(player);
}

// Each as its four bytes on the wire: its subject, from 1, and its place among those of that subject.
std::vector<int> allQuestions() {
    constexpr std::array kSubjects{"Science", "Lifestyle", "History", "Geography", "Sport", "Entertainment"};
    std::vector<int> questions;
    for (int kind = 1; kind <= std::ssize(kSubjects); ++kind)
        for (int number = 0; const TableRow &row : table("Questions").rows())
            if (row.text("subject") == kSubjects[kind - 1])
                questions.push_back(kind | ++number << 16);
    return questions;
}

// None comes twice.
void dealQuestions(Player &player) {
    std::vector<int> left = allQuestions();
    const auto deal = [&] {
        const auto drawn = left.begin() + player.roll(int(left.size()));
        const int question = *drawn;
        left.erase(drawn);
        return question;
    };
    Payload questions;
    for (int dealt = 0; dealt < 2 * kRounds; ++dealt)
        questions.i32(deal());
    player.part<QuizMatch>().spareQuestion = deal();
    player.send(kQuizQuestions, questions);
}

void findOpponent(Player &player) {
    constexpr int kPlayerIsFirst = 1;
    const Opponent opponent = player.part<Quiz>().matches % 2 == 0 ? robot : person;
    player.part<QuizMatch>().opponent = opponent;
    if (opponent == robot)
        return player.send(kQuizOpponent, Payload().u8(robot));
    const Other &other = others()[player.roll(int(others().size()))];
    player.send(kQuizOpponent, Payload().u8(person).u8(kPlayerIsFirst).u8(other.gender).text(other.name, 24));
    dealQuestions(player);
}

void startMatch(Player &player, Fields) {
    requireOpen(player, "Open_FightEnd");
    require(player.part<Quiz>().matches < kMatchesADay, Refusal::NoChallengesLeft);
    dropMatch(player);
    player.send(kQuizStart);
    laterInThisTurn(player, kSecondsToAnswer, findOpponent);
}

void endMatch(Player &player, int result, int score) {
    constexpr int kForWin = 20, kForDraw = 10, kForDefeat = 5;
    const int forResult = result == win    ? kForWin
                          : result == draw ? kForDraw
                                           : kForDefeat,
              forAnswers = std::max(score, 0);
    ++player.part<Quiz>().matches;
    gain(player, Kind::QuizScore, forResult + forAnswers);
    dropMatch(player);
    player.send(kQuizResult, Payload().u8(result).u16(forResult).u16(forAnswers));
}

void takeResultAgainstRobot(Player &player, Fields request) {
    const int result = request.u8();
    const auto score = static_cast<std::int8_t>(request.u8()); // wrong answers cost points
    require(result >= win && result <= loss && score <= kRounds + kGrabs, Refusal::NoSuchBattle);
    endMatch(player, result, score);
}

void sendState(Player &player, State state, int value) {
    const QuizMatch &match = player.part<QuizMatch>();
    player.send(
        kQuizRound,
        Payload().u8(state).u8(match.isPlayersTurn).u8(match.round).u8(match.score).u8(match.othersScore).i32(value));
}

void judge(Player &player, bool isRight);

void beginOthersHalf(Player &player) {
    if (player.part<QuizMatch>().round == kRoundOfHisChange)
        laterInThisTurn(player, kSecondsToThink / 2,
                        [](Player &player) { sendState(player, changed, player.part<QuizMatch>().spareQuestion); });
    laterInThisTurn(player, kSecondsToThink, [](Player &player) { judge(player, player.roll(5) < 3); });
}

// A wrong answer costs a point only where the question was grabbed.
void judge(Player &player, bool isRight) {
    QuizMatch &match = player.part<QuizMatch>();
    if (isRight)
        ++(match.isPlayersTurn ? match.score : match.othersScore);
    else if (match.isPlayersTurn && match.isSecondHalf)
        --match.score;

    if (match.isSecondHalf && match.round == kRounds) {
        sendState(player, nextQuestion, isRight);
        const int lead = match.score - match.othersScore;
        return endMatch(player, lead > 0 ? win : lead == 0 ? draw : loss, match.score);
    }
    if (match.isSecondHalf)
        ++match.round;
    match.isSecondHalf = !match.isSecondHalf;
    match.isPlayersTurn = !match.isSecondHalf;
    beginTurn(player);
    sendState(player, nextQuestion, isRight);
    if (match.isSecondHalf)
        beginOthersHalf(player);
}

// One that crosses the other's answer on the line comes too late, which is no fault.
void grabQuestion(Player &player) {
    QuizMatch &match = player.part<QuizMatch>();
    const bool succeeds = !match.isPlayersTurn && match.grabs < kGrabs;
    if (succeeds) {
        ++match.grabs;
        match.isPlayersTurn = true;
        beginTurn(player);
    }
    sendState(player, grabbed, succeeds);
}

void playRound(Player &player, Fields request) {
    QuizMatch &match = player.part<QuizMatch>();
    require(match.opponent != nobody, Refusal::NoSuchBattle);
    if (match.opponent == robot)
        return takeResultAgainstRobot(player, request);
    const int asked = request.u8();
    if (asked == grab)
        return grabQuestion(player);
    require(match.isPlayersTurn, Refusal::NoSuchBattle);
    if (asked == answer)
        return judge(player, request.u8() == 1);
    require(asked == change && ++match.changes <= kChanges, Refusal::NoSuchBattle); // only his opponent would be told
}

void writeQuiz(Player &player, Payload &record) {
    record.at(87).u8(player.part<Quiz>().matches);
}

const Replies s_replies{{kQuizStart, startMatch}, {kQuizRound, playRound}};
const OnTheWayIn s_onTheWayIn(dropMatch);
const RecordFields s_recordFields(writeQuiz);

} // namespace

} // namespace standin
