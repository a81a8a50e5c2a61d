/*
 * Answers the questions of an audio session with fixed or preset replies, and plays out
 * interruptions on request. The sound device is paused or resumed before the matching notice goes
 * out, so observers find it in its new state.
 */
#include "platform/AudioSession.h"

#include "platform/Notices.h"
#include "platform/SoundDevice.h"

namespace platform::AudioSession {

static bool s_otherAudioPlaying = false;
static int s_refusals = 0;

bool setCategory(Category category) {
    return true;
}

bool setActive(bool active) {
    // After refuseActivation(2) the next two setActive(true) fail and the third succeeds;
    // switching off always succeeds and uses up no refusal.
    if (!active || s_refusals == 0)
        return true;
    --s_refusals;
    return false;
}

bool isOtherAudioPlaying() {
    return s_otherAudioPlaying;
}

std::string route() {
    return "Speaker";
}

void beginInterruption() {
    SoundDevice::pause();
    Notices::post({.name = kInterruptionBegan});
}

void endInterruption() {
    SoundDevice::resume();
    Notices::post({.name = kInterruptionEnded});
}

void setOtherAudioPlaying(bool playing) {
    s_otherAudioPlaying = playing;
}

void refuseActivation(int times) {
    s_refusals = times;
}

} // namespace platform::AudioSession
