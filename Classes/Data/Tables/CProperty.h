#pragma once

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <memory>

// How far the tables are, for the bar of the logo screen. The loading thread writes them.
extern std::atomic<std::int32_t> g_iLoadedTableNum; // tables tried, failed ones included
extern std::atomic<std::int32_t> g_iTableTotalNum;
enum LoadingStage : std::int32_t { LoadingNothing, LoadingTables, LoadingSounds };
extern std::atomic<std::int32_t> g_iLoadingStage;

namespace Dunmarrow {

// A table of the game's configuration, read once at start from data/NAME.dat and then only asked.
//
// A file holds three words (any, rows, columns), a word for each column, and the cells of all rows one after another:
// whole and real numbers of four bytes, texts as their length and their bytes. Whoever reads a table knows its columns;
// see CRowTable for the way nearly all do it.
//
// A table that is missing or cut short is reported in the log, and the game goes on with what was read.
class CProperty {
public:
    enum class LoadState : std::uint32_t { Idle, Opened, OpenFailed, NoRows, Loaded, ReaderFailed };

    CProperty() = default;
    CProperty(const CProperty &) = delete;
    CProperty &operator=(const CProperty &) = delete;
    virtual ~CProperty() = default;

    virtual bool LoadFromFile(const char *name); // no table has another source than its file

    bool LoadDataFile(const char *path);
    LoadState loadState() const { return m_loadState; }
    int GetBaseDataNum() const { return static_cast<int>(m_rows); }

protected:
    // Thrown by whatever cannot read on: the file ends, or holds a number that cannot be right.
    struct Unreadable {};

    // Reads all rows. May throw anything: the load then fails, and what was read stays.
    virtual void readBuffer();

    void ReadInteger(int &value) { readNumber(value); }
    void ReadInteger(float &value) { readNumber(value); }
    void ReadInteger(unsigned int &value) { readNumber(value); }
    // Keeps the text for as long as the program runs. An empty cell leaves the target as it was.
    void ccReadString2Charbuffer(const char *&target);
    // Copies the text, cut to the target's size with its terminator. An empty cell leaves the target as it was.
    void ccReadString2Addr(char *target, std::size_t size);
    void stepOverText();

    // For the number of parts that a row says it has: a damaged one must not decide how much memory is taken.
    static int checkedCount(int count);

    std::size_t bytesLeft() const { return m_end - m_cursor; }
    std::uint32_t columns() const { return m_columns; }
    // A table never says that it has more rows than it keeps.
    void setBaseDataNum(std::size_t rows) { m_rows = static_cast<std::uint32_t>(rows); }

private:
    void OpenDataFile(const char *path);
    void ReleaseDataFile();
    const unsigned char *take(std::size_t size);
    int readTextLength();

    template <class Number>
    void readNumber(Number &value) {
        static_assert(sizeof(value) == 4);
        std::memcpy(&value, take(4), 4);
    }

    LoadState m_loadState = LoadState::Idle;
    std::unique_ptr<unsigned char[]> m_file; // only while loading
    const unsigned char *m_cursor = nullptr;
    const unsigned char *m_end = nullptr;
    std::uint32_t m_rows = 0;
    std::uint32_t m_columns = 0;
};

inline const unsigned char *CProperty::take(std::size_t size) {
    if (bytesLeft() < size)
        throw Unreadable();
    const unsigned char *taken = m_cursor;
    m_cursor += size;
    return taken;
}

} // namespace Dunmarrow
