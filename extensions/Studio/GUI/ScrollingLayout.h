#pragma once

#include "extensions/Studio/GUI/Layout.h"
#include "extensions/Studio/GUI/UIScrollInterface.h"

namespace orvel2d::ui {

// What scroll and page views share: the content follows a finger that began on the view or on a widget inside. The
// touch of a widget becomes the view's own once it has travelled a few points; the widget's then ends as cancelled. A
// finger that stops the content on its way is the view's from the beginning.
//
// A widget hears of every finger in its touch group, and its touch ends with the first that leaves. The content follows
// the last that came, and no other.
class ScrollingLayout : public Layout, public UIScrollInterface {
public:
    ScrollingLayout();
    ~ScrollingLayout() override;

    bool onTouchBegan(CCTouch *touch, CCEvent *event) override;
    void onTouchMoved(CCTouch *touch, CCEvent *event) override;
    void onTouchEnded(CCTouch *touch, CCEvent *event) override;
    void onTouchCancelled(CCTouch *touch, CCEvent *event) override;
    void interceptTouchEvent(TouchEventType phase, Widget *sender, const CCPoint &point) override;
    void handleChildTouchEvent(Widget *sender, TouchEventType phase, const CCPoint &point) override;

protected:
    virtual bool followsTouches() const { return true; }
    virtual bool isGliding() const { return false; } // as a finger has left it
    // Of a movement, what counts towards taking over a widget's touch.
    virtual float travelled(const CCPoint &from, const CCPoint &to) const = 0;
    bool isPressed() const { return m_pressed; }
    void followMove(const CCTouch *touch, const CCPoint &point);

private:
    void press(CCTouch *touch, const CCPoint &point);
    void letGo(const CCPoint &point);

    StrongRef<CCTouch> m_finger;
    bool m_pressed = false;
    bool m_hasStopped = false; // the content, with this press
};

} // namespace orvel2d::ui
