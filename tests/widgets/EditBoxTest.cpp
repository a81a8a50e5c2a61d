/*
 * Drives an edit box with taps and typed text, and checks its text, the events its delegate hears
 * and the pixels it draws. The screen holds the box and is its delegate; it joins all events into
 * one log, which take reads and empties. Text goes to the platform's current responder, which is
 * there only while a box is being edited, so a tap has to come before any typing. Looks are
 * compared by counting dark points or comparing whole frames, without stored pictures.
 */
#include "extensions/controls/CCEditBox.h"

#include "engine/nodes/CCScene.h"
#include "extensions/controls/CCScale9Sprite.h"
#include "platform/TextEntry.h"
#include "platform/sdl/Screen.h"
#include "tests/support/Stage.h"
#include "tests/support/paintPicture.h"

#include <gtest/gtest.h>

using namespace orvel2d;
using namespace orvel2d::extension;

namespace {

// A screen with a box of 300 x 60 around (384, 640).
class Screen : public CCLayer, public CCEditBoxDelegate {
public:
    explicit Screen(const std::string &background) {
        init();
        box = CCEditBox::create(CCSize(300, 60), CCScale9Sprite::create(background.c_str()));
        box->setPosition(CCPoint(384, 640));
        box->setFontName("any");
        box->setFontSize(30);
        box->setFontColor(ccc3(84, 84, 84));
        box->setPlaceHolder("Your name");
        box->setMaxLength(10);
        box->setDelegate(this);
        addChild(box);
    }
    void editBoxEditingDidBegin(CCEditBox *) override { tell("began"); }
    void editBoxEditingDidEnd(CCEditBox *) override { tell("ended"); }
    void editBoxTextChanged(CCEditBox *, const std::string &text) override { tell(text); }
    void editBoxReturn(CCEditBox *) override { tell("return"); }
    void editBoxReturnKey(CCEditBox *) override { tell("key"); }

    std::string take() { return std::exchange(log, ""); }

    CCEditBox *box;
    std::string log;
    std::string closesAt;

private:
    // The event is logged before the screen is closed. Removing it may destroy this object, so
    // nothing may follow that call.
    void tell(const std::string &what) {
        log += (log.empty() ? "" : " ") + what;
        if (what == closesAt)
            removeFromParent();
    }
};

class EditBoxTest : public testing::Test {
protected:
    EditBoxTest() {
        stage.show(screen);
        stage.frame();
    }
    static void type(const char *text) {
        platform::TextResponder *responder = platform::TextEntry::responder();
        // Leaves only this helper, not the test, when no box is being edited.
        ASSERT_TRUE(responder);
        responder->insertText(text);
    }
    // How many points between two places of the line of text are darker than the box.
    int ink(float left, float right) {
        // A change of text has to be drawn before its pixels can be counted.
        stage.frames(2);
        int count = 0;
        // Looks at every second point. The box has a red of 240 and its text one of 84, so 200
        // parts them; from 234 to 534 is the box's whole width.
        for (float x = left; x < right; x += 2)
            for (float y = 625; y < 655; y += 2)
                count += stage.pixel(x, y).r < 200;
        return count;
    }

