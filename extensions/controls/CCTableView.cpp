#include "extensions/controls/CCTableView.h"

#include "engine/input/CCTouch.h"

namespace orvel2d::extension {

CCTableViewCell *CCTableViewCell::create() {
    return createObject<CCTableViewCell>();
}

CCTableView::CCTableView() = default;
CCTableView::~CCTableView() = default;

bool CCTableView::initWithViewSize(const CCSize &size, CCNode *container) {
    if (!CCScrollView::initWithViewSize(size, container))
        return false;
    m_cellsUsed = StrongRef<CCArrayForObjectSorting>::adopt(new CCArrayForObjectSorting);
    m_fillOrder = kCCTableViewFillBottomUp;
    setDirection(kCCScrollViewDirectionVertical);
    CCScrollView::setDelegate(this);
    return true;
}

void CCTableView::setVerticalFillOrder(int order) {
    if (std::exchange(m_fillOrder, order) != order && m_cellsUsed->count() > 0)
        reloadData();
}

// Layout

// The rows that are there and have a place.
unsigned CCTableView::cellCount() {
    if (!m_dataSource || m_cellPositions.empty())
        return 0;
    return std::min(m_dataSource->numberOfCellsInTableView(this), unsigned(m_cellPositions.size() - 1));
}

void CCTableView::updateCellPositions() {
    const int count = m_dataSource ? std::max(0, int(m_dataSource->numberOfCellsInTableView(this))) : 0;
    const bool horizontal = getDirection() == kCCScrollViewDirectionHorizontal;
    m_cellPositions.assign(1, 0);
    m_cellPositions.reserve(std::size_t(count) + 1);
    for (int i = 0; i < count; ++i) {
        const CCSize size = m_dataSource->tableCellSizeForIndex(this, unsigned(i));
        m_cellPositions.push_back(m_cellPositions.back() + (horizontal ? size.width : size.height));
    }
}

void CCTableView::updateContentSize() {
    const unsigned count = cellCount();
    const bool horizontal = getDirection() == kCCScrollViewDirectionHorizontal;
    const float length = count > 0 ? m_cellPositions[count] : 0;
    if (count == 0)
        setContentSize(CCSizeZero);
    else
        setContentSize(horizontal ? CCSize(length, getViewSize().height) : CCSize(getViewSize().width, length));
    if (std::exchange(m_oldDirection, getDirection()) != getDirection())
        setContentOffset(horizontal ? CCPointZero : CCPoint(0, minContainerOffset().y));
}

CCPoint CCTableView::positionFromIndex(unsigned index) const {
    if (m_cellPositions.empty())
        return CCPointZero;
    const float place = m_cellPositions[std::min<std::size_t>(index, m_cellPositions.size() - 1)];
    return getDirection() == kCCScrollViewDirectionHorizontal ? CCPoint(place, 0) : CCPoint(0, place);
}

CCPoint CCTableView::offsetFromIndex(unsigned index) {
    CCPoint offset = positionFromIndex(index);
    if (m_fillOrder == kCCTableViewFillTopDown && m_dataSource)
        offset.y = getContentSize().height - offset.y - m_dataSource->tableCellSizeForIndex(this, index).height;
    return offset;
}

int CCTableView::indexFromOffset(const CCPoint &offset) {
    CCPoint position = offset;
    if (m_fillOrder == kCCTableViewFillTopDown)
        position.y = getContentSize().height - position.y;
    const int index = indexFromPosition(position);
    return index < int(cellCount()) ? index : -1;
}

// On the border of two cells either may be meant.
int CCTableView::indexFromPosition(const CCPoint &position) {
    const float wanted = getDirection() == kCCScrollViewDirectionHorizontal ? position.x : position.y;
    int low = 0;
    int high = int(cellCount()) - 1;
    while (high >= low) {
        const int middle = low + (high - low) / 2;
        const float start = m_cellPositions[unsigned(middle)], end = m_cellPositions[unsigned(middle) + 1];
        if (start <= wanted && wanted <= end)
            return middle;
        if (wanted < start)
            high = middle - 1;
        else
            low = middle + 1;
    }
    return low <= 0 ? 0 : -1;
}

// Cells

CCTableViewCell *CCTableView::usedCellAt(unsigned place) const {
    return static_cast<CCTableViewCell *>(m_cellsUsed->objectAtIndex(place));
}

CCTableViewCell *CCTableView::cellAtIndex(unsigned index) const {
    return static_cast<CCTableViewCell *>(m_cellsUsed->objectWithObjectID(index));
}

CCTableViewCell *CCTableView::dequeueCell() {
    if (m_cellsFreed.empty())
        return nullptr;
    const StrongRef<CCTableViewCell> cell = m_cellsFreed.front();
    m_cellsFreed.erase(m_cellsFreed.begin());
    cell->retain();
    cell->autorelease();
    return cell;
}

void CCTableView::reloadData() {
    stopScrolling(); // it was on its way to a place in the old list
    m_oldDirection = -1;
    const auto used =
        std::exchange(m_cellsUsed, StrongRef<CCArrayForObjectSorting>::adopt(new CCArrayForObjectSorting));
    for (CCTableViewCell *cell : used->as<CCTableViewCell>())
        moveCellOutOfSight(cell);
    updateCellPositions();
    updateContentSize();
    if (cellCount() > 0)
        scrollViewDidScroll(this);
}

void CCTableView::updateCellAtIndex(unsigned index) {
    if (index >= cellCount())
        return;
    if (CCTableViewCell *old = cellAtIndex(index))
        moveCellOutOfSight(old);
    const StrongRef<CCTableViewCell> cell = m_dataSource->tableCellAtIndex(this, index);
    if (!cell)
        return;
    setIndexForCell(index, cell);
    addCellIfNecessary(cell);
}

void CCTableView::setIndexForCell(unsigned index, CCTableViewCell *cell) {
    cell->setAnchorPoint(CCPointZero);
    cell->setPosition(offsetFromIndex(index));
    cell->setIdx(index);
}

void CCTableView::addCellIfNecessary(CCTableViewCell *cell) {
    if (cell->getParent() != getContainer())
        getContainer()->addChild(cell);
    m_cellsUsed->insertSortedObject(cell);
}

void CCTableView::moveCellOutOfSight(CCTableViewCell *cell) {
    const StrongRef<CCTableViewCell> kept = cell;
    if (cell == m_touchedCell)
        unhighlightTouchedCell();
    if (m_tableViewDelegate)
        m_tableViewDelegate->tableCellWillRecycle(this, cell);
    m_cellsFreed.emplace_back(cell);
    m_cellsUsed->removeSortedObject(cell);
    cell->reset();
    if (cell->getParent() == getContainer())
        getContainer()->removeChild(cell, true);
}

void CCTableView::scrollViewDidScroll(CCScrollView *) {
    if (cellCount() == 0)
        return;
    const StrongRef<CCTableView> self = this;
    if (m_tableViewDelegate) {
        const StrongRef<CCObject> delegate = dynamic_cast<CCObject *>(m_tableViewDelegate);
        m_tableViewDelegate->scrollViewDidScroll(this);
    }
    const unsigned count = cellCount();
    if (count == 0)
        return;

    // The near and the far edge of what can be seen, in the container.
    const bool topDown = m_fillOrder == kCCTableViewFillTopDown;
    const CCPoint corner = CCPointZero - getContentOffset();
    const CCPoint size(getViewSize().width / getContainer()->getScaleX(),
                       getViewSize().height / getContainer()->getScaleY());
    const auto visibleIndex = [&](const CCPoint &edge) {
        const int index = indexFromOffset(edge);
        return index == -1 ? count - 1 : unsigned(index);
    };
    const unsigned first = visibleIndex(CCPoint(corner.x, corner.y + (topDown ? size.y : 0)));
    const unsigned last = visibleIndex(CCPoint(corner.x + size.x, corner.y + (topDown ? 0 : size.y)));

    while (m_cellsUsed->count() > 0 && usedCellAt(0)->getIdx() < first)
        moveCellOutOfSight(usedCellAt(0));
    while (m_cellsUsed->count() > 0) {
        CCTableViewCell *cell = usedCellAt(m_cellsUsed->count() - 1);
        if (cell->getIdx() <= last || cell->getIdx() >= count) // past the end of shrunk data it waits for the reload
            break;
        moveCellOutOfSight(cell);
    }
    for (unsigned i = first; i <= last; ++i)
        if (!cellAtIndex(i))
            updateCellAtIndex(i);
}

// Touches

void CCTableView::unhighlightTouchedCell() {
    const StrongRef<CCTableViewCell> cell = std::exchange(m_touchedCell, nullptr);
    if (cell && m_tableViewDelegate)
        m_tableViewDelegate->tableCellUnhighlight(this, cell);
}

void CCTableView::onExit() {
    unhighlightTouchedCell(); // the last moment at which the delegate is sure to be there
    CCScrollView::onExit();
}

bool CCTableView::ccTouchBegan(CCTouch *touch, CCEvent *event) {
    if (!CCScrollView::ccTouchBegan(touch, event))
        return false;
    if (touchCount() != 1 || isTouchMoved()) {
        unhighlightTouchedCell();
        return true;
    }
    const int index = indexFromOffset(getContainer()->convertTouchToNodeSpace(touch));
    m_touchedCell = index == -1 ? nullptr : cellAtIndex(unsigned(index));
    if (m_touchedCell && m_tableViewDelegate)
        m_tableViewDelegate->tableCellHighlight(this, m_touchedCell);
    return true;
}

void CCTableView::ccTouchMoved(CCTouch *touch, CCEvent *event) {
    CCScrollView::ccTouchMoved(touch, event);
    if (isTouchMoved())
        unhighlightTouchedCell();
}

void CCTableView::ccTouchEnded(CCTouch *touch, CCEvent *event) {
    if (!isVisible())
        return ccTouchCancelled(touch, event);
    const StrongRef<CCTableView> self = this;
    const StrongRef<CCObject> delegate = dynamic_cast<CCObject *>(m_tableViewDelegate);
    const StrongRef<CCTableViewCell> cell = m_touchedCell;
    if (cell && getViewRect().containsPoint(touch->getLocation())) {
        unhighlightTouchedCell();
        if (m_tableViewDelegate && cellAtIndex(cell->getIdx()) == cell) // the handler may have reloaded the list
            m_tableViewDelegate->tableCellTouched(this, cell);
    }
    m_touchedCell = nullptr;
    CCScrollView::ccTouchEnded(touch, event);
}

void CCTableView::ccTouchCancelled(CCTouch *touch, CCEvent *event) {
    CCScrollView::ccTouchCancelled(touch, event);
    unhighlightTouchedCell();
}

} // namespace orvel2d::extension
