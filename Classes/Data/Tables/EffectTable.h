#pragma once

#include "Classes/Data/Tables/CRowTable.h"
#include "engine/base/CCGeometry.h"

#include <cstdint>

namespace orvel2d::extension {
class CCArmature;
}

namespace Dunmarrow {

// The files of an effect, all in json/texture/FOLDER/.
struct SEffectAnimationData {
    std::int32_t id;
    const char *armatureName;
    const char *imageFile; // these three without their endings
    const char *plistFile;
    const char *armatureFile;
    std::int32_t value6; // no use yet, as value8
    const char *folder;
    const char *value8;
    std::int32_t loadState; // 1: its files are loaded
};

// The effects that screens show, by their place in the table, from 1.
class CEffectAnimationData : public CRowTable<SEffectAnimationData> {
protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
