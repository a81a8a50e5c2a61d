#pragma once

#include "Classes/Game/CFilterLayer.h"

#include <cstdint>

namespace Dunmarrow {

// Asks whether an update of this size may be downloaded. Whoever says no leaves the game.
class UpdateTipsLayer : public CFilterLayer {
public:
    static UpdateTipsLayer *create() { return orvel2d::createObject<UpdateTipsLayer>(); }
    bool init() override;

    void ShowDownloadSize(std::uint64_t bytes);

private:
    void BtnOk();
    void BtnCancel();

    orvel2d::ui::Label *m_size = nullptr;
};

} // namespace Dunmarrow
