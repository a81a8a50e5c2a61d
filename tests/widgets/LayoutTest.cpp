/*
 * Builds small trees of layouts and widgets and checks where they land, read either from their
 * positions or from pixels of a drawn frame. The placement tests fill a container, call doLayout
 * themselves and compare coordinates, without drawing. The background and clipping tests show a
 * tree on the stage and draw a frame before they read a pixel, so each change needs another frame
 * to be seen. Coordinates count from the lower left corner. The clipping tests with a fixture run
 * once for each of the two clipping types.
 */
#include "extensions/Studio/GUI/Layout.h"

#include "extensions/Studio/GUI/LayoutParameter.h"
#include "tests/support/Stage.h"
#include "tests/support/paintPicture.h"

#include <gtest/gtest.h>

using namespace orvel2d;
using namespace orvel2d::ui;

namespace {

constexpr ccColor3B kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlue{0, 0, 255};

// The box is relative to the parent, its origin being the lower left corner while the anchor point
// is left as created. Without a parent the caller has to show the layout or add it somewhere.
Layout *colored(const CCRect &box, const ccColor3B &color, Widget *parent) {
    auto *layout = Layout::create();
    layout->setSize(box.size);
    layout->setPosition(box.origin);
    layout->setBackGroundColorType(LayoutBackGroundColorType::solid);
    layout->setBackGroundColor(color);
    if (parent)
        parent->addChild(layout);
    return layout;
}

Widget *box(float width, float height, Widget *parent, const CCPoint &anchor = {0.5f, 0.5f}) {
    Widget *widget = Widget::create();
    // Turned off before the size is set, so that the given size counts and not that of the
    // content.
    widget->ignoreContentAdaptWithSize(false);
    widget->setSize(CCSize(width, height));
    widget->setAnchorPoint(anchor);
    parent->addChild(widget);
    return widget;
}

Layout *container(LayoutType type, float width, float height) {
    auto *layout = Layout::create();
    layout->setSize(CCSize(width, height));
    layout->setLayoutType(type);
    return layout;
}

} // namespace

// Placement

TEST(Layout, stacksDownwards) {
    const Stage stage;
    Layout *column = container(LayoutType::linearVertical, 200, 300);
    // Margins are given as left, top, right, bottom. The first box spans 300 - 10 = 290 down to
    // 190, so its middle is at 240. Its bottom margin of 5 puts the second one at 185 to 85,
    // middle 135. The third ends at 85 - 40 = 45 and has its anchor in the corner; its x is 200 -
    // 50 + 7 = 157, where the right margin of 99 plays no part.
    Widget *first = box(50, 100, column), *second = box(50, 100, column), *third = box(50, 40, column, {0, 0});
    first->getLayoutParameter<LinearLayoutParameter>()->setMargin(Margin(0, 10, 0, 5));
    second->getLayoutParameter<LinearLayoutParameter>()->setGravity(LinearGravity::centerHorizontal);
    third->getLayoutParameter<LinearLayoutParameter>()->setGravity(LinearGravity::right);
    third->getLayoutParameter<LinearLayoutParameter>()->setMargin(Margin(7, 0, 99, 0));
    column->doLayout();
    EXPECT_TRUE(first->getPosition().equals({25, 240}));
    EXPECT_TRUE(second->getPosition().equals({100, 135}));
    EXPECT_TRUE(third->getPosition().equals({157, 45}));

    // Moving a child by hand doesn't mark the container as changed, so the second doLayout leaves
    // the child where it was put.
    first->setPosition(CCPoint(1, 1));
    column->doLayout();
    EXPECT_TRUE(first->getPosition().equals({1, 1})) << "nothing has changed for the container";
}

