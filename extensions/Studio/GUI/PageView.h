#pragma once

#include "extensions/Studio/GUI/ScrollingLayout.h"

namespace orvel2d::ui {

enum class PageViewEventType : int { turning }; // a turn has ended, even one that returned to the same page

using SEL_PageViewEvent = void (CCObject::*)(CCObject *, PageViewEventType);
#define pageviewevent_selector(FUNCTION) static_cast<orvel2d::ui::SEL_PageViewEvent>(&FUNCTION)

// Shows one of several pages, each as large as the view. They lie side by side and follow the finger sideways; where it
// has dragged them far enough the neighbour turns in, else the page returns.
//
// Other children than pages may be added too; they stay where they are.
class PageView : public ScrollingLayout {
public:
    PageView();
    ~PageView() override;

    static PageView *create();
    static CCObject *createInstance() { return create(); }
    bool init() override;

    // Ignored are null, what is no container, and a page that is there already.
    void addPage(Layout *page);
    void insertPage(Layout *page, int index); // behind the last for an index past it
    void removePage(Layout *page);
    void removePageAtIndex(int index);
    CCArray *getPages() const { return m_pages; }
    Layout *getPage(int index) const; // null when there is none
    int getCurPageIndex() const { return m_curPageIndex; }
    void scrollToPage(int index);
    void jumpToPage(int index); // at once, without an event
    void addEventListenerPageView(CCObject *target, SEL_PageViewEvent selector) { m_listener.set(target, selector); }

    using ScrollingLayout::removeChild;
    void removeChild(CCNode *child, bool cleanup) override;
    void removeAllChildrenWithCleanup(bool cleanup) override;
    void setLayoutType(LayoutType) override {} // the view places its pages itself
    LayoutType getLayoutType() const override { return LayoutType::absolute; }
    void doLayout() override { m_layoutDirty = false; }
    const char *getDescription() const override { return "PageView"; }

    void onEnter() override;
    void update(float dt) override;
    void onTouchMoved(CCTouch *touch, CCEvent *event) override;
    void handlePressLogic(const CCPoint &point) override;
    void handleMoveLogic(const CCPoint &point) override;
    void handleReleaseLogic(const CCPoint &point) override;

protected:
    virtual bool scrollPages(float offset); // false when an end of the row cut it short

    bool followsTouches() const override { return isEnabled() && isTouchEnabled(); }
    float travelled(const CCPoint &from, const CCPoint &to) const override { return std::abs(to.x - from.x); }
    void onSizeChanged() override;
    void copySpecialProperties(Widget *model) override;
    void copyClonedWidgetChildren(Widget *model) override;

private:
    void updatePages();
    void endMovement();
    void placePages();

    StrongRef<CCArray> m_pages;
    int m_curPageIndex = 0;
    float m_offset = 0;                 // of the current page from its place; the others keep beside it
    float m_touchMoveStartLocation = 0; // x of the finger at its last step
    bool m_isAutoScrolling = false;
    float m_autoScrollDistance = 0; // that the pages have yet to travel
    float m_autoScrollSpeed = 0;    // points a second
    Listener<CCObject *, PageViewEventType> m_listener;
};

} // namespace orvel2d::ui
