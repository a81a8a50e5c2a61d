#pragma once

#include "engine/input/CCTouch.h"
#include "extensions/controls/CCTableView.h"

#include <functional>

namespace Dunmarrow {

// The list of every screen. The screen is its data source and delegate; `create` needs the first, the rest is set
// behind it. Besides the engine's table it
// - tells a tap on a cell from a drag, and keeps the tap, so that the delegate can see what in the cell was hit,
// - calls the screen while a cell is under the finger,
// - glides on to the next whole cell after a drag, if told to.
class CCTableViewEX : public orvel2d::extension::CCTableView {
public:
    static CCTableViewEX *create(orvel2d::extension::CCTableViewDataSource *source, const orvel2d::CCSize &viewSize);

    // What a data source answers to `tableCellAtIndex`: a free cell or a new one, with a Row made by Row::create in it,
    // filled anew.
    //     return CCTableViewEX::cellWith<CMailRow>(table, [&](CMailRow &row) { row.show(m_mails[index]); });
    template <class Row, class Fill>
    static orvel2d::extension::CCTableViewCell *cellWith(orvel2d::extension::CCTableView *table, Fill fill) {
        orvel2d::extension::CCTableViewCell *cell = table->dequeueCell();
        if (!cell) {
            cell = orvel2d::extension::CCTableViewCell::create();
            if (Row *row = Row::create())
                cell->addChild(row, 0, kRowTag);
        }
        if (auto *row = static_cast<Row *>(cell->getChildByTag(kRowTag)))
            fill(*row);
        return cell;
    }

    // Page snapping: how much of a cell (0 to 1) a drag must pass to reach the next, and how fast it glides there.
    void SetAdjustEnabled(bool enabled) { m_adjustEnabled = enabled; }
    void SetAdjustRatio(float ratio) { m_adjustRatio = ratio; }
    void SetAdjustSpeed(float pointsPerSecond) { m_adjustSpeed = pointsPerSecond; }
    void adjustScrollView();

    void triggerViewIdx(int index); // scrolls to a cell that isn't in view

    // The cell under the finger, while it touches the table.
    struct TouchData {
        orvel2d::StrongRef<orvel2d::CCTouch> touch;
        orvel2d::StrongRef<orvel2d::extension::CCTableViewCell> cell;
        int index = -1;
        bool began = false; // false when it moves, and when it ends without a tap
    };
    void SetTouchBeganCallFunc(std::function<void(const TouchData &)> callback) {
        m_touchCallback = std::move(callback);
    }
    void ReleaseTouchBeganCallFunc() { m_touchCallback = nullptr; }
    const TouchData *GetBeganTouchData() const { return &m_touchData; } // what was last told
    orvel2d::CCTouch *GetEndedTouch() const { return m_endedTouch; }    // the last, if it was a tap

    static bool IsTouchInNode(orvel2d::CCTouch *touch, orvel2d::CCNode *node);

    bool ccTouchBegan(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;
    void ccTouchMoved(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;
    void ccTouchEnded(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;
    void scrollViewDidScroll(orvel2d::extension::CCScrollView *view) override;

private:
    static constexpr int kRowTag = 28686;

    orvel2d::CCPoint insideRange(const orvel2d::CCPoint &offset) const;
    int indexUnder(orvel2d::CCTouch *touch);
    bool isTap(orvel2d::CCTouch *touch) const;
    void tellTouch(orvel2d::CCTouch *touch, bool began);

    bool m_adjustEnabled = false;
    float m_adjustRatio = 0.5f;
    float m_adjustSpeed = 160;
    bool m_mayTap = false; // the finger hasn't come to stop the list
    orvel2d::CCPoint m_touchStart;
    orvel2d::CCPoint m_dragged; // by the last touch, from its start to its end
    orvel2d::StrongRef<orvel2d::CCTouch> m_endedTouch;
    TouchData m_touchData;
    std::function<void(const TouchData &)> m_touchCallback;
};

} // namespace Dunmarrow
