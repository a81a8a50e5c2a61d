#pragma once

#include "extensions/Studio/Action/ActionFrame.h"

#include <rapidjson/fwd.h>

namespace orvel2d::extension {

class StudioLoader;
class StudioNode;

// The frames of one widget, from its description in either form of file.
FrameTracks readFrames(const rapidjson::Value &description);
FrameTracks readFrames(const StudioLoader &loader, const StudioNode &description);

} // namespace orvel2d::extension
