#pragma once

#include "engine/base/CCObject.h"

namespace studio::timeline {

// The second action tag that a layout file may give a widget. It hangs on the widget as its user object.
class TimelineActionData : public orvel2d::CCObject {
public:
    static TimelineActionData *create(int actionTag);

    virtual void setActionTag(int actionTag) { m_actionTag = actionTag; }
    virtual int getActionTag() const { return m_actionTag; }
    virtual bool init(int actionTag);

private:
    int m_actionTag = 0;
};

} // namespace studio::timeline
