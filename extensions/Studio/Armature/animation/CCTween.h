#pragma once

#include "engine/base/StrongRef.h"
#include "extensions/Studio/Armature/animation/CCProcessBase.h"
#include "extensions/Studio/Armature/data/CCAnimationData.h"

namespace orvel2d::extension {

class CCBone;

// Moves one bone along its track. Between two key frames it writes the eased pose into the bone's tween data; at each
// key frame it changes what the bone shows and hands the key frame's event to the animation: once in each pass over the
// track, however large the steps are. A bone that stands still costs next to nothing.
class CCTween final : public CCProcessBase {
public:
    explicit CCTween(CCBone &bone) : m_bone(bone) {}

    void play(CCMovementBoneData *track, int rawDuration, int durationTo, int durationTween, bool loop,
              int tweenEasing); // the track has key frames
    void update(float dt) {
        if (advance(dt))
            updateHandler();
    }
    void gotoAndPlay(int frameIndex);
    void gotoAndPause(int frameIndex);
    CCMovementBoneData *getMovementBoneData() const { return m_movementBoneData; }

private:
    void updateHandler();
    float updateFrameData(float percent);
    void enterStretch(float frame);
    void passKeyFrames(int index, float frame);
    void startTrack();
    void endTrack();
    void setBetween(const CCBaseData &from, const CCBaseData &to, bool limit);
    void arriveKeyFrame(CCFrameData &keyFrame);
    void tweenNodeTo(float percent);
    void tweenColorTo(float percent);

    CCBone &m_bone;
    StrongRef<CCMovementBoneData> m_movementBoneData;
    // The stretch between two key frames: where it begins, the way to its end, and from when to when it lasts.
    CCBaseData m_from;
    CCBaseData m_between;
    float m_startFrame = 0;
    float m_endFrame = 0;
    int m_frameTweenEasing = 0;
    int m_fromIndex = -1; // the key frame that was passed last; -1 before the first
    bool m_isStill = false;
};

} // namespace orvel2d::extension
