/*
 * Drives widgets through their public calls and checks what can be seen from outside: child lists,
 * hits, sizes and positions, drawn pixels, clones and allocations. Helpers at the top let the
 * matchers compare and print sizes and points, build named widgets and list the names of children.
 * Lamp writes down which look callbacks it gets, so that press states can be checked without a
 * picture. Tests that depend on layout or drawing put their root widget on a Stage with show, and
 * run a frame before they read a pixel or count allocations.
 */
#include "extensions/Studio/GUI/Widget.h"

#include "engine/base/CCArray.h"
#include "engine/nodes/CCLayerColor.h"
#include "extensions/Studio/GUI/Layout.h"
#include "extensions/Studio/GUI/LayoutParameter.h"
#include "extensions/Studio/GUI/UIHelper.h"
#include "tests/support/Allocations.h"
#include "tests/support/Stage.h"

#include <gmock/gmock.h>

using namespace orvel2d;
using namespace orvel2d::ui;
using testing::ElementsAre;

namespace orvel2d {

// GoogleTest finds PrintTo through the namespace of the argument's type, so these overloads must
// stand in orvel2d; elsewhere a failed check wouldn't use them.
void PrintTo(const CCSize &size, std::ostream *out) {
    *out << size.width << " x " << size.height;
}
void PrintTo(const CCPoint &point, std::ostream *out) {
    *out << point.x << ", " << point.y;
}
// EXPECT_EQ needs ==, and looks for it in the namespace of the type too. The answer is left to the
// type's own equals.
static bool operator==(const CCSize &one, const CCSize &other) {
    return one.equals(other);
}
static bool operator==(const CCPoint &one, const CCPoint &other) {
    return one.equals(other);
}

} // namespace orvel2d

namespace {

// Without a parent, z has no effect and the widget stays a root. Calls can be nested: the inner
// one makes the parent before the outer one adds to it.
template <class T = Widget>
T *named(const char *name, Widget *parent = nullptr, int z = 0) {
    T *widget = T::create();
    widget->setName(name);
    if (parent)
        parent->addChild(widget, z);
    return widget;
}

// Gives the names in the present order of the child list, so the same call before and after a sort
// shows what moved. The names are copied and don't change with the widgets later.
std::vector<std::string> namesOf(const Widget *parent) {
    std::vector<std::string> names;
    for (const Widget *child : parent->getChildren()->as<Widget>())
        names.emplace_back(child->getName());
    return names;
}

// Follows its looks.
class Lamp : public Widget {
public:
    static Lamp *create() { return createObject<Lamp>(); }
    // One letter for each callback, in the order of the calls. Comparing the string checks which
    // looks were asked for and how often.
    std::string looks;

protected:
    void onPressStateChangedToNormal() override { looks += 'n'; }
    void onPressStateChangedToPressed() override { looks += 'p'; }
    void onPressStateChangedToDisabled() override { looks += 'd'; }
    void updateTextureColor() override { looks += 'c'; }
    // Without this override, a clone wouldn't be made as a Lamp, and the cast in the clone test
    // would give null.
    Widget *createCloneInstance() override { return create(); }
};

} // namespace

TEST(Widget, keepsItsWidgetsApartFromOtherNodes) {
    const Stage stage;
    Widget *parent = named("parent");
    // The widget with the greater z goes in first, so that the order of adding differs from the
    // order of drawing and the sort below has something to change.
    Widget *high = named("high", parent, 5), *low = named("low", parent, 1);
    named("deep", high);
    CCNode *node = CCNode::create();
    // The node and a widget share tag 7 on purpose: each lookup has to search its own list to find
    // the right one.
    node->setTag(7);
    high->setTag(7);
    parent->addNode(node, 3);

    EXPECT_THAT(namesOf(parent), ElementsAre("high", "low"));
    parent->sortAllChildren();
    EXPECT_THAT(namesOf(parent), ElementsAre("low", "high")) << "in drawing order once drawn";
    EXPECT_EQ(parent->getChildByTag(7), high);
    EXPECT_EQ(parent->getNodeByTag(7), node);
    EXPECT_EQ(parent->getChildByName("low"), low);
    EXPECT_EQ(parent->getChildByName("deep"), nullptr) << "only direct children have a name here";

    node->removeFromParent();
    EXPECT_EQ(parent->getNodes()->count(), 0u);
    parent->addNode(node);
    parent->removeAllChildren();
    EXPECT_EQ(parent->getChildrenCount(), 0u);
    EXPECT_EQ(node->getParent(), parent) << "removing the widgets leaves the others";
    parent->removeAllNodes();
    EXPECT_EQ(node->getParent(), nullptr);

    parent->addChild(node); // whoever takes the wrong way loses nothing
    EXPECT_EQ(parent->getNodes()->count(), 1u);
    EXPECT_EQ(parent->getChildrenCount(), 0u);
}

