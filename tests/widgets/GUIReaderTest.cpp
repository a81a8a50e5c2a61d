/*
 * Writes layouts to files, reads them through GUIReader and checks the widgets that come out.
 * Layouts are written as JSON, and BinaryLayoutFile turns the same document into the binary form,
 * so that one description can go through both ways of reading. show() puts a tree on the stage and
 * takes its text and its picture, on which the comparisons between forms rest. Other tests damage,
 * cut or strip a layout and state what must be left. The reader is shared, so a listener that a
 * test sets must be taken back before the test ends.
 */
#include "extensions/Studio/Reader/GUIReader.h"

#include "engine/base/CCArray.h"
#include "engine/nodes/CCScene.h"
#include "extensions/Studio/Action/TimelineActionData.h"
#include "extensions/Studio/GUI/Button.h"
#include "extensions/Studio/GUI/ImageView.h"
#include "extensions/Studio/GUI/Label.h"
#include "extensions/Studio/GUI/ListView.h"
#include "extensions/Studio/GUI/LoadingBar.h"
#include "extensions/Studio/GUI/PageView.h"
#include "extensions/Studio/GUI/TextField.h"
#include "extensions/Studio/GUI/TouchGroup.h"
#include "extensions/Studio/Reader/DictionaryHelper.h"
#include "extensions/Studio/Reader/ObjectFactory.h"
#include "extensions/Studio/Reader/WidgetReader.h"
#include "tests/support/BinaryLayoutFile.h"
#include "tests/widgets/LayoutFolder.h"
#include "tests/widgets/PackageStage.h"
#include "tests/widgets/editorFile.h"

#include <fstream>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sstream>

using namespace orvel2d;
using namespace orvel2d::extension;
using namespace orvel2d::ui;

namespace {

using Document = rapidjson::Document;

// The members are public because each test is a class derived from this one, and C++ would not let
// it form &LayoutFiles::readJson if that were protected. Each reading overwrites the file of the
// one before it in the same form.
class LayoutFiles : public testing::Test {
public:
    Widget *readJson(const std::string &text) {
        m_folder.write("json/layout.json", text);
        return GUIReader::shareReader()->widgetFromJsonFile("json/layout.json");
    }

    Widget *readBinary(const std::string &bytes) {
        m_folder.write("json/layout.csb", bytes);
        return GUIReader::shareReader()->widgetFromBinaryFile("json/layout.csb");
    }

