#pragma once

#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/Game/EffectFigure.h"

#include <array>

namespace Dunmarrow {

// Who starts: a new player chooses one of two figures, and goes on to name it. The choice is g_selectRoleIndex.
class CPlayerSelectLayer : public CGameBaseLayer {
public:
    static CPlayerSelectLayer *create() { return orvel2d::createObject<CPlayerSelectLayer>(); }
    bool init() override;

private:
    void choose(int role);

    std::array<EffectFigure, 2> m_figures;
};

} // namespace Dunmarrow
