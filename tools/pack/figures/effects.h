#pragma once

#include "tools/pack/drawing/Look.h"
#include "tools/pack/screens/Line.h"

namespace pack {

// What flashes, flies and falls: cards that move by their own keys, as the lines tell.
std::vector<std::string> makeEffect(const Look &look, const std::string &name, const Line &line);

} // namespace pack
