#pragma once

#include "extensions/Studio/GUI/ScrollView.h"

namespace orvel2d::ui {

// Across the list: the first three for vertical lists, the others for horizontal ones.
enum class ListViewGravity : int { left, right, centerHorizontal, top, bottom, centerVertical };
enum class ListViewEventType : int { selectedItemStart, selectedItemEnd };
enum class ListViewScrollState : int { unknown, atEnd, atStart, between };
enum class ListViewEdge : int { right = 2, left }; // of the view, where an item scrolls in

using SEL_ListViewEvent = void (CCObject::*)(CCObject *, ListViewEventType);
#define listviewevent_selector(FUNCTION) static_cast<orvel2d::ui::SEL_ListViewEvent>(&FUNCTION)

// A scroll view of items in a row, downwards or to the right, with a fixed gap. Screens give it a model to clone for
// each item, or insert widgets of their own. The next draw after a change lays the items out.
class ListView : public ScrollView {
public:
    ListView();
    ~ListView() override;

    static ListView *create();
    static CCObject *createInstance() { return create(); }
    bool init() override;

    void setItemModel(Widget *model);
    void pushBackDefaultItem(); // a clone of the model
    void insertDefaultItem(int index);
    void pushBackCustomItem(Widget *item);
    void insertCustomItem(Widget *item, int index); // at the nearest index that there is
    void removeItem(int index);
    void removeAllItems();
    Widget *getItem(int index) const; // null outside the list
    CCArray *getItems() const { return m_items; }
    int getIndex(const Widget *item) const; // -1 for a widget that is no item

    void setGravity(ListViewGravity gravity);
    void setItemsMargin(float margin);
    float getItemsMargin() const { return m_itemsMargin; }
    void setDirection(ScrollDirection direction) override; // vertical or horizontal; others are ignored
    void refreshView(); // lays the items out now, for whoever needs the size of the content

    void addEventListenerListView(CCObject *target, SEL_ListViewEvent selector) {
        m_selectionListener.set(target, selector);
    }
    int getCurSelectedIndex() const { return m_selectedIndex; } // of the item touched last
    void setCurSelectedIndex(int index);

    // Told of every movement and new layout of a list that has a model. The state tells the ends of a horizontal list
    // that is clearly longer than its view, so that a screen can point to more.
    void addScrollStateListener(CCObject *target, SEL_CallFunc selector) {
        m_scrollStateListener.set(target, selector);
    }
    ListViewScrollState getScrollState() const { return m_scrollState; }

    void scrollToItem(int index, ListViewEdge edge); // of a horizontal list, unless all of it is to be seen
    void jumpToItem(int index);                      // of a vertical list, to the top

    using ScrollView::removeChild;
    void removeChild(CCNode *child, bool cleanup) override;
    void removeAllChildrenWithCleanup(bool cleanup) override;
    void sortAllChildren() override;
    const char *getDescription() const override { return "ListView"; }
    void handleChildTouchEvent(Widget *sender, TouchEventType phase, const CCPoint &point) override;

protected:
    void moveChildren(float offsetX, float offsetY) override;
    void onSizeChanged() override;
    void copySpecialProperties(Widget *model) override;
    void copyClonedWidgetChildren(Widget *model) override;

private:
    bool isVertical() const { return getDirection() == ScrollDirection::vertical; }
    void remedyLayoutParameter(Widget *item, bool isFirst);
    void updateInnerContainerSize();
    void updateScrollState();

    StrongRef<Widget> m_model;
    StrongRef<CCArray> m_items; // in the order of the list; children of the inner container too
    ListViewGravity m_gravity = ListViewGravity::centerHorizontal;
    float m_itemsMargin = 0;
    bool m_refreshNeeded = true;
    int m_selectedIndex = 0;
    Listener<CCObject *, ListViewEventType> m_selectionListener;
    Listener<> m_scrollStateListener;
    ListViewScrollState m_scrollState = ListViewScrollState::unknown;
};

} // namespace orvel2d::ui
