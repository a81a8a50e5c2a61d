/*
 * Reads the statistics display back from the drawn picture. A digit image in which each character
 * is a block of one colour goes into a temporary folder, that folder becomes the package folder,
 * and the label is built from it, in that order. The tests then draw frames and turn the colours
 * at known places into text again.
 */
#include "engine/director/CCDirector.h"

#include "engine/nodes/CCLayerColor.h"
#include "engine/rendering/CCTexture2D.h"
#include "platform/Clock.h"
#include "platform/Folders.h"
#include "platform/Picture.h"
#include "tests/support/Allocations.h"
#include "tests/support/Stage.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

constexpr std::string_view kCharacters = "./0123456789";
constexpr float kScale = 1280 / 320;
constexpr const char *kDigitsFile = "cc_fps_images.png";

// A plain colour stands for each character, so that a picture can be read like text.
ccColor3B colorOf(std::size_t character) {
    // Red tells the characters apart: 68 for '.', the first, up to 17 * 15 = 255 for '9', the
    // twelfth, so the product still fits a byte.
    return ccc3(static_cast<std::uint8_t>(17 * (character + 4)), 0, 136);
}

void writeDigits(const std::string &path) {
    platform::Picture digits;
    digits.resize(256, 32);
    for (std::size_t i = 0; i < digits.pixels.size(); i += 4) {
        // Cells are 12 pixels wide: column 25 falls in cell 2, which is '0'. The twelve cells end
        // at column 144, and what lies beyond stays as resize() left it, like the last row.
        const std::size_t character = i / 4 % 256 / 12, row = i / 4 / 256;
        if (character >= kCharacters.size() || row == 31)
            continue;
        const ccColor3B color = colorOf(character);
        digits.pixels[i] = color.r;
        digits.pixels[i + 1] = color.g;
        digits.pixels[i + 2] = color.b;
        digits.pixels[i + 3] = 255;
    }
    // A fatal assertion returns from the function, which is why this one returns nothing.
    ASSERT_TRUE(platform::writePng(path, digits));
}

class StatisticsTest : public testing::Test {
protected:
    void SetUp() override {
        writeDigits(folder.path() + kDigitsFile);
        platform::Folders::setPackage(folder.path());
        director->createStatsLabel();
        director->setDisplayStats(true);
    }

    // The package folder is static state and would outlast the fixture.
    void TearDown() override { platform::Folders::setPackage(""); }

    // What stands in the given place of the lower left corner; a space where the stage shows through.
    std::string read(float y) const {
        std::string text;
        // Starts in the middle of the first cell and moves on by one cell: 24, 72, 120 and so on.
        // An unknown colour adds a space, so the loop ends after five places whatever is drawn.
        for (float x = 6 * kScale; text.size() < 5; x += 12 * kScale) {
            const ccColor3B color = stage.pixel(x, y * kScale);
            std::size_t character = 0;
            while (character < kCharacters.size() && colorOf(character) != color)
                ++character;
            text += character < kCharacters.size() ? kCharacters[character] : ' ';
        }
        return text;
    }
    std::string framesPerSecond() const { return read(8); }
    std::string secondsPerFrame() const { return read(24); }
    std::string drawCalls() const { return read(60); }

    Stage stage{192, 320};
    // Initialised from the stage, which must therefore be declared before it.
    CCDirector *director = stage.director();
    TemporaryFolder folder;
};

TEST_F(StatisticsTest, showsTrueNumbersEveryHalfSecond) {
    for (int i = 0; i < 12; ++i)
        stage.show(CCLayerColor::create());
    director->SetUpdateFunction([](float) { platform::Clock::advance(4000); }); // each frame takes that long
    // One frame is less than half a second, so the starting texts still stand.
    stage.frame(0.016);
    EXPECT_EQ(framesPerSecond(), "00.0 ");
    EXPECT_EQ(secondsPerFrame(), "0.000");
    EXPECT_EQ(drawCalls(), "000  ");

    // A frame lasts 0.016 s plus the 4 ms of the update function, 0.020 s in all, hence 50 a
    // second. The layers make the 12 draw calls.
    stage.frames(60, 0.016);
    EXPECT_EQ(framesPerSecond(), "50.0 ");
    EXPECT_EQ(secondsPerFrame(), "0.004");
    EXPECT_EQ(drawCalls(), "  12 ");

    stage.frames(40, 0.036); // the GL makes some of its own on first use
    const std::size_t before = allocationCount();
    // At 0.040 s each these frames span 1.6 s, so the numbers are renewed several times, and that
    // must not allocate.
    stage.frames(40, 0.036);
    EXPECT_EQ(framesPerSecond(), "25.0 ");
    EXPECT_EQ(allocationCount(), before);
}

TEST_F(StatisticsTest, damagedDigitsLeaveEverythingElseAlone) {
    folder.write(kDigitsFile, "\x89PNG, or not");
    director->createStatsLabel();
    // The default format is shared by later textures, so a failed load must not leave another one
    // behind.
    EXPECT_EQ(CCTexture2D::defaultAlphaPixelFormat(), kCCTexture2DPixelFormat_RGBA8888);
    stage.frame();
    EXPECT_EQ(framesPerSecond(), "     ");
}

} // namespace
