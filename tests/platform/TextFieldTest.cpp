/*
 * Types, selects, composes and touches in a single text field and checks its text, its calls to
 * the owner and its picture. The fixture is the owner and writes each call into a log, which
 * take() reads and empties. Pictures aren't compared with stored ones: tests look for the columns
 * that hold ink or that change when the caret blinks. The clock is held, so the caret blinks only
 * when a test moves the time on.
 */
#include "platform/TextField.h"

#include "platform/Clock.h"
#include "platform/Display.h"

#include <filesystem>
#include <gtest/gtest.h>

using namespace platform;

namespace {

// A field of 200 x 40 at (100, 50), with text of 20 pixels 5 pixels from its sides.
class TextFieldTest : public testing::Test, protected TextField::Owner {
protected:
    TextFieldTest() {
        Clock::hold(0);
        EXPECT_TRUE(Display::open("Field", {400, 100}));
        field.setFrame({100, 50, 200, 40});
        field.setInset(5);
        TextPainter::Style style;
        style.font = {"", 20};
        style.fill = {1, 1, 1};
        field.setStyle(style);
        field.beginEditing();
        // beginEditing() has just logged "began ", which no test wants to see.
        log.clear();
    }
    ~TextFieldTest() override {
        // Ends the editing while the display is still open. The field calls its owner here, and
        // the log is still alive because members go only after this body.
        field.endEditing();
        Display::close();
        Clock::release();
    }

    void didBeginEditing() override { log += "began "; }
    void didEndEditing() override { log += "ended "; }
    void didPressReturn() override { log += "return "; }
    // The limit is in bytes, not characters: a Chinese character takes three.
    bool shouldChangeTo(const std::string &text) override { return text.size() <= limit; }
    // The bar after each text shows how many changes were reported, not just the last one.
    void textChanged() override { log += field.text() + "|"; }

    void press(EditKey key, int times = 1, bool selecting = false) {
        for (int i = 0; i < times; ++i)
            field.pressEditKey(key, selecting);
    }
    void select(EditKey key, int times = 1) { press(key, times, true); }
    std::string take() { return std::exchange(log, ""); }
    // Columns of the picture that show something, as first and last.
    std::pair<int, int> ink(const Picture &picture) const {
        // Starts with first beyond last, so that any column with ink replaces both; an empty
        // picture gives its width and -1.
        std::pair<int, int> columns{picture.width, -1};
        for (std::size_t i = 0; i < picture.pixels.size(); i += 4) {
            const int x = int(i / 4) % picture.width;
            // Leaves out faint pixels, such as the soft edges of letters.
            if (picture.pixels[i + 3] > 60)
                columns = {std::min(columns.first, x), std::max(columns.second, x)};
        }
        return columns;
    }