TEST(Layout, stacksToTheRight) {
    const Stage stage;
    Layout *row = container(LayoutType::linearHorizontal, 300, 200);
    // The first box begins at the left margin of 10, so its middle is at 60; its top is 200 - 3 =
    // 197 and its middle 172, whatever the bottom margin of 99 says. The right margin of 5 moves
    // the second one to 115, middle 165, and the third begins where that ends, at 215.
    Widget *first = box(100, 50, row), *second = box(100, 50, row), *third = box(40, 50, row, {0, 0});
    first->getLayoutParameter<LinearLayoutParameter>()->setMargin(Margin(10, 3, 5, 99));
    second->getLayoutParameter<LinearLayoutParameter>()->setGravity(LinearGravity::centerVertical);
    third->getLayoutParameter<LinearLayoutParameter>()->setGravity(LinearGravity::bottom);
    row->doLayout();
    EXPECT_TRUE(first->getPosition().equals({60, 172}));
    EXPECT_TRUE(second->getPosition().equals({165, 100}));
    EXPECT_TRUE(third->getPosition().equals({215, 0}));
}

TEST(Layout, placesInItselfOrBesideASibling) {
    const Stage stage;
    // A widget of 20 x 10 in a container of 400 x 200, beside a sibling of 100 x 50 whose corner is (150, 75); its
    // margins are 1, 2, 3, 4. Expected: its lower left corner.
    constexpr CCPoint kExpected[] = {
        {1, 188},   {1, 188},  {190, 188}, {377, 188}, {1, 95},    {190, 95},  {377, 95}, {1, 4},
        {190, 4},   {377, 4},  {151, 129}, {190, 129}, {227, 129}, {127, 113}, {127, 95}, {127, 79},
        {251, 113}, {251, 95}, {251, 79},  {151, 63},  {190, 63},  {227, 63},  {0, 0},
    };
    // The table holds lower left corners, which must come out the same for each anchor point. For
    // example, above the sibling and flush with its right side gives x = 250 - 3 - 20 = 227 and y
    // = 125 + 4 = 129.
    for (const CCPoint &anchor : {CCPoint(0, 0), CCPoint(0.5f, 0.5f), CCPoint(1, 0.25f)}) {
        for (int align = 0; align < int(std::size(kExpected)); ++align) {
            Layout *layout = container(LayoutType::relative, 400, 200);
            Widget *widget = box(20, 10, layout, anchor);
            auto *parameter = widget->getLayoutParameter<RelativeLayoutParameter>();
            parameter->setAlign(RelativeAlign(align));
            parameter->setMargin(Margin(1, 2, 3, 4));
            parameter->setRelativeToWidgetName("sibling");
            // The sibling is added after the widget that refers to it, so the container can't
            // simply place its children in the order they were added. Centred, its corner is at
            // ((400 - 100) / 2, (200 - 50) / 2) = (150, 75).
            auto *sibling = box(100, 50, layout)->getLayoutParameter<RelativeLayoutParameter>(); // comes later
            sibling->setRelativeName("sibling");
            sibling->setAlign(RelativeAlign::center);
            layout->doLayout();
            // For a value beyond belowRight the anchor point is expected at (0, 0), so the corner
            // lies before it: an anchor of (0.5, 0.5) gives (-10, -5).
            const CCPoint expected =
                align <= int(RelativeAlign::belowRight) ? kExpected[align] : CCPoint(-anchor.x * 20, -anchor.y * 10);
            EXPECT_NEAR(widget->getLeftInParent(), expected.x, 0.001) << align;
            EXPECT_NEAR(widget->getBottomInParent(), expected.y, 0.001) << align;
        }
    }
}

TEST(Layout, endsWhereWidgetsWaitForEachOther) {
    const Stage stage;
    Layout *layout = container(LayoutType::relative, 400, 200);
    const auto add = [&](const char *name, const char *beside) {
        Widget *widget = box(20, 10, layout, {0, 0});
        auto *parameter = widget->getLayoutParameter<RelativeLayoutParameter>();
        parameter->setAlign(RelativeAlign::aboveRight);
        parameter->setMargin(Margin(1, 2, 3, 4));
        parameter->setRelativeName(name);
        parameter->setRelativeToWidgetName(beside);
        return widget;
    };
    // Two widgets wait for each other, one for itself and one for a name that no widget has.
    // doLayout has to return all the same, and with no sibling's box to start from only the
    // margins count: x = 0 - 3 and y = 0 + 4.
    Widget *widgets[] = {add("one", "two"), add("two", "one"), add("itself", "itself"), add("lost", "nobody"),
                         add("alone", "")};
    layout->doLayout();
    for (Widget *widget : widgets)
        EXPECT_TRUE(widget->getPosition().equals({-3, 4}));
}

// Background

