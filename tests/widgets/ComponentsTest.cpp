/*
 * Builds one board of GUI widgets, runs a few frames, saves the board as a picture and checks a
 * single pixel of it. The fixture's constructor puts a page as large as the stage into a touch
 * group, and each add method then hangs one group of widgets on that page through place, which
 * turns distances from the top into the engine's upward y. The add methods share no data but the
 * page and the stage. Two of them, addPages and addFields, also run frames and leave a widget
 * halfway through an action, so what runs after them acts on that state.
 */
#include "extensions/Studio/GUI/Button.h"
#include "extensions/Studio/GUI/CheckBox.h"
#include "extensions/Studio/GUI/ImageView.h"
#include "extensions/Studio/GUI/Label.h"
#include "extensions/Studio/GUI/LabelAtlas.h"
#include "extensions/Studio/GUI/LabelBMFont.h"
#include "extensions/Studio/GUI/ListView.h"
#include "extensions/Studio/GUI/LoadingBar.h"
#include "extensions/Studio/GUI/PageView.h"
#include "extensions/Studio/GUI/RichText.h"
#include "extensions/Studio/GUI/Slider.h"
#include "extensions/Studio/GUI/TextField.h"
#include "extensions/Studio/GUI/TouchGroup.h"
#include "extensions/controls/CCEditBox.h"
#include "extensions/controls/CCScale9Sprite.h"
#include "platform/TextEntry.h"
#include "tests/widgets/PackageStage.h"

#include <gtest/gtest.h>

using namespace orvel2d;
using namespace orvel2d::ui;

namespace {

constexpr ccColor3B kInk{0x14, 0x24, 0x2E}, kSand{0xF3, 0xE8, 0xD0}, kCut{0xFF, 0xF9, 0xEC}, kSoft{0x6E, 0x63, 0x50},
    kFaint{0x8A, 0x7F, 0x69}, kPine{0x28, 0x64, 0x6B}, kHaze{0xB9, 0xD2, 0xCC};

// Takes the path below json/texture without its ending: "btn/btn_gold_001" gives
// "json/texture/btn/btn_gold_001.png". The string is returned by value, so a c_str() taken from
// the result directly is good only until the end of that full expression.
std::string picture(const char *name) {
    return std::string("json/texture/") + name + ".png";
}

// Every widget in every state on one screen, made of the package's own pictures, to be looked at beside the look's
// components: build/shots/widgets.png. Places count from the top left corner, as a designer has them.
class Components : public testing::Test {
protected:
    // The page needs its size before any add method runs, because place reads the parent's height.
    // Stage and page are members with initializers, so both exist, the stage first, when this body
    // starts.
    Components() {
        auto *group = TouchGroup::create();
        group->addWidget(page);
        stage.show(group);
        page->setSize(CCSize(1536, 1280));
        fill(page, kSand);
    }

    static void fill(Layout *layout, const ccColor3B &color) {
        layout->setBackGroundColorType(LayoutBackGroundColorType::solid);
        layout->setBackGroundColor(color);
    }

    // Turns a distance from the parent's top into one from its bottom: on the 1280 high page, y 52
    // becomes 1228. The parent's height is read once, here, so a parent must have its final size
    // before its children are placed; a later resize doesn't move them. The point given is where
    // the widget's anchor point goes, not always its corner. Without a parent the widget goes on
    // the page.
    void place(Widget *widget, float x, float y, Widget *parent = nullptr) {
        parent = parent ? parent : page;
        widget->setPosition(CCPoint(x, parent->getSize().height - y));
        parent->addChild(widget);
    }

    // With the anchor at (0, 0.5), x is the left end of the line and y its middle. A caller that
    // wants the text centred changes the anchor on the returned label; the position already set
    // stays and the text shifts around it.
    Label *text(float x, float y, const char *words, int size, const ccColor3B &color, Widget *parent = nullptr) {
        auto *label = Label::create();
        label->setFontSize(size);
        label->setText(words);
        label->setColor(color);
        label->setAnchorPoint(CCPoint(0, 0.5f));
        place(label, x, y, parent);
        return label;
    }

    // The colour is the middle part of the file name: "teal" gives btn/btn_teal_001 for normal and
    // btn/btn_teal_002 for pressed. Just "gold" has a disabled picture of its own; the other
    // colours share btn/btn_idle_001. The button is returned unplaced, so the caller still has to
    // give it a parent.
    Button *button(const char *color, const char *title, const ccColor3B &titleColor) {
        const std::string name = "btn/btn_" + std::string(color);
        auto *button = Button::create();
        // The strings made by picture are temporaries that live until this whole statement ends,
        // so their pointers hold during the call. Splitting it up would need named strings.
        button->loadTextures(
            picture((name + "_001").c_str()).c_str(), picture((name + "_002").c_str()).c_str(),
            picture(std::strcmp(color, "gold") == 0 ? "btn/btn_gold_003" : "btn/btn_idle_001").c_str());
        button->setTitleText(title);
        button->setTitleFontSize(30);
        button->setTitleColor(titleColor);
        return button;
    }

