#pragma once

#include "tools/pack/drawing/Look.h"

#include <string>

namespace pack {

struct BitmapFont {
    std::string description; // the .fnt file
    std::string page;        // its PNG picture
};

// Letters as captions on pictures have them: every printable character of ASCII, and those given.
BitmapFont makeBitmapFont(const Look &look, int size, const std::string &more, const Colour &colour,
                          const std::string &pageName);

} // namespace pack
