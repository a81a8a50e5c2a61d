/*
 * Tests the dialog through the picture on the display and the touches sent to it, as a player
 * would meet it. The fixture shows a white picture as the game and notes the touches that get
 * through to it; buttons are found by searching the screen for their colour, so no test depends on
 * the layout. While a dialog is open the touches belong to it, and further questions wait in a
 * queue.
 */
#include "platform/Dialog.h"
#include "platform/Display.h"
#include "platform/Picture.h"
#include "platform/Touches.h"

#include <GLES2/gl2.h>
#include <filesystem>
#include <gtest/gtest.h>

using namespace platform;

namespace {

constexpr int kWidth = 384, kHeight = 640;

// A game whose picture is white, and which counts the touches that reach it.
class SystemDialog : public testing::Test {
protected:
    void SetUp() override {
        ASSERT_TRUE(Display::open("Dialog", {kWidth, kHeight}));
        glGenTextures(1, &m_white);
        glBindTexture(GL_TEXTURE_2D, m_white);
        const std::uint32_t pixel = 0xFFFFFFFF;
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
        // The phase is the index into the letters: began, moved, ended, cancelled.
        Touches::listen([this](Touches::Phase phase, const auto &) { m_heard += "bmec"[int(phase)]; });
    }
    void TearDown() override {
        Touches::listen(nullptr);
        Display::close();
    }

    Picture shown() {
        Display::present(m_white);
        Picture picture;
        picture.resize(kWidth, kHeight);
        // GL counts rows from below and Picture from above, so row 0 of the picture is read from
        // row 639.
        for (int y = 0; y < kHeight; ++y)
            glReadPixels(0, kHeight - 1 - y, kWidth, 1, GL_RGBA, GL_UNSIGNED_BYTE, &picture.pixels[y * kWidth * 4]);
        return picture;
    }
    // The first place from the top left that has this colour; (-1, -1) for none.
    Touches::Touch find(std::array<std::uint8_t, 3> color) {
        const Picture picture = shown();
        // Walks row by row: index 385 is x 1, y 1 in a picture 384 wide.
        for (int i = 0; i < kWidth * kHeight; ++i)
            if (std::equal(color.begin(), color.end(), &picture.pixels[i * 4]))
                return {1, float(i % kWidth), float(i / kWidth)};
        return {1, -1, -1};
    }
    static void send(Touches::Phase phase, const Touches::Touch &touch) { Touches::send(phase, {&touch, 1}); }
    static void tap(const Touches::Touch &touch) {
        send(Touches::Phase::began, touch);
        send(Touches::Phase::ended, touch);
    }

    static constexpr std::array<std::uint8_t, 3> kFirstButton{255, 181, 38}, kOtherButton{201, 182, 140};
    std::string m_heard;
    GLuint m_white = 0;
};

} // namespace

TEST_F(SystemDialog, takesTheTouchesUntilAButtonIsPressed) {
    send(Touches::Phase::began, {7, 10, 10});
    std::vector<int> answers;
    Dialog::ask({"发现新版本",
                 "修复了若干问题。\n\nNew: the hill gate opens at dusk, and eleven heroes can stand in it.",
                 {"前往更新", "下次提示", "跳过此版本"}},
                [&](int button) { answers.push_back(button); });
    EXPECT_EQ(m_heard, "bc"); // the finger that was down is taken from the game
    std::filesystem::create_directories("build/shots");
    writePng("build/shots/dialog.png", shown());

    tap({1, 5, 5});
    // Both places are looked up while no button is pressed, since a pressed one has another
    // colour.
    const Touches::Touch first = find(kFirstButton), other = find(kOtherButton);
    // A press counts when the finger goes up on the button where it went down. Slipping to another
    // button answers for neither, and a cancelled touch does not answer either.
    send(Touches::Phase::began, first); // slips off the button
    send(Touches::Phase::moved, other);
    send(Touches::Phase::ended, other);
    send(Touches::Phase::began, first);
    send(Touches::Phase::cancelled, first);
    EXPECT_EQ(find(kFirstButton).y, first.y) << "it still looks pressed";
    EXPECT_TRUE(answers.empty());
    tap(other);
    EXPECT_EQ(answers, std::vector{1});

    EXPECT_FALSE(Dialog::current());
    EXPECT_EQ(find({255, 255, 255}).y, 0); // the picture is free again
    // The same place now belongs to the game again, which adds "be" to what it heard.
    tap(first);
    EXPECT_EQ(m_heard, "bcbe");
}

// The third question is asked from within the answer to the first and still goes behind the
// second, which was already waiting. The second is answered with button 1, so the string is "1",
// "21", "3".
TEST_F(SystemDialog, questionsWaitForEachOther) {
    std::string heard;
    Dialog::ask({"first", "", {"yes"}}, [&](int) {
        heard += "1";
        Dialog::ask({"third", "", {"yes"}}, [&](int) { heard += "3"; });
    });
    Dialog::ask({"second", "", {"yes", "no"}}, [&](int button) { heard += "2" + std::to_string(button); });
    EXPECT_EQ(Dialog::current()->title, "first");
    tap(find(kFirstButton));
    EXPECT_EQ(Dialog::current()->title, "second");
    Dialog::press(1);
    tap(find(kFirstButton));
    EXPECT_EQ(heard, "1213");
    EXPECT_FALSE(Dialog::current());
}
