#pragma once

#include "Classes/Game/CFilterLayer.h"

#include <cstdint>

// Announces what the player's level opens, once, and before it what the levels since the given one have opened. 0:
// nothing opens; 1: it was announced before; 2: the popup is open. The announced level is the player's
// (CPlayerCounters::GetAnnouncedFunction), and the server keeps it.
int ShowOpenFunctionTips(int levelBefore);

namespace Dunmarrow {

struct SFunctionOpen;

class COpenFunctionLayer : public CFilterLayer {
public:
    static COpenFunctionLayer *create() { return orvel2d::createObject<COpenFunctionLayer>(); }
    bool init() override;

    void SetFunctionInfo(const SFunctionOpen *row);

private:
    void OnGoButton();

    orvel2d::ui::Label *m_name = nullptr;
    orvel2d::ui::Label *m_description = nullptr;
    const SFunctionOpen *m_row = nullptr;
};

} // namespace Dunmarrow
