/*
 * A table view that reports touches on its cells, tells taps from drags, and can come to rest on a
 * whole cell. A touch is followed from ccTouchBegan, which fixes the cell it belongs to, to
 * ccTouchEnded, which calls either the delegate for a tap or the touch callback. The distance
 * dragged then tells adjustScrollView which way to settle. Callbacks may close the screen, so the
 * table and whatever else is in use are held while they run.
 */
#include "Classes/Game/CCTableViewEX.h"

#include "Classes/Common/GameLog.h"

#include <algorithm>
#include <cmath>

using namespace orvel2d;
using namespace orvel2d::extension;

namespace Dunmarrow {

CCTableViewEX *CCTableViewEX::create(CCTableViewDataSource *source, const CCSize &viewSize) {
    auto *table = createWith<CCTableViewEX>(&CCTableViewEX::initWithViewSize, viewSize, nullptr);
    if (!table)
        return nullptr;
    // Cell positions and content size are worked out from the source, so it has to be set first.
    table->setDataSource(source);
    table->updateCellPositions();
    table->updateContentSize();
    return table;
}

bool CCTableViewEX::IsTouchInNode(CCTouch *touch, CCNode *node) {
    CCNode *parent = node->getParent();
    // A bounding box is in the parent's coordinates, so the touch is converted to those. A node
    // without a parent is never hit.
    return parent && node->boundingBox().containsPoint(parent->convertToNodeSpace(touch->getLocation()));
}

// Touches

int CCTableViewEX::indexUnder(CCTouch *touch) {
    return indexFromOffset(getContainer()->convertTouchToNodeSpace(touch));
}

// The index is the one stored when the touch began, so moves are reported for that cell even when
// the finger is over another. If there is no cell at the index, nobody is told.
void CCTableViewEX::tellTouch(CCTouch *touch, bool began) {
    CCTableViewCell *cell = cellAtIndex(unsigned(m_touchData.index));
    if (!cell)
        return;
    m_touchData.touch = touch;
    m_touchData.cell = cell;
    m_touchData.began = began;
    if (const auto callback = m_touchCallback) // it may set another
        callback(m_touchData);
}

bool CCTableViewEX::ccTouchBegan(CCTouch *touch, CCEvent *event) {
    if (!CCTableView::ccTouchBegan(touch, event))
        return false;
    m_touchStart = touch->getLocation();
    m_mayTap = !isTouchMoved();
    // A touch that the base already counts as moved belongs to no cell and can't become a tap.
    m_touchData = {.index = m_mayTap ? indexUnder(touch) : -1};
    tellTouch(touch, true);
    return true;
}

void CCTableViewEX::ccTouchMoved(CCTouch *touch, CCEvent *event) {
    tellTouch(touch, false);
    CCTableView::ccTouchMoved(touch, event);
}

// A finger that trembles still taps: 3 across and 4 down make 5, which is within reach, while 6
// and 8 make 10. A second finger rules a tap out.
bool CCTableViewEX::isTap(CCTouch *touch) const {
    constexpr float kReach = 7;
    return m_mayTap && touchCount() == 1 &&
           (!isTouchMoved() || pointDistance(m_touchStart, touch->getLocation()) < kReach);
}

void CCTableViewEX::ccTouchEnded(CCTouch *touch, CCEvent *event) {
    const StrongRef<CCTableViewEX> self = this;
    m_endedTouch = nullptr;
    if (!isVisible())
        return ccTouchCancelled(touch, event);
    m_dragged = touch->getLocation() - m_touchStart;
    unhighlightTouchedCell();

    StrongRef<CCTableViewCell> tapped;
    // Asked before the base class handles the end of the touch, as isTap needs this touch to be
    // counted still.
    if (isTap(touch)) {
        m_endedTouch = touch;
        tapped = cellAtIndex(unsigned(indexUnder(touch)));
    }
    if (!tapped)
        tellTouch(touch, false);
    else if (CCTableViewDelegate *delegate = getDelegate()) {
        // The delegate may close its own screen in the call, so that is kept alive until the call
        // returns.
        const StrongRef<CCObject> screen = dynamic_cast<CCObject *>(delegate);
        delegate->tableCellTouched(this, tapped);
    }
    // Goes past CCTableView to its base, since the tap has been dealt with above.
    CCScrollView::ccTouchEnded(touch, event);
    // The delegate may have taken the table off the stage; then there is nothing to settle.
    if (m_adjustEnabled && isRunning())
        adjustScrollView();
}

void CCTableViewEX::scrollViewDidScroll(CCScrollView *view) {
    const StrongRef<CCTableViewEX> self = this;
    CCTableView::scrollViewDidScroll(view);
    if (CCTableViewDelegate *delegate = getDelegate())
        delegate->scrollViewDidScroll(view);
}

// Places

// The nearest offset at which the list fills the view. A shorter list stands at its beginning.
CCPoint CCTableViewEX::insideRange(const CCPoint &offset) const {
    const CCPoint min = minContainerOffset(), max = maxContainerOffset();
    // The minimum is applied last and so wins when it exceeds the maximum. A list of 200 in a view
    // of 300 has min.y 100 and max.y 0, and any offset up to 100 gives 100.
    return {std::max(min.x, std::min(max.x, offset.x)), std::max(min.y, std::min(max.y, offset.y))};
}

// Behind the start of the list lie so many whole cells and a rest. The way the finger went decides whether the rest
// counts as a cell.
void CCTableViewEX::adjustScrollView() {
    const bool isHorizontal = getDirection() == kCCScrollViewDirectionHorizontal;
    if (!isHorizontal && getDirection() != kCCScrollViewDirectionVertical)
        return logAssertInfo("TableView Direction Error!");
    const CCSize cellSize = getDataSource()->cellSizeForTable(this);
    const float cell = isHorizontal ? cellSize.width : cellSize.height;
    // Positive when the drag led away from the start of the list: to the left, or upwards.
    const float onwards = isHorizontal ? -m_dragged.x : m_dragged.y;
    if (cell <= 0 || m_adjustSpeed <= 0 || onwards == 0)
        return;

    stopScrolling(); // it coasts no further

    const CCPoint offset = getContentOffset(), min = minContainerOffset();
    // With cells of 100 and offset.x at -230, 230 have passed and the rest is 30.
    const float passed = std::abs(isHorizontal ? offset.x : offset.y - min.y);
    const float rest = passed - std::floor(passed / cell) * cell;
    if (rest <= 1)
        return relocateContainer(true); // it may have been pulled past an end by so much
    const float share = m_adjustRatio * cell;
    // With a ratio of 0.2 the share is 20. Going onwards, a rest of 30 exceeds it, so the way is
    // 70 and the target -300. Going back, 30 doesn't exceed 80, so the way is -30 and the target
    // -200.
    const float way = rest > (onwards > 0 ? share : cell - share) ? cell - rest : -rest;
    const CCPoint target =
        insideRange(isHorizontal ? CCPoint(offset.x - way, offset.y) : CCPoint(offset.x, offset.y + way));
    logTipsFormat(__func__, __LINE__, "Offset=%f, MoveDistance = %f", offset.x, way);
    // Dividing by the speed makes the pace the same for short and long ways. The distance is taken
    // to the limited target, which may be nearer than `way`.
    setContentOffsetInDuration(target, pointDistance(offset, target) / m_adjustSpeed);
}

// Brings a cell into view without animation, and leaves the list where it is if the cell is wholly
// visible. Scrolling stops even when the index turns out to be invalid.
void CCTableViewEX::triggerViewIdx(int index) {
    stopScrolling();
    const int count = int(getDataSource()->numberOfCellsInTableView(this));
    const bool isHorizontal = getDirection() == kCCScrollViewDirectionHorizontal;
    if (!isHorizontal && getDirection() != kCCScrollViewDirectionVertical)
        return logAssertInfo("Direction is wrong!");
    if (index < 0 || index >= count)
        return;

    const bool isTopDown = !isHorizontal && getVerticalFillOrder() == kCCTableViewFillTopDown;
    const CCPoint corner = CCPointZero - getContentOffset();
    const CCPoint size = CCPoint(getViewSize().width, getViewSize().height) / getContainer()->getScale();
    // The cells at the two edges of the view. Either may be cut off, so only an index strictly
    // between them counts as visible. A last of -1 means that the view reaches past the end of the
    // list.
    const int first = indexFromOffset(corner + CCPoint(0, isTopDown ? size.y : 0));
    const int last = indexFromOffset(corner + CCPoint(size.x, isTopDown ? 0 : size.y));
    if (first < index && (index < last || last == -1))
        return;

    // To the edge where the list begins.
    const CCPoint place = offsetFromIndex(unsigned(index));
    // Heights count upwards, so a top-down list begins at the upper edge. In a view of 300 a cell
    // of 100 has its foot at 200; if its place is 500, the offset becomes -300.
    const float edge = isTopDown ? size.y - getDataSource()->cellSizeForTable(this).height : 0;
    const CCPoint offset = getContentOffset();
    // Near the end of the list the limit holds the offset back, so the cell then stands further
    // inside the view.
    setContentOffset(insideRange(isHorizontal ? CCPoint(-place.x, offset.y) : CCPoint(offset.x, edge - place.y)));
}

} // namespace Dunmarrow
