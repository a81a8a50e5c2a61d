#pragma once

#include "Classes/UI/Events/HomePopup.h"
#include "Classes/UI/Shared/CListShape.h"

namespace Dunmarrow {

// The carnival of a role's first week: a tab for each day that has come, and three lists of tasks under each. It opens
// where a reward waits, else on today, and closes when the week is over.
class CSevenDayCarnivalLayer : public Event::HomePopup<CListShape>, public SingleInstance<CSevenDayCarnivalLayer> {
public:
    static CSevenDayCarnivalLayer *create() { return orvel2d::createObject<CSevenDayCarnivalLayer>(); }
    bool init() override;

private:
    void fill() override;
    void everySecond() override;
    std::string headLine() const override;
    void onTabTapped(TabRow row) override;
    void openDay(int day);
    void showTabs();
    void reloadTaskTable();
    void openPrizes();

    int m_days = 0; // that have a tab
};

// The one prize at the carnival's end, which grows with each tenth of its tasks.
class CSevenDayAllRewardLayer : public CListShape, public SingleInstance<CSevenDayAllRewardLayer> {
public:
    static CSevenDayAllRewardLayer *create() { return orvel2d::createObject<CSevenDayAllRewardLayer>(); }
    bool init() override { return initList(ShapeFrame::popup("carnival", kSecondPopupPriority)); }

private:
    void fill() override;
    void everySecond() override;
    std::string headLine() const override;

    int m_day = 0; // on which it was filled
};

} // namespace Dunmarrow
