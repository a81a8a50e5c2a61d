/*
 * Checks animations from a description in JSON or binary form to what they do to a widget. The
 * fixture puts one widget with the action tag 7 into a panel. ActionNode finds it by that tag and
 * moves it, either straight to a time with updateToTime() or frame by frame after play().
 * ActionObject adds a name, looping and a total time, and ActionManager keeps animations by file.
 * The forms differ in what a missing value means, so some tests expect different results from
 * each.
 */
#include "engine/actions/CCActionInterval.h"
#include "extensions/Studio/Action/ActionManager.h"
#include "extensions/Studio/GUI/Layout.h"
#include "extensions/Studio/GUI/TouchGroup.h"
#include "extensions/Studio/Reader/LayoutOptions.h"
#include "tests/support/BinaryLayoutFile.h"
#include "tests/support/Stage.h"

#include <gmock/gmock.h>

using namespace orvel2d;
using namespace orvel2d::extension;
using namespace orvel2d::ui;

namespace {

using Document = rapidjson::Document;

Document parse(const std::string &text) {
    Document document;
    document.Parse(text.c_str());
    EXPECT_FALSE(document.HasParseError()) << text;
    return document;
}

// The binary form of a document, ready to be read.
class BinaryLayout {
public:
    explicit BinaryLayout(const Document &document) {
        const std::string bytes = BinaryLayoutFile(document).bytes();
        EXPECT_TRUE(m_loader.ReadStudioBinBuff({reinterpret_cast<const std::uint8_t *>(bytes.data()), bytes.size()}));
    }

    // Reads from m_loader, so the result should be used up while this object lives. In
    // read(BinaryLayout(document).options()) the temporary lasts until the statement ends, which
    // is long enough to fill the node.
    LayoutOptions options() const { return LayoutOptions(m_loader, m_loader.GetRootStudioNode()); }

private:
    StudioLoader m_loader;
};

// A panel with one widget in it, which has the action tag 7, and what an animation makes of that.
class LayoutAnimations : public testing::Test {
protected:
    LayoutAnimations() {
        auto *group = TouchGroup::create();
        group->addWidget(panel);
        panel->addChild(widget);
        widget->setActionTag(7);
        stage.show(group);
    }

    StrongRef<ActionNode> read(const LayoutOptions &description) {
        const auto node = StrongRef<ActionNode>::adopt(new ActionNode);
        node->initWithDictionary(description, panel);
        // An index counts tenths of a second, so frame 10 is at 1 second.
        node->setUnitTime(0.1f);
        return node;
    }

    // Both forms move the same widget, and the second check starts with what the first one left. A
    // check must therefore set a time or play before it looks at the widget.
    void forEachForm(const std::string &description, const std::function<void(ActionNode &)> &check) {
        const Document document = parse(description);
        check(*read(LayoutOptions(document)));
        check(*read(BinaryLayout(document).options()));
    }

    std::pair<float, float> place() const { return {widget->getPosition().x, widget->getPosition().y}; }

    // Declared first, so that it is made before the panel and the widget and ends after them.
    Stage stage;
    StrongRef<Layout> panel = Layout::create();
    StrongRef<Widget> widget = Widget::create();
};

constexpr char kEveryTrack[] = R"({"ActionTag": 7, "actionframelist": [
    {"frameid": 10, "tweenType": 0, "positionx": 100, "positiony": 50, "scalex": 1, "scaley": 2, "rotation": 0,
     "opacity": 255, "colorb": 0, "colorg": 100, "colorr": 200},
    {"frameid": 20, "tweenType": 0, "positionx": 200, "positiony": 50, "scalex": 3, "scaley": 2, "rotation": 270,
     "opacity": 55, "colorb": 100, "colorg": 100, "colorr": 100}]})";

} // namespace