TEST(Layout, paintsItsBackground) {
    Stage stage;
    Layout *layout = colored(CCRect(100, 100, 200, 200), kRed, nullptr);
    stage.show(layout);
    stage.frame();
    EXPECT_EQ(stage.pixel(101, 101), kRed);
    EXPECT_EQ(stage.pixel(301, 101), ccBLACK);
    layout->setSize(CCSize(300, 200));
    stage.frame();
    EXPECT_EQ(stage.pixel(301, 101), kRed);

    layout->setBackGroundGradientColors(kRed, kBlue);
    layout->setBackGroundColorType(LayoutBackGroundColorType::gradient);
    stage.frame();
    // The gradient runs from the first colour at the top to the second at the bottom. Five points
    // from either edge the colour is already slightly mixed, hence a bound and not an exact match.
    EXPECT_GT(stage.pixel(200, 295).r, 240);
    EXPECT_GT(stage.pixel(200, 105).b, 240);

    const TemporaryFolder folder;
    // The green corner is the top left one, as y counts downwards in the picture. Unscaled, the
    // picture covers 235 to 265 by 185 to 215 in the middle of the container, so (237, 212) is
    // green.
    const std::string dot = paintPicture(folder, "dot.png", 30, 30, [](int x, int y) {
        return x < 10 && y < 10 ? ccc4(0, 255, 0, 255) : ccc4(255, 255, 255, 255);
    });
    layout->setBackGroundImage(dot.c_str());
    stage.frame();
    EXPECT_EQ(stage.pixel(237, 212), kGreen) << "as large as it is, in the middle";
    EXPECT_NE(stage.pixel(103, 296), kGreen);
    layout->setBackGroundImageScale9Enabled(true);
    stage.frame();
    EXPECT_EQ(stage.pixel(103, 296), kGreen) << "all over the container";
    // Plain stretching would make the green corner 100 wide and about 67 high and so cover this
    // point; nine-sliced, the corner stays 10 x 10.
    EXPECT_EQ(stage.pixel(140, 250), ccWHITE) << "with corners of their own size";
    layout->setBackGroundImageColor(kBlue);
    // Without the gradient, the blue can only come from the tinted white of the picture.
    layout->setBackGroundColorType(LayoutBackGroundColorType::none);
    stage.frame();
    EXPECT_EQ(stage.pixel(200, 200), kBlue);
}

// Clipping

class Clipping : public testing::TestWithParam<LayoutClippingType> {
protected:
    Layout *clip(Layout *layout) {
        layout->setClippingType(GetParam());
        layout->setClippingEnabled(true);
        return layout;
    }

    Stage stage;
};

// On the stage the outer box spans 100 to 400 both ways, the inner one 300 to 600 by 150 to 250.
// What is left of the blue child is where both overlap, 300 to 400 by 150 to 250. The white one,
// 50 to 150 by 350 to 450, is drawn after the inner clip has ended and must still be cut by the
// outer one.
TEST_P(Clipping, cutsAtTheBoxesOfAllParents) {
    Layout *outer = clip(colored(CCRect(100, 100, 300, 300), kRed, nullptr));
    Layout *inner = clip(colored(CCRect(200, 50, 300, 100), kGreen, outer));
    colored(CCRect(-500, -500, 1000, 1000), kBlue, inner);
    colored(CCRect(-50, 250, 100, 100), ccWHITE, outer); // after a clipped sibling
    stage.show(outer);
    stage.frame();
    EXPECT_EQ(stage.pixel(150, 200), kRed);
    EXPECT_EQ(stage.pixel(350, 200), kBlue);
    EXPECT_EQ(stage.pixel(350, 260), kRed) << "above the inner box";
    EXPECT_EQ(stage.pixel(450, 200), ccBLACK) << "in the inner box, right of the outer one";
    EXPECT_EQ(stage.pixel(120, 380), ccWHITE);
    EXPECT_EQ(stage.pixel(80, 380), ccBLACK) << "a later sibling is cut at the outer box";
    EXPECT_EQ(stage.pixel(120, 420), ccBLACK);

    outer->setPosition(CCPoint(300, 300)); // what slides in is cut where it is
    stage.frame();
    EXPECT_EQ(stage.pixel(350, 400), kRed);
    EXPECT_EQ(stage.pixel(550, 400), kBlue);
    EXPECT_EQ(stage.pixel(150, 200), ccBLACK);

    // One clipped layout is never shown, and the free one lies outside the outer box, so a clip
    // left switched on would hide it.
    clip(colored(CCRect(0, 0, 50, 50), kGreen, nullptr));
    Layout *free = colored(CCRect(600, 1000, 50, 50), kGreen, nullptr);
    stage.show(free);
    stage.frame();
    EXPECT_EQ(stage.pixel(610, 1010), kGreen) << "nothing is cut afterwards";
}

