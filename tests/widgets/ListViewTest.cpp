/*
 * Drives a list view as a screen would: it fills the list, lets a frame lay it out, scrolls or
 * touches it, and reads the position of the inner container and what the listener was told. The
 * fixture puts a list of 300 x 200 into a touch group on a layer, which is also the listener.
 * Items get their places only in a frame or in refreshView, so positions are read after one of
 * these. Some tests let the listener leave the scene in the middle of a touch, to see that the
 * list survives it.
 */
#include "extensions/Studio/GUI/ListView.h"

#include "engine/base/CCArray.h"
#include "engine/nodes/CCScene.h"
#include "extensions/Studio/GUI/CheckBox.h"
#include "extensions/Studio/GUI/LayoutParameter.h"
#include "tests/widgets/WidgetScreen.h"

#include <gmock/gmock.h>

using namespace orvel2d;
using namespace orvel2d::ui;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Creates an item without a parent; the list it is handed to adds it. The name lets a test read
// the order of items as a string.
Widget *item(float width, float height, const char *name = "item") {
    auto *widget = Layout::create();
    widget->setSize(CCSize(width, height));
    widget->setName(name);
    return widget;
}

class Owner : public CCLayer {
public:
    void onSelection(CCObject *sender, ListViewEventType event) {
        // Noted before the layer leaves the scene, because leaving may give up the last reference
        // to this object.
        selections.emplace_back(static_cast<ListView *>(sender)->getCurSelectedIndex(), static_cast<int>(event));
        if (closes)
            removeFromParent();
    }
    void closeOnRelease(CCObject *, TouchEventType event) {
        if (event == TouchEventType::ended)
            removeFromParent();
    }
    void onScrollState() { ++scrollStates; }

    std::vector<std::pair<int, int>> selections;
    int scrollStates = 0;
    bool closes = false;
};

class ListViewTest : public testing::Test {
protected:
    ListViewTest() {
        // The layer is made with new, so nothing else has initialised it before it gets children.
        owner->init();
        auto *group = TouchGroup::create();
        group->addWidget(list);
        owner->addChild(group);
        stage.show(owner);
        list->setSize(CCSize(300, 200));
        list->addEventListenerListView(owner, listviewevent_selector(Owner::onSelection));
        list->addScrollStateListener(owner, callfunc_selector(Owner::onScrollState));
    }

    // At 0 the inner container's left or lower edge meets the list's. Scrolling to the right makes
    // x negative, and the top of a long vertical list is at the list's height minus the inner
    // height.
    float x() const { return list->getInnerContainer()->getPosition().x; }
    float y() const { return list->getInnerContainer()->getPosition().y; }
    // Horizontal, of items 100 wide
    void fill(int count) {
        list->setDirection(ScrollDirection::horizontal);
        list->setItemModel(item(100, 200));
        for (int i = 0; i < count; ++i)
            list->pushBackDefaultItem();
        stage.frame();
    }

    // Declared first, so it is there before the nodes are made and goes after the references to
    // them.
    Stage stage;
    StrongRef<Owner> owner = StrongRef<Owner>::adopt(new Owner);
    StrongRef<ListView> list = ListView::create();
};

} // namespace

TEST_F(ListViewTest, stacksItsItems) {
    list->setItemsMargin(10);
    for (const float height : {100, 50, 100})
        list->pushBackCustomItem(item(100, height));
    stage.frame();
    // 100 + 50 + 100 and two gaps of 10 make 270. From the top the bottoms are 270 - 100 = 170,
    // 170 - 10 - 50 = 110 and 110 - 10 - 100 = 0.
    EXPECT_TRUE(list->getInnerContainerSize().equals(CCSize(300, 270)));
    std::vector<float> bottoms;
    for (const Widget *each : list->getItems()->as<Widget>())
        bottoms.push_back(each->getPosition().y);
    EXPECT_THAT(bottoms, ElementsAre(170, 110, 0));
    EXPECT_EQ(list->getItem(0)->getPosition().x, 100) << "centred";

    list->setGravity(ListViewGravity::right);
    // The two items left need only 160, so the inner container takes the list's height of 200. The
    // item that is now first must lose the gap above it, or its bottom would be at 140 and not at
    // 150.
    list->removeItem(0);
    stage.frame();
    EXPECT_TRUE(list->getInnerContainerSize().equals(CCSize(300, 200)));
    EXPECT_TRUE(list->getItem(0)->getPosition().equals({200, 150}));
    EXPECT_EQ(list->getItem(0)->getLayoutParameter<LinearLayoutParameter>()->getMargin().top, 0);
}