TEST_F(LayoutAnimations, leaveOutATrackThatWouldOverflowTheStack) {
    std::string frames;
    for (int i = 0; i < 50'000; ++i)
        frames += R"({"frameid": 1, "rotation": 5},)";
    const Document document = parse(R"({"ActionTag": 7, "actionframelist": [)" + frames + "{}]}");
    EXPECT_EQ(read(LayoutOptions(document))->getLastFrameIndex(), 0);
}

TEST_F(LayoutAnimations, showTheirWidgetAsItIsAtAnyTime) {
    forEachForm(kEveryTrack, [&](ActionNode &node) {
        EXPECT_EQ(node.getTargetNode(), widget);
        EXPECT_EQ(node.getFirstFrameIndex(), 10);
        EXPECT_EQ(node.getLastFrameIndex(), 20);

        // 1.5 seconds is index 15, halfway between the frames at 10 and 20. Each value is the
        // middle of its two ends: the opacity is (255 + 55) / 2 = 155 and the red (200 + 100) / 2
        // = 150.
        EXPECT_TRUE(node.updateToTime(1.5f));
        EXPECT_EQ(place(), std::pair(150.f, 50.f));
        EXPECT_FLOAT_EQ(widget->getScaleX(), 2);
        EXPECT_FLOAT_EQ(widget->getRotation(), 135) << "by the difference, not the shorter way round";
        EXPECT_EQ(widget->getOpacity(), 155);
        EXPECT_EQ(widget->getColor(), ccc3(150, 100, 50));

        EXPECT_FALSE(node.updateToTime(0.2f)) << "before its beginning it waits at the first frame";
        EXPECT_EQ(place(), std::pair(100.f, 50.f));
        EXPECT_TRUE(node.updateToTime(2));
        EXPECT_EQ(place(), std::pair(200.f, 50.f));
    });
}

TEST_F(LayoutAnimations, playWithoutWaitingForTheirFirstIndex) {
    forEachForm(kEveryTrack, [&](ActionNode &node) {
        EXPECT_TRUE(node.isDone());
        node.play();
        // Steps this short let the action begin but add almost no time. The widget is at its first
        // frame already, though index 10 would mean a second of waiting, and the half second that
        // follows takes it to the middle of the move.
        stage.frames(3, 0.0001);
        EXPECT_NEAR(widget->getPosition().x, 100, 0.1);
        stage.frame(0.5);
        EXPECT_NEAR(widget->getPosition().x, 150, 0.1);
        EXPECT_FALSE(node.isDone());
        stage.frames(2, 0.5);
        EXPECT_EQ(place(), std::pair(200.f, 50.f));
        EXPECT_TRUE(node.isDone());

        // Had stop() no effect, the half second after it would carry the widget to 150 again.
        node.play();
        stage.frames(3, 0.0001);
        node.stop();
        stage.frame(0.5);
        EXPECT_NEAR(widget->getPosition().x, 100, 0.1);
    });
}

// The middle is where the widget is after half of the time. 25, 12.5 and 6.25 are 100 times one
// half to the second, third and fourth power, and 29.289 is 100 * (1 - cos 45°). The curve 0, 0,
// 0, 1 also gives the third power, while three parameters are too few for a curve and leave the
// move even.
TEST_F(LayoutAnimations, easeEachStepAsItsEndSays) {
    const struct {
        const char *easing;
        float middle; // of a move from 0 to 100
    } cases[] = {
        {"0", 50},
        {"1", 29.289f},
        {"5", 75},
        {"11", 75},
        {"9", 50},
        {"31", 50},
        {"-2", 50},
        {"4", 25},
        {"7", 12.5f},
        {"10", 6.25f},
        {"-1", 50},
        {R"(-1, "tweenParameter": [0, 0, 0, 1])", 12.5f},
        {R"(-1, "tweenParameter": [0, 0, 0])", 50},
    };
    for (const auto &[easing, middle] : cases) {
        SCOPED_TRACE(easing);
        // Left open, so that a case can add a key of its own after the number, as those with
        // tweenParameter do. The type stands in the second frame because a step takes its easing
        // from the frame that it leads to.
        const std::string second = std::string(R"({"frameid": 10, "tweenType": )") + easing;
        forEachForm(
            R"({"ActionTag": 7, "actionframelist": [{"frameid": 0, "tweenType": 0, "positionx": 0, "positiony": 0}, )" +
                second + R"(, "positionx": 100, "positiony": 0}]})",
            [&](ActionNode &node) {
                node.updateToTime(0.5f);
                EXPECT_NEAR(widget->getPosition().x, middle, 0.01);
            });
    }
}

// In JSON, what an element leaves out is 0. A binary file leaves out what is as before, and colours that are full.
TEST_F(LayoutAnimations, fillInWhatFramesLeaveOut) {
    const Document document = parse(R"({"ActionTag": 7, "actionframelist": [
        {"frameid": 4, "scalex": 3, "scaley": 3}, {"scalex": 5, "scaley": 5, "colorr": 100}, {"scaley": 2}]})");
    const StrongRef<ActionNode> json = read(LayoutOptions(document));
    const StrongRef<ActionNode> binary = read(BinaryLayout(document).options());
    // The last element has no index, so JSON takes it as 0, while the binary form carries on the 4
    // of the first element. In the same way the last scalex stays 5 in the binary form, and the
    // green and blue that nobody gives are 255 there but 0 in JSON.
    EXPECT_EQ(json->getLastFrameIndex(), 0);
    json->updateToTime(0);
    EXPECT_EQ(widget->getColor(), ccc3(100, 0, 0));

    EXPECT_EQ(binary->getLastFrameIndex(), 4);
    binary->updateToTime(0.4f);
    EXPECT_EQ(widget->getColor(), ccc3(100, 255, 255));
    binary->play();
    stage.frames(9, 0.1);
    EXPECT_FLOAT_EQ(widget->getScaleX(), 5);
    EXPECT_FLOAT_EQ(widget->getScaleY(), 2);
}

