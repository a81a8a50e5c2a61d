/*
 * Packs texts one after another into blocks of 1 MiB and gives out plain pointers into them.
 * cacheString and allocString check the length, poolFor finds or makes a block, and the block's
 * cacheContent marks the bytes as used. Room is never given back, so a pointer stays good while
 * the buffer lives. initialize only makes the first block early; poolFor would make one by itself.
 */
#include "Classes/Common/CharBuffer.h"

#include "Classes/Common/GameLog.h"

#include <algorithm>
#include <cstring>
#include <limits>

namespace Dunmarrow {

static constexpr int kBlockSize = 1 << 20;
static constexpr int kTerminators = 2;
// The largest text whose block, the text and four bytes, still has a size that an int holds.
static constexpr std::int64_t kLongestText = std::numeric_limits<int>::max() - 4;

// Takes 64 bits so that a long strlen result is tested before it is narrowed to int; 0 and
// negative lengths fail.
static bool fits(std::int64_t length) {
    return length > 0 && length <= kLongestText;
}

CCharBuffer &CCharBuffer::getInstance() {
    static CCharBuffer s_instance;
    return s_instance;
}

CCharBuffer::CCharBuffer() = default;
CCharBuffer::~CCharBuffer() = default;

std::size_t CCharBuffer::poolCount() const {
    return m_pools.size();
}

void CCharBuffer::initialize() {
    if (m_initialized) {
        gameLog::tips("CharBuffer initialize multi-time, already initialized!", __func__, __LINE__, FatalLevel);
        return;
    }
    m_initialized = true;
    addPool(kBlockSize);
    logTips("CharBuffer initialize successful!");
}

const char *CCharBuffer::cacheString(const char *text) {
    const std::size_t length = std::strlen(text);
    return fits(length) ? poolFor(length).cacheContent(text, length) : nullptr;
}

char *CCharBuffer::allocString(int length) {
    return fits(length) ? poolFor(length).cacheContent(length) : nullptr;
}

// The first block with room, so that early ones go on filling up with short texts.
CCharBuffer::CMemoryPool &CCharBuffer::poolFor(int length) {
    // A text of 5 bytes takes 7; one of 1048574 bytes just fits an ordinary block.
    const int needed = length + kTerminators;
    m_total += needed;
    const auto found = std::ranges::find_if(m_pools, [&](const auto &pool) { return pool.remaining() >= needed; });
    if (found != m_pools.end())
        return *found;
    if (needed <= kBlockSize)
        return addPool(kBlockSize);
    logWarning("CharBuffer: String too large: %d", length);
    return addPool(length + 4);
}

// The reference holds only until the next block is added, since the vector may move its pools. The
// texts stay put, as each pool owns its bytes by pointer.
CCharBuffer::CMemoryPool &CCharBuffer::addPool(int size) {
    CMemoryPool &pool = m_pools.emplace_back();
    pool.initializePool(size);
    return pool;
}

void CCharBuffer::CMemoryPool::initializePool(int size) {
    if (size < 1024)
        logAssertInfo("initializePool: the size is too small");
    m_base = std::make_unique_for_overwrite<char[]>(size);
    m_size = size;
    m_used = 0;
}

char *CCharBuffer::CMemoryPool::cacheContent(const char *text, int length) {
    char *room = cacheContent(length);
    // No zero is copied: the other overload has already written two behind the room.
    return room ? static_cast<char *>(std::memcpy(room, text, length)) : nullptr;
}

char *CCharBuffer::CMemoryPool::cacheContent(int length) {
    if (remaining() - kTerminators < length) {
        logAssertInfo("cacheContent: cache not enough!");
        return nullptr;
    }
    char *room = m_base.get() + m_used;
    std::fill_n(room + length, kTerminators, '\0');
    m_used += length + kTerminators;
    return room;
}

} // namespace Dunmarrow
