/*
 * Presents small textures in windows of several shapes and reads single pixels back. The picture
 * keeps its proportions, so a window of another shape leaves bands beside it or above and below;
 * the numbers in the tests are the last pixels on either side of those edges or close to them. The
 * display has to be open before a texture is made, as that needs its GL context.
 */
#include "platform/Display.h"

#include <GLES2/gl2.h>
#include <SDL.h>
#include <gmock/gmock.h>

using namespace platform;
using testing::ElementsAre;

namespace {

// Four colours: red and green below, blue and white above.
GLuint makePicture() {
    // An alpha of 9 would make the colours almost vanish if the picture were blended with it.
    constexpr std::uint8_t pixels[] = {255, 0, 0, 9, 0, 255, 0, 9, 0, 0, 255, 9, 255, 255, 255, 9};
    GLuint texture = 0;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, 2, 2, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    // With the default repeat, a filtered pixel at the border could mix in the colour of the
    // opposite side.
    for (const GLenum edge : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, edge, GL_CLAMP_TO_EDGE);
    return texture;
}

std::string shown(int x, int y) {
    std::uint8_t color[4];
    glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, color);
    char text[7];
    std::snprintf(text, sizeof text, "%02x%02x%02x", color[0], color[1], color[2]);
    return text;
}

} // namespace

TEST(Display, showsThePictureWholeInAnyWindow) {
    ASSERT_TRUE(Display::open("Display", {300, 500}));
    const GLuint picture = makePicture();
    Display::present(picture);
    EXPECT_THAT((std::vector{shown(0, 0), shown(299, 0), shown(0, 499), shown(299, 499)}),
                ElementsAre("ff0000", "00ff00", "0000ff", "ffffff"));

    // The picture is 200 by 333 here, which leaves 33 rows free at each end: row 20 is dark and
    // row 40 red, row 360 white and row 380 dark.
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 200, 400); // two thirds as large, with the dark above and below
    EXPECT_EQ(Display::size().height, 500);
    Display::present(picture);
    EXPECT_THAT((std::vector{shown(0, 20), shown(0, 40), shown(199, 360), shown(199, 380)}),
                ElementsAre("14242e", "ff0000", "ffffff", "14242e"));

    // 75 units at two thirds are 50 pixels, so the lower edge moves from row 33 to row 83, between
    // the two rows read below.
    Display::slide(0, 75); // up by 50 of the window's pixels
    Display::present(picture);
    EXPECT_THAT((std::vector{shown(0, 80), shown(0, 90), shown(199, 390)}), ElementsAre("14242e", "ff0000", "ffffff"));
    Display::close();
}

TEST(Display, paintsOnlyThePartsThatAreSaidToHaveChanged) {
    ASSERT_TRUE(Display::open("Display", {300, 500}));
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 200, 400);
    Display::present(makePicture());
    const GLuint other = makePicture();
    constexpr std::uint8_t black[4 * 4]{};
    // Blackens the texture that makePicture() has just left bound.
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 2, 2, GL_RGBA, GL_UNSIGNED_BYTE, black);
    constexpr Display::Box kLowerLeft{0, 0, 150, 250};
    // The box covers 100 by 167 pixels of the window, up to column 99 and row 199. Outside it the
    // colours of the first picture have to remain.
    Display::present(other, {&kLowerLeft, 1});
    EXPECT_THAT((std::vector{shown(0, 20), shown(0, 40), shown(99, 199), shown(199, 40), shown(199, 360)}),
                ElementsAre("14242e", "000000", "000000", "00ff00", "ffffff"));
    Display::close();
}

TEST(Display, hangsCurtainsBesideThePicture) {
    ASSERT_TRUE(Display::open("Display", {300, 500}));
    const GLuint picture = makePicture();
    // The picture is 60 wide and stands in columns 120 to 179, with 120 columns of curtain on each
    // side.
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 300, 100); // a fifth as large
    Display::present(picture);
    EXPECT_THAT((std::vector{shown(119, 50), shown(120, 10), shown(179, 10), shown(180, 50)}),
                ElementsAre("4c1d1f", "ff0000", "00ff00", "4c1d1f"));
    EXPECT_EQ(shown(119 - 3, 50), "3d1718") << "the second fold";
    // Pairs columns at the same distance from the picture: the curtains mirror each other and
    // reach to the window's edge without a dark gap.
    for (int away = 0; away < 120; ++away) {
        EXPECT_EQ(shown(119 - away, 50), shown(180 + away, 50)) << away;
        EXPECT_NE(shown(119 - away, 50), "14242e") << away;
    }
    Display::close();
}

// Sets GL state that would spoil the drawing if present() took it over, such as a scissor box of
// one pixel. The picture must come out whole and each setting must be back afterwards.
TEST(Display, leavesTheGLAsItWas) {
    ASSERT_TRUE(Display::open("Display", {30, 50}));
    const GLuint picture = makePicture();
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, picture);
    glEnable(GL_BLEND);
    glEnable(GL_SCISSOR_TEST);
    glScissor(0, 0, 1, 1);
    glViewport(1, 2, 3, 4);
    glClearColor(1, 0.2f, 0, 1);
    Display::present(picture);
    EXPECT_EQ(shown(20, 40), "ffffff");

    const auto get = [](GLenum what) {
        std::array<GLint, 4> values{};
        glGetIntegerv(what, values.data());
        return values;
    };
    EXPECT_EQ(get(GL_ACTIVE_TEXTURE)[0], GL_TEXTURE1);
    EXPECT_EQ(get(GL_TEXTURE_BINDING_2D)[0], GLint(picture));
    EXPECT_EQ(get(GL_CURRENT_PROGRAM)[0], 0);
    EXPECT_THAT(get(GL_VIEWPORT), ElementsAre(1, 2, 3, 4));
    EXPECT_THAT(get(GL_SCISSOR_BOX), ElementsAre(0, 0, 1, 1));
    EXPECT_TRUE(glIsEnabled(GL_BLEND));
    EXPECT_TRUE(glIsEnabled(GL_SCISSOR_TEST));
    EXPECT_FALSE(glIsEnabled(GL_DEPTH_TEST));
    // The clear colour shows in the result: 0.2 of 255 is 51, hexadecimal 33.
    glClear(GL_COLOR_BUFFER_BIT);
    EXPECT_EQ(shown(0, 0), "ff3300");
    glActiveTexture(GL_TEXTURE0);
    EXPECT_EQ(get(GL_TEXTURE_BINDING_2D)[0], GLint(picture)); // from its making
    Display::close();
}
