/*
 * Copies key frames and finds tracks and movements by name in the dictionaries that the add
 * methods fill.
 */
#include "extensions/Studio/Armature/data/CCAnimationData.h"

namespace orvel2d::extension {

void CCFrameData::copy(const CCBaseData &other) {
    CCBaseData::copy(other);
    // A plain pose may be given too; then the fields below keep their values.
    const auto *frame = dynamic_cast<const CCFrameData *>(&other);
    if (!frame)
        return;
    duration = frame->duration;
    displayIndex = frame->displayIndex;
    tweenEasing = frame->tweenEasing;
    easingParams = frame->easingParams;
    blendFunc = frame->blendFunc;
    isTween = frame->isTween;
}

CCMovementBoneData *CCMovementData::getMovementBoneData(const std::string &bone) const {
    // The cast is unchecked, so the dictionary may hold nothing but tracks.
    return static_cast<CCMovementBoneData *>(movementBoneDataDic.objectForKey(bone));
}

float CCMovementData::seconds() const {
    // 120 frames at scale 2 take 1 second; a scale below 0 gives a negative time.
    return scale == 0 ? 0 : duration / (scale * 60);
}

void CCAnimationData::addMovement(CCMovementData *data) {
    // The name has to be set before this call, as later changes reach neither the key nor the
    // list.
    movementDataDic.setObject(data, data->name);
    movementNames.push_back(data->name);
}

CCMovementData *CCAnimationData::getMovement(const std::string &movement) const {
    return static_cast<CCMovementData *>(movementDataDic.objectForKey(movement));
}

} // namespace orvel2d::extension
