#pragma once

#include "extensions/Studio/Components/ComSerializeData.h"

#include <optional>

namespace orvel2d {
class CCComponent;
}

namespace orvel2d::extension {

// What is said about a component, in whichever form. Texts that may be missing are null.
struct ComponentDescription {
    const char *className = nullptr; // always there
    const char *name = nullptr;
    const char *path = nullptr;
    const char *plistFile = nullptr;
    int resourceType = -1; // 0 for a file, 1 for a sprite frame

    const char *selectedActionName = nullptr; // of an armature
    bool loop = false;                        // of a sound
};

// Binary descriptions are read by place: here stands the file's record, and so many children there must be.
struct BinaryPlaces {
    int file;
    int count;
};

// None where the class or the file is missing.
std::optional<ComponentDescription> readDescription(const void *serializeData, BinaryPlaces places);
void nameComponent(CCComponent &component, const ComponentDescription &description); // after its class without a name

} // namespace orvel2d::extension
