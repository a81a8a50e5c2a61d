#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"

#include <cstdint>
#include <optional>

void openMailBox(int index); // of a letter in CGiftData

namespace Dunmarrow {

// One letter, with its text and its gifts. It closes when these are claimed.
class CMailBoxLayer : public CFilterLayer, public SingleInstance<CMailBoxLayer>, public Data::CPlayerObserver {
public:
    static CMailBoxLayer *create() { return orvel2d::createObject<CMailBoxLayer>(); }
    bool init() override;

    void ShowGiftInfo(int index);
    void onGiftsChanged() override;

private:
    std::optional<std::uint64_t> m_letterId;
    bool m_isReceived = false; // when it was opened
};

} // namespace Dunmarrow
