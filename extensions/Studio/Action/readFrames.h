#pragma once

#include "extensions/Studio/Action/ActionFrame.h"

namespace orvel2d::extension {

class LayoutOptions;

// The frames of one widget, from its description in a layout file.
FrameTracks readFrames(const LayoutOptions &description);

} // namespace orvel2d::extension
