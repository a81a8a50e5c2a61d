#pragma once

#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/CListShape.h"

namespace Dunmarrow {

// The doors to the hunts for material, each with the attempts that are left of today's.
class CEventMaterialLayer : public CListShape, public SingleInstance<CEventMaterialLayer> {
public:
    static CEventMaterialLayer *create() { return orvel2d::createObject<CEventMaterialLayer>(); }
    bool init() override;

private:
    void fill() override;
};

} // namespace Dunmarrow
