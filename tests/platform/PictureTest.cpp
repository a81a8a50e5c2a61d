/*
 * Makes small PNG, TIFF and JPEG files in memory and checks the pixels that decodePicture() gets
 * out of them. The makers write known colours with the image libraries and read the files back as
 * bytes, so the tests can also cut and damage them. Expected pixels are always four bytes, red,
 * green, blue and alpha, with the colours multiplied by alpha where the file has one. The last
 * test goes the other way and checks writePng().
 */
#include "platform/Picture.h"

#include "platform/WholeFile.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <png.h>
#include <tiffio.h>
#include <turbojpeg.h>

using namespace platform;
using testing::ElementsAre;

namespace {

using Bytes = std::vector<std::uint8_t>;

// Opaque red, half-clear (200, 100, 50), clear white and opaque blue, two a row.
const Bytes kPixels{255, 0, 0, 255, 200, 100, 50, 128, 255, 255, 255, 0, 0, 0, 255, 255};

Bytes read(const std::string &path) {
    std::size_t size = 0;
    const auto bytes = readWholeFile(path, size);
    return {bytes.get(), bytes.get() + size};
}

Bytes makePng() {
    const TemporaryFolder folder;
    Picture picture{.width = 2, .height = 2, .pixels = kPixels};
    EXPECT_TRUE(writePng(folder.path() + "a.png", picture));
    return read(folder.path() + "a.png");
}

// Of 16 bits a colour and without a word on its gamma, 9 x 9; each pixel's colours count on from those before.
Bytes makeDeepPng(int interlace) {
    const TemporaryFolder folder;
    const std::string path = folder.path() + "a.png";
    std::FILE *file = std::fopen(path.c_str(), "wb");
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_infop info = png_create_info_struct(png);
    png_init_io(png, file);
    png_set_IHDR(png, info, 9, 9, 16, PNG_COLOR_TYPE_RGB, interlace, 0, 0);
    png_write_info(png, info);
    // Three colours of two bytes make 6 bytes a pixel.
    Bytes pixels(9 * 9 * 6);
    // Both bytes of a colour get the same value: colour 5 is 0x0505, which is 5 in eight bits
    // whether the low byte is dropped or the value is scaled. The 243 colours fit in a byte
    // without wrapping.
    for (std::size_t i = 0; i < pixels.size(); ++i)
        pixels[i] = std::uint8_t(i / 2);
    // libpng wants all rows again for each pass. Without interlacing that is one pass of 9 rows;
    // Adam7 has seven, so 63 rows are written and row % 9 starts the picture over.
    for (int row = 0, rows = 9 * png_set_interlace_handling(png); row < rows; ++row)
        png_write_row(png, &pixels[std::size_t(row % 9) * 9 * 6]);
    png_write_end(png, info);
    png_destroy_write_struct(&png, &info);
    std::fclose(file);
    return read(path);
}

Bytes makeTiff(bool hasAlpha, bool isGrey = false) {
    const TemporaryFolder folder;
    const std::string path = folder.path() + "a.tif";
    TIFF *file = TIFFOpen(path.c_str(), "w");
    // Says that the colours in the file are not yet multiplied by alpha, which leaves that to the
    // decoder.
    const std::uint16_t alpha = EXTRASAMPLE_UNASSALPHA;
    TIFFSetField(file, TIFFTAG_IMAGEWIDTH, 2);
    TIFFSetField(file, TIFFTAG_IMAGELENGTH, 2);
    TIFFSetField(file, TIFFTAG_BITSPERSAMPLE, 8);
    // hasAlpha counts as 1, so this gives 1 or 2 samples for grey and 3 or 4 for colour.
    TIFFSetField(file, TIFFTAG_SAMPLESPERPIXEL, (isGrey ? 1 : 3) + hasAlpha);
    TIFFSetField(file, TIFFTAG_PHOTOMETRIC, isGrey ? PHOTOMETRIC_MINISBLACK : PHOTOMETRIC_RGB);
    TIFFSetField(file, TIFFTAG_PLANARCONFIG, PLANARCONFIG_CONTIG);
    TIFFSetField(file, TIFFTAG_COMPRESSION, COMPRESSION_LZW);
    if (hasAlpha)
        TIFFSetField(file, TIFFTAG_EXTRASAMPLES, 1, &alpha);
    for (std::uint32_t row = 0; row < 2; ++row) {
        Bytes line;
        // A row is 8 bytes of kPixels. Each fourth byte is alpha and stays only with hasAlpha;
        // grey keeps only the red of the colours, so its first row with alpha is 255, 255, 200,
        // 128.
        for (std::size_t i = row * 8; i < row * 8 + 8; ++i)
            if (i % 4 == 3 ? hasAlpha : i % 4 == 0 || !isGrey)
                line.push_back(kPixels[i]);
        TIFFWriteScanline(file, line.data(), row);
    }
    TIFFClose(file);
    return read(path);
}

Bytes makeJpeg() {
    Bytes pixels;
    for (int i = 0; i < 64 * 64; ++i)
        pixels.insert(pixels.end(), {200, 100, 50});
    unsigned char *file = nullptr;
    unsigned long size = 0;
    const tjhandle encoder = tjInitCompress();
    // With a null buffer the library allocates the file itself, which is why tjFree must release
    // it. Best quality and full colour resolution keep the flat colour close to what went in.
    tjCompress2(encoder, pixels.data(), 64, 0, 64, TJPF_RGB, &file, &size, TJSAMP_444, 100, 0);
    const Bytes result(file, file + size);
    tjFree(file);
    tjDestroy(encoder);
    return result;
}

} // namespace

