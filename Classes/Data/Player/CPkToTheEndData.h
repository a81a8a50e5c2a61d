#pragma once

#include "Classes/NetWork/QuizRecords.h"
#include "Classes/NetWork/RankRecords.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace Dunmarrow {

enum class PkPlayerType : std::uint8_t { Person = 1, Robot };
enum class PkResult : std::uint8_t { Win = 1, Draw, Loss };
enum class PkOwner { Mine = 1, Others };

struct SPkQuestion {
    static constexpr int kAnswers = 4;

    GameNet::SPkQuestionInfo info{};
    std::string text;
    std::array<std::string, kAnswers> answers; // the right one first
};

// A match of the quiz: against whom, the questions of both sides, and what it has brought. Messages fill it, the quiz's
// screens read it, and it stays until the next match. A slot is a round less one. The texts come from the question
// database; where that can't give one, the slot keeps what it had.
class CPkToTheEndData {
public:
    using Questions = std::array<SPkQuestion, GameNet::kRoundsAMatch>;

    static CPkToTheEndData &getInstance();

    void setPlayerType(PkPlayerType type) { m_playerType = type; }
    PkPlayerType getPlayerType() const { return m_playerType; }
    void setOtherPlayerBaseInfo(const GameNet::SPkOtherPlayerBaseInfo &other) { m_other = other; }
    const GameNet::SPkOtherPlayerBaseInfo &getOtherPlayerBaseInfo() const { return m_other; }
    void makeRobotOpponent();

    // For a number that its subject doesn't have, another question of that subject is drawn.
    void setQuestionData(int slot, PkOwner owner, GameNet::SPkQuestionInfo info);
    void setOtherQuestionData(int slot, GameNet::SPkQuestionInfo info) { setQuestionData(slot, PkOwner::Others, info); }
    void loadRandomQuestions(int slot, PkOwner owner); // one that stands in no slot yet
    const Questions &getMyQuestionData() const { return m_myQuestions; }
    const Questions &getOtherQuestionData() const { return m_otherQuestions; }
    const GameNet::SPkQuestionInfo &getMyQuestionInfo(int slot) const { return m_myQuestions.at(slot).info; }

    void setResult(PkResult result) { m_result = result; }
    PkResult getResult() const { return m_result; }
    void setWinNum(int points) { m_winPoints = points; }
    int getWinNum() const { return m_winPoints; }
    void setAnsNum(int points) { m_answerPoints = points; }
    int getAnsNum() const { return m_answerPoints; }

    // The contest's ranking. No message tells of it, so it is empty.
    int getRank() const { return m_rank; }
    int getRankItemNum() const { return int(m_best.size()); }
    const GameNet::SRankBaseInfo *getPkRankPlayerInfo(int index) const; // null outside

private:
    SPkQuestion &question(int slot, PkOwner owner);
    bool isAsked(std::string_view text) const;

    Questions m_myQuestions;
    Questions m_otherQuestions;
    GameNet::SPkOtherPlayerBaseInfo m_other{};
    PkPlayerType m_playerType{};
    PkResult m_result{};
    int m_winPoints = 0;
    int m_answerPoints = 0;
    int m_rank = 0;
    std::vector<GameNet::SRankBaseInfo> m_best;
};

} // namespace Dunmarrow