    TextField field{*this};
    std::size_t limit = 1000;
    std::string log;
};

TEST_F(TextFieldTest, editsByWholeCharacters) {
    field.insertText("héllo");
    // Puts the caret after "hé". Deleting back takes the two bytes of é as one, and deleting
    // forward takes an l, which leaves "hlo".
    press(EditKey::left, 3);
    field.deleteBackward();
    press(EditKey::deleteForward);
    EXPECT_EQ(field.text(), "hlo");
    press(EditKey::end);
    // The family is several emoji held together by joiners, the flag is two letters and the thumb
    // has a skin tone after it. Each must go with a single press.
    field.insertText("龙👨‍👩‍👧🇨🇳👍🏽"); // what looks like one character is one
    for (const char *left : {"hlo龙👨‍👩‍👧🇨🇳", "hlo龙👨‍👩‍👧", "hlo龙", "hlo", "hl"}) {
        field.deleteBackward();
        EXPECT_EQ(field.text(), left);
    }
    // Deleting and moving left at the start do nothing, nor does moving or deleting past the end,
    // so ">" and "<" land at the two ends.
    press(EditKey::home);
    field.deleteBackward();
    press(EditKey::left);
    field.insertText(">");
    press(EditKey::right, 9);
    press(EditKey::deleteForward);
    field.insertText("<");
    EXPECT_EQ(field.text(), ">hl<");
}

TEST_F(TextFieldTest, selectsCopiesAndPastes) {
    field.insertText("one two");
    // Cuts "two" and leaves "one ", so pasting at the start gives "twoone " with the caret after
    // "two".
    select(EditKey::left, 3);
    press(EditKey::cut);
    EXPECT_EQ(TextEntry::clipboard(), "two");
    press(EditKey::home);
    press(EditKey::paste);
    EXPECT_EQ(field.text(), "twoone ");
    // Selects back to the start, over "two", and typing replaces what is selected.
    select(EditKey::home);
    field.insertText("2");
    EXPECT_EQ(field.text(), "2one ");
    press(EditKey::selectAll);
    press(EditKey::copy);
    press(EditKey::left);
    press(EditKey::paste);
    EXPECT_EQ(field.text(), "2one 2one ");

    // The field has one line, so the line break becomes a space; the byte that isn't UTF-8 becomes
    // U+FFFD.
    TextEntry::setClipboard("two\nlines\xff");
    press(EditKey::selectAll);
    press(EditKey::paste);
    EXPECT_EQ(field.text(), "two lines\uFFFD");
    take();
    // The text is 12 bytes and the same again would make 24. The owner refuses, and no part of it
    // is pasted.
    limit = 15;
    press(EditKey::paste);
    EXPECT_EQ(take(), "") << "refused as a whole";
    TextEntry::setClipboard("");
    press(EditKey::paste);
    EXPECT_EQ(take(), "");
}

TEST_F(TextFieldTest, composesBetweenWhatIsThere) {
    field.insertText("我好");
    press(EditKey::left);
    const Picture before = field.repaint().value();
    // Text being composed is drawn, as the wider ink shows, but isn't in text() until it is typed.
    // Until then the caret and delete keys don't touch the text around it.
    field.setMarkedText("shi", 3);
    EXPECT_EQ(field.text(), "我好");
    press(EditKey::left);
    field.deleteBackward(); // both are the input method's
    EXPECT_GT(ink(field.repaint().value()).second, ink(before).second);
    // Takes the composition away, after which the character goes between the two that were there.
    field.setMarkedText("", 0);
    field.insertText("是");
    EXPECT_EQ(field.text(), "我是好");

    press(EditKey::selectAll);
    field.setMarkedText("ni", 2);
    EXPECT_EQ(field.text(), "") << "the selection makes room";
    // Ending the editing keeps the composed text, and the owner hears of the change before the
    // end.
    field.endEditing();
    EXPECT_EQ(field.text(), "ni") << "what it held at the end was typed";
    EXPECT_TRUE(take().ends_with("ni|ended "));

    field.beginEditing();
    field.setMarkedText("hao", 3);
    take();
    // The composed "hao" joins "ni" in a single change, then the editing ends, and return is told
    // last.
    field.insertText("\n");
    EXPECT_EQ(take(), "nihao|ended return ") << "also when return is what ends it";
}

TEST_F(TextFieldTest, returnEndsTheEditing) {
    field.insertText("text");
    field.insertText("\n");
    EXPECT_EQ(take(), "text|ended return ");
    EXPECT_FALSE(field.isEditing());
    field.beginEditing();
    // Beginning twice is told once.
    field.beginEditing();
    EXPECT_EQ(take(), "began ");
}

TEST_F(TextFieldTest, aSecureTextStaysInTheField) {
    field.setSecure(true);
    TextEntry::setClipboard("old");
    field.insertText("mmm");
    const auto wide = ink(field.repaint().value());
    press(EditKey::selectAll);
    // Neither copy nor cut may put a secure text on the clipboard.
    press(EditKey::copy);
    press(EditKey::cut);
    EXPECT_EQ(TextEntry::clipboard(), "old");
    field.insertText("iii");
    // Three wide letters and three narrow ones look the same, so the picture shows only how many
    // there are.
    EXPECT_EQ(ink(field.repaint().value()), wide);
    // 21 pixels into the text is just past the first mark and 41 just past the second. The é
    // counts as one mark although it has two bytes.
    EXPECT_TRUE(field.takeTouch(100 + 5 + 21, 60));
    field.insertText("é");
    EXPECT_TRUE(field.takeTouch(100 + 5 + 41, 60));
    field.insertText("!");
    EXPECT_EQ(field.text(), "ié!ii");
}

TEST_F(TextFieldTest, aTouchSetsTheCaret) {
    field.insertText("龙骑士");
    // 22 pixels into the text, where the nearest gap is the one after the first character, 20
    // wide.
    EXPECT_TRUE(field.takeTouch(127, 60));
    field.insertText("1");
    // The last point inside the field, far right of the text, puts the caret at the end. Just
    // outside, the touch isn't taken.
    EXPECT_TRUE(field.takeTouch(299, 89));
    field.insertText("2");
    EXPECT_EQ(field.text(), "龙1骑士2");
    EXPECT_FALSE(field.takeTouch(301, 60));
    EXPECT_FALSE(field.takeTouch(150, 49));
}

TEST_F(TextFieldTest, longTextMovesInsideTheField) {
    // Paints with the caret, moves the held clock on and paints without it, and gives the first
    // column that differs. Each call must follow a change to the field, since repaint() gives
    // nothing when there is none.
    const auto caret = [this] { // the only thing that differs when it goes
        const Picture with = field.repaint().value();
        Clock::advance(500'000);
        const Picture without = field.repaint().value();
        for (std::size_t i = 0; i < with.pixels.size(); ++i)
            if (with.pixels[i] != without.pixels[i])
                return int(i / 4) % with.width;
        return -1;
    };
    field.insertText("龙");
    // The inset of 5 and one character of 20.
    EXPECT_EQ(caret(), 25);
    EXPECT_FALSE(field.repaint()) << "nothing new";
    for (int i = 0; i < 40; ++i)
        field.insertText("龙");
    // 41 characters are 820 wide and the field has room for 190, so the text slides left and the
    // caret stays just inside the right edge.
    EXPECT_EQ(caret(), 193);
    press(EditKey::left, 5);
    // Five steps of 20 to the left of 193: the text stands still as long as the caret can be seen.
    EXPECT_EQ(caret(), 93);
    press(EditKey::home);
    EXPECT_EQ(caret(), 5);
    press(EditKey::end);
    // The text that has slid out must not be drawn over the insets, so ink stays in columns 5 to
    // 194.
    const auto [first, last] = ink(field.repaint().value());
    EXPECT_GE(first, 5);
    EXPECT_LT(last, 195);
    field.setText("短");
    // A short text set from outside must undo the sliding.
    EXPECT_EQ(caret(), 25);
}

// Gathers five states of the field into one picture for people to look at; only its height and the
// writing are checked.
TEST_F(TextFieldTest, looks) {
    Picture all;
    const auto add = [&] {
        const Picture picture = field.repaint().value();
        all.width = picture.width;
        all.height += picture.height;
        // All pictures are equally wide, so appending the pixels puts one below the other.
        all.pixels.insert(all.pixels.end(), picture.pixels.begin(), picture.pixels.end());
    };
    TextPainter::Style dark;
    dark.font = {"", 20};
    field.setStyle(dark);
    field.setPlaceholder("Say something", {0.6f, 0.6f, 0.6f});
    add();
    field.insertText("Hello, 你好 👍 all");
    add();
    // Steps back over "all" and then selects the seven characters before it, from the comma to the
    // space, so the highlight covers Chinese and an emoji.
    press(EditKey::left, 3);
    select(EditKey::left, 7);
    add();
    // Takes the place of that selection, so the fourth picture shows composed text between the
    // rest.
    field.setMarkedText("zhong", 5);
    add();
    field.setSecure(true);
    add();
    // Five pictures, each 40 high.
    EXPECT_EQ(all.height, 200);
    std::filesystem::create_directories("build/shots");
    EXPECT_TRUE(writePng("build/shots/text-field.png", all));
}

} // namespace
