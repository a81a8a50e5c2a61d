#pragma once

#include "tools/pack/drawing/Bitmap.h"

#include <string>
#include <vector>

namespace pack {

// Many pictures in one, each without its transparent border. Where it saves room, one lies turned by 90° clockwise.
struct Sheet {
    struct Frame {
        int left = 0, top = 0; // the border cut away
        int width = 0, height = 0;
        int x = 0, y = 0; // in the sheet
        bool isTurned = false;
    };

    Bitmap picture{0, 0};
    std::vector<Frame> frames; // in the order of the pictures given
};

// Where the picture shows anything.
Sheet::Frame findContent(const Bitmap &picture);

Sheet makeSheet(const std::vector<Bitmap> &pictures, bool mayTurn);

// The property list (format 2) that tells the game where each picture lies.
std::string listSheet(const Sheet &sheet, const std::vector<Bitmap> &pictures, const std::vector<std::string> &names,
                      const std::string &textureName);

} // namespace pack
