/*
 * Keeps a row of widgets in step with a scrolling container: m_items holds their order while the
 * base class holds them as children, so insertions and removals touch both. Changes to the items,
 * gap, gravity or size just set m_refreshNeeded; sortAllChildren() later clears it and runs
 * refreshView(), which renews margins and draw order, then the container's size, then the scroll
 * state. Touches inside an item are traced up to it and told to the selection listener.
 */
#include "extensions/Studio/GUI/ListView.h"

#include "engine/base/CCArray.h"
#include "extensions/Studio/GUI/LayoutParameter.h"
#include "extensions/Studio/Reader/ObjectFactory.h"

#include <algorithm>
#include <cmath>

namespace orvel2d::ui {

namespace {

const extension::ObjectFactory::TInfo s_type("ListView", &ListView::createInstance);

constexpr float kScrollSeconds = 0.6f;
constexpr float kLongFactor = 1.2f; // of the view's width: from there on a list has ends to point to

// By ListViewGravity.
constexpr LinearGravity kItemGravities[] = {LinearGravity::left, LinearGravity::right,  LinearGravity::centerHorizontal,
                                            LinearGravity::top,  LinearGravity::bottom, LinearGravity::centerVertical};

// Leans on the order of the enum, where the gravities for vertical lists come first.
bool isForVertical(ListViewGravity gravity) {
    return gravity <= ListViewGravity::centerHorizontal;
}

} // namespace

ListView::ListView() : m_items(CCArray::create()) {}

ListView::~ListView() = default;

ListView *ListView::create() {
    return createObject<ListView>();
}

bool ListView::init() {
    if (!ScrollView::init())
        return false;
    setLayoutType(LayoutType::linearVertical);
    return true;
}

// Items

void ListView::setItemModel(Widget *model) {
    if (model)
        m_model = model;
}

void ListView::pushBackDefaultItem() {
    if (m_model)
        pushBackCustomItem(m_model->clone());
}

void ListView::insertDefaultItem(int index) {
    if (!m_model)
        return;
    insertCustomItem(m_model->clone(), index);
    // The new count changes the length at once, so the state is told here without waiting for the
    // next layout.
    updateScrollState();
}

void ListView::pushBackCustomItem(Widget *item) {
    insertCustomItem(item, static_cast<int>(m_items->count()));
}

void ListView::insertCustomItem(Widget *item, int index) {
    // The array comes first, since getIndex() below must find the item. An index of -3 becomes 0,
    // and 9 in a list of four becomes 4. A former first item gets its gap later, in refreshView().
    m_items->insertObject(item, static_cast<unsigned>(std::clamp(index, 0, static_cast<int>(m_items->count()))));
    remedyLayoutParameter(item, getIndex(item) == 0);
    addChild(item);
    m_refreshNeeded = true;
}

void ListView::removeItem(int index) {
    if (Widget *item = getItem(index))
        removeChild(item);
}

void ListView::removeAllItems() {
    removeAllChildren();
}

void ListView::removeChild(CCNode *child, bool cleanup) {
    // Keeps the child alive until the base class is through with it, after the array has let go of
    // it.
    const StrongRef<CCNode> kept = child;
    m_items->removeObject(child);
    ScrollView::removeChild(child, cleanup);
    m_refreshNeeded = true;
}

void ListView::removeAllChildrenWithCleanup(bool cleanup) {
    m_items->removeAllObjects();
    ScrollView::removeAllChildrenWithCleanup(cleanup);
    m_refreshNeeded = true;
}

Widget *ListView::getItem(int index) const {
    if (index < 0 || index >= static_cast<int>(m_items->count()))
        return nullptr;
    return static_cast<Widget *>(m_items->objectAtIndex(static_cast<unsigned>(index)));
}

int ListView::getIndex(const Widget *item) const {
    return item ? static_cast<int>(m_items->indexOfObject(item)) : -1;
}

// Layout

void ListView::setGravity(ListViewGravity gravity) {
    if (gravity == m_gravity)
        return;
    m_gravity = gravity;
    m_refreshNeeded = true;
}

void ListView::setItemsMargin(float margin) {
    if (margin == m_itemsMargin)
        return;
    m_itemsMargin = margin;
    m_refreshNeeded = true;
}

// The layout type stacks the items and the direction is what isVertical() reads, so the two have
// to change together.
void ListView::setDirection(ScrollDirection direction) {
    if (direction == ScrollDirection::vertical)
        setLayoutType(LayoutType::linearVertical);
    else if (direction == ScrollDirection::horizontal)
        setLayoutType(LayoutType::linearHorizontal);
    else
        return;
    ScrollView::setDirection(direction);
}

void ListView::remedyLayoutParameter(Widget *item, bool isFirst) {
    auto *parameter = item->getLayoutParameter<LinearLayoutParameter>();
    if (!parameter) {
        parameter = LinearLayoutParameter::create();
        item->setLayoutParameter(parameter);
    }
    // The gap belongs to the item behind it: above it in a vertical list, to its left in a
    // horizontal one.
    const float gap = isFirst ? 0 : m_itemsMargin;
    parameter->setMargin(isVertical() ? Margin(0, gap, 0, 0) : Margin(gap, 0, 0, 0));
    const auto gravity = static_cast<std::size_t>(m_gravity); // a layout file may hold any number
    // A negative number turned huge in the cast, so the one comparison guards both ends of the
    // table. A gravity meant for the other direction leaves the parameter's own gravity as it was.
    if (gravity < std::size(kItemGravities) && isForVertical(m_gravity) == isVertical())
        parameter->setGravity(kItemGravities[gravity]);
}

void ListView::refreshView() {
    // Doubles as the index: zero marks the item without a gap, and rising values draw later items
    // over earlier ones.
    int z = 0;
    for (Widget *item : m_items->as<Widget>()) {
        remedyLayoutParameter(item, z == 0);
        item->setZOrder(z++);
    }
    updateInnerContainerSize();
    updateScrollState();
}

void ListView::updateInnerContainerSize() {
    // Gaps lie between the items: three of height 50 with a margin of 10 need 2 * 10 + 150 = 170.
    float length = (static_cast<float>(m_items->count()) - 1) * m_itemsMargin;
    for (const Widget *item : m_items->as<Widget>())
        length += isVertical() ? item->getSize().height : item->getSize().width;
    setInnerContainerSize(isVertical() ? CCSize(m_size.width, length) : CCSize(length, m_size.height));
}

void ListView::sortAllChildren() {
    ScrollView::sortAllChildren();
    // Cleared before the work, so that a change made by the scroll state listener during
    // refreshView() sets it again and is laid out at the next pass.
    if (std::exchange(m_refreshNeeded, false))
        refreshView();
}

void ListView::onSizeChanged() {
    ScrollView::onSizeChanged();
    m_refreshNeeded = true;
}

// Selection

void ListView::handleChildTouchEvent(Widget *sender, TouchEventType phase, const CCPoint &point) {
    const StrongRef<CCObject> target = m_selectionListener.target(); // a scroll listener may end the screen
    ScrollView::handleChildTouchEvent(sender, phase, point);
    if (phase == TouchEventType::moved)
        return;
    // The sender may sit deep inside an item, so the walk goes up to the direct child of the inner
    // container. A child there that is no item gives -1; a sender outside the container leaves the
    // old index.
    for (const Widget *widget = sender; widget; widget = widget->getWidgetParent()) {
        if (widget->getParent() == getInnerContainer()) {
            m_selectedIndex = getIndex(widget);
            break;
        }
    }
    m_selectionListener.call(this, phase == TouchEventType::began ? ListViewEventType::selectedItemStart
                                                                  : ListViewEventType::selectedItemEnd);
}

void ListView::setCurSelectedIndex(int index) {
    if (index >= -1 && index < static_cast<int>(m_items->count()))
        m_selectedIndex = index;
}

// Movement. An item counts as long as the first one.

void ListView::scrollToItem(int index, ListViewEdge edge) {
    if (getDirection() != ScrollDirection::horizontal || m_items->count() == 0)
        return;
    const CCPoint &inner = getInnerContainer()->getPosition();
    const float width = getItem(0)->getSize().width;
    // The container's x that puts the item at the view's left edge, and below it the x for the
    // right edge. With items 100 wide, a margin of 10 and a view of 300, item 4 gives -440 and
    // -240; between them it is in full view.
    const float atLeft = -static_cast<float>(index) * (width + m_itemsMargin);
    const float atRight = atLeft + m_size.width - width;
    if (inner.x >= atLeft && inner.x <= atRight)
        return;
    // A place past the content's ends is pulled back. With six such items the content is 650 wide,
    // so item 4 at the left edge stops at 300 - 650 = -350 instead of -440.
    float x = 0;
    if (edge == ListViewEdge::right)
        x = std::min(atRight, 0.0f);
    else if (edge == ListViewEdge::left)
        x = std::max(atLeft, m_size.width - getInnerContainerSize().width);
    else
        return;
    startAutoScrollChildrenWithDestination(CCPoint(x, inner.y), kScrollSeconds, true);
}

void ListView::jumpToItem(int index) {
    if (!isVertical() || m_items->count() == 0)
        return;
    const float height = getItem(0)->getSize().height;
    // The container's y that shows the top of the content; y grows towards 0, where the bottom
    // shows. With ten items of 50, a margin of 10 and a view of 200 it is -390, so item 2 gives
    // -270, while item 8 would give 90 and is held at 0.
    const float top = m_size.height - getInnerContainerSize().height;
    jumpToDestination(CCPoint(getInnerContainer()->getPosition().x,
                              std::min(top + (height + m_itemsMargin) * static_cast<float>(index), 0.0f)));
}

void ListView::moveChildren(float offsetX, float offsetY) {
    ScrollView::moveChildren(offsetX, offsetY);
    updateScrollState();
}

void ListView::updateScrollState() {
    if (!m_model)
        return;
    const auto count = static_cast<float>(m_items->count());
    // Reckoned with the model's width, whatever the items' own. Four of 100 with a margin of 10
    // make 430; in a view of 300 that is over the limit of 360, with the end at x = -130.
    const float length = count * m_model->getSize().width + (count - 1) * m_itemsMargin;
    const auto isAt = [x = getInnerContainer()->getPosition().x](float place) { return std::abs(x - place) < 0.1f; };
    m_scrollState = length <= kLongFactor * m_size.width ? ListViewScrollState::unknown
                    : isAt(m_size.width - length)        ? ListViewScrollState::atEnd
                    : isAt(0)                            ? ListViewScrollState::atStart
                                                         : ListViewScrollState::between;
    // Called even if the state stayed the same, so a handler must bear repeats.
    m_scrollStateListener.call();
}

// Copies

void ListView::copySpecialProperties(Widget *model) {
    const auto *list = dynamic_cast<ListView *>(model);
    if (!list)
        return;
    ScrollView::copySpecialProperties(model);
    // The copy shares the model instead of cloning it.
    setItemModel(list->m_model);
    setItemsMargin(list->m_itemsMargin);
    setGravity(list->m_gravity);
}

void ListView::copyClonedWidgetChildren(Widget *model) {
    // Goes through pushBackCustomItem() so that the clones land in m_items as well as among the
    // children.
    for (Widget *item : static_cast<ListView *>(model)->m_items->as<Widget>())
        pushBackCustomItem(item->clone());
}

} // namespace orvel2d::ui
