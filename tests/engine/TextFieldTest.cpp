/*
 * Types into a text field, directly and through the keyboard's responder, and checks both the text
 * it holds and the text it shows, which differ for the placeholder and for secret entry.
 * Attaching, detaching, inserting and deleting each ask a delegate first, and a true answer
 * refuses the step. The later tests use delegates that refuse steps or take the field off the
 * scene in the middle of one. The last test tells placeholder and text apart by the colours drawn.
 */
#include "engine/director/CCDirector.h"
#include "engine/input/CCTextFieldTTF.h"
#include "engine/nodes/CCScene.h"
#include "platform/TextEntry.h"
#include "tests/support/Stage.h"

#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

// Refuses the steps that it is told to, and remembers the last one.
class Guard final : public CCTextFieldDelegate {
public:
    bool onTextFieldAttachWithIME(CCTextFieldTTF *) override { return step("attach", ""); }
    bool onTextFieldDetachWithIME(CCTextFieldTTF *) override { return step("detach", ""); }
    bool onTextFieldInsertText(CCTextFieldTTF *, const char *text, int length) override {
        // Takes the length as given and does not rely on a null at the end of the text.
        return step("insert", std::string(text, length));
    }
    bool onTextFieldDeleteBackward(CCTextFieldTTF *, const char *text, int length) override {
        return step("delete", std::string(text, length));
    }

    std::string m_refused;
    std::string m_last;

private:
    bool step(const std::string &what, const std::string &text) {
        // Noted before the answer, so refused steps are remembered too.
        m_last = what + text;
        return what == m_refused;
    }
};

class TextField : public testing::Test {
protected:
    TextField() {
        m_field->setPlaceHolder("Name");
        stage.show(m_field);
    }
    void type(const std::string &text) { m_field->insertText(text.c_str(), int(text.size())); }
    // The qualified call skips the field's own getString() and gives what the label draws: the
    // placeholder, the bullets or the text.
    const char *shown() { return m_field->CCLabelTTF::getString(); }

    Stage stage;
    StrongRef<CCTextFieldTTF> m_field = createObject<CCTextFieldTTF>();
};

} // namespace

TEST_F(TextField, editsCharactersNotBytes) {
    EXPECT_STREQ(shown(), "Name");
    type("aé");
    type("你");
    EXPECT_STREQ(m_field->getString(), "aé你");
    EXPECT_STREQ(shown(), "aé你");
    // Six bytes have been typed by now, 1 + 2 + 3, but they are three characters.
    EXPECT_EQ(m_field->getCharCount(), 3);
    m_field->setPlaceHolder("Other");
    // Each step back takes a whole character, three bytes for the first. The last round deletes
    // from an empty field, which changes nothing.
    for (const char *left : {"aé", "a", "", ""}) {
        m_field->deleteBackward();
        EXPECT_STREQ(m_field->getString(), left);
    }
    EXPECT_STREQ(shown(), "Other");
    EXPECT_EQ(m_field->getCharCount(), 0);

    // Both are continuation bytes, so the search for the start of the last character has to stop
    // at the start of the text.
    m_field->setString("\x80\x80"); // no character begins here
    m_field->deleteBackward();
    EXPECT_STREQ(m_field->getString(), "");
    // Null counts as empty text, which brings the placeholder back.
    m_field->setString(nullptr);
    EXPECT_STREQ(shown(), "Other");
}

TEST_F(TextField, secretTextIsOneBulletAByte) {
    type("a你");
    m_field->setSecureTextEntry(true);
    // One byte for 'a' and three for the other character make four bullets. The text itself is
    // untouched and returns when the secrecy ends.
    EXPECT_STREQ(shown(), "••••");
    EXPECT_STREQ(m_field->getString(), "a你");
    m_field->setSecureTextEntry(false);
    EXPECT_STREQ(shown(), "a你");
}

