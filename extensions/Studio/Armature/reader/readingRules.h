#pragma once

#include "extensions/Studio/Armature/data/CCAnimationData.h"

#include <string_view>

// What the three forms of armature files have in common.
namespace orvel2d::extension {

std::string_view withoutEnding(std::string_view fileName);

// A number from a file, held to what a float counts exactly. What is no number is 0.
int boundedNumber(int value);
float boundedNumber(float value);
int colorPart(int value); // 0 to 255

// For tracks whose key frames tell how long they last: each begins where the one before it ends.
void addFrameInTurn(CCMovementBoneData &track, CCFrameData *frame);
// Repeats the last key frame at the end of such a track.
void addClosingFrame(CCMovementBoneData &track);
// Skews of one whole turn more or less look the same, but lead to different ways: takes the shorter one.
void makeSkewsContinuous(CCMovementBoneData &track);

} // namespace orvel2d::extension
