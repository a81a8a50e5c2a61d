#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/CListShape.h"

namespace Dunmarrow {

// The week of power: goals for the team, its place among all others, and what the places bring. Whoever opens it has
// asked for the ranking, which arrives a moment later.
class CBattleValueActivityLayer : public CListShape,
                                  public SingleInstance<CBattleValueActivityLayer>,
                                  public Data::CPlayerObserver {
public:
    static CBattleValueActivityLayer *create() { return orvel2d::createObject<CBattleValueActivityLayer>(); }
    bool init() override;
    void onExit() override;

    void onRankList() override { refill(); }
    void onBattleValueActivityChanged() override { refill(); }

private:
    void fill() override;
    std::string headLine() const override;
    void showGoals();
    void refreshRankList();
    void showPrizes();
};

} // namespace Dunmarrow