    TemporaryFolder folder;
    Stage stage;
    // These members are built in this order because each needs the one before: the folder for the
    // picture, the picture for the screen, the screen for the box.
    const std::string background =
        paintPicture(folder, "box.png", 30, 30, [](int, int) { return ccc4(240, 230, 200, 255); });
    StrongRef<Screen> screen = StrongRef<Screen>::adopt(new Screen(background));
    CCEditBox *box = screen->box;
};

TEST_F(EditBoxTest, aTapInsideBeginsTheEditingAndReturnEndsIt) {
    EXPECT_TRUE(box->getContentSize().equals(CCSize(300, 60)));
    EXPECT_STREQ(box->getText(), "");
    stage.touchBegan(CCPoint(384, 640));
    // The box ends at 670, so this touch is let go above it and must not begin the editing.
    stage.touchEnded(CCPoint(384, 700));
    EXPECT_FALSE(platform::TextEntry::responder());
    stage.tap(CCPoint(384, 640));
    type("Ann");
    type(" 安妮");
    type("\n");
    // Each piece typed reports the whole text so far. The line break isn't put into the text: it
    // ends the editing.
    EXPECT_EQ(screen->take(), "began Ann Ann 安妮 ended return key");
    EXPECT_STREQ(box->getText(), "Ann 安妮");
}

TEST_F(EditBoxTest, isAButtonWhereItWasMadeWithoutAnEditor) {
    // Made with plain init, not through create with a size and a sprite. The setters may still be
    // called, but the text isn't kept.
    const auto plain = StrongRef<CCEditBox>::adopt(new CCEditBox);
    plain->init();
    plain->setFontName("any");
    plain->setFontSize(30);
    plain->setText("Ann");
    screen->addChild(plain);
    stage.frame();
    EXPECT_STREQ(plain->getText(), "");
    plain->removeFromParent();
}

TEST_F(EditBoxTest, aTouchOutsideEndsTheTyping) {
    stage.tap(CCPoint(384, 640));
    type("ab");
    stage.frame();
    stage.tap(CCPoint(245, 640)); // in the field: before the first letter
    type("!");
    EXPECT_STREQ(box->getText(), "!ab");
    stage.tap(CCPoint(384, 300));
    // A tap elsewhere ends the editing with "ended return"; "key" is missing, as it comes only
    // with the return key.
    EXPECT_EQ(screen->take(), "began ab !ab ended return");
}

TEST_F(EditBoxTest, refusesWhatIsTooLong) {
    stage.tap(CCPoint(384, 640));
    type("龙骑士🐉🐉"); // 7 units of UTF-16
    // Two more would make 7 + 4 = 11 units, over the limit of 10, and the whole piece is refused,
    // not just its end. The "abc" below fits exactly.
    type("🐉🐉");
    EXPECT_STREQ(box->getText(), "龙骑士🐉🐉");
    type("abc");
    EXPECT_STREQ(box->getText(), "龙骑士🐉🐉abc");
    // Set by code, the text may exceed the limit; only typing is held to it. The "!" is refused,
    // while deleting still works.
    box->setText("twelve units");
    type("!");
    platform::TextEntry::responder()->deleteBackward();
    EXPECT_STREQ(box->getText(), "twelve unit") << "what is too long already may shrink";
    // A negative length means no limit.
    box->setMaxLength(-1);
    type(" of UTF-16");
    EXPECT_STREQ(box->getText(), "twelve unit of UTF-16");
}

TEST_F(EditBoxTest, wrapsWhereItIsHigherThanTwoLines) {
    box->setContentSize(CCSize(646, 164));
    box->setFontSize(20);
    std::string text;
    while (text.size() < 200)
        text += "Welcome to the hall. ";
    // The two pictures differ in nothing but the last word, so they are unequal only if that word
    // is visible, which takes wrapping: the text before it is 210 characters long.
    const auto shown = [&](const char *end) {
        box->setText((text + end).c_str());
        stage.frame();
        return stage.picture().pixels;
    };
    EXPECT_TRUE(shown("Soup") != shown("Cake")) << "the last word is to be seen";
    stage.savePicture("edit-box-lines");
}

TEST_F(EditBoxTest, showsTheSameTextBeforeDuringAndAfter) {
    const int placeHolder = ink(234, 534);
    EXPECT_GT(placeHolder, 0);
    box->setText("Hero of the hill, and of every other one");
    const int text = ink(234, 534);
    EXPECT_GT(text, placeHolder);
    // The last points before the box's right edge at 534 stay clear.
    EXPECT_EQ(ink(530, 533), 0) << "cut at the box's end";
    stage.savePicture("edit-box-text");
    box->setText(std::string(20'000, 'm').c_str());
    EXPECT_GT(ink(234, 534), placeHolder) << "however long it is";
    box->setText("Hero");
    const int hero = ink(234, 534);
    stage.tap(CCPoint(384, 640));
    stage.frames(32); // the caret is gone for a while
    // The editor draws the text in its own way, hence the tolerance; once the editing has ended
    // the count has to be the same again.
    EXPECT_NEAR(ink(234, 534), hero, 12);
    stage.savePicture("edit-box-editing");
    type("\n");
    EXPECT_EQ(ink(234, 534), hero);
    box->setText("");
    EXPECT_EQ(ink(234, 534), placeHolder);
}

TEST_F(EditBoxTest, theDelegateMayCloseTheScreenAtAnyEvent) {
    for (const char *when : {"began", "a", "ended", "return", "key"}) {
        screen = StrongRef<Screen>::adopt(new Screen(background));
        Screen *shown = screen;
        shown->closesAt = when;
        stage.show(shown);
        // Now only the stage keeps the screen, so closing it can destroy the screen and its box
        // while the event is still being told.
        screen = nullptr;
        stage.frame();
        stage.tap(CCPoint(384, 640));
        if (platform::TextResponder *responder = platform::TextEntry::responder()) {
            responder->insertText("a");
            // The screen may have closed at "began" or at "a". The responder is asked for again,
            // because the pointer from before may belong to a box that is gone.
            if (platform::TextEntry::responder())
                responder->insertText("\n");
        }
        EXPECT_FALSE(platform::TextEntry::responder()) << when;
        stage.frames(2);
        stage.scene()->removeAllChildren();
    }
}

// Here the keyboard takes no room; a phone's covers the lower part of the screen.
TEST_F(EditBoxTest, theViewMovesUpForACoveredBox) {
    // Sends the origin through the conversion to window coordinates; a view that has moved up
    // gives a negative y.
    const auto movedUp = [] {
        float x = 0, y = 0;
        platform::Screen::toWindow(x, y);
        return -y;
    };
    CCIMEKeyboardNotificationInfo keyboard;
    keyboard.end = CCRect(0, 0, 768, 700);
    box->keyboardWillShow(keyboard);
    EXPECT_EQ(movedUp(), 0) << "not for a box that isn't edited";
    stage.tap(CCPoint(384, 640));
    // The box's lower edge is at 640 - 30 = 610, so a keyboard of 605 doesn't reach it.
    keyboard.end.size.height = 605;
    box->keyboardWillShow(keyboard);
    EXPECT_EQ(movedUp(), 0);
    keyboard.end.size.height = 700;
    box->keyboardWillShow(keyboard);
    // A keyboard of 700 covers 90 above the box's lower edge, and the view rises by 4 more than
    // that. Ending the editing brings it back.
    EXPECT_EQ(movedUp(), 94);
    type("\n");
    EXPECT_EQ(movedUp(), 0);
}

} // namespace
