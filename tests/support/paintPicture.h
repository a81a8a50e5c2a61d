#pragma once

#include "engine/base/ccTypes.h"
#include "platform/Picture.h"
#include "tests/support/TemporaryFolder.h"

#include <string>

// Writes a PNG of which `color(x, y)` tells each pixel, counted from the top left corner; gives its full path.
template <class Color>
std::string paintPicture(const TemporaryFolder &folder, const std::string &name, int width, int height, Color color) {
    platform::Picture picture{.width = width, .height = height};
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const orvel2d::ccColor4B pixel = color(x, y);
            picture.pixels.insert(picture.pixels.end(), {pixel.r, pixel.g, pixel.b, pixel.a});
        }
    }
    const std::string path = folder.path() + name;
    platform::writePng(path, picture);
    return path;
}
