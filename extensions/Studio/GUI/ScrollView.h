#pragma once

#include "extensions/Studio/GUI/ScrollingLayout.h"

namespace orvel2d::ui {

enum class ScrollDirection : int { none, vertical, horizontal, both };

enum class ScrollViewEventType : int {
    scrollToTop, // that edge of the content is at its limit, or further in
    scrollToBottom,
    scrollToLeft,
    scrollToRight,
    scrolling, // before every step
    bounceTop, // the edge has sprung back to the view's
    bounceBottom,
    bounceLeft,
    bounceRight,
};

using SEL_ScrollViewEvent = void (CCObject::*)(CCObject *, ScrollViewEventType);
#define scrollviewevent_selector(FUNCTION) static_cast<orvel2d::ui::SEL_ScrollViewEvent>(&FUNCTION)

// Holds the content of a scroll view. The fractions of its children refer to the part that can be seen.
class ScrollInnerContainer : public Layout {
public:
    static ScrollInnerContainer *create();
    const CCSize &getLayoutSize() const override;
};

// A container whose content is larger than itself and moves under the finger, glides on when it leaves and, where that
// is allowed, springs back from past its ends.
//
// Whatever is added to the view goes into the inner container.
class ScrollView : public ScrollingLayout {
public:
    static ScrollView *create();
    static CCObject *createInstance() { return create(); }
    bool init() override;

    ScrollInnerContainer *getInnerContainer() const { return m_innerContainer; }
    void setInnerContainerSize(const CCSize &size); // never smaller than the view
    const CCSize &getInnerContainerSize() const;
    virtual void setDirection(ScrollDirection direction) { m_direction = direction; }
    ScrollDirection getDirection() const { return m_direction; }
    void setBounceEnabled(bool enabled) { m_bounceEnabled = enabled; }
    bool isBounceEnabled() const { return m_bounceEnabled; }
    void setInertiaScrollEnabled(bool enabled) { m_inertiaScrollEnabled = enabled; }
    // Left alone, the content rests only at places that lie so far apart, as whole tabs do. 0: anywhere.
    void setRestsApart(float apart) { m_restsApart = apart; }
    void addEventListenerScrollView(CCObject *target, SEL_ScrollViewEvent selector) {
        m_listener.set(target, selector);
    }

    // At once, without an event. The destination is the inner container's position.
    void jumpToTop();
    void jumpToBottom();
    void jumpToRight();
    void jumpToPercentVertical(float percent);
    void jumpToDestination(const CCPoint &destination);
    // Over time; an attenuated movement slows down towards its end.
    void startAutoScrollChildrenWithDestination(const CCPoint &destination, float seconds, bool attenuated);
    void startAutoScrollChildrenWithOriginalSpeed(const CCPoint &direction, float speed, bool attenuated,
                                                  float acceleration);

    using ScrollingLayout::addChild;
    void addChild(CCNode *child, int z, int tag) override;
    using ScrollingLayout::removeChild;
    void removeChild(CCNode *child, bool cleanup) override;
    void removeAllChildrenWithCleanup(bool cleanup) override;
    Widget *getChildByTag(int tag) const override;
    Widget *getChildByName(const char *name) const override;
    CCArray *getChildren() const override;
    unsigned getChildrenCount() const override;
    using ScrollingLayout::addNode;
    void addNode(CCNode *node, int z, int tag) override;
    CCNode *getNodeByTag(int tag) const override;
    CCArray *getNodes() const override;
    void removeNode(CCNode *node, bool cleanup) override;
    void removeNodeByTag(int tag, bool cleanup) override;
    void removeAllNodes() override;

    void setLayoutType(LayoutType type) override;
    LayoutType getLayoutType() const override;
    void doLayout() override { m_layoutDirty = false; } // the inner container places the content
    const char *getDescription() const override { return "ScrollView"; }

    void onEnter() override;
    void update(float dt) override;
    void handlePressLogic(const CCPoint &point) override;
    void handleMoveLogic(const CCPoint &point) override;
    void handleReleaseLogic(const CCPoint &point) override;

protected:
    // Every movement of the content but the jumps ends here.
    virtual void moveChildren(float offsetX, float offsetY);
    // One step, as far as the limits allow; false when they cut it short.
    virtual bool scrollChildren(float offsetX, float offsetY);
    virtual void endRecordSlidAction();

    bool isGliding() const override { return m_isOnItsWay; }
    float travelled(const CCPoint &from, const CCPoint &to) const override { return pointDistance(from, to); }
    void onSizeChanged() override;
    void initRenderer() override;
    void copySpecialProperties(Widget *model) override;

private:
    enum class Edge : int { top, bottom, left, right }; // of the content, in the order of the events

    bool scrolls(ScrollDirection direction) const; // along that one, perhaps among others
    void tell(ScrollViewEventType event) { m_listener.call(this, event); }
    CCPoint lowestPosition() const;
    float gapAt(Edge edge) const; // how far it has come into the view
    float stepToGap(Edge edge, float gap) const;
    bool reaches(Edge edge, float gap, bool opens, float offset, float &step) const;
    void comeToRest(const CCPoint &place, float seconds);
    void stopAutoScrollChildren();
    void autoScrollChildren(float dt);
    bool checkCustomScrollDestination(CCPoint &step) const;
    bool checkNeedBounce();
    void startBounceChildren(const CCPoint &way);
    void stopBounceChildren();
    void bounceChildren(float dt);
    bool bounceScrollChildren(float offsetX, float offsetY);

    ScrollInnerContainer *m_innerContainer = nullptr;
    ScrollDirection m_direction = ScrollDirection::vertical;
    CCSize m_placedSize; // the view's, when the content was last put in its place
    Listener<CCObject *, ScrollViewEventType> m_listener;

    CCPoint m_touchBeganPoint; // where the finger was, in the view
    CCPoint m_touchMovingPoint;
    CCPoint m_touchEndedPoint;
    float m_slidTime = 0; // seconds that it has been down

    // Movement without a finger
    bool m_inertiaScrollEnabled = true;
    float m_restsApart = 0;
    bool m_autoScroll = false;
    bool m_isOnItsWay = false;     // since a finger has moved it
    CCPoint m_autoScrollDirection; // of length 1
    float m_autoScrollTime = 0;
    float m_autoScrollOriginalSpeed = 0; // points a second
    float m_autoScrollAcceleration = 0;  // below 0: it slows down
    bool m_autoScrollAttenuated = false;
    bool m_autoScrollHasDestination = false;
    CCPoint m_autoScrollDestination;

    bool m_bounceEnabled = false;
    bool m_bouncing = false;
    CCPoint m_bounceDirection;
    float m_bounceSpeed = 0;
};

} // namespace orvel2d::ui