TEST_F(ListViewTest, keepsItsItemsInOrder) {
    const auto names = [&] {
        std::string names;
        for (const Widget *each : list->getItems()->as<Widget>())
            names += each->getName();
        return names;
    };
    list->pushBackDefaultItem();
    list->insertDefaultItem(0);
    EXPECT_EQ(names(), "") << "there is no model yet";
    EXPECT_EQ(owner->scrollStates, 0);

    Widget *b = item(10, 10, "b");
    list->pushBackCustomItem(b);
    // An index below 0 inserts at the front and one past the end appends. The order grows from b
    // to ab, abd and abcd.
    list->insertCustomItem(item(10, 10, "a"), -3);
    list->insertCustomItem(item(10, 10, "d"), 99);
    list->insertCustomItem(item(10, 10, "c"), 2);
    EXPECT_EQ(names(), "abcd");
    EXPECT_EQ(list->getIndex(b), 1);
    EXPECT_EQ(list->getIndex(list), -1);
    EXPECT_EQ(list->getIndex(nullptr), -1);
    EXPECT_EQ(list->getItem(-1), nullptr);
    EXPECT_EQ(list->getItem(4), nullptr);
    list->removeItem(-1);
    list->removeItem(4);
    list->removeItem(0);
    EXPECT_EQ(names(), "bcd");
    EXPECT_EQ(list->getChildrenCount(), 3u);

    // Each step starts from the selection the last one left: 3 is past the three items and leaves
    // 2 selected, -1 clears the selection, and -2 changes nothing.
    for (const auto &[index, selected] : {std::pair(2, 2), {3, 2}, {-1, -1}, {-2, -1}}) {
        list->setCurSelectedIndex(index);
        EXPECT_EQ(list->getCurSelectedIndex(), selected);
    }

    Widget *model = item(10, 10, "m");
    list->setItemModel(model);
    // Setting the same model again must not lose it. The clone takes the model along, as its
    // default item, named m, shows.
    list->setItemModel(model);
    auto *copy = dynamic_cast<ListView *>(list->clone());
    EXPECT_EQ(copy->getItems()->count(), 3u);
    copy->pushBackDefaultItem();
    EXPECT_STREQ(copy->getItem(3)->getName(), "m");
    list->removeChild(list->getItem(0));
    EXPECT_EQ(names(), "cd");
    list->removeAllChildren();
    EXPECT_EQ(names(), "");
    copy->removeAllItems();
    EXPECT_EQ(copy->getChildrenCount(), 0u);
}

TEST_F(ListViewTest, bringsAnItemIntoView) {
    fill(10);
    EXPECT_EQ(list->getInnerContainerSize().width, 1000);
    const auto scroll = [&](int index, ListViewEdge edge) {
        // Each scroll starts from the beginning, as the result depends on what is in view. Item 5
        // spans 500 to 600: its right edge meets the list's at 300 - 600 = -300, its left edge at
        // -500. Item 9 would need -900, but the end is at 300 - 1000 = -700.
        list->jumpToDestination(CCPointZero);
        list->scrollToItem(index, edge);
        stage.frames(40, 0.02);
        return x();
    };
    EXPECT_NEAR(scroll(5, ListViewEdge::right), -300, 1);
    EXPECT_NEAR(scroll(5, ListViewEdge::left), -500, 1);
    EXPECT_NEAR(scroll(9, ListViewEdge::left), -700, 1) << "not past the end";
    EXPECT_EQ(scroll(2, ListViewEdge::left), 0) << "it is to be seen";
    EXPECT_EQ(scroll(5, ListViewEdge(1)), 0);
    list->jumpToItem(5);
    EXPECT_EQ(x(), 0) << "that is for vertical lists";
}

TEST_F(ListViewTest, jumpsToAnItem) {
    list->setItemsMargin(10);
    for (int i = 0; i < 10; ++i)
        list->pushBackCustomItem(item(100, 90));
    list->refreshView();
    list->jumpToItem(0);
    // Ten items of 90 and nine gaps of 10 make 990. Item 3 begins 3 * 100 = 300 below the top,
    // which raises y by as much; an index past the end shows the bottom.
    EXPECT_EQ(y(), 200 - 990);
    list->jumpToItem(3);
    EXPECT_EQ(y(), 200 - 990 + 300);
    list->jumpToItem(99);
    EXPECT_EQ(y(), 0);
    list->scrollToItem(0, ListViewEdge::left);
    stage.frames(5);
    EXPECT_EQ(y(), 0);
}

