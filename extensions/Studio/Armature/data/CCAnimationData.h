#pragma once

#include "engine/base/CCDictionary.h"
#include "extensions/Studio/Armature/data/CCBaseData.h"

#include <string>
#include <vector>

// The moving half of an armature file. An animation has movements, a movement has a track for each bone that takes
// part, and a track has key frames. Times are counted in frames, 60 a second.
namespace orvel2d::extension {

// The pose is that of the bone when the key frame is reached.
class CCFrameData : public CCBaseData {
public:
    // Of a key frame the display, blending and easing too. The time, the event, the movement and the sounds stay.
    void copy(const CCBaseData &other) override;

    int frameIndex = 0;
    int duration = 1;
    int displayIndex = 0; // below 0: nothing is shown
    int tweenEasing = 0;  // on the way to the next key frame; see CCTweenFunction
    std::vector<float> easingParams;
    bool isTween = true; // else the bone stands still until the next key frame
    ccBlendFunc blendFunc = kBlendPremultiplied;
    std::string event;
    std::string movement; // what an armature that the bone shows begins to play here
    std::string sound;
    std::string soundEffect;
};

class CCMovementBoneData : public CCObject {
public:
    void addFrameData(CCFrameData *data) { frameList.emplace_back(data); }
    const CCFrameData &getFrameData(std::size_t index) const { return *frameList[index]; }

    std::string name; // the bone's
    float delay = 0;  // the part of the movement by which the track starts late
    float scale = 1;  // of its length
    float duration = 0;
    std::vector<StrongRef<CCFrameData>> frameList; // in order of time
};

class CCMovementData : public CCObject {
public:
    void addMovementBoneData(CCMovementBoneData *data) { movementBoneDataDic.setObject(data, data->name); }
    CCMovementBoneData *getMovementBoneData(const std::string &bone) const;
    float seconds() const; // at the movement's own speed; 0 where that is 0

    std::string name;
    int duration = 0;
    float scale = 1;       // of the speed
    int durationTo = 0;    // how long the bones take to reach the first key frame
    int durationTween = 0; // the time in which the movement is played; 0: its duration
    bool loop = true;
    int tweenEasing = 0;
    CCDictionary movementBoneDataDic;
};

class CCAnimationData : public CCObject {
public:
    static CCAnimationData *create() { return createRecord<CCAnimationData>(); }

    void addMovement(CCMovementData *data);
    CCMovementData *getMovement(const std::string &movement) const;

    std::string name; // of the armature
    CCDictionary movementDataDic;
    std::vector<std::string> movementNames; // in the order in which they came
};

} // namespace orvel2d::extension
