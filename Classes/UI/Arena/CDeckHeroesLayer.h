#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/NetWork/PlayerRecords.h"

namespace Dunmarrow::Competition {

// Another player's team: who he is, what it is worth, and the eleven of his line-up. From here a friend can be removed.
// ArenaScreens.h has the ways to open it.
class CDeckHeroesLayer : public CFilterLayer, public SingleInstance<CDeckHeroesLayer> {
public:
    static CDeckHeroesLayer *create() { return orvel2d::createObject<CDeckHeroesLayer>(); }
    bool init() override;

    void setDeckInfo(const GameNet::SSCFriendData &player, std::uint32_t battleValue, bool canDelete);

private:
    std::uint64_t m_roleId = 0;
};

} // namespace Dunmarrow::Competition
