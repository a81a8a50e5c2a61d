#pragma once

#include "Classes/UI/Alliance/CAllianceApplicationList.h"
#include "Classes/UI/Shared/Tabs.h"

namespace Dunmarrow {

// The hall of the player's alliance, in four tabs: what it is, its members, those who ask to join, and the ranking of
// all alliances. Only leader and vice leaders see the applicants, and change the emblem and who may join.
class CCongressHallLayer : public CAlliancePage, public SingleInstance<CCongressHallLayer> {
public:
    static CCongressHallLayer *create() { return orvel2d::createObject<CCongressHallLayer>(); }
    bool init() override;
    void onEnter() override;

    void refreshMemberList();
    void refreshApplicantList();
    void setGuildRankList(GuildList alliances);

private:
    enum Tab { InfoTab, MembersTab, ApplicantsTab, RankingTab, kTabs };

    void switchTab(Tab tab);
    void updateTabButtons();
    void showTab();
    void showPeople(bool applicants);
    void refreshInfoPanel();
    void showGrowth(const SAllianceLvlData &level);
    void changeJoinMode();
    void changeEmblem(int emblem);

    Tabs m_tabs;
    Tab m_tab = InfoTab;
    orvel2d::CCPoint m_rankingTabPlace; // while there is a tab for the applicants
    orvel2d::ui::Widget *m_info = nullptr;
    orvel2d::ui::Widget *m_facts = nullptr;
    RowList *m_list = nullptr;
    GuildList m_ranking;
};

} // namespace Dunmarrow
