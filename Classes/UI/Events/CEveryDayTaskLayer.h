#pragma once

#include "Classes/UI/Events/HomePopup.h"
#include "Classes/UI/Shared/CListShape.h"

namespace Dunmarrow {

// The tasks of the day, below the three boxes that their points open. A tap on a box shows what it holds, and takes it
// if it is ready.
class CEveryDayTaskLayer : public Event::HomePopup<CListShape>, public SingleInstance<CEveryDayTaskLayer> {
public:
    static CEveryDayTaskLayer *create() { return orvel2d::createObject<CEveryDayTaskLayer>(); }
    bool init() override;

    void onDailyTasksReloaded() override { refill(); }
    void onDailyTaskReceived() override { reloadTaskList(); }
    void onDailyScoreChanged() override { refreshScoreBoxes(); }

private:
    void fill() override;
    void reloadTaskList();
    void refreshScoreBoxes();
    void tapBox(int box);

    orvel2d::ui::Widget *m_boxes = nullptr;
    int m_shownBox = 0;
};

} // namespace Dunmarrow
