#pragma once

#include "engine/base/CCArray.h"
#include "engine/nodes/CCLayer.h"

namespace orvel2d {
class CCDictionary;
}

namespace orvel2d::extension {

enum CCControlState { CCControlStateNormal = 1, CCControlStateHighlighted = 2, CCControlStateDisabled = 4 };

// One event, or a mask of several.
using CCControlEvent = unsigned;
enum : CCControlEvent {
    CCControlEventTouchDown = 1 << 0,
    CCControlEventTouchDragInside = 1 << 1,
    CCControlEventTouchDragOutside = 1 << 2,
    CCControlEventTouchDragEnter = 1 << 3,
    CCControlEventTouchDragExit = 1 << 4,
    CCControlEventTouchUpInside = 1 << 5,
    CCControlEventTouchUpOutside = 1 << 6,
    CCControlEventTouchCancel = 1 << 7,
};

using SEL_CCControlHandler = void (CCObject::*)(CCObject *sender, CCControlEvent event);
#define controlevent_selector(FUNCTION) static_cast<orvel2d::extension::SEL_CCControlHandler>(&FUNCTION)

// Whom a control calls at one event. The target is kept only while it is called.
class CCInvocation : public CCObject {
public:
    static CCInvocation *create(CCObject *target, SEL_CCControlHandler action, CCControlEvent event);

    virtual SEL_CCControlHandler getAction() const { return m_action; }
    virtual CCObject *getTarget() const { return m_target; }
    virtual CCControlEvent getControlEvent() const { return m_event; }
    void invoke(CCObject *sender) const;

private:
    SEL_CCControlHandler m_action = nullptr;
    CCObject *m_target = nullptr;
    CCControlEvent m_event = 0;
};

// Base of the controls that take touches themselves, without a widget tree. It has a state and tells targets of its
// events, in the order in which they came.
class CCControl : public CCLayerRGBA {
public:
    CCControl();
    ~CCControl() override;

    bool init() override;
    void registerWithTouchDispatcher() override;

    virtual CCControlState getState() const { return m_state; }
    virtual void setEnabled(bool enabled);
    virtual bool isEnabled() const { return m_enabled; }
    virtual void setSelected(bool selected);
    virtual bool isSelected() const { return m_selected; }
    virtual void setHighlighted(bool highlighted);
    virtual bool isHighlighted() const { return m_highlighted; }
    virtual void needsLayout() {}

    // Each takes a mask of events. Removing without a target or an action takes that one for any.
    virtual void sendActionsForControlEvents(CCControlEvent events);
    virtual void addTargetWithActionForControlEvents(CCObject *target, SEL_CCControlHandler action,
                                                     CCControlEvent events);
    virtual void removeTargetWithActionForControlEvents(CCObject *target, SEL_CCControlHandler action,
                                                        CCControlEvent events);
    // The same for a single event
    void addTargetWithActionForControlEvent(CCObject *target, SEL_CCControlHandler action, CCControlEvent event) {
        addTargetWithActionForControlEvents(target, action, event);
    }
    void removeTargetWithActionForControlEvent(CCObject *target, SEL_CCControlHandler action, CCControlEvent event) {
        removeTargetWithActionForControlEvents(target, action, event);
    }
    CCArray *dispatchListForControlEvent(CCControlEvent event); // of one event's invocations

    virtual CCPoint getTouchLocation(CCTouch *touch); // in the control
    virtual bool isTouchInside(CCTouch *touch);
    bool hasVisibleParents() const;

    void setOpacityModifyRGB(bool modify) override; // of its children too
    bool isOpacityModifyRGB() const override { return m_opacityModifyRGB; }

protected:
    CCControlState m_state = CCControlStateNormal;

private:
    bool m_opacityModifyRGB = false;
    bool m_enabled = false;
    bool m_selected = false;
    bool m_highlighted = false;
    StrongRef<CCDictionary> m_dispatchTable; // the lists, by event
};

} // namespace orvel2d::extension
