#pragma once

#include "tools/pack/drawing/Look.h"
#include "tools/pack/pictures.h"
#include "tools/pack/screens/Kinds.h"

namespace pack {

using PictureSizes = std::map<std::string, PictureSize>;

// A screen as the game reads it. Sources place a widget's box in that of its parent, from the top left corner down; the
// game wants to know where its anchor is, from below.
std::string printLayout(std::vector<Element> elements, const Look &look, const PictureSizes &pictures);

} // namespace pack
