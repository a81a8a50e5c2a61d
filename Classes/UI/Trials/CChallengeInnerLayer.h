#pragma once

#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/CListShape.h"

namespace Dunmarrow {

struct ActivityItem;

// The stages of a hunt or an event copy, from easy to hard. They share its attempts of the day, and have no stars.
class CChallengeInnerLayer : public CListShape, public SingleInstance<CChallengeInnerLayer> {
public:
    static CChallengeInnerLayer *create(const ActivityItem &copy);

private:
    bool initWithCopy(const ActivityItem *copy);
    void fill() override;
    void fight(int missionId);

    const ActivityItem *m_copy = nullptr;
};

} // namespace Dunmarrow