    PackageStage stage;

private:
    LayoutFolder m_folder;
};

// Parses the file anew at each call, so a caller may change its document freely. The path is
// relative, so the tests must run from the directory that holds tests/.
Document everyWidget() {
    std::ifstream file("tests/widgets/everyWidget.json");
    return editorFile(std::string(std::istreambuf_iterator<char>(file), {}));
}

// Gives a node the keys that it would have had in a file before version 0.2.5.0.
void makeOlder(rapidjson::Value &node, Document::AllocatorType &allocator) {
    rapidjson::Value &options = node["options"];
    for (auto &member : options.GetObject()) {
        const std::string name = member.name.GetString();
        if (member.value.IsObject()) { // a picture, which is a plain text here
            const bool isProgress = name == "progressBarData";
            // "textureData" becomes "texture", for example. A key without "Data" would keep its
            // name, since rfind() then gives npos and substr() takes the whole text.
            const std::string olderName = isProgress ? "progressBarFileName" : name.substr(0, name.rfind("Data"));
            // Passing the allocator makes the document keep a copy, which it needs because
            // olderName ends with this block. Members are renamed in place and none is added, so
            // the loop stays valid.
            member.name.SetString(olderName.c_str(), allocator);
            member.value = rapidjson::Value(member.value["path"], allocator);
        } else if (name == "scale9Enable" && std::string(node["classname"].GetString()) == "Slider") {
            member.name = "barTextureScale9Enable";
        }
    }
    if (node.HasMember("children"))
        for (auto &child : node["children"].GetArray())
            makeOlder(child, allocator);
}

// A widget and those in it, a line each.
std::string describe(Widget &widget, const std::string &indent = "") {
    std::ostringstream text;
    const auto write = [&](const char *name, const auto &...values) {
        text << ' ' << name;
        ((text << ' ' << values), ...);
    };
    const CCPoint &position = widget.getPosition(), &anchor = widget.getAnchorPoint();
    const ccColor3B &color = widget.getColor();
    text << indent << widget.getDescription() << ' ' << widget.getName();
    write("tags", widget.getTag(), widget.getActionTag());
    write("at", position.x, position.y, anchor.x, anchor.y, widget.getZOrder());
    write("size", widget.getSize().width, widget.getSize().height);
    write("turned", widget.getScaleX(), widget.getScaleY(), widget.getRotation(), widget.isFlipX(), widget.isFlipY());
    // The casts make the stream print numbers, where a value of a byte's size would come out as a
    // character.
    write("look", widget.isVisible(), int(widget.getOpacity()), int(color.r), int(color.g), int(color.b));
    write("touch", widget.isTouchEnabled());
    text << '\n';
    for (Widget *child : widget.getChildren()->as<Widget>())
        text << describe(*child, indent + "  ");
    return text.str();
}

template <class Kind>
const Kind *childOf(const Widget *parent, const char *name) {
    return dynamic_cast<const Kind *>(parent->getChildByName(name));
}

struct Shown {
    std::string widgets;
    platform::Picture picture;
};

// Clears the scene first, so that the picture shows this layout alone. A null root gives an empty
// Shown, while a widget gives at least one line, so an empty text means that the file was refused.
Shown show(Stage &stage, Widget *root) {
    stage.scene()->removeAllChildren();
    if (!root)
        return {};
    auto *group = TouchGroup::create();
    group->addWidget(root);
    stage.show(group);
    stage.frames(2);
    return {describe(*root), stage.picture()};
}

} // namespace

TEST_F(LayoutFiles, giveTheSameWidgetsInEveryForm) {
    Document file = everyWidget();
    const Shown json = show(stage, readJson(textOf(file)));
    stage.savePicture("layout");
    // One line is spelled out because two forms that lost the same value would still be equal. It
    // says that the widget named "turned" has tag 14, action tag 41, position (590, 490), anchor
    // (0.25, 0.75), z order 3 and size 120 x 100, then its scales, rotation, flips, visibility,
    // opacity 220, colour and touch.
    EXPECT_THAT(json.widgets, testing::HasSubstr("ImageView turned tags 14 41 at 590 490 0.25 0.75 3 size 120 100 "
                                                 "turned 0.8 0.9 20 1 1 look 1 220 255 210 190 touch 1\n"));
    for (const bool isPacked : {false, true}) {
        const Shown binary = show(stage, readBinary(BinaryLayoutFile(file).bytes(isPacked)));
        EXPECT_EQ(binary.widgets, json.widgets);
        EXPECT_TRUE(binary.picture.pixels == json.picture.pixels);
    }

    // The oldest files know neither lists nor pages.
    file["widgetTree"]["children"].PopBack();
    // Read again because the earlier description still has the child that was just removed. It
    // must come before makeOlder(), which changes the document in place.
    const Shown newer = show(stage, readJson(textOf(file)));
    file["version"] = "0.2.4.0";
    makeOlder(file["widgetTree"], file.GetAllocator());
    const Shown older = show(stage, readJson(textOf(file)));
    stage.savePicture("layout-older");
    EXPECT_EQ(older.widgets, newer.widgets);
    EXPECT_TRUE(older.picture.pixels == newer.picture.pixels);
}

