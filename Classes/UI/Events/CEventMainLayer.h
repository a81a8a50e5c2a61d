#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Data/Player/EventPages.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/CShapeLayer.h"
#include "Classes/UI/Shared/Tabs.h"
#include "extensions/Studio/GUI/ScrollView.h"

namespace Dunmarrow {

// The events' hub: a strip with a tab for each event that runs, and the page of one below it. It keeps nothing of its
// own; tabs, dots and page are read from the model whenever that has changed. When the event of the open page ends,
// another page takes its place.
class CEventMainLayer : public CGameBaseLayer, public SingleInstance<CEventMainLayer>, public Data::CPlayerObserver {
public:
    static CEventMainLayer *create() { return orvel2d::createObject<CEventMainLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

    EventPage shownPage() const { return m_shown; }
    void setJumpEventIndex(EventPage page); // one that isn't there changes nothing
    void refreshEventTips();                // the tabs and their dots
    void refreshAllPages();                 // and the page

    void onAchievementsChanged() override { refreshAllPages(); }
    void onMonthCardRanOut() override { refreshAllPages(); }
    void onPlotCompetitionCounted() override { refreshAllPages(); }
    void onSuccessiveChargeDaysChanged() override { refreshAllPages(); }
    void onSuccessiveChargeTick(int) override { refreshEventTips(); }
    void onPlotCompetitionTick(int) override { refreshEventTips(); }
    void onAuguryTick() override { refreshEventTips(); }
    void onChargeGroupTick(ChargeKind kind, ChargeStep step, int group, bool force) override;

private:
    void showPage(EventPage page);
    void arrangeTabs();
    void scrollToOpenTab();
    void followTheClock(float) { refreshEventTips(); } // a prayer's hour comes without a word

    orvel2d::ui::ScrollView *m_strip = nullptr;
    Tabs m_tabs;
    EventPage m_shown = SignInPage;
    CShapeLayer *m_page = nullptr; // a child, while the hub is on the screen
};

} // namespace Dunmarrow
