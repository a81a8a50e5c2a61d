#pragma once

#include "engine/base/CCGeometry.h"
#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"
#include "engine/base/ccTypes.h"

#include <array>
#include <vector>

namespace orvel2d {
class CCActionInterval;
}

namespace orvel2d::extension {

// The five tracks on which a widget of a layout can move.
enum class FrameType : int { move, scale, rotation, tint, fade };
constexpr int kFrameTypes = 5;

// What a widget has reached on one track at one point of an animation. Frames lie on whole indexes; how long an index
// lasts is the animation's affair.
class ActionFrame : public CCObject {
public:
    explicit ActionFrame(FrameType type) : m_type(type) {}

    FrameType getType() const { return m_type; }
    void setFrameIndex(int index) { m_frameIndex = index; }
    int getFrameIndex() const { return m_frameIndex; }

    // How the widget gets here from the frame before.
    virtual CCActionInterval *getAction(float duration);
    virtual CCActionInterval *getAction(float duration, ActionFrame *previous);

    void setEasingType(int type) { m_easingType = type; }
    virtual void setEasingParameters(const std::vector<float> &parameters) { m_easingParameters = parameters; }
    virtual CCActionInterval *getEasingAction(CCActionInterval *action); // the action, eased as this frame says

private:
    FrameType m_type;
    int m_frameIndex = 0;
    int m_easingType = 0;
    std::vector<float> m_easingParameters; // the control values of a curve drawn by hand
};

class ActionMoveFrame : public ActionFrame {
public:
    ActionMoveFrame() : ActionFrame(FrameType::move) {}

    using ActionFrame::getAction;
    CCActionInterval *getAction(float duration) override;
    void setPosition(const CCPoint &position) { m_position = position; }

private:
    CCPoint m_position;
};

class ActionScaleFrame : public ActionFrame {
public:
    ActionScaleFrame() : ActionFrame(FrameType::scale) {}

    using ActionFrame::getAction;
    CCActionInterval *getAction(float duration) override;
    void setScaleX(float scale) { m_scaleX = scale; }
    void setScaleY(float scale) { m_scaleY = scale; }

private:
    float m_scaleX = 1;
    float m_scaleY = 1;
};

// Turns by the difference from the frame before, so that a full turn is one.
class ActionRotationFrame : public ActionFrame {
public:
    ActionRotationFrame() : ActionFrame(FrameType::rotation) {}

    CCActionInterval *getAction(float duration) override;
    CCActionInterval *getAction(float duration, ActionFrame *previous) override;
    void setRotation(float degrees) { m_rotation = degrees; }

private:
    float m_rotation = 0;
};

class ActionTintFrame : public ActionFrame {
public:
    ActionTintFrame() : ActionFrame(FrameType::tint) {}

    using ActionFrame::getAction;
    CCActionInterval *getAction(float duration) override;
    void setColor(const ccColor3B &color) { m_color = color; }

private:
    ccColor3B m_color = ccWHITE;
};

class ActionFadeFrame : public ActionFrame {
public:
    ActionFadeFrame() : ActionFrame(FrameType::fade) {}

    using ActionFrame::getAction;
    CCActionInterval *getAction(float duration) override;
    void setOpacity(int opacity) { m_opacity = opacity; }

private:
    int m_opacity = 255;
};

// A widget's frames: a list for each type, in the order of the indexes.
using FrameTrack = std::vector<StrongRef<ActionFrame>>;
using FrameTracks = std::array<FrameTrack, kFrameTypes>;

} // namespace orvel2d::extension