// A damaged file may hold any value under any key.
TEST_F(LayoutFiles, surviveValuesThatNoEditorWrites) {
    constexpr int kGroups = 5; // of keys that are damaged together
    for (const char *json : {"null", "-7", "1e30", "900000", "\"text\"", R"({"path": "text", "resourceType": 9})"}) {
        for (int group = 0; group < kGroups; ++group) {
            Document file = everyWidget();
            Document value(&file.GetAllocator());
            value.Parse(json);
            int place = 0;
            // Numbers the options through the whole tree and replaces one in five: group 2 takes
            // places 2, 7, 12 and so on. The counter stands outside the lambda, so the numbering
            // goes on from a node to its children. Class names and the tree itself stay whole,
            // which is why a root is still expected.
            const std::function<void(rapidjson::Value &)> damage = [&](rapidjson::Value &node) {
                for (auto &option : node["options"].GetObject())
                    if (place++ % kGroups == group)
                        option.value.CopyFrom(value, file.GetAllocator());
                if (node.HasMember("children"))
                    for (auto &child : node["children"].GetArray())
                        damage(child);
            };
            damage(file["widgetTree"]);
            EXPECT_NE(show(stage, readJson(textOf(file))).widgets, "") << json << group;
            EXPECT_NE(show(stage, readBinary(BinaryLayoutFile(file).bytes())).widgets, "") << json << group;
        }
    }
}

// Null, and one line that names the file.
TEST_F(LayoutFiles, areRefusedWhereTheyAreDamaged) {
    const std::string good = R"({"version": "1.2.0.0", "designWidth": 8, "designHeight": 8,
        "widgetTree": {"classname": "Panel", "options": {"name": "root"}, "children": [{"classname": "Label"}]}})";
    // The reading has to happen between the two capture calls, as only what is printed there is
    // counted. The path is searched for without its ending, so that it matches both layout.json
    // and layout.csb.
    const auto isRefused = [&](Widget *(LayoutFiles::*read)(const std::string &), const std::string &file) {
        testing::internal::CaptureStdout();
        const bool isNull = !(this->*read)(file);
        const std::string log = testing::internal::GetCapturedStdout();
        return isNull && std::ranges::count(log, '\n') == 1 && log.find("json/layout.") != std::string::npos;
    };
    const auto binary = [](const std::string &json) {
        Document document;
        document.Parse(json.c_str());
        return BinaryLayoutFile(document).bytes();
    };
    // If the whole file could not be read, the refusals below would prove nothing about the
    // damage.
    ASSERT_TRUE(readJson(good));
    ASSERT_TRUE(readBinary(binary(good)));
    for (std::size_t length = 0; length < good.size(); ++length)
        EXPECT_TRUE(isRefused(&LayoutFiles::readJson, good.substr(0, length))) << length;
    for (std::size_t length = 0; length < binary(good).size(); ++length)
        EXPECT_TRUE(isRefused(&LayoutFiles::readBinary, binary(good).substr(0, length))) << length;

    // Changes a copy of the good file at the first place where the part occurs. The part must be
    // in it, since replace() throws for npos.
    const auto with = [&](const std::string &part, const std::string &other) {
        return std::string(good).replace(good.find(part), part.size(), other);
    };
    // Opens 100000 panels inside each other and closes none. A reader that recursed for each level
    // without a limit would run out of stack before it could refuse the file.
    std::string endless;
    for (int i = 0; i < 100000; ++i)
        endless += R"({"classname": "Panel", "children": [)";
    // The first replacement makes widgetTree the number 7 and moves the real tree to the key
    // "tree". The last one turns the class name into an object.
    const std::string damaged[] = {
        "[]",
        "null",
        "7",
        with("{\"classname\"", "7, \"tree\": {\"classname\""),
        with("\"Panel\"", "\"Unknown\""),
        with("\"Panel\"", "\"ButtonReader\""), // the factory makes it, but it is no widget
        with("\"Panel\"", "{}"),
    };
    for (const std::string &file : damaged) {
        EXPECT_TRUE(isRefused(&LayoutFiles::readJson, file)) << file;
        EXPECT_TRUE(isRefused(&LayoutFiles::readBinary, binary(file))) << file;
    }
    EXPECT_TRUE(isRefused(&LayoutFiles::readJson, with("{\"classname\": \"Label\"}", endless)));
    EXPECT_TRUE(isRefused(&LayoutFiles::readJson, std::string(100000, '[')));
    // This version counts as 249, just below the 250 of 0.2.5.0.
    EXPECT_TRUE(isRefused(&LayoutFiles::readBinary, binary(with("1.2.0.0", "0.2.4.9")))) << "none are so old";
}

