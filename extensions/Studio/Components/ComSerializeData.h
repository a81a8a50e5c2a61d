#pragma once

#include <rapidjson/fwd.h>

namespace orvel2d::extension {

class StudioLoader;
class StudioNode;

// What a component is set up from, handed to its `serialize`: a JSON object, or a node of a binary file.
struct ComSerializeData {
    const rapidjson::Value *json = nullptr; // counts where both are given
    const StudioNode *node = nullptr;
    const StudioLoader *loader = nullptr; // of the node
};

} // namespace orvel2d::extension
