#pragma once

#include "tools/pack/drawing/Painter.h"

namespace pack {

// Draws one layer of a picture as its line asks for it.
void drawKind(Painter &painter, const Cell &kind, const Box &box, const Row &arguments);

} // namespace pack
