/*
 * Follows text and keyboard notices on their way from the view through the shared dispatcher to
 * its receivers. Text goes to the one attached receiver, keyboard notices to all that exist.
 * Receivers write what they hear into one shared string, which the tests compare as a whole, so
 * the order of events counts as much as their content. The last two tests go through the real view
 * and cover its coordinates and its unfinished input.
 */
#include "engine/input/CCIMEDispatcher.h"
#include "engine/platform/ios/CCEGLView.h"
#include "engine/platform/ios/EAGLView.h"
#include "platform/TextEntry.h"
#include "tests/support/Stage.h"

#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

// Shared by all receivers and all tests; told() returns it and empties it, and is also called just
// to throw away earlier notes.
std::string s_told;

class Receiver : public CCIMEDelegate {
public:
    explicit Receiver(std::string name) : m_name(std::move(name)) {}

    bool canAttachWithIME() override { return m_willing; }
    bool canDetachWithIME() override { return m_willing; }
    void didAttachWithIME() override { s_told += m_name + " attached "; }
    void didDetachWithIME() override { s_told += m_name + " detached "; }
    void insertText(const char *text, int length) override { s_told += m_name + "+" + std::string(text, length) + " "; }
    void keyboardWillShow(CCIMEKeyboardNotificationInfo &info) override {
        s_told += m_name + " shows ";
        m_info = info;
        // Destroys another receiver while the dispatcher is still going through its list.
        m_victim.reset();
    }

    std::string m_name;
    bool m_willing = true;
    std::unique_ptr<Receiver> m_victim; // goes when the keyboard comes
    CCIMEKeyboardNotificationInfo m_info;
};

std::string told() {
    return std::exchange(s_told, "");
}

} // namespace

TEST(TextInput, oneReceiverAtATimeIsAttached) {
    Receiver one("one"), two("two");
    CCIMEDispatcher *dispatcher = CCIMEDispatcher::sharedDispatcher();
    dispatcher->dispatchInsertText("lost", 4);
    EXPECT_TRUE(one.attachWithIME());
    dispatcher->dispatchInsertText("abc", 2);
    // Of the three characters above, two are passed on. A length of zero is not passed on at all,
    // or "one+ " would be in the notes.
    dispatcher->dispatchInsertText("abc", 0);
    EXPECT_TRUE(two.attachWithIME());
    // It is willing, but no longer attached, so there is nothing to detach and no note is made.
    EXPECT_FALSE(one.detachWithIME());
    EXPECT_EQ(told(), "one attached one+ab one detached two attached ");

    two.m_willing = false;
    // The attached receiver will not let go, so the newcomer is turned away although it is willing
    // itself.
    EXPECT_FALSE(one.attachWithIME());
    EXPECT_FALSE(two.detachWithIME());
    two.m_willing = true;
    one.m_willing = false;
    // Now the newcomer is the unwilling one. The attached receiver must not have been detached for
    // its sake: it is still there to be detached by the third.
    EXPECT_FALSE(one.attachWithIME());
    {
        Receiver three("three");
        EXPECT_TRUE(three.attachWithIME());
        EXPECT_EQ(told(), "two detached three attached ");
    }
    // The third receiver was destroyed while attached, so it must have left the dispatcher; the
    // text and the deletion reach nobody.
    dispatcher->dispatchInsertText("lost", 4);
    dispatcher->dispatchDeleteBackward();
    EXPECT_EQ(told(), "");
}

TEST(TextInput, everyReceiverHearsOfTheKeyboardNewestFirst) {
    Receiver one("one");
    auto doomed = std::make_unique<Receiver>("doomed");
    Receiver two("two");
    // The doomed receiver is next in line after "two", which destroys it during its own notice. It
    // must not be called, and "one" must still get its turn.
    two.m_victim = std::move(doomed);
    CCIMEKeyboardNotificationInfo info;
    CCIMEDispatcher::sharedDispatcher()->dispatchKeyboardWillShow(info);
    EXPECT_EQ(told(), "two shows one shows ");
}

TEST(TextInput, keyboardNoticesAreInDesignPoints) {
    Stage stage(384, 640);
    Receiver receiver("receiver");
    CCEGLView *view = CCEGLView::sharedOpenGLView();
    view->setIMEKeyboardState(true);
    // The window is 384 wide, half the design width, so the notice is scaled by two.
    EXPECT_TRUE(receiver.m_info.end.equals({0, 0, 768, 0}));
    view->setIMEKeyboardState(false);

    view->setFrameSize(384, 600); // the design area is 40 pixels too high for it
    view->setDesignResolutionSize(768, 1280, kResolutionNoBorder);
    // The width asks for a scale of 0.5 and the height for less; the larger one wins. The design
    // area is then 640 pixels high in a window of 600, with 20 cut off below, which are 40 design
    // points in the rectangles that follow.
    ASSERT_EQ(view->getViewPortRect().origin.y, -20);
    view->setIMEKeyboardState(true);
    told();
    EXPECT_TRUE(receiver.m_info.begin.equals({0, -40, 768, 40}));
    EXPECT_TRUE(receiver.m_info.end.equals({0, 0, 768, 40}));
}

TEST(TextInput, aTapOrReturnFinishesWhatTheInputMethodHolds) {
    Stage stage;
    Receiver receiver("field");
    told();
    receiver.attachWithIME();
    CCEGLView::sharedOpenGLView()->setIMEKeyboardState(true);
    stage.frame();
    platform::TextResponder *view = platform::TextEntry::responder();
    ASSERT_TRUE(view);
    // Marked text is provisional: "ni" is withdrawn and replaced by the inserted character, so the
    // receiver does not hear of it.
    view->setMarkedText("ni", 2);
    view->setMarkedText("", 0);
    view->insertText("你");
    view->setMarkedText("hao", 3);
    // "hao" is still marked at the tap and is delivered before the receiver is detached.
    stage.tap({10, 10});
    EXPECT_EQ(told(), "field attached field shows field+你 field+hao field detached ");

    receiver.attachWithIME();
    view->setMarkedText("ma", 2);
    view->insertText("\n");
    // The marked text has to come before the line break. Only the end is compared, as the notes of
    // the new attachment come first.
    EXPECT_TRUE(told().ends_with("field+ma field+\n ")) << "so does return";
}
