#pragma once

#include "engine/base/CCObject.h"

// Whatever makes sound and can be silenced, or switched off, together with others.
class CDAudioInterruptTarget : public orvel2d::CCObject {
public:
    bool mute() const { return m_mute; }
    void setMute(bool mute) {
        if (mute != m_mute) {
            m_mute = mute;
            muteChanged();
        }
    }
    bool enabled() const { return m_enabled; }
    void setEnabled(bool enabled) {
        if (enabled != m_enabled) {
            m_enabled = enabled;
            enabledChanged();
        }
    }

protected:
    virtual void muteChanged() = 0;
    virtual void enabledChanged() = 0;

private:
    bool m_mute = false;
    bool m_enabled = true;
};
