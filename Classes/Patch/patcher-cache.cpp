/*
 * Packs strings into blocks that never move, so growing the list of blocks leaves earlier pointers
 * good.
 */
#include "Classes/Patch/patcher-cache.h"

namespace patcher {

const char *StringCache::addString2Cache(std::string_view text) {
    if (text.size() >= kBlockSize)
        return nullptr;
    // One byte must remain for the terminator, hence ">=". It also makes the first call get a
    // block, with 0 bytes remaining.
    if (text.size() >= m_iRemainBuffer) {
        m_blocks.push_back(std::make_unique_for_overwrite<char[]>(kBlockSize));
        m_iRemainBuffer = kBlockSize;
    }
    char *copy = m_blocks.back().get() + (kBlockSize - m_iRemainBuffer);
    copy[text.copy(copy, text.size())] = '\0';
    m_iRemainBuffer -= text.size() + 1;
    return copy;
}

void StringCache::clear() {
    m_blocks.clear();
    m_iRemainBuffer = 0;
}

} // namespace patcher
