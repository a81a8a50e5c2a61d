#pragma once

#include <cstdint>

// What the server tells of a match of the quiz.
namespace Dunmarrow::GameNet {

inline constexpr int kRoundsAMatch = 10;

#pragma pack(push, 1)

struct SPkQuestionInfo {
    std::uint16_t kind;   // its subject, 1 to 6
    std::uint16_t number; // its row in the subject's table, from 1
};

struct SAllPkQuestion {
    SPkQuestionInfo mine[kRoundsAMatch];
    SPkQuestionInfo others[kRoundsAMatch];
};

struct SPkOtherPlayerBaseInfo {
    static constexpr std::uint8_t kWeAnswerFirst = 1;

    std::uint8_t side;
    std::uint8_t sex;
    char name[24]; // may fill its field: read it with fieldText (TextTools.h)
};

struct SSCPKBattleInfo {
    enum State : std::uint8_t { NextQuestion = 1, Grabbed, Changed };

    State state;
    std::uint8_t isMyTurn;
    std::uint8_t round;     // from 1
    std::int8_t firstScore; // of the one who answers first
    std::int8_t secondScore;
    std::int32_t value; // 1: the answer before was right, or the grab has succeeded. After a change, the new question
};

struct SPkResult {
    std::uint8_t result; // a PkResult
    std::uint16_t winPoints;
    std::uint16_t answerPoints;
};

#pragma pack(pop)

static_assert(sizeof(SAllPkQuestion) == 80 && sizeof(SPkOtherPlayerBaseInfo) == 26 && sizeof(SSCPKBattleInfo) == 9 &&
              sizeof(SPkResult) == 5);

} // namespace Dunmarrow::GameNet
