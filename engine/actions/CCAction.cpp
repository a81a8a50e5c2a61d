/*
 * Copies an action with its tag but not its targets, and notes the node at the start.
 */
#include "engine/actions/CCAction.h"

namespace orvel2d {

CCObject *CCAction::copyWithZone(CCZone *zone) {
    CCAction *copy = copyDestination<CCAction>(zone);
    copy->m_tag = m_tag;
    return copy;
}

void CCAction::startWithTarget(CCNode *target) {
    m_startTarget = m_target = target;
}

} // namespace orvel2d
