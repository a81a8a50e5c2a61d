// A finger drags through a list of ten thousand heroes: every fifth frame a row leaves the view and comes back filled
// anew.

#include "bench/PaintedStage.h"
#include "bench/measureFrames.h"
#include "engine/labels/CCLabelTTF.h"
#include "engine/nodes/CCScene.h"
#include "extensions/controls/CCScale9Sprite.h"
#include "extensions/controls/CCTableView.h"

using namespace orvel2d;
using namespace orvel2d::extension;

namespace {

// Scrolls a long table by a fixed step per frame and times it, with filled rows painted on a stage
// or with the table alone. Heroes is the data source: the table asks it for sizes, the count and a
// cell per index, and it takes a cell that left the view before it makes a new one. scroll()
// merely sets the content offset, and the work that this sets off in the table falls into the
// measured frames.
constexpr CCSize kView(640, 866), kRow(640, 135);
constexpr unsigned kRows = 10'000;
// A fifth of a row: 5 * 27 = 135.
constexpr float kStep = 27;

class Heroes : public CCTableViewDataSource {
public:
    explicit Heroes(bool isPainted) : m_isPainted(isPainted) {}

    CCSize cellSizeForTable(CCTableView *) override { return kRow; }
    unsigned numberOfCellsInTableView(CCTableView *) override { return kRows; }
    CCTableViewCell *tableCellAtIndex(CCTableView *table, unsigned index) override {
        CCTableViewCell *cell = table->dequeueCell();
        if (!m_isPainted)
            return cell ? cell : CCTableViewCell::create();
        if (!cell)
            cell = makeCell();
        // A reused cell still bears the texts of its former row, so both are set each time; the
        // pictures are the same in all rows.
        static_cast<CCLabelTTF *>(cell->getChildByTag(kName))->setString(("Hero " + std::to_string(index)).c_str());
        static_cast<CCLabelTTF *>(cell->getChildByTag(kValue))->setString(std::to_string(18320 - index).c_str());
        return cell;
    }

private:
    // Only the labels are looked up again. The pictures share the tag -1, which keeps them clear
    // of these two and the casts above valid.
    enum { kName, kValue };

    static CCTableViewCell *makeCell() {
        CCTableViewCell *cell = CCTableViewCell::create();
        const auto add = [cell](CCNode *node, float x, float y, int tag) {
            node->setPosition(CCPoint(x, y));
            cell->addChild(node, 0, tag);
        };
        CCScale9Sprite *card = CCScale9Sprite::create("json/texture/pic/pic_row_001.png");
        card->setContentSize(CCSize(640, 122));
        add(card, 320, 61, -1);
        add(CCSprite::create("json/texture/monster/a/m_a_0004.png"), 63, 61, -1);
        add(CCSprite::create("json/texture/pic/pic_biankuang_Q_5.png"), 63, 61, -1);
        add(CCLabelTTF::create("", "", 30), 250, 90, kName);
        add(CCLabelTTF::create("", "", 26), 250, 30, kValue);
        return cell;
    }

    bool m_isPainted;
};

// Painted, or the table alone, with empty rows that nobody draws.
void scroll(benchmark::State &state, bool isPainted) {
    PaintedStage stage;
    Heroes heroes(isPainted);
    auto *table = new CCTableView;
    table->autorelease();
    table->initWithViewSize(kView, nullptr);
    table->setDataSource(&heroes);
    table->setVerticalFillOrder(kCCTableViewFillTopDown);
    stage.show(table);
    table->reloadData();
    const float top = table->minContainerOffset().y;
    measureFrames(state, [&](int frame) {
        // The remainder starts the list over at its end. With 10000 * 135 = 1350000 of content and
        // a view of 866 there are 1349134 to scroll, so frame 49968 is the first to begin anew, at
        // 2.
        table->setContentOffset(CCPoint(0, top + std::fmod(kStep * float(frame), -top)));
        if (isPainted)
            stage.frame();
    });
}

BENCHMARK_CAPTURE(scroll, painted, true)->Name("TableView/scroll")->Unit(benchmark::kMicrosecond)->UseRealTime();
BENCHMARK_CAPTURE(scroll, alone, false)->Name("TableView/scroll/alone")->Unit(benchmark::kMicrosecond)->UseRealTime();

} // namespace