TEST(Widget, isHitOnItsBoxAroundTheAnchorPoint) {
    const Stage stage;
    Widget *widget = Widget::create();
    widget->ignoreContentAdaptWithSize(false);
    widget->setSize(CCSize(100, 40));
    widget->setPosition(CCPoint(200, 300));
    // A box of 100 x 40 around (200, 300) reaches from 150 to 250 and from 280 to 320. The first
    // two points are corners, so the edges count as inside.
    for (const CCPoint &inside : {CCPoint(150, 280), CCPoint(250, 320), CCPoint(200, 300)})
        EXPECT_TRUE(widget->hitTest(inside)) << inside.x;
    // Each of these lies one unit beyond one edge: left, right, bottom and top.
    for (const CCPoint &outside : {CCPoint(149, 300), CCPoint(251, 300), CCPoint(200, 279), CCPoint(200, 321)})
        EXPECT_FALSE(widget->hitTest(outside)) << outside.x;
    // Left is 200 - 100 / 2 = 150, and top is 300 + 40 / 2 = 320, since y grows upwards.
    EXPECT_EQ(widget->getLeftInParent(), 150);
    EXPECT_EQ(widget->getTopInParent(), 320);

    auto *layout = Layout::create(); // its own coordinates begin in its corner, wherever the anchor point is
    layout->setSize(CCSize(100, 40));
    layout->setAnchorPoint(CCPoint(0.5f, 0.5f));
    layout->setPosition(CCPoint(200, 300));
    // The box again begins at (150, 280). Were the anchor point left out, it would begin at (200,
    // 300), and both of these answers would turn round.
    EXPECT_TRUE(layout->hitTest(CCPoint(151, 281)));
    EXPECT_FALSE(layout->hitTest(CCPoint(251, 300)));
}

TEST(Widget, followsItsParentInFractions) {
    Stage stage;
    auto *parent = Layout::create();
    parent->setSize(CCSize(400, 200));
    auto *child = Layout::create();
    child->setSizeType(SizeType::percent);
    child->setSizePercent(CCPoint(0.5f, 0.25f));
    child->setPositionType(PositionType::percent);
    child->setPositionPercent(CCPoint(0.25f, 0.5f));
    auto *still = Layout::create();
    still->setSize(CCSize(40, 20));
    still->setPosition(CCPoint(100, 50));
    parent->addChild(child);
    parent->addChild(still);
    // Adding a child doesn't work out its fractions yet; that happens by the time the parent has
    // been shown.
    EXPECT_EQ(child->getSize(), CCSizeZero);

    stage.show(parent);
    // Half of 400 is 200, and a quarter of 200 is 50.
    EXPECT_EQ(child->getSize(), CCSize(200, 50));
    EXPECT_EQ(child->getPosition(), CCPoint(100, 100));
    // The other way round, fixed values give fractions of the parent: 40 / 400 and 20 / 200 are
    // 0.1, 100 / 400 and 50 / 200 are 0.25.
    EXPECT_EQ(still->getSizePercent(), CCPoint(0.1f, 0.1f));
    EXPECT_EQ(still->getPositionPercent(), CCPoint(0.25f, 0.25f));

    parent->setSize(CCSize(800, 800));
    EXPECT_EQ(child->getSize(), CCSize(400, 200));
    EXPECT_EQ(child->getPosition(), CCPoint(200, 400));
    EXPECT_EQ(still->getSize(), CCSize(40, 20));

    // A parent without size must not lead to a division by zero: the fractions of the fixed child
    // come out as zero.
    parent->setSize(CCSizeZero);
    EXPECT_EQ(child->getSize(), CCSizeZero);
    EXPECT_EQ(still->getSizePercent(), CCPointZero);
}

