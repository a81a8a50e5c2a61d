/*
 * Taps a CheckBox inside a panel and a touch group, and checks its pictures by pixel and its
 * events by text. The touch listener, the change listener and the panel all write to one log, so a
 * single string shows what was reported and in which order. look() draws a frame and samples the
 * box beside and under the cross; take() returns the log and empties it for the next step.
 */
#include "extensions/Studio/GUI/CheckBox.h"

#include "engine/nodes/CCScene.h"
#include "extensions/Studio/GUI/Layout.h"
#include "extensions/Studio/GUI/TouchGroup.h"
#include "tests/support/Stage.h"
#include "tests/support/paintPicture.h"

#include <gtest/gtest.h>

using namespace orvel2d;
using namespace orvel2d::ui;

namespace {

constexpr ccColor3B kNormal{0, 0, 255}, kPressed{0, 255, 0}, kDisabled{90, 90, 90}, kCross{255, 0, 0},
    kDisabledCross{200, 200, 200};

class Panel : public Layout {
public:
    explicit Panel(std::string &log) : m_log(log) { init(); }
    // Records how the panel learns of the end of a touch on its child; other phases add nothing.
    void interceptTouchEvent(TouchEventType phase, Widget *, const CCPoint &) override {
        m_log += phase == TouchEventType::ended ? "panel " : phase == TouchEventType::cancelled ? "let go " : "";
    }

private:
    std::string &m_log;
};

// A box of 40 x 40 around (200, 200) whose pictures have one colour each; the cross covers its middle.
class CheckBoxTest : public testing::Test, protected CCObject {
protected:
    CheckBoxTest() {
        const auto paint = [this](const char *name, int size, const ccColor3B &color) {
            return paintPicture(folder, name, size, size,
                                [&](int, int) { return ccc4(color.r, color.g, color.b, 255); });
        };
        box->loadTextures(paint("normal.png", 40, kNormal).c_str(), paint("pressed.png", 40, kPressed).c_str(),
                          paint("cross.png", 10, kCross).c_str(), paint("disabled.png", 40, kDisabled).c_str(),
                          paint("disabledCross.png", 10, kDisabledCross).c_str());
        box->setPosition(CCPoint(200, 200));
        box->addTouchEventListener(this, touchevent_selector(CheckBoxTest::onTouch));
        box->addEventListenerCheckBox(this, checkboxevent_selector(CheckBoxTest::onChange));
        panel->addChild(box);
        group->addWidget(panel);
        stage.show(group);
    }

    void onTouch(CCObject *, TouchEventType event) {
        if (event == TouchEventType::ended || event == TouchEventType::cancelled)
            log += event == TouchEventType::ended ? "ended " : "cancelled ";
    }
    void onChange(CCObject *, CheckBoxEventType event) {
        log += event == CheckBoxEventType::selected ? "selected " : "unselected ";
        // Clears the group in the middle of the box's own event. The fixture's references keep the
        // box and the panel alive meanwhile.
        if (closes)
            group->clear();
    }
    // The box and what is over its middle.
    std::pair<ccColor3B, ccColor3B> look() {
        stage.frame();
        // The box reaches from 180 to 220 and the cross from 195 to 205, so the first point lies
        // on the box alone and the second under the cross.
        return {stage.pixel(185, 185), stage.pixel(200, 200)};
    }
    std::string take() { return std::exchange(log, ""); }

    TemporaryFolder folder;
    Stage stage;
    // Must stay above the panel, which is given a reference to it when it is made.
    std::string log;
    bool closes = false;
    StrongRef<TouchGroup> group = TouchGroup::create();
    StrongRef<Panel> panel = StrongRef<Panel>::adopt(new Panel(log));
    StrongRef<CheckBox> box = CheckBox::create();
};

TEST_F(CheckBoxTest, aTouchSetsTheCrossAndTakesItAway) {
    EXPECT_EQ(look(), std::pair(kNormal, kNormal));
    stage.touchBegan(CCPoint(200, 200));
    EXPECT_EQ(look(), std::pair(kPressed, kPressed));
    stage.touchMoved(CCPoint(300, 200));
    // Off the box the finger no longer presses it, but the touch goes on and can come back.
    EXPECT_EQ(look(), std::pair(kNormal, kNormal));
    stage.touchMoved(CCPoint(210, 200));
    stage.touchEnded(CCPoint(210, 200));
    // The touch listener hears of the end first, then the new state is reported, then the panel is
    // told.
    EXPECT_EQ(take(), "ended selected panel ");
    EXPECT_EQ(look(), std::pair(kNormal, kCross));
    stage.tap(CCPoint(200, 200));
    EXPECT_EQ(take(), "ended unselected panel ");

    stage.touchBegan(CCPoint(200, 200));
    stage.touchMoved(CCPoint(300, 200));
    stage.touchEnded(CCPoint(300, 200));
    // Lifted outside, the box reports nothing and keeps its state; only the panel hears of the
    // end.
    EXPECT_EQ(take(), "panel ");
    EXPECT_FALSE(box->getSelectedState());

    closes = true;
    stage.tap(CCPoint(200, 200));
    // As the listener closed the group, the panel gets a cancelled touch in place of an ended one.
    EXPECT_EQ(take(), "ended selected let go ");
}

TEST_F(CheckBoxTest, everyLookShowsTheCrossOfItsState) {
    box->setSelectedState(true);
    box->setBright(false);
    EXPECT_EQ(look(), std::pair(kDisabled, kDisabledCross));
    box->setBright(true);
    EXPECT_EQ(look(), std::pair(kNormal, kCross));
    box->setBright(false);
    // The state changes while the box is dull, and the cross has to go at once in that look too.
    box->setSelectedState(false);
    EXPECT_EQ(look(), std::pair(kDisabled, kDisabled));
    // Setting the state from code reports nothing to the listeners.
    EXPECT_EQ(take(), "");
}

TEST_F(CheckBoxTest, sizesAndCopies) {
    EXPECT_TRUE(box->getSize().equals(CCSize(40, 40)));
    box->setSelectedState(true);
    box->ignoreContentAdaptWithSize(false);
    box->setSize(CCSize(80, 80));
    // The cross of 10 x 10 is stretched to 80 x 80 as well, so both sampled points show it.
    EXPECT_EQ(look(), std::pair(kCross, kCross)) << "every picture is stretched over the box";
    auto *copy = static_cast<CheckBox *>(box->clone());
    EXPECT_TRUE(copy->getSelectedState());
    // The copy stands in the same place, so the box has to go for the picture and the tap to
    // belong to the copy.
    box->removeFromParent();
    panel->addChild(copy);
    EXPECT_EQ(look(), std::pair(kCross, kCross));
    stage.tap(CCPoint(200, 200));
    // The copy has no listeners, so only the panel writes to the log, though the tap did take the
    // cross away.
    EXPECT_EQ(take(), "panel ");
    EXPECT_FALSE(copy->getSelectedState());
}

} // namespace
