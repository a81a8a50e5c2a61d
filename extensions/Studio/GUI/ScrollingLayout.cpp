/*
 * Joins two sources of touches into one press, move and release: fingers on the view itself arrive
 * through the onTouch handlers, fingers on a widget inside through interceptTouchEvent. Both go
 * through press, followMove and letGo, which share m_finger and m_pressed. A move or release that
 * comes without a press is dropped there, before the content logic hears of it.
 */
#include "extensions/Studio/GUI/ScrollingLayout.h"

#include "engine/input/CCTouch.h"

namespace orvel2d::ui {

static constexpr float kChildFocusCancelOffset = 5; // points that a touch may travel and still be the widget's

ScrollingLayout::ScrollingLayout() = default;
ScrollingLayout::~ScrollingLayout() = default;

void ScrollingLayout::press(CCTouch *touch, const CCPoint &point) {
    m_finger = touch;
    m_pressed = true;
    // Asked before handlePressLogic runs, which may itself stop the content.
    m_hasStopped = isGliding();
    handlePressLogic(point);
}

void ScrollingLayout::followMove(const CCTouch *touch, const CCPoint &point) {
    if (m_pressed && touch == m_finger && followsTouches())
        handleMoveLogic(point);
}

// The point may be another finger's.
void ScrollingLayout::letGo(const CCPoint &point) {
    // Both members are reset before the release logic runs, so a second letGo finds nothing
    // pressed and does nothing. The local reference keeps the touch alive until its location has
    // been read.
    const StrongRef<CCTouch> finger = std::exchange(m_finger, nullptr);
    if (std::exchange(m_pressed, false))
        handleReleaseLogic(finger ? finger->getLocation() : point);
}

bool ScrollingLayout::onTouchBegan(CCTouch *touch, CCEvent *event) {
    const bool isClaimed = Layout::onTouchBegan(touch, event);
    if (m_hit)
        press(touch, m_touchStartPos);
    return isClaimed;
}

void ScrollingLayout::onTouchMoved(CCTouch *touch, CCEvent *event) {
    Layout::onTouchMoved(touch, event);
    followMove(touch, m_touchMovePos);
}

void ScrollingLayout::onTouchEnded(CCTouch *touch, CCEvent *event) {
    Layout::onTouchEnded(touch, event);
    letGo(m_touchEndPos);
}

void ScrollingLayout::onTouchCancelled(CCTouch *touch, CCEvent *event) {
    Layout::onTouchCancelled(touch, event);
    letGo(touch->getLocation());
}

void ScrollingLayout::interceptTouchEvent(TouchEventType phase, Widget *sender, const CCPoint &point) {
    // Handlers called from here may drop the last reference to this view, so one is held until the
    // return.
    const StrongRef<ScrollingLayout> kept = this;
    handleChildTouchEvent(sender, phase, point);
}

void ScrollingLayout::handleChildTouchEvent(Widget *sender, TouchEventType phase, const CCPoint &point) {
    if (phase == TouchEventType::began) {
        if (!followsTouches())
            return;
        press(sender->getCurrentTouch(), point);
        if (m_hasStopped)
            sender->setFocused(false);
    } else if (phase == TouchEventType::moved) {
        // The comparison is strict: a travel of exactly 5 is still the widget's, 5.5 is a drag.
        // After a press that stopped the content, any move counts.
        const bool isDrag = m_hasStopped || travelled(sender->getTouchStartPos(), point) > kChildFocusCancelOffset;
        if (!isDrag || !followsTouches())
            return;
        sender->setFocused(false);
        followMove(sender->getCurrentTouch(), point);
    } else {
        // Ended and cancelled both release here, even if followsTouches has turned false since the
        // press.
        letGo(point);
    }
}

} // namespace orvel2d::ui
