#include "platform/sdl/Heap.h"

#include <cstdint>
#include <cstdlib>
#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

namespace platform {

// Only wishes: where one is refused, or the heap is another's, the game is just slower.
void readyHeapForPictures() {
    constexpr int kLargestBlock = 32 << 20;
    constexpr int kRoom = 256 << 20; // for all the screens; what is never touched costs nothing
    mallopt(M_MMAP_THRESHOLD, kLargestBlock);
    mallopt(M_TRIM_THRESHOLD, 2 * kLargestBlock);
    mallopt(M_TOP_PAD, kRoom);

    // One large block makes the heap grow by all that room, for which large pages can then be asked.
    const auto end = [] { return std::uintptr_t(sbrk(0)) / getpagesize() * getpagesize(); };
    const std::uintptr_t before = end();
    void *volatile block = std::malloc(kLargestBlock / 2);
    std::free(block);
    if (end() > before)
        madvise(reinterpret_cast<void *>(before), end() - before, MADV_HUGEPAGE);
}

} // namespace platform
