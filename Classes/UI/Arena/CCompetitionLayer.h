#pragma once

#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/RowList.h"
#include "Classes/UI/Shared/Tabs.h"

namespace Dunmarrow {

// The arena: those whom the player may challenge, the best of all, and what honour buys. It shows the two lists of
// CCompetitionRankData, so it is opened when they have arrived (enterCompetition), and always on the opponents.
class CCompetitionLayer : public CGameBaseLayer, public SingleInstance<CCompetitionLayer> {
public:
    static CCompetitionLayer *create() { return orvel2d::createObject<CCompetitionLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void SetLayerTouchEnabled(bool enabled) override { m_touchGroup->setTouchEnabled(enabled); }

    void updateCompetitionInfo(); // rank, honour and challenges
    void reloadList();            // the goods stay where they are scrolled to

private:
    enum CompetitionType { Competition, Rank, Exchange }; // in the order of the tabs

    void setCompetitionType(CompetitionType type);
    void showOpponents();
    void showRankList();
    void challenge(int slot);
    void offerMoreChallenges();

    Tabs m_tabs;
    RowList *m_list = nullptr;
    CompetitionType m_type = Competition;
};

} // namespace Dunmarrow
