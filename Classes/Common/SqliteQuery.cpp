/*
 * Keeps one read-only SQLite connection and the table of its latest query. open drops the old
 * connection first and keeps the new one only when its schema can be read. Query then frees the
 * previous table before it fills the next, so pointers taken from GetResult end with each query,
 * open or close.
 */
#include "Classes/Common/SqliteQuery.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Common/ResourceUnreadable.h"
#include "engine/files/CCFileUtils.h"

#include <sqlite3.h>

CSqliteDatabase &CSqliteDatabase::getInstance() {
    static CSqliteDatabase s_instance;
    return s_instance;
}

CSqliteDatabase::~CSqliteDatabase() {
    close();
}

void CSqliteDatabase::close() {
    releaseTable();
    sqlite3_close(m_database);
    m_database = nullptr;
}

void CSqliteDatabase::releaseTable() {
    sqlite3_free_table(m_result.table);
    // Reset, so that a second call only frees null, which SQLite ignores.
    m_result = {};
}

bool CSqliteDatabase::open(const std::string &fileName) {
    close();
    const std::string path = orvel2d::CCFileUtils::sharedFileUtils()->fullPathForFilename(fileName);
    // Opening alone doesn't look into the file.
    if (sqlite3_open_v2(path.c_str(), &m_database, SQLITE_OPEN_READONLY, nullptr) == SQLITE_OK &&
        sqlite3_exec(m_database, "pragma schema_version", nullptr, nullptr, nullptr) == SQLITE_OK)
        return true;
    // The message belongs to the connection, so it is read before close.
    logErrorFormat(__func__, __LINE__, "database[%s], msg[%s]", fileName.c_str(), sqlite3_errmsg(m_database));
    ResourceUnreadable::runAll();
    close();
    return false;
}

bool CSqliteDatabase::Query(const char *sql) {
    if (!m_database)
        return false;
    releaseTable();
    char *message = nullptr;
    const int code = sqlite3_get_table(m_database, sql, &m_result.table, &m_result.rows, &m_result.columns, &message);
    if (code == SQLITE_OK)
        return true;
    logErrorFormat(__func__, __LINE__, "sql[%s], error[%d], msg[%s]", sql, code, message ? message : "");
    sqlite3_free(message);
    releaseTable();
    return false;
}
