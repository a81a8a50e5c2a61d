#pragma once

#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/CListShape.h"

namespace Dunmarrow {

struct SFunctionOpen;

// The doors to all trials: the hunts for material, the event copies that the server has named, and the contests.
class CEventCopyLayer : public CListShape, public SingleInstance<CEventCopyLayer> {
public:
    static CEventCopyLayer *create() { return orvel2d::createObject<CEventCopyLayer>(); }
    bool init() override { return initDoors(); }

    void setFuncBase(const SFunctionOpen &function); // scrolls to the door that opens at its level

private:
    void fill() override;
};

} // namespace Dunmarrow
