#pragma once

#include "platform/Picture.h"
#include "tests/support/TemporaryFolder.h"

#include <iterator>
#include <vector>

// The bytes of a picture file, one row of white pixels. Its width tells it from others.
inline std::string whitePng(int width) {
    const TemporaryFolder folder;
    const std::string path = folder.path() + "white.png";
    platform::writePng(path, {.width = width, .height = 1, .pixels = std::vector<std::uint8_t>(width * 4, 255)});
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}
