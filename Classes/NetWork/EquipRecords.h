#pragma once

#include <cstddef>
#include <cstdint>

namespace Dunmarrow::GameNet {

#pragma pack(push, 1)

// What is left of pieces that were taken apart. An answer has three; one with the count 0 stands for nothing.
struct SFenJieDropInfo {
    std::uint64_t uniqueCode; // of the pile, should the player have none yet
    std::uint16_t itemId;
    std::uint16_t count;
};

// In a request that sells items.
struct SItemSale {
    std::uint64_t uniqueCode;
    std::uint16_t count;
};

#pragma pack(pop)

static_assert(sizeof(SFenJieDropInfo) == 12 && offsetof(SFenJieDropInfo, count) == 10);
static_assert(sizeof(SItemSale) == 10);

} // namespace Dunmarrow::GameNet
