/*
 * Turns questions.csv into one recipe, whose function builds a SQLite database in memory and
 * returns its bytes. Each row is matched to its subject's table and has its answers checked before
 * it is inserted. The file's text is read at once as what the recipe depends on, but the rows are
 * parsed when the function runs, so mistakes in them show up then. Mistakes in a row are reported
 * at its cell; errors of SQLite become exceptions with its own message.
 */
#include "tools/pack/questions.h"

#include "tools/pack/Csv.h"
#include "tools/pack/files.h"
#include "tools/pack/suggest.h"

#include <map>
#include <memory>
#include <sqlite3.h>
#include <stdexcept>

namespace pack {

namespace {

// Counted in bytes, not characters: an é in UTF-8 takes two. An answer of 127 bytes passes, one of
// 128 does not.
constexpr size_t kLongestAnswer = 127; // bytes that the game keeps

// Each subject's table, as the game spells it.
const std::map<std::string, std::string> kTables{
    {"Science", "ScienceQuestion"},     {"Lifestyle", "LifestyleQuestion"}, {"History", "HistoryQuestion"},
    {"Geography", "GeographyQuestion"}, {"Sport", "SportQuestion"},         {"Entertainment", "EtertainmentQuestion"}};

class Database {
public:
    Database() { check(sqlite3_open(":memory:", &m_database)); }
    Database(const Database &) = delete;
    Database &operator=(const Database &) = delete;
    ~Database() { sqlite3_close(m_database); }

    void run(const std::string &sql) { check(sqlite3_exec(m_database, sql.c_str(), nullptr, nullptr, nullptr)); }

    void insert(const std::string &table, int number, std::span<const Cell> texts) {
        // The first place is for the number, then one for each text. A table's name can't be bound
        // like a value, so it is written into the statement; it comes from kTables and not from
        // the CSV.
        std::string places = "?";
        for (size_t i = 0; i < texts.size(); ++i)
            places += ",?";
        sqlite3_stmt *statement = nullptr;
        check(sqlite3_prepare_v2(m_database, ("insert into " + table + " values (" + places + ")").c_str(), -1,
                                 &statement, nullptr));
        // Finalizes the statement on every way out, also when a bind or the step throws.
        const std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)> owner(statement, &sqlite3_finalize);
        check(sqlite3_bind_int(statement, 1, number));
        for (size_t i = 0; i < texts.size(); ++i)
            check(sqlite3_bind_text(statement, int(i) + 2, texts[i].text.c_str(), -1, SQLITE_STATIC));
        if (sqlite3_step(statement) != SQLITE_DONE)
            throw std::runtime_error(sqlite3_errmsg(m_database));
    }

    std::string content() {
        sqlite3_int64 size = 0;
        // Without flags, SQLite hands out a copy of the database that the caller owns and must
        // release with sqlite3_free. The string then takes its own copy.
        const std::unique_ptr<unsigned char, decltype(&sqlite3_free)> bytes(
            sqlite3_serialize(m_database, "main", &size, 0), &sqlite3_free);
        return {reinterpret_cast<const char *>(bytes.get()), size_t(size)};
    }

private:
    void check(int code) {
        if (code != SQLITE_OK)
            throw std::runtime_error(sqlite3_errmsg(m_database));
    }

    sqlite3 *m_database = nullptr;
};

const std::string &tableOf(const Cell &subject) {
    auto table = kTables.find(subject.text);
    if (table == kTables.end()) {
        std::vector<std::string> subjects;
        for (const auto &[name, _] : kTables)
            subjects.push_back(name);
        // Relies on fail() not returning, since the iterator below would otherwise be the map's
        // end.
        subject.fail(unknown("subject", subject.text, subjects));
    }
    return table->second;
}

void checkAnswers(std::span<const Cell> answers) {
    for (size_t i = 0; i < answers.size(); ++i) {
        if (answers[i].empty())
            answers[i].fail("a question has four answers");
        if (answers[i].text.size() > kLongestAnswer)
            answers[i].fail("an answer has at most " + std::to_string(kLongestAnswer) + " bytes");
        // Comparing with the earlier answers covers each pair once and puts the mistake at the
        // later one.
        for (size_t j = 0; j < i; ++j)
            if (answers[j].text == answers[i].text)
                answers[i].fail("the answer '" + answers[i].text + "' is there twice");
    }
}

std::string makeDatabase(const std::filesystem::path &path) {
    Database database;
    // All tables are made, even those of subjects without a question in the file.
    for (const auto &[_, table] : kTables) {
        database.run(
            "create table " + table +
            " (number integer primary key, question text, answer text, wrong1 text, wrong2 text, wrong3 text)");
    }
    database.run("begin");
    std::map<std::string, int> numbers;
    for (const Row &row : readCsv(path, {"subject", "question", "answer", "wrong", "wrong", "wrong"})) {
        const std::string &table = tableOf(row[0]);
        const std::span texts = std::span(row).subspan(1);
        checkAnswers(texts.subspan(1));
        // Each table counts for itself from 1, in the order of the rows. A row put in between
        // shifts the numbers of the later ones of its subject.
        database.insert(table, ++numbers[table], texts);
    }
    database.run("commit");
    return database.content();
}

} // namespace

std::vector<Recipe> readQuestions(const std::filesystem::path &source) {
    const auto path = source / "questions.csv";
    if (!std::filesystem::exists(path))
        return {};
    return {
        {{"data/questions.db"}, {path.string()}, readFile(path), [path] { return std::vector{makeDatabase(path)}; }}};
}

} // namespace pack
