#pragma once

#include "tools/pack/drawing/Bitmap.h"
#include "tools/pack/drawing/Path.h"
#include "tools/pack/figures/Motion.h"

#include <string>
#include <vector>

namespace pack {

// What the game's files know of a figure. Lengths are sixtieths of a second.
struct Armature {
    struct Bone {
        std::string name;
        std::string on = {}; // the bone that it hangs on
        Stance rest = kRest;
        int layer = 0;
        std::vector<size_t> pictures = {}; // one of which is shown
    };
    struct Track {
        std::string bone;
        std::vector<FrameKey> keys;
        int layer = 0; // above the bone's own
    };
    struct Movement {
        std::string name;
        int length = 0;
        bool loops = false;
        int comesIn = 0; // how long the bones take to get there from another movement
        std::vector<Track> tracks = {};
    };

    std::string name;
    std::vector<Bone> bones = {};
    std::vector<Movement> movements = {};
};

// A picture that bones show. It is put on them by its pivot, from its upper left corner.
struct Skin {
    std::string name;
    Bitmap bitmap;
    Point pivot;
    double scale = 1; // at which the game draws it
};

// Without its transparent border.
Skin trimSkin(const std::string &name, const Bitmap &bitmap, Point pivot);

// One file with all that it holds, and the sheet of its skins: its text, its property list and its picture. The names
// are the file's and then the skin's, since the game knows all pictures by their names alone.
std::vector<std::string> printFigure(const std::string &fileName, const std::vector<Armature> &armatures,
                                     const std::vector<Skin> &skins);

} // namespace pack
