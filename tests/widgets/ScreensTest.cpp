/*
 * Checks the way from the written source of a screen to the widgets on the stage. The first two
 * tests write a small source into a temporary folder, pack it, read the resulting layout back and
 * compare places in the source's own terms: from the top left corner of a screen of 768 x 1280.
 * The last one loads the finished layout of each screen in the resources and saves a picture of
 * it.
 */
#include "tools/pack/screens.h"
#include "engine/nodes/CCScene.h"
#include "extensions/Studio/GUI/Label.h"
#include "extensions/Studio/GUI/TouchGroup.h"
#include "extensions/Studio/GUI/Widget.h"
#include "extensions/Studio/Reader/GUIReader.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/widgets/PackageStage.h"

#include <gmock/gmock.h>
#include <sstream>

using namespace orvel2d;
using namespace orvel2d::ui;
namespace fs = std::filesystem;

namespace {

// Gives null and shows nothing if the reader cannot make a screen of the layout. The two frames
// let it be laid out before anyone asks for a place.
Widget *show(Stage &stage, const std::string &layout) {
    Widget *screen = extension::GUIReader::shareReader()->widgetFromJsonFile(layout.c_str());
    if (screen) {
        auto *group = TouchGroup::create();
        group->addWidget(screen);
        stage.show(group);
        stage.frames(2);
    }
    return screen;
}

// A screen of the test's own, packed and read as the game does it.
class Screen {
public:
    explicit Screen(const std::string &source) {
        // The packer is given the temporary folder as its root, so the look and the pictures are
        // linked into it. The targets must be absolute, because a relative one would be resolved
        // from the folder of the link.
        fs::create_directory_symlink(fs::absolute("resources/look"), m_folder.path() + "look");
        fs::create_symlink(fs::absolute("resources/pictures"), m_folder.path() + "pictures");
        m_folder.write("screens/test.ui", source);
        // at throws if the source yields no screen or no layout, so the test fails here and not on
        // a bad index.
        const std::string layout = pack::readScreens(m_folder.path()).at(0).make().at(0);
        m_root = show(m_stage, m_folder.write("test.json", layout));
    }

    Widget *find(const std::string &path) const { // names or tags from the root on
        Widget *widget = m_root;
        std::istringstream names(path);
        for (std::string name; widget && std::getline(names, name, '/');) {
            // A part that begins with a digit is looked up as a tag, so "7" finds tag 7. An empty
            // path gives the root, and the first part that is not found ends the search with null.
            const bool isTag = std::isdigit(name[0]);
            widget = isTag ? widget->getChildByTag(std::stoi(name)) : widget->getChildByName(name.c_str());
        }
        return widget;
    }

    // As a source would write its box on the screen.
    std::string box(const std::string &path) const {
        Widget *widget = find(path);
        if (!widget)
            return "nowhere";
        const CCSize size = widget->getSize();
        const bool isContainer = widget->getWidgetType() == WidgetType::container;
        // A container's own coordinates start at its lower left corner, those of other widgets at
        // their anchor. An image of 50 x 60 anchored in its centre therefore reaches from (-25,
        // -30) to (25, 30).
        const CCPoint anchor = isContainer ? CCPointZero : widget->getAnchorPoint();
        const CCPoint low = widget->convertToWorldSpace(CCPoint(-size.width * anchor.x, -size.height * anchor.y));
        const CCPoint high =
            widget->convertToWorldSpace(CCPoint(size.width * (1 - anchor.x), size.height * (1 - anchor.y)));
        std::ostringstream text;
        // The stage counts upwards and the source downwards, so the top edge becomes 1280 -
        // high.y. The size is measured on the stage and includes any scale.
        text << low.x << ',' << 1280 - high.y << ' ' << high.x - low.x << 'x' << high.y - low.y;
        return text.str();
    }

private:
    // Declared before the stage so that it is destroyed after it: the files stay as long as the
    // screen is shown.
    TemporaryFolder m_folder;
    PackageStage m_stage;
    Widget *m_root;
};

} // namespace

