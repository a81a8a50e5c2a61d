/*
 * Checks the three ways an image gets its pixels here: copied from raw bytes, decoded from WebP
 * and drawn from text. Each load starts on a fresh image, because the tests look at what a
 * successful or refused load leaves in it. The raw and WebP tests share one small set of pixels,
 * and both expect it back byte for byte.
 */
#include "engine/files/CCImage.h"

#include "engine/base/StrongRef.h"

#include <gmock/gmock.h>
#include <webp/encode.h>

using namespace orvel2d;
using testing::ElementsAreArray;

namespace {

// Four RGBA pixels, 2 x 2. In the second one red 200 exceeds alpha 128, so premultiplying would
// show. No alpha is 0, since lossless WebP may change colours under fully transparent pixels.
const std::vector<std::uint8_t> kPixels{255, 0, 0, 255, 200, 100, 50, 128, 1, 2, 3, 4, 0, 0, 255, 255};

StrongRef<CCImage> image() {
    return StrongRef<CCImage>::adopt(new CCImage());
}

// "口" in a 200 x 100 box, placed by the alignment code: the top row that shows something.
int firstRow(int alignment) {
    const auto text = image();
    EXPECT_TRUE(text->initWithString("口", 200, 100, alignment, "fonts/Arial.ttf", 20, 1, 1, 1, false, 0, 0, 0, 0,
                                     false, 0, 0, 0, 0));
    // The scan below relies on exactly this size.
    EXPECT_EQ(text->getWidth(), 200);
    EXPECT_EQ(text->getHeight(), 100);
    // Rows follow each other, so i / 200 is the row. Byte 3 of a pixel is its alpha; the threshold
    // passes over faint edges.
    for (int i = 0; i < 200 * 100; ++i)
        if (text->getData()[i * 4 + 3] > 100)
            return i / 200;
    return -1;
}

} // namespace

TEST(Image, copiesRawPixels) {
    const auto raw = image();
    ASSERT_TRUE(raw->initWithImageData(kPixels.data(), 16, kCCImageFormatRawData, 2, 2, 8));
    EXPECT_EQ(raw->getWidth(), 2);
    EXPECT_EQ(raw->getHeight(), 2);
    EXPECT_TRUE(raw->hasAlpha());
    EXPECT_FALSE(raw->isPremultipliedAlpha());
    EXPECT_THAT(std::vector(raw->getData(), raw->getData() + 16), ElementsAreArray(kPixels));

    // No size, too few bytes, a side that does not fit, no data.
    EXPECT_FALSE(image()->initWithImageData(kPixels.data(), 16, kCCImageFormatRawData, 0, 2, 8));
    EXPECT_FALSE(image()->initWithImageData(kPixels.data(), 15, kCCImageFormatRawData, 2, 2, 8));
    EXPECT_FALSE(image()->initWithImageData(kPixels.data(), 16, kCCImageFormatRawData, 65536, 1, 8));
    // Two negative sides multiply to a positive 1, so each side has to be checked by itself.
    EXPECT_FALSE(image()->initWithImageData(kPixels.data(), 16, kCCImageFormatRawData, -1, -1, 8));
    EXPECT_FALSE(image()->initWithImageData(nullptr, 16));
}

TEST(Image, decodesWebpOnlyWhenAskedTo) {
    std::uint8_t *file = nullptr;
    // The stride of 8 is two pixels of four bytes. The encoder allocates the file, which is ours
    // to release with WebPFree.
    const std::size_t size = WebPEncodeLosslessRGBA(kPixels.data(), 2, 2, 8, &file);
    const auto webp = image();
    ASSERT_TRUE(webp->initWithImageData(file, static_cast<int>(size), kCCImageFormatWebP));
    EXPECT_FALSE(webp->isPremultipliedAlpha());
    EXPECT_THAT(std::vector(webp->getData(), webp->getData() + 16), ElementsAreArray(kPixels));
    EXPECT_FALSE(image()->initWithImageData(file, static_cast<int>(size), kCCImageFormatUnknown));
    // Tries each beginning of the file from 0 to size - 2 bytes.
    for (std::size_t length = 0; length + 1 < size; ++length) {
        const auto cut = image();
        EXPECT_FALSE(cut->initWithImageData(file, static_cast<int>(length), kCCImageFormatWebP)) << length;
        EXPECT_FALSE(cut->getData());
    }
    WebPFree(file);
}

TEST(Image, placesTextByItsAlignmentCode) {
    const int top = firstRow(0x13);
    EXPECT_GE(top, 0);
    // In 100 rows the text leaves 76 free: the middle position takes half of them, the bottom one
    // all.
    EXPECT_EQ(firstRow(0x33), top + 38);
    EXPECT_EQ(firstRow(0x23), top + 76);
    EXPECT_FALSE(
        image()->initWithString(nullptr, 0, 0, 0x33, "Arial", 20, 1, 1, 1, false, 0, 0, 0, 0, false, 0, 0, 0, 0));
}
