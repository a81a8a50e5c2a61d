#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

namespace orvel2d {

// Inflates what is packed with zlib. Failures say so only by their result, and leave `output` empty.
class ZipUtils {
public:
    using Bytes = std::vector<std::uint8_t>;

    // A zlib or a gzip stream; gives the length, 0 on failure. A caller that knows the size passes it as the hint.
    static int inflateMemory(std::span<const std::uint8_t> input, Bytes &output);
    static int inflateMemoryWithHint(std::span<const std::uint8_t> input, Bytes &output, std::size_t sizeHint);
    // The same with zlib's status, and what was inflated until then.
    static int inflateMemoryRaw(std::span<const std::uint8_t> input, Bytes &output, std::size_t sizeHint);

    // The length, or -1. A file that isn't packed is read as it stands. The path is taken as it is.
    static int inflateGZipFile(const char *path, Bytes &output);
    // The same for the texture container "CCZ!"; its name goes through the search paths.
    static int inflateCCZFile(const char *fileName, Bytes &output);
};

} // namespace orvel2d
