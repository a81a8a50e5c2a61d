#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace pack {

// A finished picture: pixels of premultiplied alpha, red, green and blue, from the upper left.
struct Bitmap {
    Bitmap(int w, int h) : width(w), height(h), pixels(size_t(w) * size_t(h)) {}

    uint32_t &at(int x, int y) { return pixels[size_t(y) * size_t(width) + size_t(x)]; }
    uint32_t at(int x, int y) const { return const_cast<Bitmap *>(this)->at(x, y); }
    std::string png() const;

    int width;
    int height;
    std::vector<uint32_t> pixels;
};

} // namespace pack
