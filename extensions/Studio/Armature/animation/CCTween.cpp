/*
 * Turns the frame that the clock has reached into a pose, a display and events for one bone.
 * play() picks the track and sets up the way to its first pose. Updates then run through
 * updateHandler(), which eases that way and afterwards hands the position to updateFrameData(). A
 * stretch between two key frames is reused until the frame leaves it; then the key frames passed
 * are told and the next stretch is set up. m_fromIndex holds how far the telling has come, so
 * startTrack() has to reset it before a new pass.
 */
#include "extensions/Studio/Armature/animation/CCTween.h"

#include "extensions/Studio/Armature/CCArmature.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

namespace orvel2d::extension {

namespace {

constexpr double kHalfPi = std::numbers::pi / 2;
constexpr float kNever = std::numeric_limits<float>::infinity();

// Where a track that begins late stands when the movement begins, as a part of it.
float lateStart(float delay) {
    // The fraction of -delay, so the result is at least 0 for either sign: a delay of 0.25 gives
    // -0.25 + 1 = 0.75.
    return -delay - std::floor(-delay);
}

} // namespace

// Time

void CCTween::play(CCMovementBoneData *track, int rawDuration, int durationTo, int durationTween, bool loop,
                   int tweenEasing) {
    // Up to 2^24 a float holds whole numbers exactly, and the cast to int below can't overflow.
    constexpr float kLongest = 1 << 24;
    const float duration = std::clamp(durationTween * track->scale, 0.0f, kLongest);
    CCProcessBase::play(rawDuration, durationTo, static_cast<int>(duration), loop, tweenEasing);
    // Compared before the member is overwritten; playing the same track again skips the way to the
    // first pose unless the track is late.
    const bool isSameTrack = track == m_movementBoneData;
    const bool isLate = loop && track->delay != 0;
    m_movementBoneData = track;
    startTrack();

    // The bone goes from where it is to the first pose, or is there at once.
    CCFrameData &pose = *m_bone.getTweenData();
    // A copy, since tweenNodeTo() below writes the target pose into the same tween data.
    const CCBaseData before = pose;
    m_between.useColorInfo |= before.useColorInfo; // the armature's first pose may have a tint, and this track none
    const float start = isLate ? lateStart(track->delay) : m_processScale < 0 ? 1 : 0;
    // With 41 frames and a delay of 0.25 the track begins at 40 * 0.75 = frame 30.
    const float frame = (m_rawDuration - 1) * start;
    const int index = keyFrameAt(frame);
    enterStretch(index);
    tweenNodeTo(progressAt(frame));
    const CCFrameData &first = track->getFrameData(std::max(index, 0));
    if (durationTo <= 0 || m_rawDuration <= 0 || (isSameTrack && !isLate)) {
        showKeyFrame(first);
        // Keeps the lead-in in updateHandler() from moving the bone, which has arrived already.
        m_isStill = true;
    } else {
        showDisplay(first.displayIndex);
        m_bone.updateZOrder(); // that of the pose which it leaves
        pose.tweenRotate = first.tweenRotate;
        // The tween data now holds the target, so the way runs from the saved pose to it;
        // tweenNodeTo(0) then puts the bone back where it was.
        setBetween(before, pose, true);
        tweenNodeTo(0);
    }
}

void CCTween::gotoAndPlay(float frameIndex) {
    if (!m_movementBoneData)
        return; // nothing was played yet
    gotoFrame(frameIndex);
    startTrack();
    // Set after startTrack(), which would overwrite it. Running forwards, a key frame right at the
    // target counts as passed and isn't told.
    m_fromIndex = keyFrameAt((m_rawDuration - 1) * m_currentPercent);
}

void CCTween::gotoAndPause(float frameIndex) {
    gotoAndPlay(frameIndex);
    // Before the pause, because a clock that stands makes no update and the pose would not be
    // written.
    update(0);
    pause();
}

void CCTween::updateHandler() {
    const bool loops = m_loopType == kBeforeLooping || m_loopType == kLooping;
    // A movement that plays once takes no notice of the track's delay.
    const float delay = loops ? m_movementBoneData->delay : 0;
    if (m_loopType < kLooping) {
        if (!hasReachedEnd()) {
            // A sine ease-out: half the time covers about 0.71 of the way.
            if (!m_isStill)
                tweenNodeTo(static_cast<float>(std::sin(m_currentPercent * kHalfPi)));
            return;
        }
        beginMovement(delay);
        // Again after beginMovement(), because runsBackwards() is false during the lead-in and the
        // end to start from may be the other one. The same update then goes on into the movement.
        startTrack();
        if (delay != 0) // what lies before the start is passed; a key frame just there is still to come
            m_fromIndex = keyFrameAt(std::nextafter((m_rawDuration - 1) * lateStart(delay), -kNever));
    }
    const bool isOver = hasReachedEnd();
    if (isOver && m_loopType == kPlayingOnce)
        complete();
    updateFrameData(m_currentPercent);
    if (!isOver)
        return;
    // Tells what the last position left over. Running backwards, a key frame at frame 0 is told
    // only when the index falls to -1; running forwards, key frames behind the last frame are told
    // here.
    passKeyFrames(runsBackwards() ? -1 : int(m_movementBoneData->frameList.size()) - 1,
                  (m_rawDuration - 1) * m_currentPercent);
    startTrack();
    // m_currentPercent still stands at the end, so the place in the new round comes from the frame
    // count.
    if (delay != 0) // it is in the middle of something, and goes on at once
        updateFrameData(m_currentFrame / m_nextFrameIndex);
}

void CCTween::updateFrameData(float percent) {
    const float frame = (m_rawDuration - 1) * percent;
    // The end is exclusive, as the key frame there opens the next stretch. After startTrack() both
    // limits are 0, so no frame fits and a stretch is entered afresh.
    if (frame >= m_startFrame && frame < m_endFrame) {
        if (!m_isStill)
            tweenNodeTo(progressAt(frame));
        return;
    }
    const int index = keyFrameAt(frame);
    passKeyFrames(index, frame);
    enterStretch(index);
    // Only the key frame arrived at changes the display; those jumped over have just their events
    // told. Before the first key frame the first one is shown.
    arriveKeyFrame(*m_movementBoneData->frameList[std::max(index, 0)]);
    // Needed for a stretch that stands still too: its pose is written once here, and later updates
    // skip it.
    tweenNodeTo(progressAt(frame));
}

// Key frames

void CCTween::startTrack() {
    m_fromIndex = runsBackwards() ? int(m_movementBoneData->frameList.size()) - 1 : -1;
    m_startFrame = m_endFrame = 0; // no stretch yet
}

// The last one that isn't later; -1 before the first. It lies near the one that was passed last.
int CCTween::keyFrameAt(float frame) const {
    // Walks from m_fromIndex in either direction and relies on the list being in order of time.
    // With key frames at 0, 10 and 20, frame 15 gives 1 and frame 20 gives 2. Of several at the
    // same frame the last is taken.
    const auto &frames = m_movementBoneData->frameList;
    int index = m_fromIndex;
    while (index + 1 < std::ssize(frames) && frames[index + 1]->frameIndex <= frame)
        ++index;
    while (index >= 0 && frames[index]->frameIndex > frame)
        --index;
    return index;
}

void CCTween::passKeyFrames(int index, float frame) {
    const auto pass = [this, frame](int passed) {
        CCFrameData &keyFrame = *m_movementBoneData->frameList[passed];
        if (!keyFrame.event.empty())
            m_bone.getArmature()->getAnimation()->frameEvent(
                m_bone, keyFrame, static_cast<int>(std::clamp(frame, 0.0f, float(m_rawDuration))));
    };
    // Forwards a key frame is told on being reached, backwards on being left: from 0 to 2 tells 1
    // and 2, from 2 to 0 tells 2 and 1.
    while (m_fromIndex < index)
        pass(++m_fromIndex);
    while (m_fromIndex > index)
        pass(m_fromIndex--);
}

void CCTween::arriveKeyFrame(CCFrameData &keyFrame) {
    // The display comes first, so that the child armature asked for next is the one this key frame
    // shows.
    showKeyFrame(keyFrame);
    if (!keyFrame.movement.empty() && m_bone.getChildArmature())
        m_bone.getArmature()->getAnimation()->nestedMovement(m_bone, keyFrame);
}

void CCTween::showKeyFrame(const CCFrameData &keyFrame) {
    showDisplay(keyFrame.displayIndex);
    // tweenNodeTo() leaves the z order alone, so it holds until the next key frame is shown.
    m_bone.getTweenData()->zOrder = keyFrame.zOrder;
    m_bone.updateZOrder();
    m_bone.setBlendFunc(keyFrame.blendFunc);
}

void CCTween::showDisplay(int index) {
    CCDisplayManager &displays = *m_bone.getDisplayManager();
    // While a display is forced on the bone, key frames don't replace it.
    if (!displays.isForceChangeDisplay())
        displays.changeDisplayWithIndex(index, false);
}

// Poses

// From a key frame to the next; before the first and behind the last one the bone stands still.
void CCTween::enterStretch(int index) {
    const auto &frames = m_movementBoneData->frameList;
    const bool hasNext = index + 1 < std::ssize(frames);
    // The infinite limits make the bone stay in the stretch before the first key frame or behind
    // the last. Both are marked still below, so progressAt() never divides by infinity.
    m_startFrame = index < 0 ? -kNever : frames[index]->frameIndex;
    m_endFrame = hasNext ? frames[index + 1]->frameIndex : kNever;
    const CCFrameData &from = *frames[std::max(index, 0)];
    const CCFrameData &to = index >= 0 && hasNext ? *frames[index + 1] : from;
    m_fromFrame = &from;
    // A hidden bone waits where it will appear, and one that is about to hide stays where it is.
    const bool appears = from.displayIndex < 0 && to.displayIndex >= 0;
    const bool hides = from.displayIndex >= 0 && to.displayIndex < 0;
    setBetween(appears ? to : from, hides ? from : to, false);
    // After setBetween(), which sets the flag from the differences alone.
    if (&from == &to || appears || hides || !from.isTween || from.tweenEasing == kTweenUnset)
        m_isStill = true;
}

void CCTween::setBetween(const CCBaseData &from, const CCBaseData &to, bool limit) {
    m_from = from;
    m_between.subtract(from, to, limit);
    const CCBaseData &way = m_between;
    // With no difference in place, skew, scale or colour, later updates needn't write the pose
    // again.
    m_isStill = way.x == 0 && way.y == 0 && way.skewX == 0 && way.skewY == 0 && way.scaleX == 0 && way.scaleY == 0 &&
                way.a == 0 && way.r == 0 && way.g == 0 && way.b == 0;
}

float CCTween::progressAt(float frame) const {
    if (m_isStill)
        return 0;
    // The divisor is above 0, since keyFrameAt() picks a key frame whose successor is later. Frame
    // 12 between 10 and 20 gives 0.2.
    const float progress = (frame - m_startFrame) / (m_endFrame - m_startFrame);
    // A key frame's own easing wins; 0 there means that of the movement.
    const int easing = m_fromFrame->tweenEasing == kTweenLinear ? m_tweenEasing : m_fromFrame->tweenEasing;
    if (easing == kTweenLinear || easing == kTweenUnset)
        return progress;
    return CCTweenFunction::tweenTo(progress, easing, m_fromFrame->easingParams);
}

void CCTween::tweenNodeTo(float percent) {
    CCFrameData &pose = *m_bone.getTweenData();
    // Reckoned from the start of the stretch, not from the last pose, so rounding doesn't pile up.
    // Curves that overshoot may give a percent outside 0 to 1.
    pose.x = m_from.x + percent * m_between.x;
    pose.y = m_from.y + percent * m_between.y;
    pose.skewX = m_from.skewX + percent * m_between.skewX;
    pose.skewY = m_from.skewY + percent * m_between.skewY;
    pose.scaleX = m_from.scaleX + percent * m_between.scaleX;
    pose.scaleY = m_from.scaleY + percent * m_between.scaleY;
    m_bone.setTransformDirty(true);
    if (m_between.useColorInfo)
        tweenColorTo(percent);
}

void CCTween::tweenColorTo(float percent) {
    const auto part = [percent](int from, int way) { return static_cast<int>(from + percent * way); };
    CCFrameData &pose = *m_bone.getTweenData();
    const int a = part(m_from.a, m_between.a), r = part(m_from.r, m_between.r), g = part(m_from.g, m_between.g),
              b = part(m_from.b, m_between.b);
    // Fractions are cut off, so slow fades often give the same colour: from 100 by 10, both 0.12
    // and 0.18 give 101, and the bone's colour isn't updated again.
    if (a == pose.a && r == pose.r && g == pose.g && b == pose.b)
        return;
    pose.a = a;
    pose.r = r;
    pose.g = g;
    pose.b = b;
    m_bone.updateColor();
}

} // namespace orvel2d::extension
