/*
 * Bounds numbers read from files and lays key frames out along a track, whose duration serves as
 * the running position. Skews are corrected in place among the frames already in the list.
 */
#include "extensions/Studio/Armature/reader/readingRules.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace orvel2d::extension {

namespace {

constexpr int kLargestNumber = 1 << 24;

// With `before` at 3.0 and `after` at -3.0 the way is -6.0, so `before` becomes about -3.28. At
// most one turn is added or taken away.
void followOn(float &before, float after) {
    constexpr double kTurn = 2 * std::numbers::pi;
    const float way = after - before;
    if (way < -std::numbers::pi)
        before = static_cast<float>(before - kTurn);
    else if (way > std::numbers::pi)
        before = static_cast<float>(before + kTurn);
}

} // namespace

std::string_view withoutEnding(std::string_view fileName) {
    return fileName.substr(0, fileName.rfind('.'));
}

int boundedNumber(int value) {
    return std::clamp(value, -kLargestNumber, kLargestNumber);
}

float boundedNumber(float value) {
    constexpr float kLargest = kLargestNumber;
    return std::isnan(value) ? 0 : std::clamp(value, -kLargest, kLargest);
}

int colorPart(int value) {
    return std::clamp(value, 0, 255);
}

void addFrameInTurn(CCMovementBoneData &track, CCFrameData *frame) {
    // Taken before the duration grows: from 0, lengths 5 and 3 give indices 0 and 5, and a closing
    // frame at 8.
    frame->frameIndex = static_cast<int>(track.duration);
    track.duration = boundedNumber(track.duration + frame->duration);
    track.addFrameData(frame);
}

void addClosingFrame(CCMovementBoneData &track) {
    if (track.frameList.empty())
        return;
    auto closing = StrongRef<CCFrameData>::adopt(new CCFrameData());
    closing->copy(*track.frameList.back());
    closing->frameIndex = static_cast<int>(track.duration);
    track.addFrameData(closing);
}

void makeSkewsContinuous(CCMovementBoneData &track) {
    // Runs from back to front, so that a frame is measured against a successor already corrected.
    for (std::size_t i = track.frameList.size(); i-- > 1;) {
        CCFrameData &before = *track.frameList[i - 1];
        followOn(before.skewX, track.frameList[i]->skewX);
        followOn(before.skewY, track.frameList[i]->skewY);
    }
}

} // namespace orvel2d::extension
