/*
 * Schedules updates on the owner node when the component enters; without an owner it does nothing.
 */
#include "extensions/Studio/Components/CCComController.h"

#include "engine/nodes/CCNode.h"
#include "extensions/Studio/Reader/ObjectFactory.h"

namespace orvel2d::extension {

namespace {

const ObjectFactory::TInfo s_type("CCComController", &CCComController::createInstance);

} // namespace

CCComController::CCComController() {
    setName("CCComController");
}

CCComController *CCComController::create() {
    return createObject<CCComController>();
}

void CCComController::onEnter() {
    if (m_owner)
        m_owner->scheduleUpdate();
}

} // namespace orvel2d::extension
