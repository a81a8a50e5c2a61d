/*
 * Checks a text field from the first touch to the end of typing. A tap makes the field the
 * platform's text responder; type() then feeds it text as a keyboard would, and the events it
 * reports are collected as digits until takeEvents() has run a frame. text() gives the stored
 * string and shown() the one its label draws; the two differ for placeholders and passwords.
 */
#include "extensions/Studio/GUI/TextField.h"

#include "engine/nodes/CCScene.h"
#include "extensions/Studio/GUI/TouchGroup.h"
#include "platform/TextEntry.h"
#include "tests/support/Stage.h"

#include <gtest/gtest.h>

using namespace orvel2d;
using namespace orvel2d::ui;

namespace {

class TextFieldTest : public testing::Test, protected CCObject {
protected:
    TextFieldTest() {
        field->setPosition(CCPoint(200, 200));
        field->addEventListenerTextField(this, textfieldevent_selector(TextFieldTest::onEvent));
        group->addWidget(field);
        stage.show(group);
        stage.frame();
    }

    void onEvent(CCObject *, TextFieldEventType event) { events += std::to_string(int(event)); }
    // What the player types in one go; the events follow in the next frame.
    void type(const char *text) {
        // There is a responder only while a field is being typed in, so a tap has to come before.
        platform::TextResponder *responder = platform::TextEntry::responder();
        ASSERT_TRUE(responder);
        responder->insertText(text);
    }
    std::string text() const { return field->getStringValue(); }
    std::string shown() const {
        // The qualified call skips virtual dispatch, so an override in the renderer's class cannot
        // answer in place of the label.
        return static_cast<CCLabelTTF *>(field->getVirtualRenderer())->CCLabelTTF::getString();
    }
    std::string takeEvents() {
        stage.frame();
        return std::exchange(events, "");
    }

    Stage stage;
    std::string events;
    StrongRef<TouchGroup> group = TouchGroup::create();
    StrongRef<TextField> field = TextField::create();
};

TEST_F(TextFieldTest, aTouchBeginsTheTypingAndReturnEndsIt) {
    EXPECT_EQ(shown(), "input words here");
    field->setPlaceHolder("your name");
    const float width = field->getSize().width;
    stage.tap(CCPoint(200, 200));
    type("Ann, 安妮");
    // The digits are enum values: 0 comes with the touch, 2 with inserted text, 3 with a deletion
    // and 1 with the end of typing.
    EXPECT_EQ(takeEvents(), "02");
    EXPECT_EQ(text(), "Ann, 安妮");
    EXPECT_NE(field->getSize().width, width) << "as large as its text";
    platform::TextEntry::responder()->deleteBackward();
    EXPECT_EQ(takeEvents(), "3");
    EXPECT_EQ(text(), "Ann, 安");
    type("!\n");
    // The end is reported before the insertion, although the text arrived first.
    EXPECT_EQ(takeEvents(), "12");
    EXPECT_EQ(text(), "Ann, 安!");
    EXPECT_FALSE(platform::TextEntry::responder());
}

TEST_F(TextFieldTest, cutsWhatIsTooLongBetweenCharacters) {
    const struct {
        const char *before, *typed, *after;
    } cases[] = {
        {"abcd", "efg", "abcde"},       {"abcde", "f", "abcde"},          {"", "née là", "née l"},
        {"ab", "龙骑士团", "ab龙骑士"}, {"a", "🐉🐲🐉🐲🐉", "a🐉🐲🐉🐲"}, {"", "", ""},
    };
    field->setMaxLengthEnabled(true);
    field->setMaxLength(5);
    stage.tap(CCPoint(200, 200));
    // The limit counts characters, not bytes: ab and three of the four Chinese ones make five.
    // Typing and setText have to cut alike.
    for (const auto &[before, typed, after] : cases) {
        field->setText(before);
        type(typed);
        EXPECT_EQ(text(), after);
        field->setText(std::string(before) + typed);
        EXPECT_EQ(text(), after);
    }
    field->setMaxLength(0);
    field->setText("any");
    // At a limit of 0 setText keeps the whole string while typing adds nothing, yet a line break
    // still ends the typing.
    EXPECT_EQ(text(), "any");
    type("more");
    EXPECT_EQ(text(), "any");
    type("\n");
    EXPECT_FALSE(platform::TextEntry::responder());
}

TEST_F(TextFieldTest, masksPasswords) {
    field->setText("abc");
    field->setPasswordEnabled(true);
    EXPECT_EQ(shown(), "***");
    EXPECT_EQ(takeEvents(), "2");
    // Two characters, none, a blank and one of more than a byte are all refused as the mark, so
    // the star stays.
    for (const char *ignored : {"ab", "", " ", "é"})
        field->setPasswordStyleText(ignored);
    EXPECT_EQ(shown(), "***");
    field->setPasswordStyleText("#");
    stage.tap(CCPoint(200, 200));
    type("密");
    EXPECT_EQ(shown(), "####");
    EXPECT_EQ(text(), "abc密");
    platform::TextEntry::responder()->deleteBackward();
    EXPECT_EQ(shown(), "###");
    field->setMaxLengthEnabled(true);
    field->setMaxLength(2);
    // The new limit cuts the stored text at once, as the unmasked ab below confirms.
    EXPECT_EQ(shown(), "##");
    field->setPasswordEnabled(false);
    EXPECT_EQ(shown(), "ab");
}

TEST_F(TextFieldTest, typingEndsWhenTheScreenCloses) {
    stage.tap(CCPoint(200, 200));
    auto *copy = static_cast<TextField *>(field->clone());
    EXPECT_EQ(static_cast<CCLabelTTF *>(copy->getVirtualRenderer())->CCLabelTTF::getString(), shown());
    // The fixture still holds the field, so it is the removal from the group, not destruction,
    // that must end the typing.
    group->clear();
    EXPECT_FALSE(platform::TextEntry::responder());
    stage.frame();
}

} // namespace
