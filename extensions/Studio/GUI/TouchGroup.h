#pragma once

#include "engine/nodes/CCLayer.h"

#include <vector>

namespace orvel2d::ui {

class Widget;

// The layer that a tree of widgets hangs in. It finds the widget under a new finger, front-most first, and gives it the
// rest of that touch; a touch that hits nothing goes on to the layers below.
//
// The touched widgets belong to all fingers together: each finger's moves reach all of them, and the first finger to
// leave ends them all.
class TouchGroup : public CCLayer {
public:
    TouchGroup();
    ~TouchGroup() override;

    static TouchGroup *create();
    bool init() override;

    void addWidget(Widget *widget);
    virtual void clear(); // removes all widgets

    void setTouchEnabled(bool enabled) override; // switched off, it cancels the touches that are down
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(CCTouch *touch, CCEvent *event) override;
    void ccTouchMoved(CCTouch *touch, CCEvent *event) override;
    void ccTouchEnded(CCTouch *touch, CCEvent *event) override;
    void ccTouchCancelled(CCTouch *touch, CCEvent *event) override;

protected:
    void cancelTouches(); // the touched widgets hear "cancelled", and nothing more of their fingers

    StrongRef<Widget> m_rootWidget; // of no size

private:
    using TouchCall = void (Widget::*)(CCTouch *, CCEvent *);

    bool takesTouches() { return isRunning() && isTouchEnabled(); }
    bool findTouchedWidget(Widget *widget, CCTouch *touch, CCEvent *event);
    void finishTouches(TouchCall call, CCTouch *touch, CCEvent *event);

    std::vector<StrongRef<Widget>> m_selected; // one that has left the scene no longer has its touch
};

} // namespace orvel2d::ui
