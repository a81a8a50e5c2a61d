/*
 * Checks how a control button turns touches into control events, in which order it calls its
 * targets, and how it picks title, label and background for its state. The tests share a fixture
 * with one button on a panel that the stage shows. Every call of a target is written as a number
 * into one vector of the fixture, so a single list tells who was called, with which event and in
 * which order. Reading the list through take also empties it, so an expectation covers just what
 * happened since the last one.
 */
#include "extensions/controls/CCControlButton.h"

#include "engine/base/CCDictionary.h"
#include "engine/base/CCString.h"
#include "engine/labels/CCLabelTTF.h"
#include "engine/nodes/CCLayerColor.h"
#include "engine/nodes/CCScene.h"
#include "extensions/controls/CCScale9Sprite.h"
#include "tests/support/Stage.h"
#include "tests/support/paintPicture.h"

#include <gmock/gmock.h>

using namespace orvel2d;
using namespace orvel2d::extension;
using testing::ElementsAre;

namespace {

// Writes the event's number plus its mark: a target marked 1000 that hears event 1 writes 1001.
// Calls of onOther are written as negative numbers, which tells the two handlers of one target
// apart. The vector is held by reference and has to outlive the target.
class Target : public CCObject {
public:
    explicit Target(std::vector<int> &events, int mark = 0) : m_events(events), m_mark(mark) {}
    void onEvent(CCObject *, CCControlEvent event) {
        m_events.push_back(int(event) + m_mark);
        // The function is moved out of the member before it runs, so it runs once at most, and it
        // stays alive in a local even if it drops what it was stored in. Nothing of the target is
        // used after the call.
        if (const auto act = std::exchange(onCall, nullptr))
            act();
    }
    void onOther(CCObject *, CCControlEvent event) { m_events.push_back(-int(event)); }
    std::function<void()> onCall;

private:
    std::vector<int> &m_events;
    int m_mark;
};

// A button of 200 x 60 around (300, 300).
class ControlButtonTest : public testing::Test {
protected:
    ControlButtonTest() {
        // Gives up the reference that came with new. From addChild on the panel keeps the button
        // alive, and the fixture's plain pointer is good only as long as the panel does so.
        button->autorelease();
        button->initWithTitleAndFontNameAndFontSize("Go", "any", 30);
        button->setPreferredSize(CCSize(200, 60));
        button->setPosition(CCPoint(300, 300));
        panel->addChild(button);
        stage.show(panel);
        stage.frame();
    }
    // Listens to every event unless told otherwise: ~0u has each event's bit set.
    void listen(Target &target, CCControlEvent events = ~0u) {
        button->addTargetWithActionForControlEvents(&target, kOnEvent, events);
    }
    std::vector<int> take() { return std::exchange(events, {}); }

    static constexpr SEL_CCControlHandler kOnEvent = controlevent_selector(Target::onEvent);

