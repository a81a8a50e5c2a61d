/*
 * Hands the group's mute and enabled state to each member, on joining and again whenever it
 * changes.
 */
#include "audio/CDAudioInterruptTargetGroup.h"

void CDAudioInterruptTargetGroup::addAudioInterruptTarget(CDAudioInterruptTarget *target) {
    target->setMute(mute());
    target->setEnabled(enabled());
    m_children.emplace_back(target);
}

void CDAudioInterruptTargetGroup::removeAudioInterruptTarget(CDAudioInterruptTarget *target) {
    // Takes out each entry of a target that was added twice; it keeps the state it last got.
    std::erase_if(m_children, [target](const auto &child) { return child == target; });
}

void CDAudioInterruptTargetGroup::muteChanged() {
    for (const auto &child : m_children)
        child->setMute(mute());
}

void CDAudioInterruptTargetGroup::enabledChanged() {
    for (const auto &child : m_children)
        child->setEnabled(enabled());
}
