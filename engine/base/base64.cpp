/*
 * Decodes by shifting the six-bit values of the letters into one number and cutting three bytes
 * from it after each fourth letter.
 */
#include "engine/base/base64.h"

namespace orvel2d {

// The value of each letter; -1 for every other byte.
static constexpr auto kValues = [] {
    std::array<std::int8_t, 256> values{};
    values.fill(-1);
    std::int8_t next = 0;
    for (unsigned char letter : std::string_view("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/"))
        values[letter] = next++;
    return values;
}();

std::vector<std::uint8_t> decodeBase64(std::string_view text) {
    std::vector<std::uint8_t> bytes;
    bytes.reserve(text.size() / 4 * 3 + 3);
    std::uint32_t group = 0; // six bits a letter
    int letters = 0;
    const auto write = [&](int shift) { bytes.push_back(static_cast<std::uint8_t>(group >> shift)); };

    for (unsigned char c : text) {
        if (c == '=') {
            if (letters == 1)
                return {};
            // Two letters hold 12 bits, so a shift of 4 gives one byte; three hold 18, so shifts
            // of 10 and 2 give two.
            if (letters >= 2)
                write(6 * letters - 8);
            if (letters == 3)
                write(2);
            break;
        }
        if (kValues[c] < 0)
            continue;
        group = group << 6 | static_cast<std::uint32_t>(kValues[c]);
        if (++letters < 4)
            continue;
        // TWFu has the values 19, 22, 5 and 46 and gives 77, 97 and 110; bits of earlier groups
        // fall away in the cast.
        write(16);
        write(8);
        write(0);
        letters = 0;
    }
    return bytes;
}

} // namespace orvel2d
