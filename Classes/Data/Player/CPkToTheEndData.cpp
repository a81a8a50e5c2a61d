/*
 * Fills the question slots of a quiz match and invents a robot opponent. A question comes either
 * by kind and number through setQuestionData or by chance through loadRandomQuestions, and both
 * read it with SqliteDB, which leaves its target as it was when the query fails or finds too
 * little. question() picks the side's array and the slot, and a slot out of range throws there.
 */
#include "Classes/Data/Player/CPkToTheEndData.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Common/SqliteQuery.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "platform/Chance.h"

#include <algorithm>
#include <cstdlib>
#include <string_view>

namespace Chance = platform::Chance;

namespace Dunmarrow {

namespace {

// As the database spells them, from kind 1 on.
constexpr const char *kSubjects[] = {"Science", "Lifestyle", "History", "Geography", "Sport", "Etertainment"};
constexpr int kSubjectCount = std::size(kSubjects);
constexpr int kAnyNumber = 0;
constexpr std::size_t kLongestText = 255, kLongestAnswer = 127;

enum Column { NumberColumn, TextColumn, FirstAnswerColumn, ColumnCount = FirstAnswerColumn + SPkQuestion::kAnswers };

// Reads the subject's whole table and copies one row. Kinds count from 1, so kind 3 takes
// kSubjects[2].
void SqliteDB(int kind, int number, SPkQuestion &question) {
    if (kind < 1 || kind > kSubjectCount)
        return logAssert();
    CSqliteDatabase &database = CSqliteDatabase::getInstance();
    if (!database.Query(formatString("select * from %sQuestion", kSubjects[kind - 1])))
        return;
    const CSqliteDatabase::Result &found = database.GetResult();
    if (found.rows == 0 || found.columns < ColumnCount)
        return;

    // Row 0 of the result holds the column names, so data rows run from 1 to found.rows. With 6
    // columns, the text of row 2 is cell 2 * 6 + 1 = 13. In a table of 100 rows, number 101 leads
    // to a draw.
    const bool isDrawn = number == kAnyNumber || number > found.rows;
    const int row = isDrawn ? Chance::below(found.rows) + 1 : number;
    // A NULL in the database becomes an empty text, since neither string_view nor atoi takes a
    // null pointer.
    const auto cell = [&](int column) {
        const char *text = found.table[row * found.columns + column];
        return text ? text : "";
    };
    question.info = {std::uint16_t(kind), std::uint16_t(isDrawn ? row : std::atoi(cell(NumberColumn)))};
    question.text = std::string_view(cell(TextColumn)).substr(0, kLongestText);
    for (int column = FirstAnswerColumn; std::string & answer : question.answers)
        answer = std::string_view(cell(column++)).substr(0, kLongestAnswer);
}

} // namespace

CPkToTheEndData &CPkToTheEndData::getInstance() {
    static CPkToTheEndData s_instance;
    return s_instance;
}

// The whole record is replaced, so without a name from the table the robot's name is empty.
void CPkToTheEndData::makeRobotOpponent() {
    m_other = {.side = GameNet::SPkOtherPlayerBaseInfo::kWeAnswerFirst, .sex = std::uint8_t(Chance::below(2))};
    if (const char *name = CGameDataManager::getInstance().GetRandRoleNameBase())
        copyStringN(m_other.name, name);
}

SPkQuestion &CPkToTheEndData::question(int slot, PkOwner owner) {
    return (owner == PkOwner::Mine ? m_myQuestions : m_otherQuestions).at(slot);
}

void CPkToTheEndData::setQuestionData(int slot, PkOwner owner, GameNet::SPkQuestionInfo info) {
    SPkQuestion &asked = question(slot, owner);
    asked.info = info;
    SqliteDB(info.kind, info.number, asked);
}

// Compares texts in both sides' slots, including the one about to be filled.
bool CPkToTheEndData::isAsked(std::string_view text) const {
    const auto has = [text](const Questions &questions) {
        return std::ranges::count(questions, text, &SPkQuestion::text) > 0;
    };
    return has(m_myQuestions) || has(m_otherQuestions);
}

// Draws into a local question, so the slot stays untouched until the end. After 30 repeats the
// last one drawn is used although it is already asked. An empty text means that the database gave
// nothing, and the slot keeps its content.
void CPkToTheEndData::loadRandomQuestions(int slot, PkOwner owner) {
    constexpr int kAttempts = 30; // for the database may have no other
    SPkQuestion drawn;
    for (int attempt = 0; attempt < kAttempts; ++attempt) {
        SqliteDB(Chance::below(kSubjectCount) + 1, kAnyNumber, drawn);
        if (drawn.text.empty())
            return;
        if (!isAsked(drawn.text))
            break;
    }
    question(slot, owner) = drawn;
}

const GameNet::SRankBaseInfo *CPkToTheEndData::getPkRankPlayerInfo(int index) const {
    return index >= 0 && index < getRankItemNum() ? &m_best[index] : nullptr;
}

} // namespace Dunmarrow