TEST_F(LayoutFiles, leaveOutWhatTheyDoNotKnow) {
    // Of the four children one stays. The unknown LabelArea goes together with the known Label
    // inside it, and so do the number and the object without a class name.
    const Widget *root = readJson(R"({"version": "0.2.5.0", "designWidth": 300, "designHeight": 200, "widgetTree": {
        "classname": "Panel", "children": [
            {"classname": "LabelArea", "children": [{"classname": "Label", "options": {"name": "lost"}}]},
            {"classname": "TextArea", "options": {"name": "kept", "actionTag": 42}}, 7, {"options": {}}]}})");
    ASSERT_TRUE(root);
    EXPECT_TRUE(root->getSize().equals(CCSize(300, 200))) << "a root without a size takes the screen's";
    EXPECT_TRUE(GUIReader::shareReader()->getFileDesignSize("json/layout.json").equals(CCSize(300, 200)));
    ASSERT_EQ(root->getChildrenCount(), 1u);
    const Widget *kept = root->getChildByName("kept");
    ASSERT_TRUE(kept);
    EXPECT_EQ(dynamic_cast<studio::timeline::TimelineActionData &>(*kept->getUserObject()).getActionTag(), 42);
}

TEST_F(LayoutFiles, meanSomethingByWhatTheyLeaveOut) {
    Document file;
    file.Parse(R"({"version": "1.2.0.0", "designWidth": 768, "designHeight": 1280, "widgetTree": {
        "classname": "Panel", "options": {}, "children": [
            {"classname": "Label", "options": {"name": "label"}},
            {"classname": "TextField", "options": {"name": "field"}},
            {"classname": "Button", "options": {"name": "button"}},
            {"classname": "ScrollView", "options": {"name": "scroll"}},
            {"classname": "ListView", "options": {"name": "list"}},
            {"classname": "LoadingBar", "options": {"name": "bar", "textureData":
                {"path": "texture/kind/fill.png", "plistFile": "", "resourceType": 0}}}]}})");
    const auto summary = [](const Widget *root) {
        if (!root)
            return std::string();
        const auto *button = childOf<Button>(root, "button");
        std::ostringstream text;
        text << childOf<Label>(root, "label")->getStringValue() << ", "
             << childOf<TextField>(root, "field")->getStringValue() << ", " << button->getTitleFontSize() << ' '
             << button->isTouchEnabled() << ' ' << button->getTag() << ", "
             << int(childOf<ScrollView>(root, "scroll")->getDirection())
             << int(childOf<ListView>(root, "list")->getDirection()) << ", "
             << childOf<LoadingBar>(root, "bar")->getPercent();
        return text.str();
    };
    // The two forms fill gaps differently. JSON gives the default texts, a title of size 14, touch
    // off, tag 0, the directions 1 and 2 (printed without a space as 12) and 100 percent. Binary
    // gives empty texts, size 20, touch on, tag -1, the directions 1 and 1, and 0 percent.
    EXPECT_EQ(summary(readJson(textOf(file))), "Text Label, Text Field, 14 0 0, 12, 100");
    EXPECT_EQ(summary(readBinary(BinaryLayoutFile(file).bytes())), ", , 20 1 -1, 11, 0");
}

TEST_F(LayoutFiles, maySayAnySize) {
    for (const std::string version : {"0.2.4.0", "1.2.0.0"}) {
        for (const std::string kind : {"Label", "TextField", "LabelAtlas", "Button"}) {
            // The options serve the four kinds at once. 2147483647 is the largest 32-bit signed
            // integer, so a size that is not limited before it is added to or multiplied would
            // overflow.
            Widget *widget =
                readJson(R"({"version": ")" + version + R"(", "widgetTree": {"classname": ")" + kind + R"(",
                "options": {"text": "1", "fontSize": 2147483647, "itemWidth": 2147483647, "itemHeight": 2147483647,
                            "stringValue": "1", "startCharMap": "0", "charMapFile": "digits.png"}}})");
            ASSERT_TRUE(widget) << kind;
            EXPECT_LT(widget->clone()->getSize().width, 1000) << kind;
            if (kind == "Button")
                EXPECT_LT(static_cast<Button *>(widget)->getTitleFontSize(), 1000);
        }
    }
}

