/*
 * Plays the quiz against a robot and a person, once undisturbed, once with lost lines and once
 * with a server that refuses or says nothing. A match runs over ten rounds in which his turn and
 * the rival's alternate; the scripts tell whose it is by the buttons that take touches. buttonOf
 * picks the answer, grabsAndAnswers takes over a question of the rival, and hasMatchesLeft checks
 * on the entry page what the match has cost. The robot and the person come in turns by the number
 * of matches played, so the order of the matches within a script matters.
 */
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/UI/Quiz/CEventPKToEndLayer.h"
#include "Classes/UI/Quiz/CPkToTheEndLayer.h"
#include "standin/MessageNames.h"
#include "standin/Payload.h"
#include "standin/Tables.h"
#include "standin/quiz/Quiz.h"
#include "tests/journey/kit/Battles.h"
#include "tests/journey/kit/Steps.h"

using namespace Dunmarrow;
using Data::CPlayer;

namespace {

const std::string kEntry = "shape_entry_page/", kMatch = "askbattlelayer/", kEnd = "askpk_endlayer/";
const std::string kGrab = kMatch + "BtnReponder", kChange = kMatch + "BtnChange";

bool takesTouches(const std::string &path) {
    return Traveller::find<orvel2d::ui::Widget>(path)->isTouchEnabled();
}

std::string question() {
    return Traveller::textOf(kMatch + "LabelTitle");
}

// By the source of the database, not by what the client has loaded.
std::string buttonOf(bool isRight) {
    const standin::TableRow *known =
        standin::table("Questions").find([](const auto &row) { return row.text("question") == question(); });
    // A button is taken when its being right is what was asked for: with false it is the first
    // whose label isn't the answer. A question missing from the table skips the loop, and the text
    // returned instead names it when the tap finds nothing.
    for (int number = 1; known && number <= 4; ++number) {
        const std::string button = kMatch + "btn" + std::to_string(number);
        if ((Traveller::textOf(button + "/Label") == known->text("answer")) == isRight)
            return button;
    }
    return "no answer to " + question();
}

Traveller::Wait hasHisTurn(Traveller &traveller, int round) {
    // Both conditions are needed: the number tells the round, and the answers that take touches
    // tell that it's his part of it.
    return traveller.until("his turn in round " + std::to_string(round), [round] {
        return CPkToTheEndLayer::instance()->getNowTrunk() == round && takesTouches(kMatch + "btn1");
    });
}

Script grabsAndAnswers(Traveller &traveller, bool isRight) {
    co_await traveller.until("the rival's turn", [] { return takesTouches(kGrab); });
    const std::string rivals = question();
    co_await traveller.taps(kGrab);
    EXPECT_EQ(question(), rivals);
    co_await traveller.taps(buttonOf(isRight));
}

Script opensTheQuiz(Traveller &traveller) {
    co_await traveller.taps("mainbottomlayer/Button_activity");
    co_await traveller.taps("shape_doors/['The quiz']/'The quiz'");
    co_await traveller.sees(kEntry + "'Find a rival'");
}

// Facts and bars have these tags too, so no path leads there.
Script takesWay(Traveller &traveller, int tag) {
    auto *way = findWidget(CEventPKToEndLayer::instance()->GetLayout(), tag);
    // The widget is found by its tag inside the page's layout, and its origin on the screen is
    // what gets tapped.
    co_await traveller.tapsAt(way->convertToWorldSpace(orvel2d::CCPointZero));
}

Script startsAMatch(Traveller &traveller) {
    co_await traveller.taps(kEntry + "'Find a rival'");
    co_await traveller.sees(kMatch + "LabelTitle");
    EXPECT_FALSE(Traveller::find("pk_waitlayer"));
}

Script knowsAllUpTo(Traveller &traveller, int lastRound) {
    for (int round = 1; round <= lastRound; ++round) {
        co_await hasHisTurn(traveller, round);
        co_await traveller.taps(buttonOf(true));
    }
}

Script hasMatchesLeft(Traveller &traveller, int left) {
    co_await traveller.sees(kEntry + "'" + std::to_string(left) + " * 10'");
    EXPECT_FALSE(Traveller::find(kMatch + "LabelTitle"));
}

// The same ten rounds against either kind of rival.
Script playsAWholeMatch(Traveller &traveller, std::string rival) {
    const int scoreBefore = CPlayer::getInstance().getPkScroce();
    const auto hasPoints = [&](int points) { return traveller.reads(kMatch + "MyRightNum", std::to_string(points)); };

    co_await hasHisTurn(traveller, 1);
    co_await hasPoints(0);
    EXPECT_FALSE(takesTouches(kGrab));
    co_await traveller.taps(buttonOf(true));
    co_await traveller.waits(0.3);
    traveller.photograph(rival + "-right");
    co_await traveller.waits(1.5);
    co_await traveller.shows(rival + "-thinks", kMatch + "ImageOther");

    // He has one point from round 1. The wrong answer in round 2 costs nothing, and the rival's
    // question answered rightly makes it 2.
    co_await hasHisTurn(traveller, 2);
    co_await traveller.taps(buttonOf(false));
    co_await grabsAndAnswers(traveller, true);
    co_await hasHisTurn(traveller, 3);
    co_await hasPoints(2);

    // Round 3 passes without an answer. The question he then grabs and gets wrong takes a point
    // away, from 2 to 1.
    co_await traveller.waits(16); // and on, until the time is up
    traveller.photograph(rival + "-late");
    co_await grabsAndAnswers(traveller, false);
    co_await hasHisTurn(traveller, 4);
    co_await hasPoints(1);

    // The question can be changed three times, with 2, 1 and 0 left to show; after that the button
    // takes no touches. All of it happens in round 4, before he answers.
    for (int left = 2; left >= 0; --left) {
        const std::string unloved = question();
        co_await traveller.taps(kChange);
        EXPECT_EQ(numberAt(kMatch + "ChangeNum"), left);
        EXPECT_NE(question(), unloved);
    }
    EXPECT_FALSE(takesTouches(kChange));
    for (int round = 4; round <= 10; ++round) {
        co_await hasHisTurn(traveller, round);
        co_await traveller.taps(buttonOf(true));
    }
    // Seven right answers in rounds 4 to 10 raise 1 to 8, and this last grabbed question makes 9.
    // It is also the third of three grabs, hence the 0 checked next.
    co_await grabsAndAnswers(traveller, true);

    co_await traveller.shows(rival + "-end", kEnd + "BtnExit");
    EXPECT_EQ(Traveller::textOf(kMatch + "ResponderNum"), "0");
    EXPECT_EQ(numberAt(kMatch + "MyRightNum"), 9);
    EXPECT_EQ(numberAt(kEnd + "Label1"), 20); // he has left the rival seven questions
    EXPECT_EQ(numberAt(kEnd + "label2"), 9);
    co_await traveller.taps(kEnd + "BtnExit");
    // The match adds both numbers of the end page to his score, 20 and 9.
    co_await traveller.sees(kEntry + "'" + std::to_string(scoreBefore + 29) + "'");
}

Script playsBothKinds(Traveller &traveller) {
    co_await opensTheQuiz(traveller);
    co_await traveller.shows("entry", kEntry + "'10 * 10'");
    co_await takesWay(traveller, 1);
    co_await traveller.shows("rules", "askpk_infolayer/BtnClose");
    co_await traveller.taps("askpk_infolayer/BtnClose");
    co_await takesWay(traveller, 2);
    co_await traveller.shows("shop", "dui_huan_shoplayer/'Quiz shop'");
    co_await traveller.taps("dui_huan_shoplayer/close");

    co_await traveller.taps(kEntry + "'Find a rival'");
    co_await traveller.shows("waiting", "pk_waitlayer");
    co_await traveller.sees(kMatch + "LabelTitle");
    co_await traveller.waits(1);
    traveller.photograph("countdown");
    co_await playsAWholeMatch(traveller, "robot");
    co_await hasMatchesLeft(traveller, 9);

    co_await startsAMatch(traveller);
    co_await playsAWholeMatch(traveller, "person");
    co_await hasMatchesLeft(traveller, 8);

    // matches counts those played, so 10 on the server leaves none for today. The quiz is opened
    // anew afterwards.
    co_await traveller.findsChanged([](standin::Player &player) { player.part<standin::Quiz>().matches = 10; });
    co_await opensTheQuiz(traveller);
    co_await traveller.taps(kEntry + "'Find a rival'");
    co_await isTold(traveller, "You have no challenges left today.");
    co_await traveller.comesBackTomorrow();
    co_await opensTheQuiz(traveller);
    co_await hasMatchesLeft(traveller, 10);
}

Script losesTheLineEverywhere(Traveller &traveller) {
    // One more match played turns the rival from a person back into a robot.
    const auto isRobotsTurnAgain = [&] { traveller.serversPlayer().part<standin::Quiz>().matches += 1; };
    co_await opensTheQuiz(traveller);

    // While he waits: he has to ask anew. At the end: the result is sent again, and counts once.
    co_await traveller.taps(kEntry + "'Find a rival'");
    co_await traveller.losesTheLine();
    co_await connectsAgain(traveller);
    co_await traveller.taps(kEntry + "'Find a rival'");
    co_await traveller.sees(kMatch + "LabelTitle");
    co_await knowsAllUpTo(traveller, 10);
    co_await traveller.losesTheLine();
    co_await traveller.waits(25);
    co_await connectsAgain(traveller);
    co_await traveller.sees(kEnd + "BtnExit");
    co_await traveller.losesTheLine();
    co_await connectsAgain(traveller);
    co_await traveller.taps(kEnd + "BtnExit");
    co_await hasMatchesLeft(traveller, 9);

    // Against a person, the match is off.
    co_await startsAMatch(traveller);
    co_await knowsAllUpTo(traveller, 2);
    co_await traveller.losesTheLine();
    co_await connectsAgain(traveller);
    co_await isTold(traveller, "The match is off. It doesn't count.");
    co_await hasMatchesLeft(traveller, 9);

    // The server has a robot's result, and its answer is lost.
    isRobotsTurnAgain();
    // The count was raised at the server alone, and connecting again lets the client learn of it.
    // Now 2 are played, so a robot comes.
    co_await traveller.losesTheLine();
    co_await connectsAgain(traveller);
    co_await startsAMatch(traveller);
    co_await knowsAllUpTo(traveller, 10);
    traveller.suffers("silent");
    // Asks the server itself, since the client hears nothing: 3 means that the result has been
    // counted, with 7 of 10 left.
    co_await traveller.until("the result is there",
                             [&] { return traveller.serversPlayer().part<standin::Quiz>().matches == 3; });
    co_await traveller.losesTheLine();
    // Only after the line is cut, or the answer held back would still arrive.
    traveller.recovers();
    co_await connectsAgain(traveller);
    co_await hasMatchesLeft(traveller, 7);

    // He signs out in the middle of one.
    co_await startsAMatch(traveller);
    co_await knowsAllUpTo(traveller, 1);
}

Script meetsABadServer(Traveller &traveller) {
    co_await opensTheQuiz(traveller);
    co_await traveller.taps(kEntry + "'Find a rival'");
    // The fault begins after he has asked, and what is held back comes once it recovers: that is
    // the rival who appears below.
    traveller.suffers("silent");
    co_await isTold(traveller, "No rival has come. Please try again.");
    EXPECT_FALSE(Traveller::find("pk_waitlayer"));
    traveller.recovers();

    // The robot comes after all, and the result is refused.
    co_await traveller.sees(kMatch + "LabelTitle");
    co_await knowsAllUpTo(traveller, 10);
    traveller.suffers("result 49");
    // A refused result uses up no match: the entry page still says 10.
    co_await traveller.waits(15);
    co_await isTold(traveller, "The server doesn't answer.");
    co_await hasMatchesLeft(traveller, 10);
    traveller.recovers();

    // The next result is taken, and counts when its answer comes at last.
    co_await startsAMatch(traveller);
    co_await knowsAllUpTo(traveller, 10);
    traveller.suffers("silent");
    // Here the server has counted the match, but the client goes on showing 10 until the answer is
    // let in and makes it 9.
    co_await traveller.waits(15);
    co_await hasMatchesLeft(traveller, 10);
    traveller.recovers();
    co_await traveller.taps(kEnd + "BtnExit");
    co_await hasMatchesLeft(traveller, 9);

    // What comes when he fights already ends no battle.
    const std::string battle = "pvebattlelayer";
    co_await entersMission(traveller, 10101);
    // Both messages belong to the quiz and arrive during the mission. The end page may still open
    // over the battle, and closing it must leave the battle where it was.
    co_await serverSends(traveller, standin::kQuizOpponent, standin::Payload().u8(2));
    EXPECT_TRUE(Traveller::find(battle));
    co_await serverSends(traveller, standin::kQuizResult, standin::Payload().u8(3).u16(0).u16(0));
    co_await traveller.taps(kEnd + "BtnExit");
    EXPECT_TRUE(Traveller::find(battle));
    co_await fightsToTheEnd(traveller);
    traveller.excuses("pkCount"); // the server knows of no such match
}

} // namespace

TEST(QuizJourney, isPlayedAgainstARobotAndAPerson) {
    play({.name = "quiz", .frame = kLongFrame}, playsBothKinds);
}

TEST(QuizJourney, aLostLineLeavesNobodyWaitingAndCountsNothingTwice) {
    play({.name = "quiz-line", .frame = kLongFrame}, losesTheLineEverywhere);
}

TEST(QuizJourney, aServerThatRefusesOrFallsSilentTrapsNobody) {
    play({.name = "quiz-silent", .frame = kLongFrame}, meetsABadServer);
}