    void addButtons();
    void addSlider();
    void addCheckBoxes();
    void addBars();
    void addPages();
    void addFields();
    void addList();
    void addPopup();
    void addTexts();

    PackageStage stage{1536, 1280};
    Layout *page = Layout::create();
};

void Components::addButtons() {
    constexpr struct {
        const char *color, *title;
        ccColor3B titleColor;
    } kButtons[] = {
        {"gold", "Fight", kInk}, {"teal", "Train", kCut}, {"coral", "Sell", kCut}, {"card", "Cancel", kInk}};
    constexpr const char *kStates[] = {"normal", "pressed", "disabled"};
    // One column for each state and one row for each colour: x is 150, 386 and 622, y is 121, 221,
    // 321 and 421.
    for (int state = 0; state < 3; ++state) {
        const float x = 150 + 236.f * state;
        text(x, 52, kStates[state], 22, kSoft)->setAnchorPoint(CCPoint(0.5f, 0.5f));
        for (int i = 0; const auto &[color, title, titleColor] : kButtons) {
            Button *each = button(color, title, state == 2 ? kFaint : titleColor);
            // The looks are forced instead of being reached by touches: focus gives the pressed
            // column, and taking the brightness away gives the disabled one. The button isn't
            // really disabled by this.
            each->setBright(state != 2);
            each->setFocused(state == 1);
            place(each, x, 121 + 100.f * i++);
        }
    }
}

void Components::addSlider() {
    text(1042, 52, "slider", 22, kSoft);
    auto *slider = Slider::create();
    slider->loadBarTexture(picture("pic/pic_slider_001").c_str());
    slider->loadProgressBarTexture(picture("pic/pic_slider_002").c_str());
    const std::string ball = picture("btn/btn_slider_001");
    // One picture serves the ball in its normal, pressed and disabled state.
    slider->loadSlidBallTextures(ball.c_str(), ball.c_str(), ball.c_str());
    slider->setPercent(62);
    place(slider, 1142, 104);
}

void Components::addCheckBoxes() {
    text(792, 52, "check box", 22, kSoft);
    for (int i = 0; i < 4; ++i) {
        auto *box = CheckBox::create();
        std::vector<std::string> names;
        // The order is that of the parameters of loadTextures, not of the file numbers: box,
        // pressed box, tick, disabled box, disabled tick. That is why picture 4 comes third,
        // before 3.
        for (const char *number : {"1", "2", "4", "3", "5"})
            names.push_back(picture(("btn/btn_check_00" + std::string(number)).c_str()));
        box->loadTextures(names[0].c_str(), names[1].c_str(), names[2].c_str(), names[3].c_str(), names[4].c_str());
        // The four boxes from left to right are ticked, not ticked, ticked and pressed, and ticked
        // and disabled.
        box->setSelectedState(i != 1);
        box->setBright(i != 3);
        box->setFocused(i == 2);
        place(box, 818 + 58.f * float(i), 104);
    }
}

void Components::addBars() {
    text(792, 172, "loading bars", 22, kSoft);
    constexpr int kPercents[] = {65, 90, 30};
    for (int i = 0; i < 3; ++i) {
        const float x = 870, y = 204 + 32.f * float(i);
        auto *groove = ImageView::create();
        groove->loadTexture(picture("kind/groove").c_str());
        // Groove and bar get the same place, and the bar is added second, so it is drawn over the
        // groove. The rows are at y 204, 236 and 268; the last one fills from the right.
        place(groove, x, y);
        auto *bar = LoadingBar::create();
        bar->loadTexture(picture("kind/fill").c_str());
        bar->setDirection(i == 2 ? LoadingBarType::right : LoadingBarType::left);
        bar->setPercent(kPercents[i]);
        place(bar, x, y);
    }
}

void Components::addPages() {
    text(1160, 172, "page view, half way", 22, kSoft);
    auto *pages = PageView::create();
    pages->setSize(CCSize(330, 76));
    pages->setAnchorPoint(CCPoint(0, 1));
    for (const char *name : {"Chapter 1", "Chapter 2"}) {
        auto *sheet = Layout::create();
        sheet->setBackGroundImageScale9Enabled(true);
        sheet->setBackGroundImage(picture("pic/pic_row_001").c_str());
        // The sheet gets no size in this loop: the page view gives it one in addPage. The text has
        // to come after that, since place reads the sheet's height; with 76 it puts the text at 40
        // from the bottom.
        pages->addPage(sheet);
        text(30, 36, name, 26, kInk, sheet);
    }
    place(pages, 1160, 198);
    // The frame lets the page view settle on its first page before the scroll starts. Six frames
    // carry it part of the way, and stopping its update holds it there; otherwise the frames run
    // later for other widgets would finish the scroll before the picture is taken.
    stage.frame();
    pages->scrollToPage(1);
    stage.frames(6);
    pages->unscheduleUpdate();
}

void Components::addFields() {
    text(792, 338, "edit box: empty, filled, being edited", 22, kSoft);
    extension::CCEditBox *box = nullptr;
    for (int i = 0; i < 3; ++i) {
        auto *ground = extension::CCScale9Sprite::create(picture("pic/pic_ditu_038").c_str());
        box = extension::CCEditBox::create(CCSize(224, 67), ground);
        box->setFontName("any");
        box->setFontSize(28);
        box->setFontColor(kInk);
        box->setPlaceholderFontColor(kFaint);
        box->setPlaceHolder("Account");
        box->setText(i ? "ailsa" : "");
        // The box is a plain node and not a Widget, so place can't take it: the same turn of y is
        // done by hand, 1280 - 392 = 888, and it joins the page through addNode.
        box->setPosition(CCPoint(904 + 240.f * float(i), page->getSize().height - 392));
        page->addNode(box);
    }
    auto *field = TextField::create();
    field->setText("text field");
    field->setFontSize(26);
    field->setColor(kInk);
    place(field, 1380, 104);
    stage.frame();
    // After the loop, box is the third one, at x 1384. Its position within the page serves as a
    // point of the stage because the page has the stage's size and sits at its origin.
    stage.tap(box->getPosition());
    // The keys go to whatever answers for text entry at the moment, so they can only follow a tap
    // that has begun the editing.
    platform::TextEntry::responder()->pressEditKey(platform::EditKey::left, false);
    platform::TextEntry::responder()->pressEditKey(platform::EditKey::left, true);
}

void Components::addList() {
    constexpr struct {
        const char *hero, *quality, *name;
        ccColor3B color;
        const char *level, *value;
    } kHeroes[] = {{"0004", "5", "Sir Calder +1", {0xFF, 0x78, 0}, "Lv 46", "18320"},
                   {"0003", "3", "Merrin +2", {0, 0x5C, 0xFF}, "Lv 44", "15960"},
                   {"0008", "6", "King Orrin", {0xC4, 0, 0x04}, "Lv 45", "15210"}};
    text(64, 530, "list", 22, kSoft);
    auto *list = ListView::create();
    // The three rows fit without scrolling: 3 * 128 plus two margins of 8 makes 400 of the 410.
    list->setSize(CCSize(640, 410));
    list->setAnchorPoint(CCPoint(0, 1));
    list->setItemsMargin(8);
    place(list, 64, 560);
    for (const auto &[hero, quality, name, color, level, value] : kHeroes) {
        auto *row = Layout::create();
        row->setSize(CCSize(640, 128));
        row->setBackGroundImageScale9Enabled(true);
        row->setBackGroundImage(picture("pic/pic_row_001").c_str());
        // Names the middle part that stretches, starting 20 in from the edges and 88 by 18 large;
        // the corners around it keep their size when the row is drawn larger than its picture.
        row->setBackGroundImageCapInsets(CCRect(20, 20, 88, 18));
        auto *portrait = ImageView::create();
        portrait->loadTexture(picture(("monster/a/m_a_" + std::string(hero)).c_str()).c_str());
        portrait->setScale(0.92f);
        place(portrait, 63, 61, row);
        auto *frame = ImageView::create();
        frame->loadTexture(picture(("pic/pic_biankuang_Q_" + std::string(quality)).c_str()).c_str());
        // As a child of the portrait the frame takes on its scale of 0.92 and follows wherever it
        // is placed. It is given no position, so it stays at the portrait's origin.
        portrait->addChild(frame);
        text(142, 28, name, 30, color, row);
        text(142, 97, level, 26, kSoft, row);
        text(272, 97, value, 26, kInk, row);
        // Made without the button method because this one is stretched to a size and has a normal
        // picture only. Inside this loop the local name hides that method.
        auto *button = Button::create();
        button->setScale9Enabled(true);
        button->loadTextureNormal(picture("btn/btn_teal_001").c_str());
        button->setCapInsets(CCRect(20, 20, 150, 40));
        button->setSize(CCSize(142, 72));
        button->setTitleText("Train");
        button->setTitleFontSize(26);
        button->setTitleColor(kCut);
        place(button, 551, 62, row);
        list->pushBackCustomItem(row);
    }
}

void Components::addPopup() {
    auto *screen = Layout::create();
    screen->setSize(CCSize(768, 490));
    fill(screen, ccc3(0x30, 0x52, 0x57));
    // The bottom edge lies at 1280 - 986 = 294, exactly the height of the ground that addTexts
    // lays along the bottom of the page.
    place(screen, 768, 986);
    auto *panel = Layout::create();
    panel->setSize(CCSize(648, 348));
    panel->setBackGroundImageScale9Enabled(true);
    panel->setBackGroundImage(picture("pic/pic_panel_001").c_str());
    panel->setBackGroundImageCapInsets(CCRect(50, 50, 60, 50));
    place(panel, 60, 462, screen);
    auto *title = ImageView::create();
    title->setScale9Enabled(true);
    title->loadTexture(picture("pic/pic_title_001").c_str());
    title->setCapInsets(CCRect(40, 20, 140, 30));
    title->setSize(CCSize(420, 75));
    // Places inside the popup count from the top of their own parent. Here x is half of the
    // panel's 648, and y 8 puts the middle of the 75 high title just below the panel's top edge,
    // so it sticks out above.
    place(title, 324, 8, panel);
    // The words hang on the screen and not on the panel, so the panel's offset is added by hand:
    // 60 + 324 = 384. Being added after the panel, they are drawn over the title's picture.
    text(384, 119, "Leave the battle?", 36, kCut, screen)->setAnchorPoint(CCPoint(0.5f, 0.5f));
    auto *words = Label::create(); // wraps in its size
    // Has to be off for the size below to count; a label otherwise takes the size of its text and
    // stays on one line.
    words->ignoreContentAdaptWithSize(false);
    words->setSize(CCSize(330, 90));
    words->setFontSize(26);
    words->setTextHorizontalAlignment(kCCTextAlignmentCenter);
    words->setText("The chests of this wave stay in the hill.");
    words->setColor(kInk);
    place(words, 324, 140, panel);
    place(button("card", "Leave", kInk), 181, 255, panel);
    place(button("gold", "Fight on", kInk), 467, 255, panel);
}

void Components::addTexts() {
    auto *ground = Layout::create();
    ground->setSize(CCSize(1536, 294));
    fill(ground, kPine);
    place(ground, 0, 1280);

    text(40, 30, "character map, bitmap font, rich text", 22, kHaze, ground);
    auto *digits = LabelAtlas::create();
    // Cuts the picture into cells of 37 by 52, the first of which is "0"; a character's distance
    // from "0" picks its cell.
    digits->setProperty("0123456789", picture("pic/sz/pic_shuzizuhe_003"), 37, 52, "0");
    digits->setAnchorPoint(CCPoint(0, 0.5f));
    place(digits, 40, 76, ground);
    auto *words = LabelBMFont::create();
    words->setText("攻击 +128");
    words->setFntFile("fonts/equipehance.fnt");
    words->setColor(ccc3(0x7B, 0xDC, 0x8B));
    words->setAnchorPoint(CCPoint(0, 0.5f));
    place(words, 460, 76, ground);

    auto *rich = RichText::create();
    rich->ignoreContentAdaptWithSize(false);
    rich->setSize(CCSize(688, 110));
    rich->setAnchorPoint(CCPoint(0, 1));
    // The runs and the picture flow in the order in which they are pushed and break at the width
    // of 688. Nothing else parts them, so the spaces belong to the runs themselves.
    const auto add = [&](const char *run, const ccColor3B &color) {
        rich->pushBackElement(RichElementText::create(0, false, color, 255, run, "", 26));
    };
    add("Ailsa", ccc3(0xFF, 0xB5, 0x26));
    add(" has won ", kCut);
    rich->pushBackElement(RichElementImage::create(0, ccWHITE, 255, picture("pic/pic_ditu_012").c_str()));
    add(" 3480 at the gate and shares it with everybody who held the hill. ", kCut);
    add("胜利者与守住山丘的每一个人分享", ccc3(0xFF, 0x7A, 0x5C));
    place(rich, 40, 112, ground);
}

} // namespace

TEST_F(Components, lookLikeTheLook) {
    addButtons();
    addSlider();
    addCheckBoxes();
    addBars();
    addPages();
    addList();
    addPopup();
    addTexts();
    // Leaves the third box in the middle of its editing; the two frames below draw it so before
    // the picture is saved.
    addFields();
    stage.frames(2);
    stage.savePicture("widgets");
    // The pixel's y counts from the bottom: 1170 is 110 from the top. The first gold button has
    // its middle at (150, 121), so the point lies 80 to the left and 11 above it, on the face and
    // clear of the title.
    EXPECT_EQ(stage.pixel(70, 1170), ccc3(0xFF, 0xB5, 0x26)) << "the gold button's face";
}
