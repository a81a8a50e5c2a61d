#pragma once

#include "audio/CDAudioInterruptTarget.h"
#include "engine/base/StrongRef.h"

#include <vector>

// Passes its own mute and enabled state on to its members.
class CDAudioInterruptTargetGroup : public CDAudioInterruptTarget {
public:
    void addAudioInterruptTarget(CDAudioInterruptTarget *target);
    void removeAudioInterruptTarget(CDAudioInterruptTarget *target);

protected:
    void muteChanged() override;
    void enabledChanged() override;

private:
    std::vector<orvel2d::StrongRef<CDAudioInterruptTarget>> m_children;
};
