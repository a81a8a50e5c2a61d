/*
 * Keeps a control's state and its lists of invocations, and calls them when an event is sent.
 * Adding, removing and sending each split a mask into single events and fetch the list of each
 * from m_dispatchTable, which init creates, so init comes before all three. No touch is handled
 * here: a derived class such as CCControlButton does that, decides what to send, and renews its
 * look in needsLayout.
 */
#include "extensions/controls/CCControl.h"

#include "engine/base/CCDictionary.h"
#include "engine/director/CCDirector.h"
#include "engine/input/CCTouch.h"
#include "engine/input/CCTouchDispatcher.h"
#include "engine/nodes/ChildWalk.h"

namespace orvel2d::extension {

namespace {

constexpr int kEvents = 9; // the last is for whoever sends it himself

// Calls act once for each set bit, lowest first: a mask of 33 gives 1 (TouchDown), then 32
// (TouchUpInside). Bits from 512 up are ignored.
template <class Act>
void forEachEvent(CCControlEvent events, Act act) {
    for (int i = 0; i < kEvents; ++i)
        if (events & 1u << i)
            act(CCControlEvent(1u << i));
}

} // namespace

CCInvocation *CCInvocation::create(CCObject *target, SEL_CCControlHandler action, CCControlEvent event) {
    auto *invocation = new CCInvocation;
    // Not retained, so a target has to be taken out of the control before it is destroyed.
    invocation->m_target = target;
    invocation->m_action = action;
    invocation->m_event = event;
    invocation->autorelease();
    return invocation;
}

void CCInvocation::invoke(CCObject *sender) const {
    if (!m_target || !m_action)
        return;
    const StrongRef<CCObject> target = m_target;
    (target.get()->*m_action)(sender, m_event);
}

CCControl::CCControl() = default;
CCControl::~CCControl() = default;

bool CCControl::init() {
    if (!CCLayerRGBA::init())
        return false;
    m_state = CCControlStateNormal;
    // These are virtual calls, made before the derived class is set up. The needsLayout of
    // CCControlButton does nothing at this point, for the button has no tables yet.
    setEnabled(true);
    setSelected(false);
    setHighlighted(false);
    setTouchPriority(1);
    m_dispatchTable = CCDictionary::create();
    return true;
}

void CCControl::registerWithTouchDispatcher() {
    CCDirector::sharedDirector()->getTouchDispatcher()->addTargetedDelegate(this, getTouchPriority(), true);
}

// State

void CCControl::setEnabled(bool enabled) {
    m_enabled = enabled;
    m_state = enabled ? CCControlStateNormal : CCControlStateDisabled;
    needsLayout();
}

void CCControl::setSelected(bool selected) {
    m_selected = selected;
    needsLayout();
}

void CCControl::setHighlighted(bool highlighted) {
    m_highlighted = highlighted;
    needsLayout();
}

// Events

CCArray *CCControl::dispatchListForControlEvent(CCControlEvent event) {
    if (!m_dispatchTable->objectForKey(std::intptr_t(event)))
        m_dispatchTable->setObject(CCArray::create(), std::intptr_t(event));
    return static_cast<CCArray *>(m_dispatchTable->objectForKey(std::intptr_t(event)));
}

// A handler may take others out, whose targets may then be gone, or the control itself.
void CCControl::sendActionsForControlEvents(CCControlEvent events) {
    const StrongRef<CCControl> self = this;
    forEachEvent(events, [this](CCControlEvent event) {
        const StrongRef<CCArray> list = dispatchListForControlEvent(event);
        const std::span<CCObject *> invocations = list->slots();
        // The loop runs over a copy and asks the list before each call. If the first of three
        // handlers removes the second, the third is still called; one added meanwhile waits for
        // the next time.
        for (const StrongRef<CCObject> &each : std::vector<StrongRef<CCObject>>(invocations.begin(), invocations.end()))
            if (list->containsObject(each))
                static_cast<CCInvocation *>(each.get())->invoke(this);
    });
}

void CCControl::addTargetWithActionForControlEvents(CCObject *target, SEL_CCControlHandler action,
                                                    CCControlEvent events) {
    // Duplicates are not looked for: the same target and action added twice is called twice.
    forEachEvent(events, [&](CCControlEvent event) {
        dispatchListForControlEvent(event)->addObject(CCInvocation::create(target, action, event));
    });
}

void CCControl::removeTargetWithActionForControlEvents(CCObject *target, SEL_CCControlHandler action,
                                                       CCControlEvent events) {
    forEachEvent(events, [&](CCControlEvent event) {
        CCArray *list = dispatchListForControlEvent(event);
        // Backwards, since a removal moves the later ones down by one.
        for (unsigned i = list->count(); i-- > 0;) {
            const auto *invocation = static_cast<CCInvocation *>(list->objectAtIndex(i));
            if ((!target || invocation->getTarget() == target) && (!action || invocation->getAction() == action))
                list->removeObjectAtIndex(i);
        }
    });
}

// Touches

CCPoint CCControl::getTouchLocation(CCTouch *touch) {
    return convertToNodeSpace(touch->getLocation());
}

bool CCControl::isTouchInside(CCTouch *touch) {
    const CCPoint location = touch->getLocation();
    // A bounding box is in the parent's coordinates, so the touch is taken there and not into the
    // control's own.
    return boundingBox().containsPoint(m_parent ? m_parent->convertToNodeSpace(location) : location);
}

bool CCControl::hasVisibleParents() const {
    // Starts at the parent; the control's own visibility is for the caller to check.
    for (const CCNode *parent = getParent(); parent; parent = parent->getParent())
        if (!parent->isVisible())
            return false;
    return true;
}

void CCControl::setOpacityModifyRGB(bool modify) {
    m_opacityModifyRGB = modify;
    for (CCNode *child : ChildWalk(this))
        if (auto *colored = dynamic_cast<CCRGBAProtocol *>(child))
            colored->setOpacityModifyRGB(modify);
}

} // namespace orvel2d::extension
