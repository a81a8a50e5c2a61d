#pragma once

#include <cstddef>
#include <memory>
#include <string_view>
#include <vector>

namespace patcher {

// Keeps the paths of a download list back to back in large blocks. A pointer given out is good until the store is
// cleared. One thread fills it; afterwards all may read.
class StringCache {
public:
    static constexpr std::size_t kBlockSize = 64 << 20;

    // The text's copy, with a terminator. Null for one that no block can hold.
    const char *addString2Cache(std::string_view text);
    void clear();

private:
    std::vector<std::unique_ptr<char[]>> m_blocks;
    std::size_t m_iRemainBuffer = 0; // bytes still free in the last block
};

} // namespace patcher