TEST(Widget, tellsItsRenderersHowToLook) {
    const Stage stage;
    Lamp *lamp = Lamp::create();
    // Creating a widget already asks once for the normal look.
    EXPECT_EQ(lamp->looks, "n");
    lamp->setFocused(true);
    // The second call changes nothing and so must leave no letter.
    lamp->setFocused(true);
    lamp->setFocused(false);
    EXPECT_EQ(lamp->looks, "npn");
    lamp->setBright(false);
    // While the lamp isn't bright, focus asks for the disabled look again and not for the pressed
    // one.
    lamp->setFocused(true);
    EXPECT_EQ(lamp->looks, "npndd");
    lamp->setBright(true);
    EXPECT_EQ(lamp->looks, "npnddn");
}

TEST(Widget, hidesWithEverythingInItWhenDisabled) {
    Stage stage;
    Widget *parent = Widget::create();
    Widget *child = named("child", parent);
    CCLayerColor *paint = CCLayerColor::create();
    paint->initWithColor(ccc4(255, 0, 0, 255), 768, 1280);
    child->addNode(paint);
    stage.show(parent);
    stage.frame();
    EXPECT_EQ(stage.pixel(100, 100), ccc3(255, 0, 0));
    parent->setEnabled(false);
    // Only the parent was switched off; the child answers for its parents as well.
    EXPECT_FALSE(child->isEnabled());
    stage.frame();
    EXPECT_EQ(stage.pixel(100, 100), ccBLACK);
    parent->setEnabled(true);
    stage.frame();
    EXPECT_EQ(stage.pixel(100, 100), ccc3(255, 0, 0));
}

TEST(Widget, isCopiedWithEverythingInIt) {
    const Stage stage;
    auto *model = named<Layout>("panel");
    model->setSize(CCSize(300, 200));
    model->setLayoutType(LayoutType::relative);
    Widget *child = named("child", model);
    child->setTag(3);
    child->setActionTag(42);
    child->setRotation(30);
    child->setOpacity(100);
    child->getLayoutParameter<RelativeLayoutParameter>()->setRelativeName("anchor");
    named("deep", child);

    auto *copy = dynamic_cast<Layout *>(model->clone());
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->getSize(), CCSize(300, 200));
    EXPECT_EQ(copy->getLayoutType(), LayoutType::relative);
    Widget *copied = copy->getChildByTag(3);
    ASSERT_TRUE(copied);
    // The tag finds the copy's own child, which must not be the model's child hung in two places.
    EXPECT_NE(copied, child);
    EXPECT_STREQ(copied->getName(), "child");
    EXPECT_EQ(copied->getRotation(), 30);
    EXPECT_EQ(copied->getOpacity(), 100);
    EXPECT_THAT(namesOf(copied), ElementsAre("deep"));
    EXPECT_EQ(UIHelper::seekWidgetByRelativeName(copy, "anchor"), copied);
    EXPECT_EQ(UIHelper::seekActionWidgetByActionTag(copy, 42), copied);
    EXPECT_EQ(UIHelper::seekActionWidgetByActionTag(copy, 43), nullptr);
    // Renames only the copy's parameter. If both widgets shared one, the model's child would no
    // longer be found under "anchor".
    copied->getLayoutParameter<RelativeLayoutParameter>()->setRelativeName("other");
    EXPECT_EQ(UIHelper::seekWidgetByRelativeName(model, "anchor"), child);
}

TEST(Widget, ofAClassOfItsOwnIsCopiedAsOne) {
    const auto *copy = dynamic_cast<Lamp *>(Lamp::create()->clone());
    ASSERT_TRUE(copy);
    // The colour callback is the last one that a clone gets, whatever looks came before it.
    EXPECT_TRUE(copy->looks.ends_with('c')) << copy->looks;
}

TEST(Widget, takesNoMemoryAtRest) {
    Stage stage;
    auto *panel = Layout::create();
    panel->setSize(CCSize(768, 1280));
    panel->setClippingEnabled(true);
    panel->setLayoutType(LayoutType::linearVertical);
    for (int i = 0; i < 50; ++i)
        named("row", named<Layout>("list", panel));
    stage.show(panel);
    // The first frames may allocate while things settle; only the ten after the count must do
    // without.
    stage.frames(3);
    const std::size_t before = allocationCount();
    stage.frames(10);
    EXPECT_EQ(allocationCount(), before);
}
