#pragma once

#include <string>

struct sqlite3;

// Asks the question database, and keeps the answer as a table of texts until the next query. Main thread only.
class CSqliteDatabase {
public:
    struct Result {
        int rows = 0;
        int columns = 0;
        // The names of the columns, then the values row by row; null for an SQL NULL.
        char **table = nullptr;
    };

    static CSqliteDatabase &getInstance();

    CSqliteDatabase() = default;
    CSqliteDatabase(const CSqliteDatabase &) = delete;
    CSqliteDatabase &operator=(const CSqliteDatabase &) = delete;
    ~CSqliteDatabase();

    // A file of the package, for reading only. False, with a line in the log, when there is no such database.
    bool open(const std::string &fileName);
    void close();
    // False when the text fails, and while no database is open.
    bool Query(const char *sql);
    const Result &GetResult() const { return m_result; }

private:
    void releaseTable();

    sqlite3 *m_database = nullptr;
    Result m_result;
};