TEST_F(LayoutAnimations, lastFromTheirFirstFrameToTheirLast) {
    // The time is (20 - 5) * 0.1 = 1.5 seconds. The second node starts at 0, but no widget here
    // has the tag 99 and it does not stretch the time to 2. Without a unit time JSON counts with
    // 0, and binary with 0.1.
    const std::string nodes = R"("actionnodelist": [
        {"ActionTag": 7, "actionframelist": [{"frameid": 5, "opacity": 0}, {"frameid": 20, "opacity": 255}]},
        {"ActionTag": 99, "actionframelist": [{"frameid": 0, "opacity": 0}, {"frameid": 10, "opacity": 255}]}])";
    const struct {
        std::string description;
        const char *name;
        bool loops;
        float jsonTime, binaryTime;
    } cases[] = {{R"({"name": "open", "loop": true, "unittime": 0.1, )" + nodes + "}", "open", true, 1.5f, 1.5f},
                 {"{" + nodes + "}", "", false, 0, 1.5f},
                 {R"({"name": "empty"})", "empty", false, 0, 0}};
    for (const auto &[description, name, loops, jsonTime, binaryTime] : cases) {
        SCOPED_TRACE(description);
        const Document document = parse(description);
        const auto json = StrongRef<ActionObject>::adopt(new ActionObject);
        const auto binary = StrongRef<ActionObject>::adopt(new ActionObject);
        json->initWithDictionary(LayoutOptions(document), panel);
        binary->initWithDictionary(BinaryLayout(document).options(), panel);
        EXPECT_FLOAT_EQ(json->getTotalTime(), jsonTime);
        EXPECT_FLOAT_EQ(binary->getTotalTime(), binaryTime);
        for (const ActionObject *animation : {json.get(), binary.get()}) {
            EXPECT_STREQ(animation->getName(), name);
            EXPECT_EQ(animation->getLoop(), loops);
        }
    }
}

TEST_F(LayoutAnimations, replaceThoseOfAFileOfTheSameName) {
    // Derived from the manager to reach m_actions, and separate from the shared one, so it holds
    // nothing but what this test adds.
    struct Registry : ActionManager {
        std::vector<std::string> names() const {
            std::vector<std::string> names;
            for (const auto &[file, animations] : m_actions)
                for (const ActionObject *animation : animations)
                    names.push_back(file + ": " + animation->getName());
            return names;
        }
    } registry;
    const Document first = parse(R"({"actionlist": [{"name": "open"}, {"name": "close"}]})");
    const Document second = parse(R"({"actionlist": [{"name": "turn"}]})");
    // Animations are kept under the file name without its folder, so the second call replaces
    // "open" and "close" by "turn". Further down, an empty document for other/shop.json removes
    // "turn" as well, which leaves the two of bag.csb.
    registry.initWithDictionary("json/shop.json", LayoutOptions(first), panel);
    registry.initWithDictionary("shop.json", LayoutOptions(second), panel);
    registry.initWithDictionary("json/old/bag.csb", BinaryLayout(first).options(), nullptr);
    EXPECT_THAT(registry.names(), testing::ElementsAre("bag.csb: open", "bag.csb: close", "shop.json: turn"));
    const Document none;
    registry.initWithDictionary("other/shop.json", LayoutOptions(none), nullptr);
    EXPECT_EQ(registry.names().size(), 2u);
}

TEST_F(LayoutAnimations, bearDamage) {
    // These are well-formed JSON, as parse() demands, but with values of the wrong type or out of
    // range. The two indices in the last one are 4000000000 apart, more than a 32-bit signed
    // integer holds. Nothing is expected of the widget; the calls just have to return.
    for (const char *description :
         {"{}", "[]", "null", R"({"ActionTag": "7", "actionframelist": {"frameid": 1}})",
          R"({"ActionTag": 7, "actionframelist": [1, null, "a", {"positionx": "a", "frameid": {}}]})",
          R"({"ActionTag": 7, "actionframelist": [{"frameid": 2000000000, "rotation": 1},
                 {"frameid": -2000000000, "rotation": 2}]})"}) {
        SCOPED_TRACE(description);
        forEachForm(description, [&](ActionNode &node) {
            node.updateToTime(1);
            node.play();
            stage.frame();
            node.stop();
        });
    }
}