TEST_F(ListViewTest, knowsItsEnds) {
    fill(3);
    // Four items make 400 in a list of 300, so x can go from 0 to -100 only. The drag by -50 stops
    // between, and the next by -140 would pass the end.
    list->insertDefaultItem(0);
    EXPECT_EQ(list->getScrollState(), ListViewScrollState::atStart);
    stage.frame();
    const auto drag = [&](float way) {
        stage.touchBegan({150, 100});
        stage.touchMoved({150 + way, 100});
        stage.touchEnded({150 + way, 100});
        return list->getScrollState();
    };
    EXPECT_EQ(drag(-50), ListViewScrollState::between);
    EXPECT_EQ(drag(-140), ListViewScrollState::atEnd);
    EXPECT_EQ(drag(500), ListViewScrollState::atStart);
    EXPECT_GE(owner->scrollStates, 4);

    list->removeAllItems();
    list->pushBackDefaultItem();
    stage.frame();
    const int before = owner->scrollStates;
    EXPECT_EQ(drag(-50), ListViewScrollState::unknown) << "a short list has no ends to point to";
    EXPECT_GT(owner->scrollStates, before);
}

TEST_F(ListViewTest, knowsItsEndsWithoutAFinger) {
    fill(30);
    stage.frame();
    EXPECT_EQ(list->getScrollState(), ListViewScrollState::atStart);
    EXPECT_GT(owner->scrollStates, 0);
    list->scrollToItem(29, ListViewEdge::right);
    stage.frames(40);
    EXPECT_EQ(list->getScrollState(), ListViewScrollState::atEnd) << x();
}

// The box tells its touch listener first, and the list afterwards.
TEST_F(ListViewTest, tellsAScreenThatAnItemHasClosed) {
    auto *box = CheckBox::create();
    box->ignoreContentAdaptWithSize(false);
    box->setSize(CCSize(300, 100));
    box->addTouchEventListener(owner, touchevent_selector(Owner::closeOnRelease));
    list->pushBackCustomItem(box);
    stage.frame();
    // The reference points into the layer, so it is good only while something keeps that alive;
    // the size is read before the next frame for that reason. The second entry comes after the
    // layer has left the scene.
    const auto &selections = owner->selections;
    owner = nullptr; // only the scene keeps it
    stage.touchBegan({150, 150});
    stage.frame();
    stage.touchEnded({150, 150});
    EXPECT_EQ(selections.size(), 2u);
    stage.frame();
}

TEST_F(ListViewTest, tellsWhichItemIsTouched) {
    for (int i = 0; i < 4; ++i) {
        Widget *row = item(300, 100);
        Widget *button = item(100, 50);
        button->setTouchEnabled(true);
        row->addChild(button);
        list->pushBackCustomItem(row);
    }
    stage.frame();
    // Rows of 100 in a list of 200 put row 0 at 100 to 200 and row 1 below it. The button fills
    // the lower left of its row, so (50, 110) hits it and (250, 110) misses. Each touch is told
    // twice, with 0 at its start and 1 at its end or when it is cancelled; the move in between
    // adds nothing.
    stage.tap({50, 110}); // the first row's button
    EXPECT_THAT(owner->selections, ElementsAre(std::pair(0, 0), std::pair(0, 1)));
    owner->selections.clear();
    stage.touchBegan({50, 10});
    stage.touchMoved({50, 60});
    EXPECT_EQ(owner->selections.size(), 1u);
    stage.touchCancelled({50, 60});
    EXPECT_THAT(owner->selections, ElementsAre(std::pair(1, 0), std::pair(1, 1)));
    owner->selections.clear();
    stage.tap({250, 110}); // a row that takes no touches
    EXPECT_THAT(owner->selections, IsEmpty());

    owner->closes = true;
    list->setInertiaScrollEnabled(false);
    // The touch before this has dragged the list, so the first row has to be brought back under
    // the point tapped below.
    list->jumpToTop();
    // With both references gone only the scene keeps the layer, which then leaves during the first
    // selection event, while the list is still handling the tap.
    list = nullptr;
    owner = nullptr;
    stage.frame();
    EXPECT_EQ(stage.scene()->getChildrenCount(), 1u);
    stage.tap({50, 110});
    EXPECT_EQ(stage.scene()->getChildrenCount(), 0u);
}
