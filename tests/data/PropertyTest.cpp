/*
 * Drives the loading code shared by the tables through two small classes: Table reads a row with
 * each kind of cell and opens up the protected lookups, and Failing throws while reading. Good,
 * damaged and cut files go through them, and the tests compare the load state, the log and the
 * rows that remain. Failed loads matter as much as good ones, since lookups must still work
 * afterwards.
 */
#include "Classes/Data/Tables/CRowTable.h"

#include "tests/support/LogLines.h"
#include "tests/support/TableFile.h"

#include <gmock/gmock.h>

#include <limits>

using namespace Dunmarrow;
using namespace std::string_literals;
using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;
using LoadState = CProperty::LoadState;

namespace {

// cut has room for three characters and the closing zero, so "abcdef" is stored as "abc". An empty
// cell leaves text null rather than pointing at an empty string.
struct Row {
    int id;
    const char *text;
    float rate;
    char cut[4];
    std::int16_t pair[2];
};

class Table : public CRowTable<Row> {
public:
    // The name and number given here turn up in the log line of a miss, as in "[3] {find, 7}".
    const Row *find(int id) const { return findRow(id, errorLine("find", 7)); }
    // Positions count from 1, so 0 is already out of range.
    const Row *at(int position) const { return rowAt(position, 1, assertLine("at", 8)); }
    int keys() const { return keyCount(); }

protected:
    void readBuffer() override {
        // The arguments must follow the order of the cells in the file. The skip markers use up a
        // cell without storing it; leaving one out would shift the cells after it.
        readRows(
            [](auto &cells, Row &row) { cells(row.id, skipText, row.text, row.rate, row.cut, skipNumber, row.pair); },
            &Row::id);
    }
};

class Failing : public CProperty {
protected:
    void readBuffer() override { throw std::runtime_error("no"); }
};

// Gives the four bytes as they lie in memory, in the byte order of the machine that runs the test.
std::string word(std::uint32_t value) {
    return {reinterpret_cast<const char *>(&value), 4};
}

} // namespace

TEST(Property, ReadsCellsOfAllKinds) {
    const float nan = std::numeric_limits<float>::quiet_NaN();
    Table table;
    TableFile file;
    // Key 7 comes twice: all three rows are kept and can be reached by position, but there are
    // only two keys, and find gives the earlier row.
    file.row(7, "skipped", "odd", 1.5, "abcdef", 9, 1, -2)
        .row(7, "", "", nan, "", 9, 3, 4)
        .row(-1, "", "last", 0.0, "x", 9, 5, 6);
    ASSERT_TRUE(file.load(table));
    EXPECT_EQ(table.loadState(), LoadState::Loaded);
    EXPECT_EQ(table.GetBaseDataNum(), 3);
    EXPECT_EQ(table.keys(), 2);

    const Row *first = table.find(7);
    EXPECT_EQ(first, table.at(1)) << "the first of two with a key";
    EXPECT_STREQ(first->text, "odd");
    EXPECT_EQ(first->rate, 1.5f);
    EXPECT_STREQ(first->cut, "abc");
    EXPECT_EQ(first->pair[1], -2);
    EXPECT_EQ(table.at(2)->text, nullptr);
    EXPECT_TRUE(std::isnan(table.at(2)->rate));
    EXPECT_STREQ(table.find(-1)->text, "last");
}

TEST(Property, SaysWhatItMisses) {
    Table table;
    LogLines log;
    EXPECT_FALSE(table.at(1));
    EXPECT_FALSE(table.find(3));
    EXPECT_THAT(log.take(), ElementsAre("[E][ORVEL]: ASSERT: {at, 8}", "[E][ORVEL]: ERROR: [3] {find, 7}"));
    ASSERT_TRUE(TableFile().row(3, "", "", 0.0, "", 0, 0, 0).load(table));
    EXPECT_TRUE(table.find(3));
    // The smallest int is included because subtracting the first position from it would overflow.
    for (const int position : {0, 2, -1, std::numeric_limits<int>::min()})
        EXPECT_FALSE(table.at(position));
}

TEST(Property, ReportsEveryFailureOnce) {
    const TemporaryFolder folder;
    // After a first word come the number of rows and the number of columns. An empty file counts
    // as one that can't be opened. The s suffix keeps the zero bytes, which would otherwise end
    // the text after one byte.
    const struct {
        std::string bytes;
        LoadState state;
    } cases[] = {
        {"", LoadState::OpenFailed},
        {"\1\0\0\0\1\0"s, LoadState::ReaderFailed},
        {word(1) + word(0) + word(0), LoadState::NoRows},
        {word(1) + word(1) + word(0xFFFFFFFF) + word(0), LoadState::ReaderFailed},           // columns
        {word(1) + word(0xFFFFFFFF) + word(0) + word(0), LoadState::ReaderFailed},           // rows
        {word(1) + word(1) + word(0) + word(1) + word(0x7FFFFFFF), LoadState::ReaderFailed}, // a text's length
    };
    const int before = g_iLoadedTableNum;
    for (const auto &[bytes, state] : cases) {
        const std::string path = folder.write("table.dat", bytes);
        Table table;
        LogLines log;
        EXPECT_FALSE(table.LoadDataFile(path.c_str()));
        EXPECT_EQ(table.loadState(), state);
        std::vector<std::string> lines = log.take();
        ASSERT_THAT(lines, testing::Not(IsEmpty()));
        EXPECT_EQ(lines.back(), "[F][marrow] read file failed[" + path + "]!");
        // The closing line is the same for each failure; only a file without rows logs something
        // before it.
        lines.pop_back();
        EXPECT_EQ(lines.empty(), state != LoadState::NoRows);
        EXPECT_FALSE(table.find(1));
        EXPECT_LE(table.GetBaseDataNum(), 1) << "memory only for rows that can be there";
    }
    Failing failing;
    EXPECT_FALSE(TableFile().row(1).load(failing));
    EXPECT_EQ(failing.loadState(), LoadState::ReaderFailed);
    // Failed loads count too: six cases and the throwing table add 7.
    EXPECT_EQ(g_iLoadedTableNum, before + static_cast<int>(std::size(cases)) + 1);
    EXPECT_EQ(g_iLoadingStage, LoadingTables);
}

TEST(Property, KeepsTheRowsBeforeACut) {
    TableFile file;
    file.row(1, "", "one", 1.0, "", 0, 0, 0).row(2, "", "two", 2.0, "", 0, 0, 0).row(3, "", "three", 3.0, "", 0, 0, 0);
    const std::string whole = file.bytes();
    const TemporaryFolder folder;
    Table table;
    // Without its last byte the third row is incomplete. The two rows before it stay usable
    // although the load reports failure.
    EXPECT_FALSE(table.LoadDataFile(folder.write("table.dat", whole.substr(0, whole.size() - 1)).c_str()));
    EXPECT_EQ(table.loadState(), LoadState::ReaderFailed);
    EXPECT_STREQ(table.find(2)->text, "two");
    // The third row never got its key, but it still has its place: the count stays 3, and at(3)
    // gives a row with null and zero.
    EXPECT_FALSE(table.find(3));
    EXPECT_EQ(table.GetBaseDataNum(), 3);
    EXPECT_EQ(table.at(3)->text, nullptr);
    EXPECT_EQ(table.at(3)->rate, 0);
}
