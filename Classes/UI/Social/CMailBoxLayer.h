#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"

#include <cstdint>
#include <optional>

void openMailBox(int index); // of a letter in CGiftData

namespace Dunmarrow {

// One letter, with its text and its gifts.
class CMailBoxLayer : public CFilterLayer, public SingleInstance<CMailBoxLayer> {
public:
    static CMailBoxLayer *create() { return orvel2d::createObject<CMailBoxLayer>(); }
    bool init() override;

    void ShowGiftInfo(int index);

private:
    std::optional<std::uint64_t> m_letterId;
};

} // namespace Dunmarrow