TEST(Screens, placeWidgetsWhereTheirSourceSays) {
    const Screen screen(R"(
kind card image pic/pic_panel_001 edges=46,40,46,60 around=14,4,14,24
kind entry image 300x40 pic/pic_row_001
  panel #{inner=inside} end-10,mid 20x20
kind pair group {size}
  image #{name} end,0 10x10
panel #panel 100,200 300x400
  image #picture 10,20 50x60
    image #in end-5,mid 10x10
  group 20,300 100x100
    image #grouped mid,end 20x20
card #card 40,40 200x100
  image #in 0,0 10x10
image #small 50,60 100x100 scale=0.5
  image #in 0,0 10x10
image #box_[1-4] 400,0 10x10 step=20,30 columns=2
entry #entry_[1-2] 0,900 step=0,50 inner=right
scroll #scroll 500,500 100x100 inner=100x300
  image #in 0,0 10x10
image #picture pic/pic_row_001
pair #7 600,0 40x40
)");
    // Places add up through the parents. The picture in the panel starts at 110,220; its inner
    // image ends 5 before the right edge, 110 + 50 - 5 - 10 = 145, and is centred at 220 + 30 - 5
    // = 245. The card grows by its surroundings to 26,36 and 228x128, while its content still
    // counts from 40,40. The fourth box is in the second column and row, 400 + 20 and 0 + 30. A
    // group adds its offset but no step in the path.
    const struct {
        const char *path, *box;
    } cases[] = {
        {"panel", "100,200 300x400"},
        {"panel/picture", "110,220 50x60"},
        {"panel/picture/in", "145,245 10x10"},
        {"panel/grouped", "160,580 20x20"},
        {"card", "26,36 228x128"},
        {"card/in", "40,40 10x10"},
        {"small", "50,60 50x50"},
        {"small/in", "50,60 5x5"},
        {"box_4", "420,30 10x10"},
        {"entry_2/right", "270,960 20x20"},
        {"scroll/in", "500,500 10x10"},
        {"picture", "0,0 128x64"},
        {"7", "630,0 10x10"},
    };
    for (const auto &[path, box] : cases)
        EXPECT_EQ(screen.box(path), box) << path;
}

TEST(Screens, letTextsGrowFromTheirPlace) {
    const Screen screen(R"(
label #left 100,40 "Sir Calder"
label #centre mid,40 "Sir Calder"
label #right end-100,40 "Sir Calder"
label #ending 300,40 right "Sir Calder"
label #wrapped 100,100 90x120 "Sir Calder of the Hill"
label #two 100,300 "Sir Calder\nof the \"Hill\""
)");
    const struct {
        const char *name;
        float held; // the place that stays
        // The anchor tells which way a text grows: 0 to the right, 1 to the left, 0.5 to both
        // sides. On a screen 768 wide, mid is 384 and end-100 is 668.
        float anchor;
    } cases[] = {{"left", 100, 0}, {"centre", 384, 0.5f}, {"right", 668, 1}, {"ending", 300, 1}};
    for (const auto &[name, held, anchor] : cases) {
        const Widget *label = screen.find(name);
        EXPECT_TRUE(label->getPosition().equals(CCPoint(held, 1240))) << name;
        EXPECT_TRUE(label->getAnchorPoint().equals(CCPoint(anchor, 0.5f))) << name;
    }
    EXPECT_EQ(screen.box("wrapped"), "100,100 90x120");
    // In the raw string the backslashes are still there; packing and reading must turn them into a
    // line break and plain quotes.
    EXPECT_STREQ(dynamic_cast<Label &>(*screen.find("two")).getStringValue(), "Sir Calder\nof the \"Hill\"");
}

// Every screen of the package as it comes, for people to look at: build/shots/screen-….png.
TEST(Screens, areReadWithAllTheirPictures) {
    PackageStage stage;
    // The path is relative, so the test has to run from the folder that holds the resources.
    for (const fs::directory_entry &source : fs::recursive_directory_iterator("resources/screens")) {
        const std::string name = source.path().stem();
        // The file named kinds is not loaded as a screen of its own. For the others only the stem
        // counts, whatever folder the source lies in.
        if (source.is_directory() || name == "kinds")
            continue;
        SCOPED_TRACE(name);
        // Whatever is printed while a screen loads makes it fail. The check in between is an
        // expectation, not an assertion, so that the capture is ended and the remaining screens
        // get their turn.
        testing::internal::CaptureStdout();
        EXPECT_TRUE(show(stage, "json/" + name + ".json"));
        EXPECT_EQ(testing::internal::GetCapturedStdout(), "");
        stage.savePicture("screen-" + name);
        // Clears the stage, or the next picture would show this screen as well.
        stage.scene()->removeAllChildrenWithCleanup(true);
    }
}
