/*
 * Runs queries through CSqliteDatabase against a small database that the plain SQLite API writes
 * into a temporary folder. That file is finished and closed before the class opens it, and the
 * result is read through one reference that later queries refill or empty.
 */
#include "Classes/Common/SqliteQuery.h"

#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <sqlite3.h>

using testing::HasSubstr;

namespace {

std::string makeDatabase(const TemporaryFolder &folder) {
    const std::string path = folder.path() + "questions.db";
    sqlite3 *database = nullptr;
    sqlite3_open(path.c_str(), &database);
    EXPECT_EQ(sqlite3_exec(database,
                           "create table SportQuestion (id, question); insert into SportQuestion values"
                           "(1, 'How many?'), (2, null)",
                           nullptr, nullptr, nullptr),
              SQLITE_OK);
    sqlite3_close(database);
    return path;
}

} // namespace

TEST(SqliteQuery, answersWithTheLastTable) {
    const TemporaryFolder folder;
    CSqliteDatabase database;
    EXPECT_FALSE(database.Query("select 1"));
    ASSERT_TRUE(database.open(makeDatabase(folder)));
    ASSERT_TRUE(database.Query("select 1, 2, 3"));
    ASSERT_TRUE(database.Query("select * from SportQuestion"));
    const auto &result = database.GetResult();
    ASSERT_EQ(result.rows, 2);
    ASSERT_EQ(result.columns, 2);
    // The cells lie in one flat array with the column names in front, so row r, column c is at (r
    // + 1) * 2 + c: index 3 is the first question, 5 the null of the second row.
    EXPECT_STREQ(result.table[1], "question");
    EXPECT_STREQ(result.table[3], "How many?");
    EXPECT_EQ(result.table[5], nullptr);

    testing::internal::CaptureStdout();
    EXPECT_FALSE(database.Query("select * from ArtQuestion"));
    std::fflush(stdout);
    EXPECT_THAT(testing::internal::GetCapturedStdout(), HasSubstr("sql[select * from ArtQuestion], error[1], msg["));
    EXPECT_EQ(result.table, nullptr);
    EXPECT_EQ(result.rows, 0);
    EXPECT_FALSE(database.Query("delete from SportQuestion")); // only read
}

TEST(SqliteQuery, opensOnlyDatabases) {
    const TemporaryFolder folder;
    CSqliteDatabase database;
    // sqlite3_open by itself creates a missing file and notices a foreign format only at the first
    // read, so refusing both here takes more than that call.
    EXPECT_FALSE(database.open(folder.path() + "missing.db"));
    EXPECT_FALSE(database.open(folder.write("text.db", std::string(5000, 'x'))));
    EXPECT_FALSE(database.Query("select 1"));
}
