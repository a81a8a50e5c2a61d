/*
 * A clock counted in frames, on which a movement and the tweens of its bones run. It has two
 * phases, the way to the movement and the movement itself, and m_nextFrameIndex is the length of
 * the current one. advance() only moves the clock within the phase; whoever calls it looks for the
 * end and goes on with beginMovement() or complete().
 */
#include "extensions/Studio/Armature/animation/CCProcessBase.h"

#include <algorithm>
#include <cmath>

namespace orvel2d::extension {

namespace {

constexpr float kFrameSeconds = 0.016666668f;
constexpr float kLongestStep = 1; // seconds; a program that slept longer doesn't catch up

} // namespace

void CCProcessBase::play(int rawDuration, int durationTo, int durationTween, bool loop, int tweenEasing) {
    m_rawDuration = rawDuration;
    m_durationTween = durationTween;
    m_tweenEasing = tweenEasing;
    m_loopType = loop ? kBeforeLooping : kBeforePlayingOnce;
    m_nextFrameIndex = durationTo;
    m_currentFrame = 0;
    m_currentPercent = 0;
    m_isComplete = m_isPause = false;
    m_isPlaying = true;
}

void CCProcessBase::pause() {
    m_isPause = true;
    m_isPlaying = false;
}

void CCProcessBase::resume() {
    m_isPause = false;
    m_isPlaying = true;
}

void CCProcessBase::stop() {
    m_isComplete = true;
    m_isPlaying = false;
}

void CCProcessBase::setIsComplete(bool isComplete) {
    m_isComplete = isComplete;
    m_isPlaying = !isComplete && !m_isPause;
}

void CCProcessBase::setCurrentPercent(float percent) {
    const bool wasPlaying = m_isPlaying;
    // The last frame is one less than the duration: 0.5 of 31 frames is frame 15. The clamp keeps
    // it within the range gotoAndPlay() accepts.
    gotoAndPlay(std::clamp(percent, 0.0f, 1.0f) * (m_rawDuration - 1));
    if (!wasPlaying)
        pause();
}

bool CCProcessBase::advance(float dt) {
    if (m_isComplete || m_isPause || m_rawDuration <= 0 || dt > kLongestStep)
        return false;
    // A phase without length is over at once; this also avoids dividing by 0 below.
    if (m_nextFrameIndex <= 0) {
        m_currentPercent = 1;
        return true;
    }
    const float step = m_processScale * (dt / kFrameSeconds);
    // The way to the movement runs forwards even at negative speed. A thirtieth of a second at
    // scale -1 is 2 frames ahead there, and 2 back in the movement.
    m_currentFrame += m_loopType < kLooping ? std::abs(step) : step;
    // Taken before wrapping, so the end can be seen: frame 11 of 10 gives 1.1, while the frame
    // becomes 1.
    m_currentPercent = m_currentFrame / m_nextFrameIndex;
    m_currentFrame = wrapped(m_currentFrame);
    return true;
}

// Into the phase: what lies behind its end is the beginning of the next pass, and the other way round.
float CCProcessBase::wrapped(float frame) const {
    const float length = m_nextFrameIndex;
    if (frame > 0 && frame < length)
        return frame;
    // With a length of 10, 12 becomes 2 and -3 becomes 7. Exactly on the border it is 0 forwards
    // and 10 backwards, where each pass begins.
    const float rest = std::fmod(frame, length);
    if (runsBackwards())
        return rest > 0 ? rest : rest + length;
    return rest < 0 ? rest + length : rest;
}

void CCProcessBase::beginMovement(float delay) {
    // Frames gone beyond the first phase, read before its length is replaced: 1.2 of 10 leaves 2,
    // which the movement starts with.
    const float left = (m_currentPercent - 1) * m_nextFrameIndex;
    const bool loops = m_loopType == kBeforeLooping;
    m_loopType = loops ? kLooping : kPlayingOnce;
    m_nextFrameIndex = std::max(m_durationTween, 1);
    // The delay is a part of the length: 2 frames left and 0.25 of 20 give -3, wrapped to 17.
    if (loops)
        m_currentFrame = wrapped((runsBackwards() ? -left : left) - delay * m_nextFrameIndex);
    else
        m_currentFrame = runsBackwards() ? m_nextFrameIndex - left : left;
    m_currentPercent = m_currentFrame / m_nextFrameIndex;
}

void CCProcessBase::gotoFrame(float frameIndex) {
    if (m_loopType < kLooping)
        m_loopType = m_loopType == kBeforeLooping ? kLooping : kPlayingOnce;
    m_nextFrameIndex = std::max(m_durationTween, 1);
    // Frame 15 of 31 is 0.5, so played in 60 frames the clock stands at 30. A single frame would
    // divide by 0.
    m_currentPercent = m_rawDuration > 1 ? frameIndex / (m_rawDuration - 1) : 0;
    m_currentFrame = m_currentPercent * m_nextFrameIndex;
    m_isComplete = m_isPause = false;
    m_isPlaying = true;
}

void CCProcessBase::complete() {
    m_currentPercent = runsBackwards() ? 0 : 1;
    CCProcessBase::stop(); // the bones have their last step before them
}

int CCProcessBase::getCurrentFrameIndex() const {
    // Cut off, not rounded: of 31 frames, 0.99 is still frame 29, and 30 comes only with 1.
    return static_cast<int>((m_rawDuration - 1) * m_currentPercent);
}

} // namespace orvel2d::extension