TEST_F(LayoutFiles, handOnCustomProperties) {
    struct Properties : CCObject {
        void read(const std::string &className, CCObject *widget, const rapidjson::Value &properties) {
            text = className + ' ' + static_cast<Widget *>(widget)->getName() + ' ' + textOf(properties);
        }
        std::string text;
    } properties;
    GUIReader *reader = GUIReader::shareReader();
    reader->setCustomPropertiesListener("TextArea", &properties,
                                        static_cast<GUIReader::CustomPropertiesListener::Selector>(&Properties::read));
    const char *layout = R"({"version": "1.2.0.0", "widgetTree": {"classname": "TextArea", "options":
        {"name": "story", "customProperty": "{\"speed\": 3}"},
        "children": [{"classname": "TextArea", "options": {"name": "plain"}}]}})";
    EXPECT_TRUE(readJson(layout));
    // The property is a string that holds JSON. The space after the colon is gone because the
    // listener gets it parsed, and textOf() writes it out again.
    EXPECT_EQ(properties.text, "TextArea story {\"speed\":3}");
    // The reader outlives this test but the listener is a local object, so a later TextArea would
    // call into an object that has ended. The checks above are EXPECTs, which do not return early,
    // so this line is reached even when they fail.
    reader->setCustomPropertiesListener("TextArea", nullptr, nullptr);
}

TEST_F(LayoutFiles, readAnUnknownKindAsTheOneThatItDerivesFrom) {
    struct StarButton : Button {
        const char *getDescription() const override { return "StarButton"; }
    };
    // No other line makes the class known, so this object must exist before the file is read. No
    // reader is registered here for StarButton, yet its text arrives as a button's title.
    const ObjectFactory::TInfo type(
        "StarButton", +[]() -> CCObject * { return createObject<StarButton>(); });
    auto *button = dynamic_cast<Button *>(
        readJson(R"({"version": "1.2.0.0", "widgetTree": {"classname": "StarButton", "options": {"text": "Shine"}}})"));
    ASSERT_TRUE(button);
    EXPECT_STREQ(button->getTitleText(), "Shine");
}

TEST_F(LayoutFiles, haveWidgetsThatBringTheirReader) {
    struct GemReader : WidgetReader {
        void setPropsFromJsonDictionary(Widget *gem, const JsonValue &options) override {
            WidgetReader::setPropsFromJsonDictionary(gem, options);
            setColorPropsFromJsonDictionary(gem, options);
        }
    };
    // The widget is an ordinary ImageView under a new name. Its reader is registered as that name
    // followed by "Reader", which is how the two are brought together.
    const ObjectFactory::TInfo widget("Gem", &ImageView::createInstance);
    const ObjectFactory::TInfo reader(
        "GemReader", +[] { return (new GemReader)->autorelease(); });
    Widget *gem = readJson(R"({"version": "1.2.0.0", "widgetTree": {"classname": "Gem", "options":
        {"name": "ruby", "opacity": 128, "anchorPointX": 0.25}}})");
    ASSERT_TRUE(gem);
    EXPECT_STREQ(gem->getName(), "ruby");
    EXPECT_EQ(gem->getOpacity(), 128);
    EXPECT_EQ(gem->getAnchorPoint().x, 0.25f);
}

TEST(GUIReader, readsVersions) {
    constexpr struct {
        const char *text;
        int number;
    } kVersions[] = {{"1.2.3.4", 1234}, {"0.2.4.0", 240}, {"1.2.0.0.5", 1200}, {"1.2.0", 0},
                     {"", 0},           {"a.b.c.d", 0},   {"1.22.333", 6563}};
    for (const auto &[text, number] : kVersions)
        EXPECT_EQ(GUIReader::getVersionInteger(text), number) << text;
}
