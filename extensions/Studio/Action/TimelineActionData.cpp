/*
 * Makes the object that carries an action tag; create() hands the tag to init(), which can't fail.
 */
#include "extensions/Studio/Action/TimelineActionData.h"

namespace studio::timeline {

TimelineActionData *TimelineActionData::create(int actionTag) {
    return orvel2d::createWith<TimelineActionData>(&TimelineActionData::init, actionTag);
}

bool TimelineActionData::init(int actionTag) {
    m_actionTag = actionTag;
    return true;
}

} // namespace studio::timeline
