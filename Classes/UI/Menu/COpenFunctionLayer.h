#pragma once

#include "Classes/Game/CFilterLayer.h"

// Announces the first function that the player's level has opened and nobody has told him of; "Later" leads to the
// next, and after "Show me" it comes with the next call. What has a lesson is left to it. 0: the level opens nothing;
// 1: he knows it all; 2: the popup is open. The last announced level is the player's
// (CPlayerCounters::GetAnnouncedFunction), and the server keeps it.
int ShowOpenFunctionTips();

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