TEST_P(Clipping, knowsWhereTheAnchorPointIs) {
    Layout *layout = clip(colored(CCRect(300, 300, 200, 200), kRed, nullptr));
    // The box now spans 200 to 400. Were the clip to begin at the position itself, (210, 210)
    // would be cut away.
    layout->setAnchorPoint(CCPoint(0.5f, 0.5f));
    stage.show(layout);
    stage.frame();
    EXPECT_EQ(stage.pixel(210, 210), kRed);
    EXPECT_EQ(stage.pixel(390, 390), kRed);
}

INSTANTIATE_TEST_SUITE_P(Types, Clipping, testing::Values(LayoutClippingType::stencil, LayoutClippingType::scissor),
                         [](const auto &info) {
                             // The text becomes the last part of the test's name, where GoogleTest
                             // takes letters and digits.
                             return info.param == LayoutClippingType::stencil ? "stencil" : "scissor";
                         });

TEST(Layout, cutsWhereATurnedBoxEnds) {
    Stage stage;
    Layout *outer = colored(CCRect(400, 400, 200, 200), kRed, nullptr); // a square on its corner
    outer->setRotation(-45);
    Layout *inner = colored(CCRect(0, 0, 100, 300), kGreen, outer); // over its lower left half
    for (Layout *layout : {outer, inner})
        layout->setClippingEnabled(true);
    colored(CCRect(-500, -500, 1000, 1000), kBlue, inner);
    stage.show(outer);
    stage.frame();
    // Turned, the outer box's own x axis points up to the right and its y axis up to the left.
    // (460, 470) is about (92, 7) in it, so inside the inner box; (480, 470) is about (106, -7),
    // below the edge, though an upright rectangle around the box would contain it. (273, 598) is
    // about (50, 230): within the inner box, but past the outer one's 200.
    const struct {
        float x, y;
        ccColor3B color;
    } places[] = {{400, 410, kBlue},   {460, 470, kBlue},   {300, 540, kBlue},   {480, 490, kRed},   {400, 600, kRed},
                  {480, 470, ccBLACK}, {320, 470, ccBLACK}, {273, 598, ccBLACK}, {400, 690, ccBLACK}};
    for (const auto &[x, y, color] : places)
        EXPECT_EQ(stage.pixel(x, y), color) << x << ',' << y;
}

TEST(Layout, showsNothingInABoxWithoutArea) {
    Stage stage;
    for (const CCSize &size : {CCSize(0, 0), CCSize(0, 200), CCSize(200, 0)}) {
        Layout *layout = colored(CCRect(300, 300, size.width, size.height), kRed, nullptr);
        layout->setClippingEnabled(true);
        // The child covers 200 to 600, so the point read would be green if an empty box were taken
        // for no clipping at all.
        colored(CCRect(-100, -100, 400, 400), kGreen, layout);
        stage.show(layout);
        stage.frame();
        EXPECT_EQ(stage.pixel(310, 310), ccBLACK) << size.width << " x " << size.height;
    }
}

TEST(Layout, drawsNothingForAnUnknownClippingType) {
    Stage stage;
    Layout *layout = colored(CCRect(100, 100, 200, 200), kRed, nullptr);
    // The value matches no known type. It does no harm while clipping is off; once it is on, the
    // layout itself is missing from the frame too.
    layout->setClippingType(LayoutClippingType(5));
    stage.show(layout);
    stage.frame();
    EXPECT_EQ(stage.pixel(150, 150), kRed);
    layout->setClippingEnabled(true);
    stage.frame();
    EXPECT_EQ(stage.pixel(150, 150), ccBLACK);
}
