// A match of the quiz, from the search for an opponent to its result.

#include "Classes/Common/SqliteQuery.h"
#include "Classes/Data/Player/CPkToTheEndData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/CTouchIsolationLayer.h"
#include "Classes/Messages/Reader.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/UI/Quiz/CPkToTheEndLayer.h"
#include "Classes/UI/Quiz/QuizPopups.h"

using namespace Dunmarrow;
using namespace Dunmarrow::GameNet;

// Server messages take a quiz match from the search for an opponent to its result, and what has to
// outlast a message is kept in the shared CPkToTheEndData. Against a person, the match begins once
// the questions have come in a message of their own. Against a robot, the client picks the
// questions itself and begins at once. Round states and the end reach the match's layer only while
// it is open.
static CPkToTheEndData &quiz() {
    return CPkToTheEndData::getInstance();
}

// A player who has waited in vain may be fighting by now; then the rival finds nobody.
static void beginMatch() {
    if (CPkToTheEndWaitLayer::isOpen())
        CPkToTheEndWaitLayer::instance()->stopWaiting();
    if (Game::CRootScene::getInstance()->GetCurInterfaceLayer() != BattleInterface)
        OpenInterface(PkToTheEndInterface);
}

static void Recv_NET_GS_BATTLE_QUIZ_WAIT(Reader &) {
    showPopup<CPkToTheEndWaitLayer>();
}

static void Recv_NET_GS_BATTLE_QUIZ_OPPONENT(Reader &reader) {
    const auto type = PkPlayerType(reader.PopRef<std::uint8_t>());
    quiz().setPlayerType(type);
    CSqliteDatabase::getInstance().open("data/questions.db"); // without it, a match runs with empty questions
    if (type == PkPlayerType::Person) {
        quiz().setOtherPlayerBaseInfo(reader.PopRef<SPkOtherPlayerBaseInfo>()); // the questions follow
    } else if (type == PkPlayerType::Robot) {
        quiz().makeRobotOpponent();
        // Each slot needs a question for both sides, just as the message with the questions fills
        // them for two people. All are loaded before beginMatch, so the screen never opens on half
        // a set.
        for (int slot = 0; slot < kRoundsAMatch; ++slot) {
            quiz().loadRandomQuestions(slot, PkOwner::Mine);
            quiz().loadRandomQuestions(slot, PkOwner::Others);
        }
        beginMatch();
    }
}

static void Recv_NET_GS_BATTLE_QUIZ_QUESTIONS(Reader &reader) {
    const SAllPkQuestion questions = reader.PopRef<SAllPkQuestion>();
    for (int slot = 0; slot < kRoundsAMatch; ++slot) {
        quiz().setQuestionData(slot, PkOwner::Mine, questions.mine[slot]);
        quiz().setQuestionData(slot, PkOwner::Others, questions.others[slot]);
    }
    beginMatch();
}

static void Recv_NET_GS_BATTLE_QUIZ_ROUND(Reader &reader) {
    const SSCPKBattleInfo state = reader.PopRef<SSCPKBattleInfo>();
    // The state is not stored anywhere here, so a round that comes while the layer is closed is
    // dropped.
    if (CPkToTheEndLayer::isOpen())
        CPkToTheEndLayer::instance()->onRoundState(state);
}

static void Recv_NET_GS_BATTLE_QUIZ_END(Reader &reader) {
    const SPkResult end = reader.PopRef<SPkResult>();
    // The player's score takes the sum, while the match keeps the two parts: 3 for winning and 5
    // for answers add 8 here, and are stored below as 3 and 5.
    Data::CPlayer::getInstance().addPkScroce(end.winPoints + end.answerPoints);
    // The result and its numbers are stored before either layer is told or created, so that a
    // layer reading the shared data finds this match and not the one before.
    quiz().setResult(PkResult(end.result));
    quiz().setWinNum(end.winPoints);
    quiz().setAnsNum(end.answerPoints);
    if (CPkToTheEndLayer::isOpen())
        CPkToTheEndLayer::instance()->onMatchOver();
    Game::CRootScene::getInstance()->Add2ndNodeChild(CPkEndLayer::create());
    awaitGlance();
}

static constexpr MessageHandler kHandlers[] = {
    {kQuizStart, Recv_NET_GS_BATTLE_QUIZ_WAIT},          {kQuizOpponent, Recv_NET_GS_BATTLE_QUIZ_OPPONENT},
    {kQuizQuestions, Recv_NET_GS_BATTLE_QUIZ_QUESTIONS}, {kQuizRound, Recv_NET_GS_BATTLE_QUIZ_ROUND},
    {kQuizResult, Recv_NET_GS_BATTLE_QUIZ_END},
};
static const MessageTable s_table(kHandlers);
