#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace platform {

inline constexpr int kMaxPictureSide = 65535;

// Pixels in memory: rows from the top, four bytes a pixel in the order R, G, B, A.
struct Picture {
    int width = 0;
    int height = 0;
    bool premultiplied = false; // colours are multiplied by their alpha
    std::vector<std::uint8_t> pixels;

    // Makes room for clear pixels; false for sizes that no picture of the game has.
    bool resize(std::size_t newWidth, std::size_t newHeight);
};

// PNG, JPEG or TIFF, told apart by their first bytes. Nothing for any other or damaged data. A file with alpha comes
// out premultiplied; one without is opaque. The pixels go into `room` if that is large enough.
std::optional<Picture> decodePicture(std::span<const std::uint8_t> file, std::vector<std::uint8_t> room = {});

bool writePng(const std::string &path, const Picture &picture);

} // namespace platform