    Stage stage;
    std::vector<int> events;
    // Declared after events, because the target is built with a reference to that vector and is
    // destroyed before it.
    StrongRef<Target> target = StrongRef<Target>::adopt(new Target(events));
    CCNode *panel = CCNode::create();
    CCControlButton *button = new CCControlButton;
};

TEST_F(ControlButtonTest, touchesBecomeEvents) {
    listen(*target);
    // The button reaches from 200 to 400 across. While pressed it is 1.1 times as large, from 190
    // to 410, so 390 stays inside and 420 outside at either size.
    const CCPoint inside(390, 300), outside(420, 300);
    stage.touchBegan(inside);
    // The growing is an action that takes time; the frames let it finish before the scale is read.
    stage.frames(5);
    EXPECT_EQ(button->getState(), CCControlStateHighlighted);
    EXPECT_FLOAT_EQ(button->getScale(), 1.1f);
    for (const CCPoint &point : {outside, outside, inside, inside})
        stage.touchMoved(point);
    stage.touchEnded(inside);
    // Down is 1. The first move outside is an exit (16), the second a drag outside (4); coming
    // back is an enter (8), then a drag inside (2), and letting go there is 32.
    EXPECT_THAT(take(), ElementsAre(1, 16, 4, 8, 2, 32));
    stage.frames(5);
    EXPECT_FLOAT_EQ(button->getScale(), 1);

    stage.touchBegan(inside);
    stage.touchEnded(outside);
    stage.touchBegan(inside);
    stage.touchCancelled(inside);
    EXPECT_THAT(take(), ElementsAre(1, 64, 1, 128));
    button->setEnabled(false);
    stage.tap(inside);
    button->setEnabled(true);
    // The button itself stays visible here; a hidden parent is enough to keep touches from it,
    // until SetIgnoreVisible says otherwise.
    panel->setVisible(false);
    stage.tap(inside);
    EXPECT_THAT(take(), ElementsAre());
    button->SetIgnoreVisible(true);
    stage.tap(inside);
    EXPECT_THAT(take(), ElementsAre(1, 32));
}

TEST_F(ControlButtonTest, targetsComeInOrderAndGoByMatch) {
    const auto other = StrongRef<Target>::adopt(new Target(events, 1000));
    // A mask of two events makes an entry under each, so the entry for touch up can outlive the
    // one for touch down.
    listen(*target, CCControlEventTouchUpInside | CCControlEventTouchDown);
    listen(*other, CCControlEventTouchDown);
    listen(*target, CCControlEventTouchDown);
    button->addTargetWithActionForControlEvents(target, controlevent_selector(Target::onOther),
                                                CCControlEventTouchDown);
    // 33 is 1 + 32, touch down and touch up inside. Events go out from the lowest bit up, and the
    // targets of one event in the order they were added; a target added twice is called twice.
    button->sendActionsForControlEvents(33);
    EXPECT_THAT(take(), ElementsAre(1, 1001, 1, -1, 32));
    // Takes out both entries of this target and handler for touch down. The same target's onOther
    // stays, since the handler has to match too.
    button->removeTargetWithActionForControlEvents(target, kOnEvent, CCControlEventTouchDown);
    button->sendActionsForControlEvents(33);
    EXPECT_THAT(take(), ElementsAre(1001, -1, 32));
    // Null stands for any target and any handler, but the event still has to match: the entry for
    // 32 is left.
    button->removeTargetWithActionForControlEvents(nullptr, nullptr, CCControlEventTouchDown);
    button->sendActionsForControlEvents(33);
    EXPECT_THAT(take(), ElementsAre(32));
}

TEST_F(ControlButtonTest, targetsOfASingleEvent) {
    const auto other = StrongRef<Target>::adopt(new Target(events, 1000));
    button->addTargetWithActionForControlEvent(target, kOnEvent, CCControlEventTouchUpInside);
    button->addTargetWithActionForControlEvent(other, kOnEvent, CCControlEventTouchUpInside);
    button->addTargetWithActionForControlEvent(other, kOnEvent, CCControlEventTouchDown);
    stage.tap(CCPoint(300, 300));
    // The tap sends touch down first, so 1001 comes before the two calls for touch up, although it
    // was added last.
    EXPECT_THAT(take(), ElementsAre(1001, 32, 1032));
    button->removeTargetWithActionForControlEvent(other, kOnEvent, CCControlEventTouchUpInside);
    stage.tap(CCPoint(300, 300));
    EXPECT_THAT(take(), ElementsAre(1001, 32));
}

TEST_F(ControlButtonTest, handlersMayTakeOutTargetsAndTheButton) {
    auto doomed = StrongRef<Target>::adopt(new Target(events, 1000));
    listen(*target, CCControlEventTouchUpInside);
    listen(*doomed, CCControlEventTouchUpInside);
    // Runs in the middle of the sending: it takes out the target that would be called next, drops
    // the test's reference to it, and removes the panel with the button on it. The one 32 below
    // shows that the removed target isn't called any more.
    target->onCall = [&] {
        button->removeTargetWithActionForControlEvents(doomed, nullptr, ~0u);
        doomed = nullptr;
        panel->removeFromParent();
    };
    stage.tap(CCPoint(300, 300));
    EXPECT_THAT(take(), ElementsAre(32));
    // One more frame runs with the button off the scene, so that anything still holding on to it
    // would show up here.
    stage.frame();
}

TEST_F(ControlButtonTest, isAsLargeAsItsParts) {
    EXPECT_TRUE(button->getContentSize().equals(CCSize(200, 60)));
    auto *title = static_cast<CCLabelTTF *>(button->getTitleLabel());
    const CCSize text = title->getContentSize();
    // With no preferred size the button takes its title's size plus a margin on both sides. The
    // margins at first are 8 and 2, hence 16 and 4 more; after setMargins(20, 10) it is 40 and 20.
    button->setPreferredSize(CCSizeZero);
    EXPECT_TRUE(button->getContentSize().equals(CCSize(text.width + 16, text.height + 4)));
    button->setMargins(20, 10);
    EXPECT_TRUE(button->getBackgroundSprite()->getContentSize().equals(CCSize(text.width + 40, text.height + 20)));
    button->setPreferredSize(CCSize(200, 0));
    // If just one side is preferred, the other is the title's own, without the margins.
    EXPECT_TRUE(button->getContentSize().equals(CCSize(200, text.height)));
}

TEST_F(ControlButtonTest, statesHaveLooksOfTheirOwnOrTheNormalOne) {
    button->setTitleForState(CCString::create("Wait"), CCControlStateDisabled);
    button->setTitleColorForState(ccc3(9, 9, 9), CCControlStateDisabled);
    CCScale9Sprite *grey = CCScale9Sprite::create();
    button->setBackgroundSpriteForState(grey, CCControlStateDisabled);
    CCNode *normal = button->getBackgroundSprite();
    // Highlighted has been given neither title nor background, so both come from the normal state.
    button->setHighlighted(true);
    EXPECT_STREQ(button->getCurrentTitle()->getCString(), "Go");
    EXPECT_EQ(button->getBackgroundSprite(), normal);
    button->setEnabled(false);
    EXPECT_STREQ(static_cast<CCLabelTTF *>(button->getTitleLabel())->getString(), "Wait");
    EXPECT_EQ(button->getTitleLabel()->isVisible(), true);
    EXPECT_EQ(button->getBackgroundSprite(), grey);
    EXPECT_FALSE(normal->isVisible());
    // Disabled wins over highlighted, and ending the highlight doesn't bring the normal state
    // back.
    button->setHighlighted(false);
    EXPECT_EQ(button->getState(), CCControlStateDisabled);
    button->setTitleTTFForState("any", CCControlStateNormal);
    button->setTitleTTFSizeForState(40, CCControlStateNormal);
    EXPECT_EQ(button->getTitleTTFSizeForState(CCControlStateHighlighted), 40);
    EXPECT_STREQ(button->getTitleBMFontForState(CCControlStateNormal), "");
}

TEST_F(ControlButtonTest, changesPartsAndWholeTables) {
    const auto shown = [this] { return static_cast<CCLabelTTF *>(button->getTitleLabel())->getString(); };
    // Held by a strong reference so that it can still be asked for its parent after the button has
    // let go of it.
    const StrongRef<CCNode> oldLabel = button->getTitleLabel();
    CCScale9Sprite *background = CCScale9Sprite::create();
    button->setTitleLabel(CCLabelTTF::create("", "any", 20));
    button->setBackgroundSprite(background);
    // The new label was made empty: its words come from the title of the state.
    EXPECT_STREQ(shown(), "Go");
    EXPECT_TRUE(button->getTitleLabel()->isVisible());
    EXPECT_FALSE(oldLabel->getParent());
    EXPECT_EQ(button->getBackgroundSprite(), background);
    EXPECT_TRUE(background->getContentSize().equals(CCSize(200, 60)));

    button->setHighlighted(true); // which has no parts of its own
    // Setting the parts that are already shown must neither add them twice nor lose them; label
    // and background remain the two children.
    button->setTitleLabel(button->getTitleLabel());
    button->setBackgroundSprite(background);
    EXPECT_EQ(button->getChildrenCount(), 2u);
    button->setHighlighted(false);

    // Builds a table like the button's own: the state's number is the key, the part for that state
    // the value.
    const auto table = [](CCObject *normal, CCObject *disabled) {
        CCDictionary *byState = CCDictionary::create();
        byState->setObject(normal, std::intptr_t(CCControlStateNormal));
        byState->setObject(disabled, std::intptr_t(CCControlStateDisabled));
        return byState;
    };
    CCDictionary *titles = table(CCString::create("Buy"), CCString::create("Sold"));
    CCDictionary *labels = table(CCLabelTTF::create("", "any", 20), CCLabelTTF::create("", "any", 30));
    CCDictionary *sprites = table(CCScale9Sprite::create(), CCScale9Sprite::create());
    const auto white = StrongRef<CCObject>::adopt(new CCColor3bObject(ccWHITE)),
               grey = StrongRef<CCObject>::adopt(new CCColor3bObject(ccc3(9, 9, 9)));
    CCDictionary *colors = table(white, grey);
    button->setTitleDispatchTable(titles);
    button->setTitleLabelDispatchTable(labels);
    button->setTitleColorDispatchTable(colors);
    button->setBackgroundSpriteDispatchTable(sprites);
    EXPECT_EQ(button->getTitleDispatchTable(), titles);
    EXPECT_EQ(button->getTitleLabelDispatchTable(), labels);
    EXPECT_EQ(button->getTitleColorDispatchTable(), colors);
    EXPECT_EQ(button->getBackgroundSpriteDispatchTable(), sprites);
    EXPECT_STREQ(shown(), "Buy");
    button->setEnabled(false);
    EXPECT_STREQ(shown(), "Sold");
    EXPECT_EQ(button->getCurrentTitleColor(), ccc3(9, 9, 9));
    EXPECT_TRUE(button->getBackgroundSprite()->getContentSize().equals(CCSize(200, 60)));
    // Two labels and two backgrounds, one of each for the normal and the disabled state; those not
    // shown are hidden but stay children.
    EXPECT_EQ(button->getChildrenCount(), 4u) << "the old ones are gone";

    button->setTitleLabelDispatchTable(nullptr);
    button->setTitleDispatchTable(nullptr);
    // Without a table of labels there is none to show in any state, and only the two backgrounds
    // are left.
    EXPECT_FALSE(button->getTitleLabel());
    EXPECT_EQ(button->getChildrenCount(), 2u);
    stage.frame();
}

} // namespace
