#pragma once

#include "Classes/UI/Events/HomePopup.h"
#include "Classes/UI/Shared/CListShape.h"

namespace Dunmarrow {

// The limited activities, a tab for each. What was reached in time can still be claimed when the time is up.
class CLimiteActivityLayer : public Event::HomePopup<CListShape>, public SingleInstance<CLimiteActivityLayer> {
public:
    static CLimiteActivityLayer *create() { return orvel2d::createObject<CLimiteActivityLayer>(); }
    bool init() override;

    void onLimitActivitiesChanged() override { refill(); }

private:
    void fill() override;
    std::string headLine() const override;
    void reloadActivityTable();
};

} // namespace Dunmarrow
