#pragma once

#include "Classes/Game/SingleInstance.h"
#include "Classes/NetWork/EquipRecords.h"
#include "Classes/UI/Equipment/CEquipPartingLayer.h"

#include <span>

void showEquipFenJieSelectLayer();
void showFenJieTipsLayer();

namespace Dunmarrow {

// Pieces are taken apart into the materials of refining, after one more question. It stays open for the next ones.
class CEquipFenJieSelectLayer : public CEquipPartingLayer, public SingleInstance<CEquipFenJieSelectLayer> {
public:
    static CEquipFenJieSelectLayer *create() { return orvel2d::createObject<CEquipFenJieSelectLayer>(); }
    bool init() override;

    void SendFenJieRequest();
    static void OnDecomposeSuccess(std::span<const GameNet::SFenJieDropInfo> piles);
};

// That question.
class CFenJieTipsLayer : public CFilterLayer, public SingleInstance<CFenJieTipsLayer> {
public:
    static CFenJieTipsLayer *create() { return orvel2d::createObject<CFenJieTipsLayer>(); }
    bool init() override;
};

} // namespace Dunmarrow
