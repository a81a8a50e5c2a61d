#pragma once

#include "platform/Picture.h"
#include "tests/support/TemporaryFolder.h"

#include <vector>

// The bytes of a picture file, one row of white pixels. Its width tells it from others.
inline std::string whitePng(int width) {
    const TemporaryFolder folder;
    const std::vector<std::uint8_t> pixels(width * 4, 255);
    platform::writePng(folder.path() + "white.png", {.width = width, .height = 1, .pixels = pixels});
    return folder.read("white.png");
}
