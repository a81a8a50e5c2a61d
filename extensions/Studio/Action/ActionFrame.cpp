/*
 * Turns key frames into timed actions. A frame type builds the action that leads to its stored
 * value and passes it through getEasingAction, which may wrap it in a curve. Callers may also hand
 * in the previous frame; the base class ignores it and forwards to the simpler getAction, and only
 * rotation makes use of it.
 */
#include "extensions/Studio/Action/ActionFrame.h"

#include "engine/actions/CCActionEase.h"
#include "engine/actions/CCActionProperties.h"
#include "engine/base/CCLog.h"

namespace orvel2d::extension {

namespace {

constexpr int kDrawnByHand = -1; // easing types; 0 is none, and the others count the table below from 1

using MakeEase = CCActionInterval *(*)(CCActionInterval *);

// The create functions belong to different classes; this gives them one signature, so that they
// fit in a table.
template <class Ease>
CCActionInterval *make(CCActionInterval *action) {
    return Ease::create(action);
}

// The position is the easing number, so entries must not be moved or removed, and new ones belong
// at the end.
constexpr MakeEase kEases[] = {
    make<CCEaseSineIn>,
    make<CCEaseSineOut>,
    make<CCEaseSineInOut>,
    make<CCEaseQuadraticActionIn>,
    make<CCEaseQuadraticActionOut>,
    make<CCEaseQuadraticActionInOut>,
    make<CCEaseCubicActionIn>,
    make<CCEaseCubicActionOut>,
    make<CCEaseCubicActionInOut>,
    make<CCEaseQuarticActionIn>,
    make<CCEaseQuadraticActionOut>, // the editor has no quartic one
    make<CCEaseQuarticActionInOut>,
    make<CCEaseQuinticActionIn>,
    make<CCEaseQuinticActionOut>,
    make<CCEaseQuinticActionInOut>,
    make<CCEaseExponentialIn>,
    make<CCEaseExponentialOut>,
    make<CCEaseExponentialInOut>,
    make<CCEaseCircleActionIn>,
    make<CCEaseCircleActionOut>,
    make<CCEaseCircleActionInOut>,
    make<CCEaseElasticIn>,
    make<CCEaseElasticOut>,
    make<CCEaseElasticInOut>,
    make<CCEaseBackIn>,
    make<CCEaseBackOut>,
    make<CCEaseBackInOut>,
    make<CCEaseBounceIn>,
    make<CCEaseBounceOut>,
    make<CCEaseBounceInOut>,
};

} // namespace

// Reached only by a type without its own version; the null it returns passes through
// getEasingAction unchanged.
CCActionInterval *ActionFrame::getAction(float) {
    CCLog("Need a definition of <getAction> for ActionFrame");
    return nullptr;
}

CCActionInterval *ActionFrame::getAction(float duration, ActionFrame *) {
    return getAction(duration);
}

CCActionInterval *ActionFrame::getEasingAction(CCActionInterval *action) {
    if (!action)
        return nullptr;
    // With fewer than four values the curve can't be set, and since -1 is not in the table either,
    // the action stays uneased.
    if (m_easingType == kDrawnByHand && m_easingParameters.size() >= 4) {
        CCEaseBezierAction *ease = CCEaseBezierAction::create(action);
        ease->setBezierParameters(m_easingParameters[0], m_easingParameters[1], m_easingParameters[2],
                                  m_easingParameters[3]);
        return ease;
    }
    // Type 1 picks entry 0 and type 30 the last one; 0, 31 and other strangers return the action
    // as it came.
    const bool isInTable = m_easingType > 0 && m_easingType <= static_cast<int>(std::size(kEases));
    return isInTable ? kEases[m_easingType - 1](action) : action;
}

CCActionInterval *ActionMoveFrame::getAction(float duration) {
    return getEasingAction(CCMoveTo::create(duration, m_position));
}

CCActionInterval *ActionScaleFrame::getAction(float duration) {
    return getEasingAction(CCScaleTo::create(duration, m_scaleX, m_scaleY));
}

CCActionInterval *ActionRotationFrame::getAction(float duration) {
    return getEasingAction(CCRotateTo::create(duration, m_rotation));
}

CCActionInterval *ActionRotationFrame::getAction(float duration, ActionFrame *previous) {
    // Null for a first frame or one of another type, which then turns to the absolute angle. From
    // 90 to 450 degrees the difference is 360, one whole turn.
    const auto *before = dynamic_cast<ActionRotationFrame *>(previous);
    return before ? getEasingAction(CCRotateBy::create(duration, m_rotation - before->m_rotation))
                  : getAction(duration);
}

CCActionInterval *ActionTintFrame::getAction(float duration) {
    return getEasingAction(CCTintTo::create(duration, m_color.r, m_color.g, m_color.b));
}

CCActionInterval *ActionFadeFrame::getAction(float duration) {
    // The cast keeps the low eight bits, so only 0 to 255 arrive unchanged.
    return getEasingAction(CCFadeTo::create(duration, static_cast<std::uint8_t>(m_opacity)));
}

} // namespace orvel2d::extension
