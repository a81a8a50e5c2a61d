#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Data/Player/CRankListData.h"
#include "Classes/UI/Shared/CListShape.h"

#include <bitset>

namespace Dunmarrow {

// All rankings, a tab for each. Who opens it has asked for that of the battle values; the others are asked for when
// their tabs are first tapped, that of the alliances every time. A portrait opens that player's team.
class CRankListLayer : public CListShape, public Data::CPlayerObserver {
public:
    static CRankListLayer *create() { return orvel2d::createObject<CRankListLayer>(); }
    bool init() override;
    void onExit() override;

private:
    void fill() override;
    void onTabTapped(TabRow) override;
    void onRankList() override;
    void refreshRankList();
    void showPlayers();
    void showAlliances();

    std::bitset<CRankListData::kTypes> m_arrived; // to their ends, during this visit
};

} // namespace Dunmarrow
