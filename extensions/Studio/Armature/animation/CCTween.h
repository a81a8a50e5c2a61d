#pragma once

#include "engine/base/StrongRef.h"
#include "extensions/Studio/Armature/animation/CCProcessBase.h"
#include "extensions/Studio/Armature/data/CCAnimationData.h"

namespace orvel2d::extension {

class CCBone;

// Moves one bone along its track. It writes the eased pose between two key frames into the bone's tween data; at a key
// frame it changes what the bone shows. The event of each key frame is handed on once in a pass over the track, however
// large the steps are. While the bone stands still there is next to nothing to do.
class CCTween final : public CCProcessBase {
public:
    explicit CCTween(CCBone &bone) : m_bone(bone) {}

    // The track has a key frame at least.
    void play(CCMovementBoneData *track, int rawDuration, int durationTo, int durationTween, bool loop,
              int tweenEasing);
    void gotoAndPlay(float frameIndex) override; // the pose comes with the next update
    void gotoAndPause(float frameIndex);
    void update(float dt) {
        if (advance(dt))
            updateHandler();
    }
    CCMovementBoneData *getMovementBoneData() const { return m_movementBoneData; }

private:
    void updateHandler();
    void updateFrameData(float percent);
    void startTrack();
    int keyFrameAt(float frame) const;
    void passKeyFrames(int index, float frame);
    void arriveKeyFrame(CCFrameData &keyFrame);
    void showKeyFrame(const CCFrameData &keyFrame);
    void showDisplay(int index);

    void enterStretch(int index);
    void setBetween(const CCBaseData &from, const CCBaseData &to, bool limit);
    float progressAt(float frame) const;
    void tweenNodeTo(float percent);
    void tweenColorTo(float percent);

    CCBone &m_bone;
    StrongRef<CCMovementBoneData> m_movementBoneData;
    int m_fromIndex = -1; // the last key frame behind the bone, as far as they have been told; -1: none
    // The stretch that the bone is in: its first pose, the way to the last one, and from which frame to which it goes.
    CCBaseData m_from;
    CCBaseData m_between;
    float m_startFrame = 0;
    float m_endFrame = 0;
    const CCFrameData *m_fromFrame = nullptr; // the key frame that eases it
    bool m_isStill = false;
};

} // namespace orvel2d::extension
