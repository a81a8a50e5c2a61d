/*
 * Checks which widget is found for a guide mark: the highest one that can be pressed now, or null.
 * One test lets two buttons in a clipped list compete for a mark, the other lays popups over the
 * home page. Marks are set through markGuideTarget or by the game's own screens, and
 * findGuideTarget is asked again after each change.
 */
#include "Classes/UI/Guide/GuideTargets.h"

#include "Classes/Game/NetDelayLayer.h"
#include "Classes/UI/Home/CMainBottomLayer.h"
#include "Classes/UI/Menu/CMenuLayer.h"
#include "extensions/Studio/GUI/ScrollView.h"
#include "tests/game/HomeStage.h"

using namespace Dunmarrow;
using namespace orvel2d;

namespace {

constexpr int kMark = 9001, kOtherMark = 9002;

class GuideTargets : public HomeStage {
protected:
    GuideTargets() {
        list->setSize({768, 600});
        // With clipping, a button at y 700 is outside the 600 points of the list and can't be
        // pressed, though it is still a child.
        list->setClippingEnabled(true);
        scene->Add2ndNodeChild(list);
    }

    ui::Button *addButton(float y) {
        ui::Button *button = ui::Button::create();
        button->setPosition({300, y});
        list->addChild(button);
        markGuideTarget(button, kMark);
        return button;
    }

    ui::ScrollView *list = ui::ScrollView::create();
};

} // namespace

TEST_F(GuideTargets, theHighestThatCanBePressedCounts) {
    // The last two cases leave the button pressable and change just its mark: 0 takes it off,
    // another number replaces it.
    const struct {
        const char *what;
        void (*change)(ui::Button *);
    } kCases[] = {
        {"hidden", [](ui::Button *button) { button->setVisible(false); }},
        {"disabled", [](ui::Button *button) { button->setEnabled(false); }},
        {"scrolled out of its list", [](ui::Button *button) { button->setPositionY(700); }},
        {"removed", [](ui::Button *button) { button->removeFromParentAndCleanup(true); }},
        {"its cell is used again", [](ui::Button *button) { markGuideTarget(button, 0); }},
        {"marked anew", [](ui::Button *button) { markGuideTarget(button, kOtherMark); }},
    };
    const ui::Button *lower = addButton(100);
    for (const auto &each : kCases) {
        // The button of the case before is spoilt, so a fresh one takes the lead at 400 over the
        // lower one at 100.
        ui::Button *higher = addButton(400);
        EXPECT_EQ(findGuideTarget(kMark), higher) << each.what;
        each.change(higher);
        stage.frame();
        EXPECT_EQ(findGuideTarget(kMark), lower) << each.what;
    }
    // The lower button itself is still visible; a hidden parent is enough to rule it out.
    list->setVisible(false);
    EXPECT_EQ(findGuideTarget(kMark), nullptr);
}

TEST_F(GuideTargets, onlyTheLatestPopupsControlsCanBePressed) {
    constexpr int kSummonTrigger = 1;
    openHomePage();
    const ui::Widget *summon = findWidget(CMainBottomLayer::instance()->GetLayout(), "Button_call");
    EXPECT_EQ(findGuideTarget(kSummonTrigger), summon);

    CMenuLayer *menu = CMenuLayer::create();
    scene->Add2ndNodeChild(menu);
    ui::Widget *close = findWidget(menu->GetLayout(), "Button_close");
    markGuideTarget(close, kMark);
    EXPECT_EQ(findGuideTarget(kSummonTrigger), nullptr);
    EXPECT_EQ(findGuideTarget(kMark), close);

    AddNetDelayLayer(false);
    EXPECT_EQ(findGuideTarget(kMark), nullptr);
    RemoveNetDelayLayer();
    // Closing the menu takes its marked button away and uncovers the home page again.
    press(close);
    EXPECT_EQ(findGuideTarget(kMark), nullptr);
    EXPECT_EQ(findGuideTarget(kSummonTrigger), summon);
}
