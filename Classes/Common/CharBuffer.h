#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <vector>

namespace Dunmarrow {

// Keeps every text that is loaded once and stays: the localised texts and the text cells of the tables. They are packed
// into large blocks, and a pointer given out is good until the program ends. One thread at a time adds texts; all may
// read them.
class CCharBuffer {
public:
    class CMemoryPool;

    static CCharBuffer &getInstance();

    CCharBuffer();
    ~CCharBuffer();

    void initialize(); // makes the first block

    // Both give null for a text of no length.
    const char *cacheString(const char *text);
    // Room for a text that the caller copies in; the terminator is there already.
    char *allocString(int length);

    std::int64_t total() const { return m_total; } // bytes given out, terminators included
    std::size_t poolCount() const;

private:
    CMemoryPool &poolFor(int length);
    CMemoryPool &addPool(int size);

    std::vector<CMemoryPool> m_pools;
    bool m_initialized = false;
    std::int64_t m_total = 0;
};

// One block. Each text takes its length and two zeros.
class CCharBuffer::CMemoryPool {
public:
    void initializePool(int size);

    // Null when the block has no room left.
    char *cacheContent(const char *text, int length);
    char *cacheContent(int length); // without a text: room for it

    int size() const { return m_size; }
    int remaining() const { return m_size - m_used; }

private:
    std::unique_ptr<char[]> m_base;
    int m_size = 0;
    int m_used = 0;
};

} // namespace Dunmarrow
