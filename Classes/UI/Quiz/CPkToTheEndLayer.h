#pragma once

#include "Classes/Data/Player/CPkToTheEndData.h"
#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/Game/EffectFigure.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/ScreenEffects.h"

#include <array>

namespace Dunmarrow {

// A match of the quiz: ten rounds, in each of which either side has a question. Three times the player may change his
// own, and three times grab the other's. Against a person the server referees, and this screen shows what it says;
// against a robot the screen is opponent and referee itself, and the server hears only the result. It is kept between
// matches, and begins a new one whenever it enters.
class CPkToTheEndLayer : public CGameBaseLayer, public SingleInstance<CPkToTheEndLayer>, public Data::CPlayerObserver {
public:
    static CPkToTheEndLayer *create() { return orvel2d::createObject<CPkToTheEndLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

    int getNowTrunk() const { return m_match.round; }
    void onRoundState(const GameNet::SSCPKBattleInfo &state);
    void onMatchOver(); // the server has told its result

private:
    static constexpr float kSecondsToAnswer = 20;
    static constexpr int kGrabs = 3, kChanges = 3;

    // Only while a question is open does time run, and a button count.
    enum class Phase { Countdown, Open, Closed, ResultAwaited, Over };
    enum Request : std::uint8_t { Answer = 1, Grab, Change };

    struct Match {
        bool isAgainstRobot = false;
        bool amIFirst = true;
        int matchesBefore = 0; // today
        Phase phase = Phase::Countdown;
        int round = 1;
        bool isSecondHalf = false; // against a robot
        bool isMyTurn = true;
        int myScore = 0;
        int otherScore = 0;
        int grabsLeft = kGrabs;
        int changesLeft = kChanges;
    };
    struct Question {
        int rightPosition = 0; // among the buttons
        float secondsLeft = kSecondsToAnswer;
        int robotDelay = 0; // seconds
        bool doesRobotKnow = false;
        bool wasAnsweredRight = false;
    };

    void initMatchState();
    void addArmatureInfo();
    void initMatchLabels();
    void showCountdown(int seconds);
    void onCountdownStep(int seconds);
    void removeCountdown();

    void showNextQuestion();
    void startQuestion();
    void openQuestion();
    void closeQuestion(Phase next);
    bool isOpenFor(bool me) const { return m_match.phase == Phase::Open && m_match.isMyTurn == me; }
    void onTimerTick(float dt);
    void onTimeUp();

    void onAnswerButton(int position);
    void onResponderButton();
    void onChangeButton();
    void chooseAnswer(int position);
    void finishAnswer(bool isRight);
    void playAnswerEffect(bool isRight);
    void takeOverQuestion();

    void decideRobotAnswer();
    void onAnswerEffectDone();
    void sendRobootMsg();

    void sendMessage(Request request);
    void setScores(const GameNet::SSCPKBattleInfo &state);
    void onResponderResult();

    void onServerSilent(float dt);
    void onLineBack() override;

    const SPkQuestion &currentQuestion() const;
    void showQuestion();
    void showAnswers();
    void showRound(int round);
    void showScores();
    void showTime();
    void showTimeText(const char *text);
    void showTurn();
    void lightButtons(bool canAnswer, bool canGrab);
    void updateResponderNum();
    void updateChangeNum();

    Match m_match;
    Question m_question;
    std::array<orvel2d::ui::Button *, SPkQuestion::kAnswers> m_answers{};
    orvel2d::ui::Button *m_grab = nullptr;
    orvel2d::ui::Button *m_change = nullptr;
    orvel2d::ui::ImageView *m_countdown = nullptr; // while it shows
    EffectFigure m_myFigure;
    EffectFigure m_otherFigure;
    ScreenEffects m_effects;
};

} // namespace Dunmarrow
