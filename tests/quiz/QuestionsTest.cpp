/*
 * Runs the quiz data against a small SQLite file that is built afresh for each test. The fixture
 * fills it through its own handle, closes that and opens the same file through the shared
 * CSqliteDatabase, from which the quiz then reads. Since that database is shared, the destructor
 * closes it, and does so before the folder member is destroyed.
 */
#include "Classes/Common/SqliteQuery.h"
#include "Classes/Data/Player/CPkToTheEndData.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <sqlite3.h>

using namespace Dunmarrow;
using testing::AnyOf;
using testing::ElementsAre;

namespace {

struct Questions : testing::Test {
    Questions() {
        const std::string file = folder.path() + "questions.db";
        sqlite3 *database = nullptr;
        sqlite3_open(file.c_str(), &database);
        // The n column holds 70 and 80 while the tests ask for 1 and 2, so a question is chosen by
        // its row and not by n. hex(zeroblob(100)) gives 200 zeros, more than the 127 that are
        // kept of a cell.
        sqlite3_exec(database, R"(
            create table ScienceQuestion (n, q, a, b, c, d, remark);
            insert into ScienceQuestion values (70, 'First', 'a', 'b', 'c', 'd', ''), (80, 'Last', 'e', 'f', 'g', 'h', '');
            create table LifestyleQuestion (n, q, a, b, c, d);
            insert into LifestyleQuestion values (null, null, hex(zeroblob(100)), null, 'c', 'd');
            create table HistoryQuestion (n, q, a, b, c, d);
            create table GeographyQuestion (n, q, a);
            insert into GeographyQuestion values (1, 'Narrow', 'a');)",
                     nullptr, nullptr, nullptr);
        sqlite3_close(database);
        CSqliteDatabase::getInstance().open(file);
    }
    ~Questions() override { CSqliteDatabase::getInstance().close(); }

    const SPkQuestion &load(std::uint16_t kind, std::uint16_t number) {
        quiz.setQuestionData(9, PkOwner::Others, {kind, number});
        return quiz.getOtherQuestionData()[9];
    }

    TemporaryFolder folder;
    CPkToTheEndData quiz;
};

TEST_F(Questions, areFoundByTheirRowOrDrawn) {
    const SPkQuestion &last = load(1, 2);
    EXPECT_EQ(last.text, "Last");
    EXPECT_THAT(last.answers, ElementsAre("e", "f", "g", "h"));
    EXPECT_EQ(last.info.number, 80);
    EXPECT_EQ(quiz.getMyQuestionData()[9].text, "");

    // With two rows, 0, 3 and 65535 match none, so one is drawn. Its number is then the row, 1 or
    // 2, and not the 70 or 80 from n.
    for (const int missing : {0, 3, 65535}) {
        const SPkQuestion &drawn = load(1, missing);
        EXPECT_THAT(drawn.info.number, AnyOf(1, 2));
        EXPECT_EQ(drawn.text, drawn.info.number == 1 ? "First" : "Last");
    }
}

TEST_F(Questions, emptyCellsAreEmptyAndLongOnesCut) {
    // Fills the slot first, so that the empty text below must have been written over "First".
    load(1, 1);
    const SPkQuestion &odd = load(2, 1);
    EXPECT_EQ(odd.text, "");
    EXPECT_THAT(odd.answers, ElementsAre(std::string(127, '0'), "", "c", "d"));
}

TEST_F(Questions, noneIsDrawnTwiceWhileThereIsAnother) {
    int pairs = 0;
    for (int match = 0; match < 200; ++match) {
        CPkToTheEndData drawn;
        drawn.loadRandomQuestions(0, PkOwner::Mine);
        drawn.loadRandomQuestions(0, PkOwner::Others);
        const std::string &mine = drawn.getMyQuestionData()[0].text, &others = drawn.getOtherQuestionData()[0].text;
        // Two empty texts may be equal, for a round can meet a subject without a usable question.
        // The count of pairs proves that the check was not passed by empty texts alone.
        EXPECT_TRUE(mine != others || mine.empty()) << mine;
        pairs += !mine.empty() && !others.empty();
    }
    EXPECT_GT(pairs, 0);
}

TEST_F(Questions, whatTheDatabaseCannotGiveLeavesTheOldOne) {
    load(1, 1);
    for (const int kind : {0, 7, 65535, 3, 4, 5}) // no subject; no rows, too few columns, no table
        EXPECT_EQ(load(kind, 1).text, "First") << kind;
    CSqliteDatabase::getInstance().close();
    EXPECT_EQ(load(1, 2).text, "First");
}

} // namespace
