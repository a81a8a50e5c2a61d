/*
 * Loads one table's file into memory and hands out its cells in order. LoadDataFile runs the
 * sequence: OpenDataFile fetches the bytes and steps over the header, the derived table's
 * readBuffer takes the cells through the read helpers, and ReleaseDataFile drops the buffer. The
 * helpers share one cursor that only moves forward, so cells must be read exactly in the file's
 * order. A read past the end throws, which LoadDataFile turns into a failed state.
 */
#include "Classes/Data/Tables/CProperty.h"

#include "Classes/Common/CharBuffer.h"
#include "Classes/Common/GameLog.h"
#include "Classes/Common/ResourceUnreadable.h"
#include "engine/files/CCFileUtils.h"

#include <algorithm>
#include <new>

std::atomic<std::int32_t> g_iLoadedTableNum = 0;
std::atomic<std::int32_t> g_iTableTotalNum = 0;
std::atomic<std::int32_t> g_iLoadingStage = LoadingNothing;

namespace Dunmarrow {

bool CProperty::LoadFromFile(const char *) {
    logAssert();
    return false;
}

void CProperty::readBuffer() {
    logAssert();
}

bool CProperty::LoadDataFile(const char *path) {
    m_loadState = LoadState::Idle;
    try {
        OpenDataFile(path);
        if (m_loadState == LoadState::Opened) {
            readBuffer();
            m_loadState = LoadState::Loaded;
        }
    } catch (...) {
        m_loadState = LoadState::ReaderFailed;
    }
    if (m_loadState != LoadState::Loaded) {
        logFatal("[marrow] read file failed[%s]!", path);
        ResourceUnreadable::runAll();
    }
    g_iLoadedTableNum += 1;
    g_iLoadingStage = LoadingTables;
    ReleaseDataFile();
    return m_loadState == LoadState::Loaded;
}

void CProperty::OpenDataFile(const char *path) {
    unsigned long size = 0;
    // Cleared before the file is fetched, so a load that fails here reports no rows instead of
    // those of an earlier one.
    m_rows = 0;
    m_file = orvel2d::CCFileUtils::sharedFileUtils()->getFileData(path, "rb", &size);
    if (!m_file || size == 0) {
        m_loadState = LoadState::OpenFailed;
        return;
    }
    m_cursor = m_file.get();
    m_end = m_cursor + size;

    unsigned int any, rows;
    ReadInteger(any);
    ReadInteger(rows);
    ReadInteger(m_columns);
    if (rows == 0) {
        logFatal("[marrow] read file[%s]-Row[%d]-Error!", path, 0);
        m_loadState = LoadState::NoRows;
        return;
    }
    take(std::size_t{4} * m_columns); // what the columns hold: their readers know
    m_rows = rows;
    m_loadState = LoadState::Opened;
}

void CProperty::ReleaseDataFile() {
    m_file.reset();
    m_cursor = m_end = nullptr;
}

int CProperty::readTextLength() {
    int length;
    ReadInteger(length);
    // A negative length counts as an empty cell; as a std::size_t it would be huge and take would
    // throw.
    return std::max(length, 0);
}

void CProperty::ccReadString2Charbuffer(const char *&target) {
    const int length = readTextLength();
    if (length == 0)
        return;
    const unsigned char *text = take(length);
    char *kept = CCharBuffer::getInstance().allocString(length);
    if (!kept)
        throw std::bad_alloc();
    target = static_cast<const char *>(std::memcpy(kept, text, length));
}

void CProperty::ccReadString2Addr(char *target, std::size_t size) {
    const std::size_t length = readTextLength();
    if (length == 0)
        return;
    const unsigned char *text = take(length);
    // With a size of 8, a text of 10 bytes leaves 7 and the terminator. The cursor has already
    // passed all 10, so the next cell still starts in the right place.
    const std::size_t copied = std::min(length, size - 1);
    std::memcpy(target, text, copied);
    target[copied] = '\0';
}

int CProperty::checkedCount(int count) {
    constexpr int kMostParts = 1000;
    if (count < 0 || count > kMostParts)
        throw Unreadable();
    return count;
}

void CProperty::stepOverText() {
    take(readTextLength());
}

} // namespace Dunmarrow
