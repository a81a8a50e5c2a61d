#pragma once

#include "engine/base/CCArray.h"
#include "engine/base/StrongRef.h"
#include "engine/nodes/CCSpriteFrame.h"

namespace orvel2d {

// One step of an animation.
class CCAnimationFrame : public CCObject {
public:
    explicit CCAnimationFrame(CCSpriteFrame *frame) : m_spriteFrame(frame) {}

    CCSpriteFrame *getSpriteFrame() const { return m_spriteFrame; }

private:
    StrongRef<CCSpriteFrame> m_spriteFrame;
};

// Sprite frames in the order in which they are shown.
class CCAnimation : public CCObject {
public:
    explicit CCAnimation(CCArray *frames) : m_frames(frames) {}

    CCArray *getFrames() const { return m_frames; }

private:
    StrongRef<CCArray> m_frames;
};

} // namespace orvel2d