TEST_F(TextField, returnEndsTheTyping) {
    EXPECT_TRUE(m_field->attachWithIME());
    platform::TextResponder *keyboard = platform::TextEntry::responder();
    ASSERT_TRUE(keyboard);
    // What stands before the line break is inserted, the break detaches the field, and the rest is
    // dropped.
    keyboard->insertText("ab\ncd");
    EXPECT_STREQ(m_field->getString(), "ab");
    EXPECT_EQ(platform::TextEntry::responder(), nullptr);
    // The responder can still be called after the field has let go of it, but its text no longer
    // reaches the field.
    keyboard->insertText("e");
    EXPECT_STREQ(m_field->getString(), "ab");
}

TEST_F(TextField, delegateMayRefuseEachStep) {
    Guard guard;
    m_field->setDelegate(&guard);
    guard.m_refused = "attach";
    EXPECT_FALSE(m_field->attachWithIME());
    // Attaching is now allowed, and the refused detach leaves the field attached for the steps
    // below.
    guard.m_refused = "detach";
    EXPECT_TRUE(m_field->attachWithIME());
    EXPECT_FALSE(m_field->detachWithIME());

    type("ab");
    guard.m_refused = "insert";
    type("c\n");
    EXPECT_EQ(guard.m_last, "insertc"); // the line's end is not offered after that
    // A line break by itself is offered like any text. Refusing it also keeps the field attached,
    // which the last line of this test checks.
    type("\n");
    EXPECT_EQ(guard.m_last, "insert\n");
    guard.m_refused = "delete";
    m_field->deleteBackward();
    // The delegate is told which character is about to go, and as it refuses, the text stays "ab".
    EXPECT_EQ(guard.m_last, "deleteb");
    EXPECT_STREQ(m_field->getString(), "ab");
    EXPECT_TRUE(platform::TextEntry::responder());
}

TEST_F(TextField, delegateMayCloseTheScreenAtEachStep) {
    class Closing final : public CCTextFieldDelegate {
    public:
        bool onTextFieldAttachWithIME(CCTextFieldTTF *field) override { return close("attach", field); }
        bool onTextFieldDetachWithIME(CCTextFieldTTF *field) override { return close("detach", field); }
        bool onTextFieldInsertText(CCTextFieldTTF *field, const char *, int) override { return close("insert", field); }
        bool onTextFieldDeleteBackward(CCTextFieldTTF *field, const char *, int) override {
            return close("delete", field);
        }
        std::string m_at;

    private:
        bool close(const std::string &step, CCTextFieldTTF *field) {
            if (step == m_at)
                field->removeFromParent();
            return false;
        }
    } closing;
    for (const char *step : {"attach", "detach", "insert", "delete"}) {
        closing.m_at = step;
        auto *field = new CCTextFieldTTF();
        field->init();
        // Gives the delete step a character to work on.
        field->setString("a");
        field->setDelegate(&closing);
        stage.show(field);
        field->release(); // the scene alone keeps it
        field->attachWithIME();
        // Deleting has its own call. "b\n" runs through two steps, the insertion of "b" and then
        // the detaching at the line break.
        if (closing.m_at == "delete")
            platform::TextEntry::responder()->deleteBackward();
        else
            platform::TextEntry::responder()->insertText("b\n");
        // The fixture's field is the one child left, so the other was removed at the step in
        // question.
        EXPECT_EQ(stage.scene()->getChildrenCount(), 1u) << step;
    }
}

TEST_F(TextField, placeholderHasItsOwnColor) {
    // Takes the highest red and green of the whole picture, so the test need not know where the
    // letters lie. Some pixel has to be fully covered for 255 to appear.
    const auto brightest = [this] {
        stage.frame();
        int red = 0, green = 0;
        const auto pixels = stage.picture().pixels;
        for (std::size_t i = 0; i < pixels.size(); i += 4) {
            red = std::max<int>(red, pixels[i]);
            green = std::max<int>(green, pixels[i + 1]);
        }
        return std::pair(red, green);
    };
    m_field->setAnchorPoint({0, 0});
    m_field->setColorSpaceHolder(ccc3(0, 255, 0));
    m_field->setColor(ccc3(255, 0, 0));
    EXPECT_EQ(brightest(), std::pair(0, 255));
    // The same word as the placeholder, so nothing but the colour can change the result.
    type("Name");
    EXPECT_EQ(brightest(), std::pair(255, 0));
}
