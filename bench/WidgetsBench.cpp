// A screen at rest, which is what a game shows most of the time: thirty rows of ten widgets each.

#include "bench/PaintedStage.h"
#include "bench/measureFrames.h"
#include "engine/base/CCArray.h"
#include "extensions/Studio/GUI/Button.h"
#include "extensions/Studio/GUI/ImageView.h"
#include "extensions/Studio/GUI/Label.h"
#include "extensions/Studio/GUI/LabelAtlas.h"
#include "extensions/Studio/GUI/Layout.h"
#include "extensions/Studio/GUI/TouchGroup.h"

using namespace orvel2d;
using namespace orvel2d::ui;

namespace {

// Builds a screen of widgets by hand and times frames in which nothing about it changes. addRow()
// makes one row of pictures, texts, a number and a button; idle() puts thirty of them into a panel
// that is already on the stage. Painted, it measures whole frames; alone, it first hides the inner
// pictures and then times just the walk over the tree.
Layout *addRow(Layout *panel, int number) {
    const auto add = [](Widget *parent, Widget *widget, float x, float y) {
        widget->setPosition(CCPoint(x, y));
        parent->addChild(widget);
    };
    auto *row = Layout::create();
    row->setSize(CCSize(376, 80));
    row->setBackGroundImageScale9Enabled(true);
    row->setBackGroundImage("json/texture/pic/pic_row_001.png");
    // Two columns of fifteen: number 29 lands at x = 4 + 382 = 386 and y = 4 + 14 * 84 = 1180, and
    // with its 376 by 80 still fits the panel of 768 by 1280.
    add(panel, row, float(4 + number % 2 * 382), float(4 + number / 2 * 84));

    auto *portrait = ImageView::create();
    portrait->loadTexture("json/texture/monster/a/m_a_0004.png");
    portrait->setScale(0.6f);
    add(row, portrait, 40, 40);
    auto *frame = ImageView::create();
    frame->loadTexture("json/texture/pic/pic_biankuang_Q_5.png");
    add(portrait, frame, 0, 0);
    // A grid of two by two: i = 3 goes to x = 210, y = 60.
    for (int i = 0; i < 4; ++i) {
        auto *text = Label::create();
        text->setFontSize(20);
        text->setText(i % 2 ? "Sir Calder +1" : "Lv 46");
        add(row, text, float(130 + i % 2 * 80), float(20 + i / 2 * 40));
    }
    auto *value = LabelAtlas::create();
    value->setProperty("18320", "json/texture/pic/sz/pic_shuzizuhe_005.png", 28, 40, "0");
    value->setScale(0.6f);
    add(row, value, 260, 60);
    auto *button = Button::create();
    button->loadTextures("json/texture/btn/btn_teal_001.png", "json/texture/btn/btn_teal_002.png",
                         "json/texture/btn/btn_idle_001.png");
    button->setScale(0.4f);
    button->setTitleText("Train");
    add(row, button, 320, 30);
    auto *badge = ImageView::create();
    badge->loadTexture("json/texture/pic/pic_wuxing_001.png");
    // Placed in the button's own measure, so the scale of 0.4 applies to it too: 90 and 30 become
    // 36 and 12 in the row.
    add(button, badge, 90, 30);
    return row;
}

// Leaves the widgets alone, with nothing of them to be seen.
void hidePictures(Widget *widget) {
    // The qualified call asks for the node's own list, where inner pictures stand beside child
    // widgets. Widgets are entered and not hidden, since an invisible node is passed over with all
    // below it and the walk to be timed would be gone.
    for (CCNode *child : widget->CCNode::getChildren()->as<CCNode>())
        if (auto *inner = dynamic_cast<Widget *>(child))
            hidePictures(inner);
        else
            child->setVisible(false);
}

void idle(benchmark::State &state, bool isPainted) {
    PaintedStage stage;
    auto *group = TouchGroup::create();
    auto *panel = Layout::create();
    panel->setSize(CCSize(768, 1280));
    group->addWidget(panel);
    stage.show(group);
    for (int i = 0; i < 30; ++i)
        addRow(panel, i);
    if (isPainted) {
        measureFrames(state, [&](int) { stage.frame(); });
    } else {
        // Comes after the last row, so that no picture is added later and stays visible.
        hidePictures(panel);
        measureFrames(state, [&](int) { group->visit(); });
    }
}

BENCHMARK_CAPTURE(idle, painted, true)->Name("Widgets/idle")->Unit(benchmark::kMicrosecond)->UseRealTime();
BENCHMARK_CAPTURE(idle, alone, false)->Name("Widgets/idle/alone")->Unit(benchmark::kMicrosecond)->UseRealTime();

} // namespace
