/*
 * Leads each touch to the widgets it hits. ccTouchBegan walks the tree and collects a hit widget
 * in m_selected, with its m_touch set; moves go to that list until an end or a cancel empties it.
 * A set m_touch means that the widget is still owed calls, and it is cleared before the closing
 * call, so that call comes once. Handlers may change the tree, the list or the group itself, hence
 * the strong references and repeated checks.
 */
#include "extensions/Studio/GUI/TouchGroup.h"

#include "engine/base/CCArray.h"
#include "engine/input/CCTouch.h"
#include "extensions/Studio/GUI/Widget.h"

namespace orvel2d::ui {

TouchGroup::TouchGroup() = default;
TouchGroup::~TouchGroup() = default;

TouchGroup *TouchGroup::create() {
    return createObject<TouchGroup>();
}

bool TouchGroup::init() {
    if (!CCLayer::init())
        return false;
    m_rootWidget = Widget::create();
    addChild(m_rootWidget);
    return true;
}

void TouchGroup::addWidget(Widget *widget) {
    m_rootWidget->addChild(widget);
}

void TouchGroup::clear() {
    m_rootWidget->removeAllChildren();
}

void TouchGroup::setTouchEnabled(bool enabled) {
    CCLayer::setTouchEnabled(enabled);
    if (!enabled)
        cancelTouches();
}

void TouchGroup::cancelTouches() {
    // The list is emptied before the first handler runs, so a nested cancel finds nothing to
    // repeat. Handlers get a null event here.
    for (const StrongRef<Widget> &widget : std::exchange(m_selected, {}))
        if (const StrongRef<CCTouch> touch = std::exchange(widget->m_touch, nullptr))
            widget->onTouchCancelled(touch, nullptr);
}

void TouchGroup::onEnter() {
    // This mode delivers single touches to the ccTouch methods below.
    setTouchMode(kCCTouchesOneByOne);
    setTouchEnabled(true);
    CCLayer::onEnter();
}

void TouchGroup::onExit() {
    // Before the base class leaves the scene, so that touched widgets hear of the cancel while
    // still in it.
    setTouchEnabled(false);
    CCLayer::onExit();
}

bool TouchGroup::ccTouchBegan(CCTouch *touch, CCEvent *event) {
    if (!takesTouches()) // since an earlier handler of this same touch
        return false;
    const bool isTouched = findTouchedWidget(m_rootWidget, touch, event);
    // While an earlier finger holds widgets, a new one is claimed even if it hits nothing, as its
    // moves and its end go to them as well.
    return isTouched || !m_selected.empty();
}

bool TouchGroup::findTouchedWidget(Widget *widget, CCTouch *touch, CCEvent *event) {
    const StrongRef<Widget> kept = widget;
    const StrongRef<CCArray> children = widget->getChildren();
    // Later children lie in front and are asked first, and children before their parent. The count
    // is read again because a handler may remove siblings: if it falls from 3 to 1, index 1 is
    // skipped and 0 is still asked.
    for (unsigned i = children->count(); i-- > 0;)
        if (i < children->count() && findTouchedWidget(static_cast<Widget *>(children->objectAtIndex(i)), touch, event))
            return true;
    const bool isClaimed = widget->onTouchBegan(touch, event);
    // A widget can claim a touch without being hit; the search ends, but the widget is not
    // selected.
    if (!widget->isHit())
        return isClaimed;
    if (widget->isRunning()) {
        widget->m_touch = touch;
        m_selected.emplace_back(widget);
        // Switching off during onTouchBegan came too early to cancel this widget, which was not in
        // the list yet.
        if (!takesTouches())
            cancelTouches(); // its handler has switched the group off
    } else {
        widget->setFocused(false); // its handler has already taken it away
    }
    return true;
}

void TouchGroup::ccTouchMoved(CCTouch *touch, CCEvent *event) {
    // Goes by index and reads the size each time, since a handler may add to the list or empty it,
    // which would invalidate iterators.
    for (std::size_t i = 0; i < m_selected.size(); ++i) {
        const StrongRef<Widget> widget = m_selected[i];
        if (widget->m_touch)
            widget->onTouchMoved(touch, event);
    }
}

void TouchGroup::ccTouchEnded(CCTouch *touch, CCEvent *event) {
    finishTouches(&Widget::onTouchEnded, touch, event);
}

void TouchGroup::ccTouchCancelled(CCTouch *touch, CCEvent *event) {
    finishTouches(&Widget::onTouchCancelled, touch, event);
}

void TouchGroup::finishTouches(TouchCall call, CCTouch *touch, CCEvent *event) {
    // Whoever begins a touch from inside a call keeps it.
    const std::vector<StrongRef<Widget>> finished = std::exchange(m_selected, {});
    for (const StrongRef<Widget> &widget : finished)
        if (std::exchange(widget->m_touch, nullptr))
            (widget.get()->*call)(touch, event);
}

} // namespace orvel2d::ui
