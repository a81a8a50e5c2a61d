#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace orvel2d {

// Everything but the 64 letters is skipped, and '=' ends the text. Bad text gives no bytes.
std::vector<std::uint8_t> decodeBase64(std::string_view text);

} // namespace orvel2d
