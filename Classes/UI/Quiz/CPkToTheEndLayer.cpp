/*
 * Runs a quiz match against a person or a robot. A question passes through showNextQuestion,
 * startQuestion and openQuestion, and ends in closeQuestion by an answer or by time. Against a
 * robot, onAnswerEffectDone keeps the score and moves on, and the server gets only the result.
 * Against a person, sendMessage reports each move and onRoundState brings the next step. m_match
 * lasts for the match, m_question for one question, and the phase in m_match decides which timers
 * run and which messages still count.
 */
#include "Classes/UI/Quiz/CPkToTheEndLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/RobotTables.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/PlayerLook.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/connectAgain.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Quiz/CEventPKToEndLayer.h"
#include "Classes/UI/Shared/Animations.h"
#include "Classes/UI/Shared/Kinds.h"
#include "engine/actions/CCActionProperties.h"
#include "engine/base/CCLog.h"
#include "extensions/Studio/GUI/LoadingBar.h"
#include "platform/Chance.h"

#include <bit>

using namespace orvel2d;
using namespace orvel2d::ui;
namespace Chance = platform::Chance;

namespace Dunmarrow {

using Data::CPlayer;
using GameNet::kRoundsAMatch;
using GameNet::SSCPKBattleInfo;

namespace {

const InterfaceScreen<CPkToTheEndLayer> s_screen(PkToTheEndInterface);
const UnderWay s_underWay(CPkToTheEndLayer::isOpen);

constexpr int kStageZ = 3; // of the figures and the countdown

CPkToTheEndData &quiz() {
    return CPkToTheEndData::getInstance();
}

void showContestant(EffectFigure &figure, Widget *stage, int sex, float x, bool isMirrored) {
    constexpr float kScale = 0.7f, kY = 850;
    // A negative horizontal scale mirrors the figure, so that the two contestants face opposite
    // ways.
    figure.show(stage, kStageZ, GetRoleFigure(sex), {x, kY}, isMirrored ? -kScale : kScale, kScale);
    if (figure.armature())
        figure.armature()->setAnchorPoint({0.5f, 0.5f});
}

void light(const EffectFigure &figure, bool isLit) {
    if (figure.armature())
        figure.armature()->setColor(isLit ? ccWHITE : kDimmed);
}

void light(Button *button, bool isLit) {
    button->setTouchEnabled(isLit);
    button->setBright(isLit);
}

void lightHelp(Button *button, bool isLit) {
    light(button, isLit);
    findWidget(button, "Label")->setColor(isLit ? kCut : kSoft);
}

// How a robot fares in this round. Null when the table has none.
const SPkRobootData::Band *drawRobot(int round) {
    constexpr int kFirstMiddleRound = 4, kFirstLateRound = 8;
    // Without robots there is no number to draw from.
    if (g_nPkRobootNum <= 0)
        return nullptr;
    const SPkRobootData *robot = CGameDataManager::getInstance().GetPkRobootData(Chance::below(g_nPkRobootNum) + 1);
    // The two comparisons add up to the band: rounds 1 to 3 give 0, rounds 4 to 7 give 1, and
    // later ones give 2.
    return robot ? &robot->bands[(round >= kFirstMiddleRound) + (round >= kFirstLateRound)] : nullptr;
}

} // namespace

// --- A match begins

bool CPkToTheEndLayer::init() {
    if (!initializeLayerFromJsonFileWithTouch("json/askbattlelayer.json", true))
        return false;
    // Positions count from 0 and the buttons' names from 1. Each handler keeps its own copy of the
    // position.
    for (int position = 0; position < SPkQuestion::kAnswers; ++position)
        m_answers[position] = onTap(formatString("btn%d", position + 1), [=, this] { onAnswerButton(position); });
    m_grab = onTap("BtnReponder", [this] { onResponderButton(); });
    m_change = onTap("BtnChange", [this] { onChangeButton(); });
    return true;
}

void CPkToTheEndLayer::onEnter() {
    constexpr int kCountdownSeconds = 3;
    CGameBaseLayer::onEnter();
    // The end of a match against a robot switches these touches off, so a new match has to switch
    // them on.
    m_touchGroup->setTouchEnabled(true);
    // The state comes first, because the labels and the first question are drawn from its round
    // and turn.
    initMatchState();
    addArmatureInfo();
    initMatchLabels();
    showCountdown(kCountdownSeconds);
}

// Nothing of this match may run on into the next.
void CPkToTheEndLayer::onExit() {
    onMatchOver();
    m_myFigure.remove();
    m_otherFigure.remove();
    CGameBaseLayer::onExit();
}

void CPkToTheEndLayer::onMatchOver() {
    // The phase Over starts no new wait, and makes onRoundState and onLineBack ignore whatever
    // still arrives.
    closeQuestion(Phase::Over);
    removeCountdown();
    m_effects.clear();
}

void CPkToTheEndLayer::initMatchState() {
    const bool amIFirst = quiz().getOtherPlayerBaseInfo().side == GameNet::SPkOtherPlayerBaseInfo::kWeAnswerFirst;
    // Fields not named here return to their defaults. The day's count is kept so that onLineBack
    // can tell whether this match has been counted.
    m_match = {.isAgainstRobot = quiz().getPlayerType() == PkPlayerType::Robot,
               .amIFirst = amIFirst,
               .matchesBefore = CPlayer::getInstance().getPkNum(),
               .isMyTurn = amIFirst};
}

void CPkToTheEndLayer::addArmatureInfo() {
    constexpr float kMyX = 182, kOtherX = 586;
    showContestant(m_myFigure, m_layout, CPlayer::getInstance().GetRoleGender(), kMyX, true);
    showContestant(m_otherFigure, m_layout, quiz().getOtherPlayerBaseInfo().sex, kOtherX, false);
}

void CPkToTheEndLayer::initMatchLabels() {
    constexpr std::uint32_t kRivalText = 1409; // who has no name
    const std::string name = oneLine(fieldText(quiz().getOtherPlayerBaseInfo().name));
    find<Label>("OtherName")->setText(name.empty() ? GetString(kRivalText) : name);
    find("ImageOther")->setEnabled(false);
    // The buttons stay dark until openQuestion, although the question can already be read.
    lightButtons(false, false);
    showNextQuestion();
}

void CPkToTheEndLayer::showCountdown(int seconds) {
    m_countdown = ImageView::create();
    m_countdown->loadTexture(formatString("json/texture/pic/sz/pic_shuzi_%03d.png", seconds));
    m_countdown->setScale(2);
    m_countdown->setPosition({400, 800});
    addChild(m_countdown, kStageZ);
    // The digit shrinks to nothing in the same second after which the next step is due.
    m_countdown->runAction(CCScaleBy::create(1, 0));
    callAfter(m_countdown, 1, [this, seconds] { onCountdownStep(seconds); });
}

void CPkToTheEndLayer::onCountdownStep(int seconds) {
    removeCountdown();
    // From 3 the digits 3, 2 and 1 are shown, and then the question opens.
    if (seconds > 1)
        showCountdown(seconds - 1);
    else
        startQuestion();
}

void CPkToTheEndLayer::removeCountdown() {
    // The member is cleared as the image goes, so a second call finds nothing to remove.
    if (m_countdown)
        std::exchange(m_countdown, nullptr)->removeFromParentAndCleanup(true);
}

// --- A question

// The first can be read during the countdown.
void CPkToTheEndLayer::showNextQuestion() {
    // Reset before anything is drawn: showTime reads the seconds left, and showAnswers stores the
    // new right position.
    m_question = {};
    showRound(m_match.round);
    showTime();
    showScores();
    showQuestion();
    showAnswers();
}

void CPkToTheEndLayer::startQuestion() {
    // The robot's delay must be settled before the clock starts, because each tick compares
    // against it.
    if (m_match.isAgainstRobot && !m_match.isMyTurn)
        decideRobotAnswer();
    openQuestion();
}

void CPkToTheEndLayer::openQuestion() {
    constexpr float kTick = 0.1f;
    removeCountdown(); // the server may be ahead of it
    unschedule(schedule_selector(CPkToTheEndLayer::onServerSilent));
    // A question that is taken over is open already: its clock runs on, and no second timer is
    // scheduled.
    if (std::exchange(m_match.phase, Phase::Open) != Phase::Open)
        schedule(schedule_selector(CPkToTheEndLayer::onTimerTick), kTick);
    showTurn();
}

void CPkToTheEndLayer::closeQuestion(Phase next) {
    m_match.phase = next;
    unschedule(schedule_selector(CPkToTheEndLayer::onTimerTick));
    // Stopped first and then started anew, so the wait for the server counts from this closing.
    unschedule(schedule_selector(CPkToTheEndLayer::onServerSilent));
    if (next != Phase::Over)
        schedule(schedule_selector(CPkToTheEndLayer::onServerSilent), kQuizPatience);
    // Only the touches go. The colours stay as they are until lightButtons sets both.
    for (Button *answer : m_answers)
        answer->setTouchEnabled(false);
    m_grab->setTouchEnabled(false);
    m_change->setTouchEnabled(false);
}

void CPkToTheEndLayer::onTimerTick(float dt) {
    showTime();
    m_question.secondsLeft -= dt;
    const bool isRobotsTurn = m_match.isAgainstRobot && !m_match.isMyTurn;
    // The right side is the time that has passed, so with a delay of 5 the robot answers at the
    // first tick beyond 5 seconds. A grab makes it the player's turn, and the robot's answer is
    // dropped.
    if (isRobotsTurn && float(m_question.robotDelay) < kSecondsToAnswer - m_question.secondsLeft)
        finishAnswer(m_question.doesRobotKnow);
    else if (m_question.secondsLeft <= 0)
        onTimeUp();
}

// Of a person's silence the server is the judge.
void CPkToTheEndLayer::onTimeUp() {
    // The tick drew the time before it took off the last step, so the zero is written here.
    showTimeText("00.00");
    if (m_match.isMyTurn || m_match.isAgainstRobot)
        finishAnswer(false);
    else
        closeQuestion(Phase::Closed);
}

// A finger may have lain on a button since it was the player's turn: so each asks again.
void CPkToTheEndLayer::onAnswerButton(int position) {
    if (isOpenFor(true))
        chooseAnswer(position);
}

void CPkToTheEndLayer::onResponderButton() {
    if (!isOpenFor(false) || m_match.grabsLeft <= 0)
        return;
    // Against a robot the grab counts at once. Against a person it is only a request, and the
    // question changes hands when onRoundState reports that it was granted.
    if (m_match.isAgainstRobot)
        takeOverQuestion();
    else
        sendMessage(Grab);
}

void CPkToTheEndLayer::onChangeButton() {
    if (!isOpenFor(true) || m_match.changesLeft <= 0)
        return;
    --m_match.changesLeft;
    updateChangeNum();
    // The new question is loaded before the message goes out, because sendMessage reads it for the
    // other side. The clock isn't reset.
    quiz().loadRandomQuestions(m_match.round - 1, PkOwner::Mine);
    showQuestion();
    showAnswers();
    sendMessage(Change);
}

void CPkToTheEndLayer::chooseAnswer(int position) {
    finishAnswer(position == m_question.rightPosition);
}

void CPkToTheEndLayer::finishAnswer(bool isRight) {
    // Closing comes first, so that the clock can't end the same question again. The verdict is
    // stored next, since the message and the end of the effect both read it.
    closeQuestion(Phase::Closed);
    m_question.wasAnsweredRight = isRight;
    playAnswerEffect(isRight);
    if (m_match.isMyTurn)
        sendMessage(Answer);
}

void CPkToTheEndLayer::playAnswerEffect(bool isRight) {
    PushSoundEffectMsg(isRight ? kRightAnswerSound : kWrongAnswerSound);
    m_effects.play(this, isRight ? kRightAnswerEffect : kWrongAnswerEffect, {.position = {374, 962.4f}, .z = 10},
                   [this] { onAnswerEffectDone(); });
}

// The other's question stays, and its time runs on.
void CPkToTheEndLayer::takeOverQuestion() {
    // currentQuestion() would now give the player's own question, so nothing is redrawn: the text
    // and the right position stay those of the other's question.
    m_match.isMyTurn = true;
    m_match.grabsLeft = std::max(m_match.grabsLeft - 1, 0);
    openQuestion();
}

// --- Against a robot

void CPkToTheEndLayer::decideRobotAnswer() {
    constexpr int kDelayOfNobody = 5;
    const SPkRobootData::Band *robot = drawRobot(m_match.round);
    // Without a usable band the robot gets a fixed delay, and doesRobotKnow stays as the reset of
    // the question left it.
    if (!robot || robot->minimum < 0 || robot->maximum < robot->minimum) {
        m_question.robotDelay = kDelayOfNobody;
        return;
    }
    // Both ends are included: from 3 to 6 the draw is below 4, which gives 3, 4, 5 or 6.
    m_question.robotDelay = robot->minimum + Chance::below(robot->maximum - robot->minimum + 1);
    m_question.doesRobotKnow = Chance::below(100) + 1 < robot->percent;
}

// The second half is the robot's: a player who answers in it has grabbed it, and loses a point if he is wrong.
void CPkToTheEndLayer::onAnswerEffectDone() {
    // Against a person the effect is only for show, as the scores and the next question come from
    // the server.
    if (!m_match.isAgainstRobot)
        return;
    if (m_question.wasAnsweredRight)
        ++(m_match.isMyTurn ? m_match.myScore : m_match.otherScore);
    else if (m_match.isMyTurn && m_match.isSecondHalf)
        --m_match.myScore;

    // The match ends after the robot's half of the last round. The scores are drawn here because
    // no further question will do it.
    if (m_match.isSecondHalf && m_match.round == kRoundsAMatch) {
        showScores();
        m_touchGroup->setTouchEnabled(false);
        return sendRobootMsg();
    }
    // The round rises only after its second half, so this test must come before the half is
    // switched: round 1 player, round 1 robot, round 2 player.
    if (m_match.isSecondHalf)
        ++m_match.round;
    m_match.isSecondHalf = !m_match.isSecondHalf;
    m_match.isMyTurn = !m_match.isSecondHalf;
    showNextQuestion();
    startQuestion();
}

void CPkToTheEndLayer::sendRobootMsg() {
    CCLog("---------- sendRobootMsg --------------");
    // This phase starts the wait for the server, and tells onLineBack that the result may have to
    // be sent again.
    closeQuestion(Phase::ResultAwaited);
    const int lead = m_match.myScore - m_match.otherScore;
    quiz().setResult(lead > 0 ? PkResult::Win : lead == 0 ? PkResult::Draw : PkResult::Loss);
    // Wrong answers to grabbed questions can take the score below zero, so it travels as a signed
    // byte.
    SendRequest(kQuizRound, std::uint8_t(quiz().getResult()), std::int8_t(m_match.myScore));
}

// --- Against a person

void CPkToTheEndLayer::sendMessage(Request request) {
    if (m_match.isAgainstRobot)
        return;
    CCLog("----------sendMessage %d --------------", request);
    const std::uint8_t code = request;
    // An answer carries its verdict and a change carries the new question, while a grab needs
    // nothing more.
    if (request == Answer)
        SendRequest(kQuizRound, code, std::uint8_t(m_question.wasAnsweredRight));
    else if (request == Change)
        SendRequest(kQuizRound, code, quiz().getMyQuestionInfo(m_match.round - 1));
    else
        SendRequest(kQuizRound, code);
}

void CPkToTheEndLayer::onRoundState(const SSCPKBattleInfo &state) {
    // The round serves as an index after taking off 1, so one out of range is dropped before it is
    // stored.
    if (m_match.isAgainstRobot || m_match.phase == Phase::Over || state.round < 1 || state.round > kRoundsAMatch)
        return;
    // The former turn is kept, because it tells whose answer the next question follows.
    const bool wasMyTurn = std::exchange(m_match.isMyTurn, state.isMyTurn != 0);
    m_match.round = state.round;
    setScores(state);
    switch (state.state) {
    case SSCPKBattleInfo::NextQuestion:
        // The player's own answer had its effect when he gave it, so only the other's is played
        // here.
        if (!wasMyTurn)
            playAnswerEffect(state.value == 1);
        showNextQuestion();
        return startQuestion();
    case SSCPKBattleInfo::Grabbed:
        // Any other value leaves the question where it is.
        if (state.value == 1)
            onResponderResult();
        return;
    case SSCPKBattleInfo::Changed:
        // The plus turns the field into a plain value, at least as wide as an int. bit_cast
        // compiles only if that has the size of SPkQuestionInfo.
        quiz().setOtherQuestionData(getNowTrunk() - 1, std::bit_cast<GameNet::SPkQuestionInfo>(+state.value));
        showQuestion();
        return showAnswers();
    }
}

void CPkToTheEndLayer::setScores(const SSCPKBattleInfo &state) {
    CCLog(" First[%d],second[%d]", state.firstScore, state.secondScore);
    // The server counts by who began. With 3 and 5, a player who came second has 5 and the other
    // 3.
    m_match.myScore = m_match.amIFirst ? state.firstScore : state.secondScore;
    m_match.otherScore = m_match.amIFirst ? state.secondScore : state.firstScore;
}

void CPkToTheEndLayer::onResponderResult() {
    // onRoundState has already stored the new turn, so it tells which side made the grab. If it
    // was the other, the player can only watch.
    if (m_match.isMyTurn) {
        takeOverQuestion();
        CCLog("---- i reponder success ----");
    } else {
        lightButtons(false, false);
        CCLog("---- i repondered ----");
    }
}

// --- When the server fails

// Neither a question nor the result has followed the last answer. A result that still comes is shown, and counts. While
// the line is down, its return decides.
void CPkToTheEndLayer::onServerSilent(float) {
    constexpr std::uint32_t kNoAnswerText = 1408;
    if (!g_pGameNetManager->IsConnected())
        return;
    returnToQuizEntry();
    ShowTipsMessage(GetString(kNoAnswerText));
}

// The line is back, and nothing on this screen leads out of a wait for what was lost with the old one. A robot doesn't
// need the server until the end, and the day's count tells whether the result got there. With a person nobody knows
// what each side has missed: the match is off, and costs nothing.
void CPkToTheEndLayer::onLineBack() {
    constexpr std::uint32_t kBrokenOffText = 1406;
    if (!isRunning() || m_match.phase == Phase::Over)
        return;
    // A robot match that is still being played meets none of these conditions and simply goes on.
    if (CPlayer::getInstance().getPkNum() != m_match.matchesBefore) {
        returnToQuizEntry();
    } else if (!m_match.isAgainstRobot) {
        returnToQuizEntry();
        ShowTipsMessage(GetString(kBrokenOffText));
    } else if (m_match.phase == Phase::ResultAwaited) {
        sendRobootMsg();
    }
}

// --- What shows

const SPkQuestion &CPkToTheEndLayer::currentQuestion() const {
    // Rounds count from 1 and the questions from 0. The turn picks the set, so it has to be right
    // before anything is drawn.
    return (m_match.isMyTurn ? quiz().getMyQuestionData() : quiz().getOtherQuestionData())[m_match.round - 1];
}

void CPkToTheEndLayer::showQuestion() {
    find<Label>("LabelTitle")->setText(currentQuestion().text);
}

void CPkToTheEndLayer::showAnswers() {
    // This is a copy, so the stored question keeps its right answer in first place.
    auto answers = currentQuestion().answers;
    m_question.rightPosition = Chance::below(SPkQuestion::kAnswers);
    // With 2 drawn, the answers A, B, C stand as C, B, A, and chooseAnswer compares the touched
    // position with 2.
    std::swap(answers[0], answers[m_question.rightPosition]);
    for (int position = 0; position < SPkQuestion::kAnswers; ++position)
        find<Label>("Label", m_answers[position])->setText(answers[position]);
}

void CPkToTheEndLayer::showRound(int round) {
    find<ImageView>("RoundNum")->loadTexture(formatString("json/texture/pic/sz/pic_shuzi3_%03d.png", round));
}

void CPkToTheEndLayer::showScores() {
    find<Label>("MyRightNum")->setText(std::to_string(m_match.myScore));
    find<Label>("OtherRightNum")->setText(std::to_string(m_match.otherScore));
}

// The bar has a colour for each quarter of the time.
void CPkToTheEndLayer::showTime() {
    constexpr int kColours = 4;
    const float seconds = std::max(m_question.secondsLeft, 0.0f);
    // At full time 4 - 4 gives 0, which is raised to picture 1. Half the time gives 2, and less
    // than a quarter gives 4.
    const int colour = std::max(kColours - int(seconds / (kSecondsToAnswer / kColours)), 1);
    auto *bar = find<LoadingBar>("LoadingBar", find("ImageViewbg"));
    bar->loadTexture(formatString("json/texture/pic/pic_shijiantiao_%03d.png", colour));
    bar->setPercent(int(seconds * (100 / kSecondsToAnswer)));
    showTimeText(formatString("%.2f", double(seconds)));
}

void CPkToTheEndLayer::showTimeText(const char *text) {
    find<Label>("LabelDc")->setText(text);
    find<Label>("Time", find("ImageViewbg"))->setText(text);
}

void CPkToTheEndLayer::showTurn() {
    find("ImageOther")->setEnabled(!m_match.isMyTurn);
    light(m_myFigure, m_match.isMyTurn);
    light(m_otherFigure, !m_match.isMyTurn);
    lightButtons(m_match.isMyTurn, !m_match.isMyTurn);
}

// Grey answers can still be read: by them the player decides whether to grab.
void CPkToTheEndLayer::lightButtons(bool canAnswer, bool canGrab) {
    for (Button *answer : m_answers)
        light(answer, canAnswer);
    lightHelp(m_change, canAnswer);
    lightHelp(m_grab, canGrab);
    // The counts come last, because they darken a help that is used up even if it has just been
    // lit.
    updateResponderNum();
    updateChangeNum();
}

void CPkToTheEndLayer::updateResponderNum() {
    find<Label>("ResponderNum")->setText(std::to_string(m_match.grabsLeft));
    if (m_match.grabsLeft == 0)
        lightHelp(m_grab, false);
}

void CPkToTheEndLayer::updateChangeNum() {
    find<Label>("ChangeNum")->setText(std::to_string(m_match.changesLeft));
    if (m_match.changesLeft == 0)
        lightHelp(m_change, false);
}

} // namespace Dunmarrow
