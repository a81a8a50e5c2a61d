/*
 * Fills textures from pictures, raw bytes and text, then checks their sizes, formats and colours.
 * Most checks of colour go through pixelOf, which draws the texture with its own shader program
 * and reads back one pixel, so that a wrong upload shows up and not just a wrong getter. The
 * default pixel format is shared by all textures, so a test that changes it has to put it back.
 */
#include "engine/rendering/CCTexture2D.h"

#include "engine/director/CCConfiguration.h"
#include "engine/files/CCImage.h"
#include "engine/labels/ccFontDefinition.h"
#include "tests/support/Stage.h"
#include "tests/support/drawnColor.h"
#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

StrongRef<CCTexture2D> newTexture() {
    return StrongRef<CCTexture2D>::adopt(new CCTexture2D);
}

StrongRef<CCImage> rawImage(int width, int height, const std::vector<ccColor4B> &pixels) {
    auto image = StrongRef<CCImage>::adopt(new CCImage);
    EXPECT_TRUE(image->initWithImageData(pixels.data(), int(pixels.size() * sizeof(ccColor4B)), kCCImageFormatRawData,
                                         width, height));
    return image;
}

ccColor4B pixelOf(CCTexture2D *texture, float x, float y) {
    // Half a pixel more hits the middle of the texel, where filtering mixes in no neighbour: x =
    // 10 in a texture 64 wide gives 10.5 / 64.
    const ccTex2F place{(x + 0.5f) / texture->getPixelsWide(), (y + 0.5f) / texture->getPixelsHigh()};
    return drawnColor(texture->getShaderProgram(), texture, {}, place);
}

} // namespace

// Colours lose what their format has no bits for. Odd widths need rows that end anywhere.
TEST(Texture, keepsPicturesInTheDefaultFormat) {
    const Stage stage;
    const ccColor4B other = ccc4(1, 2, 3, 4), color = ccc4(255, 200, 9, 127);
    // The last pixel is the one looked at, since a wrong row length shifts it the most. Three
    // pixels take 3 bytes in A8, 6 in RGB565 and 9 in RGB888, so rows taken as padded to four
    // bytes would put something else there.
    const auto image = rawImage(3, 3, {other, other, other, other, other, other, other, other, color});
    struct Case {
        CCTexture2DPixelFormat format;
        ccColor4B expected;
    };
    // Green 200 keeps 12 in four bits, shown as 12 * 17 = 204; 25 in five bits, shown as 206; and
    // 50 in six bits, shown as 202. Alpha 127 lacks the top bit, so a single bit of alpha gives 0.
    const Case cases[] = {
        {kCCTexture2DPixelFormat_RGBA8888, color},
        {kCCTexture2DPixelFormat_RGBA4444, ccc4(255, 204, 0, 119)},
        {kCCTexture2DPixelFormat_RGB5A1, ccc4(255, 206, 8, 0)},
        {kCCTexture2DPixelFormat_RGB565, ccc4(255, 202, 8, 255)},
        {kCCTexture2DPixelFormat_RGB888, ccc4(255, 200, 9, 255)},
        {kCCTexture2DPixelFormat_A8, ccc4(0, 0, 0, 127)},
    };
    for (const Case &it : cases) {
        SCOPED_TRACE(it.format);
        CCTexture2D::setDefaultAlphaPixelFormat(it.format);
        const auto texture = newTexture();
        EXPECT_TRUE(texture->initWithImage(image));
        EXPECT_EQ(texture->getPixelFormat(), it.format);
        const ccColor4B pixel = pixelOf(texture, 2, 2);
        EXPECT_NEAR(pixel.r, it.expected.r, 1);
        EXPECT_NEAR(pixel.g, it.expected.g, 1);
        EXPECT_NEAR(pixel.b, it.expected.b, 1);
        EXPECT_NEAR(pixel.a, it.expected.a, 1);
    }
    CCTexture2D::setDefaultAlphaPixelFormat(kCCTexture2DPixelFormat_Default);
}

TEST(Texture, takesPicturesUpToTheLargestSize) {
    const Stage stage;
    const int largest = CCConfiguration::sharedConfiguration()->getMaxTextureSize();
    ASSERT_LT(largest, 0xffff);
    const auto init = [&](int width) {
        return newTexture()->initWithImage(rawImage(width, 1, std::vector<ccColor4B>(width)));
    };
    EXPECT_TRUE(init(largest));
    EXPECT_FALSE(init(largest + 1));
    EXPECT_FALSE(newTexture()->initWithImage(nullptr));
}

TEST(Texture, measuresInPointsAndInPixels) {
    const Stage stage;
    const std::vector<std::uint8_t> grey(64 * 32, 100);
    const auto texture = newTexture();
    // The content covers 48 of 64 columns and 16 of 32 rows, hence 0.75 and 0.5 below.
    texture->initWithData(grey.data(), kCCTexture2DPixelFormat_I8, 64, 32, CCSize(48, 16));
    EXPECT_EQ(texture->getMaxS(), 0.75f);
    EXPECT_EQ(texture->getMaxT(), 0.5f);
    EXPECT_TRUE(texture->getContentSize().equals(CCSize(48, 16)));
    EXPECT_EQ(pixelOf(texture, 10, 10), ccc4(100, 100, 100, 255));
}

TEST(Texture, showsText) {
    const Stage stage;
    ccFontDefinition definition;
    definition.fontSize = 20;
    definition.dimensions = CCSize(100, 60);
    definition.horizontalAlignment = kCCTextAlignmentRight;
    definition.verticalAlignment = kCCVerticalTextAlignmentBottom;
    definition.fillColor = ccc3(255, 0, 0);
    const auto texture = newTexture();
    // The box is far larger than one letter of size 20, so the block fills the lower right corner
    // and leaves the left and the top empty. Rows count from the top here: y = 50 lies ten above
    // the lower edge.
    ASSERT_TRUE(texture->initWithString("\u2588", definition)); // a full block
    EXPECT_TRUE(texture->getContentSizeInPixels().equals(CCSize(100, 60)));
    EXPECT_EQ(pixelOf(texture, 94, 50), ccc4(255, 0, 0, 255));
    EXPECT_EQ(pixelOf(texture, 5, 50).a, 0);
    EXPECT_EQ(pixelOf(texture, 94, 5).a, 0);

    definition.verticalAlignment = static_cast<CCVerticalTextAlignment>(3);
    EXPECT_FALSE(newTexture()->initWithString("text", definition));
}
