#pragma once

#include "extensions/controls/CCScrollView.h"
#include "extensions/controls/CCSorting.h"

namespace orvel2d::extension {

class CCTableView;

// A row of a table. It goes back and forth between the table and the queue of free cells, and its index changes.
class CCTableViewCell : public CCNode, public CCSortableObject {
public:
    static CCTableViewCell *create();

    void setIdx(unsigned index) { m_index = index; }
    unsigned getIdx() const { return m_index; } // all bits set while it shows nothing
    void reset() { m_index = CCArrayForObjectSorting::kInvalidIndex; }
    void setObjectID(unsigned id) override { m_index = id; }
    unsigned getObjectID() const override { return m_index; }

private:
    unsigned m_index = CCArrayForObjectSorting::kInvalidIndex;
};

// Says what a table shows.
class CCTableViewDataSource {
public:
    virtual ~CCTableViewDataSource() = default;
    virtual CCSize tableCellSizeForIndex(CCTableView *table, unsigned index) { return cellSizeForTable(table); }
    virtual CCSize cellSizeForTable(CCTableView *table) { return CCSizeZero; }
    // A cell from the table's `dequeueCell`, filled anew, or where that gives none a new one.
    virtual CCTableViewCell *tableCellAtIndex(CCTableView *table, unsigned index) = 0;
    virtual unsigned numberOfCellsInTableView(CCTableView *table) = 0;
};

class CCTableViewDelegate : public CCScrollViewDelegate {
public:
    virtual void tableCellTouched(CCTableView *table, CCTableViewCell *cell) = 0;
    virtual void tableCellHighlight(CCTableView *table, CCTableViewCell *cell) {}
    virtual void tableCellUnhighlight(CCTableView *table, CCTableViewCell *cell) {}
    virtual void tableCellWillRecycle(CCTableView *table, CCTableViewCell *cell) {}
};

enum CCTableViewVerticalFillOrder { kCCTableViewFillTopDown, kCCTableViewFillBottomUp };

// A scrolling list that keeps only as many cells as its view has room for: one that leaves the view is handed to the
// data source for the next that comes in.
//
// What the data source says of number and sizes is taken over by `reloadData`. Until then a list that has grown shows
// its old length, and one that has shrunk asks for no row past the new end.
class CCTableView : public CCScrollView, public CCScrollViewDelegate {
public:
    CCTableView();
    ~CCTableView() override;

    bool initWithViewSize(const CCSize &size, CCNode *container);
    void setDataSource(CCTableViewDataSource *source) { m_dataSource = source; }
    CCTableViewDataSource *getDataSource() const { return m_dataSource; }
    void setDelegate(CCTableViewDelegate *delegate) { m_tableViewDelegate = delegate; }
    CCTableViewDelegate *getDelegate() const { return m_tableViewDelegate; }
    void setVerticalFillOrder(int order); // index 0 at the top or, as at first, at the bottom
    int getVerticalFillOrder() const { return m_fillOrder; }

    void reloadData();                                  // and back to the start of the list
    CCTableViewCell *cellAtIndex(unsigned index) const; // null while it is out of view
    void updateCellAtIndex(unsigned index);
    CCTableViewCell *dequeueCell(); // null when no cell is free

    // The two halves of the layout, in this order. `reloadData` does both.
    void updateCellPositions();
    void updateContentSize();
    CCPoint offsetFromIndex(unsigned index);
    CCPoint positionFromIndex(unsigned index) const;
    int indexFromOffset(const CCPoint &offset); // in the container; -1 behind the last cell
    int indexFromPosition(const CCPoint &position);

    void onExit() override;
    void scrollViewDidScroll(CCScrollView *view) override;
    void scrollViewDidZoom(CCScrollView *view) override {}
    bool ccTouchBegan(CCTouch *touch, CCEvent *event) override;
    void ccTouchMoved(CCTouch *touch, CCEvent *event) override;
    void ccTouchEnded(CCTouch *touch, CCEvent *event) override;
    void ccTouchCancelled(CCTouch *touch, CCEvent *event) override;

protected:
    void unhighlightTouchedCell();

private:
    unsigned cellCount();
    CCTableViewCell *usedCellAt(unsigned place) const;
    void moveCellOutOfSight(CCTableViewCell *cell);
    void setIndexForCell(unsigned index, CCTableViewCell *cell);
    void addCellIfNecessary(CCTableViewCell *cell);

    CCTableViewCell *m_touchedCell = nullptr; // one of those in use
    int m_fillOrder = kCCTableViewFillBottomUp;
    std::vector<float> m_cellPositions; // where each cell starts, and where the last ends
    StrongRef<CCArrayForObjectSorting> m_cellsUsed;
    std::vector<StrongRef<CCTableViewCell>> m_cellsFreed; // the oldest first
    CCTableViewDataSource *m_dataSource = nullptr;
    CCTableViewDelegate *m_tableViewDelegate = nullptr;
    int m_oldDirection = -1; // in which the list was last laid out
};

} // namespace orvel2d::extension