TEST(Picture, withAlphaComesOutPremultiplied) {
    for (const Bytes &file : {makePng(), makeTiff(true)}) {
        const auto picture = decodePicture(file);
        ASSERT_TRUE(picture);
        EXPECT_EQ(picture->width, 2);
        EXPECT_EQ(picture->height, 2);
        EXPECT_TRUE(picture->premultiplied);
        // At alpha 128, 200 * 128 / 255 is about 100.4 and becomes 100; likewise 100 becomes 50
        // and 50 becomes 25. The clear white pixel loses its colour altogether.
        EXPECT_THAT(picture->pixels, ElementsAre(255, 0, 0, 255, 100, 50, 25, 128, 0, 0, 0, 0, 0, 0, 255, 255));
    }
}

TEST(Picture, ofGreyWithAlphaIsPremultipliedToo) {
    const auto picture = decodePicture(makeTiff(true, true));
    ASSERT_TRUE(picture && picture->premultiplied);
    // The greys are the reds of kPixels: 255, 200, 255 and 0. The second is halved by its alpha
    // and the third, being clear, becomes 0.
    EXPECT_THAT(picture->pixels, ElementsAre(255, 255, 255, 255, 100, 100, 100, 128, 0, 0, 0, 0, 0, 0, 0, 255));
}

TEST(Picture, ofSixteenBitsKeepsItsColours) {
    Bytes expected;
    // Counts in threes up to 240, so the byte doesn't overflow before the loop ends. Pixel 1 is 3,
    // 4, 5 and opaque.
    for (std::uint8_t colour = 0; colour < 9 * 9 * 3; colour += 3)
        expected.insert(expected.end(), {colour, std::uint8_t(colour + 1), std::uint8_t(colour + 2), 255});
    for (const int interlace : {PNG_INTERLACE_NONE, PNG_INTERLACE_ADAM7})
        EXPECT_EQ(decodePicture(makeDeepPng(interlace)).value_or(Picture()).pixels, expected) << interlace;
}

TEST(Picture, withoutAlphaIsOpaque) {
    const auto fromTiff = decodePicture(makeTiff(false));
    ASSERT_TRUE(fromTiff);
    EXPECT_FALSE(fromTiff->premultiplied);
    // Without alpha in the file, the pixel that was clear white is plain opaque white.
    EXPECT_THAT(fromTiff->pixels, ElementsAre(255, 0, 0, 255, 200, 100, 50, 255, 255, 255, 255, 255, 0, 0, 255, 255));

    const auto fromJpeg = decodePicture(makeJpeg());
    ASSERT_TRUE(fromJpeg);
    EXPECT_FALSE(fromJpeg->premultiplied);
    // Fatal if wrong, since the lines below index into the pixels. The colours have some room
    // because JPEG is lossy.
    ASSERT_EQ(fromJpeg->pixels.size(), 64u * 64 * 4);
    EXPECT_NEAR(fromJpeg->pixels[0], 200, 2);
    EXPECT_NEAR(fromJpeg->pixels[2], 50, 2);
    EXPECT_EQ(fromJpeg->pixels[3], 255);
}

TEST(Picture, damageGivesNothingOrAPicture) {
    for (const Bytes &file : {makePng(), makeTiff(true), makeJpeg()}) {
        // Steps by one byte up to length 64 and then ever more coarsely, 11 at length 640, so the
        // headers are cut at every place.
        for (std::size_t length = 0; length < file.size(); length += 1 + length / 64) {
            const auto picture = decodePicture({file.data(), length});
            // Only what follows the last pixel may be missing.
            EXPECT_TRUE(!picture || length + 16 > file.size()) << length << " of " << file.size();
        }
        for (std::size_t i = 0; i < std::min<std::size_t>(file.size(), 700); ++i) {
            for (const std::uint8_t value : {0, 127, 255}) {
                Bytes damaged = file;
                damaged[i] = value;
                const auto picture = decodePicture(damaged);
                // A changed byte may still leave a readable picture, perhaps of another size; its
                // pixels must then match the size it claims. The unsigned long keeps the product
                // from overflowing an int.
                if (picture)
                    EXPECT_EQ(picture->pixels.size(), picture->width * 4ul * picture->height);
            }
        }
    }
    EXPECT_FALSE(decodePicture({}));
}

TEST(Picture, isWrittenWithItsColoursWhole) {
    const TemporaryFolder folder;
    // PNG stores colours not multiplied by alpha, so they are divided on writing and multiplied
    // again on reading. 100 at alpha 128 is stored as about 199, and 199 * 128 / 255 rounds back
    // to 100.
    const Picture picture{.width = 2, .height = 1, .premultiplied = true, .pixels = {100, 50, 25, 128, 0, 0, 0, 0}};
    ASSERT_TRUE(writePng(folder.path() + "a.png", picture));
    EXPECT_EQ(decodePicture(read(folder.path() + "a.png"))->pixels, picture.pixels);
    // The folder "none" was never made, so the file can't be opened.
    EXPECT_FALSE(writePng(folder.path() + "none/a.png", picture));
}
