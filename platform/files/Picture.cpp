/*
 * Decodes PNG, JPEG and TIFF from memory into RGBA of 8 bits a channel, and writes pictures as
 * PNG. decodePicture chooses the decoder by the first bytes of the file. Each decoder sizes the
 * picture through Picture::resize, which holds the limits, before it fills in pixels. The flag
 * premultiplied says whether the colours are already multiplied by alpha; writePng divides them
 * again, since PNG stores them unmultiplied.
 */
#include "platform/Picture.h"

#include <algorithm>
#include <cstring>
#include <memory>
#include <png.h>
#include <tiffio.h>
#include <turbojpeg.h>

namespace platform {

namespace {

using Bytes = std::span<const std::uint8_t>;

constexpr std::size_t kMostPixels = 1 << 26; // 256 MB; beyond it a damaged header is likelier than a picture

bool startsWith(Bytes file, std::string_view signature) {
    return file.size() >= signature.size() && std::memcmp(file.data(), signature.data(), signature.size()) == 0;
}

// Adding 127 rounds to the nearest: 101 at alpha 128 would be 50.7, and 13055 / 255 gives 51. At
// alpha 255 a colour stays as it is.
void premultiply(Picture &picture) {
    for (std::size_t i = 0; i < picture.pixels.size(); i += 4) {
        std::uint8_t *pixel = &picture.pixels[i];
        for (int channel = 0; channel < 3; ++channel)
            pixel[channel] = std::uint8_t((pixel[channel] * pixel[3] + 127) / 255);
    }
    picture.premultiplied = true;
}

// libpng's simplified reader gets pictures of 16 bits wrong. This one leaves a damaged file by a long jump, so `read`
// holds nothing that has a destructor.
class PngReader {
public:
    explicit PngReader(Bytes file) : m_rest(file) {}
    PngReader(const PngReader &) = delete;
    PngReader &operator=(const PngReader &) = delete;
    ~PngReader() { png_destroy_read_struct(&m_png, &m_info, nullptr); }

    bool read(Picture &picture) {
        // Covers both structs, since without m_png there is no m_info either.
        if (!m_info)
            return false;
        // Must be set before the calls below: fail jumps back to here, and setjmp then returns
        // nonzero.
        if (setjmp(png_jmpbuf(m_png)))
            return false;
        png_set_read_fn(m_png, &m_rest, take);
        png_read_info(m_png, m_info);
        if (!picture.resize(png_get_image_width(m_png, m_info), png_get_image_height(m_png, m_info)))
            return false;
        // Asked before askForRgba, which gives an alpha channel to pictures that have none and
        // updates the info accordingly.
        const bool hasAlpha =
            (png_get_color_type(m_png, m_info) & PNG_COLOR_MASK_ALPHA) || png_get_valid(m_png, m_info, PNG_INFO_tRNS);
        // An interlaced file takes 7 passes over the same rows, each adding to what the earlier
        // ones left there; any other file takes one.
        for (int pass = askForRgba(); pass > 0; --pass)
            for (int y = 0; y < picture.height; ++y)
                png_read_row(m_png, &picture.pixels[std::size_t(y) * std::size_t(picture.width) * 4], nullptr);
        if (hasAlpha)
            premultiply(picture);
        return true;
    }

private:
    // Gives the number of passes over the rows.
    int askForRgba() {
        // Palettes, small greys and transparent colours become full samples, 16 bits become 8,
        // grey becomes RGB, and a missing alpha is set to opaque. So each row fills exactly width
        // * 4 bytes, as read expects. It has to happen after the header and before the first row.
        png_set_expand(m_png);
        png_set_scale_16(m_png);
        png_set_gray_to_rgb(m_png);
        png_set_add_alpha(m_png, 0xFF, PNG_FILLER_AFTER);
        png_set_alpha_mode(m_png, PNG_ALPHA_PNG, PNG_DEFAULT_sRGB); // also the gamma of a file that names none
        const int passes = png_set_interlace_handling(m_png);
        png_read_update_info(m_png, m_info);
        return passes;
    }

    static void take(png_structp png, png_bytep target, std::size_t size) {
        Bytes &rest = *static_cast<Bytes *>(png_get_io_ptr(png));
        // png_error doesn't return, so nothing is copied from beyond the end.
        if (size > rest.size())
            png_error(png, "cut short");
        std::copy_n(rest.begin(), size, target);
        rest = rest.subspan(size);
    }
    // Damage shows in the result; libpng would also print it.
    static void fail(png_structp png, png_const_charp) { png_longjmp(png, 1); }
    static void warn(png_structp, png_const_charp) {}

    // What libpng hasn't taken yet. m_png must stay declared before m_info, which is made from it.
    Bytes m_rest;
    png_structp m_png = png_create_read_struct(PNG_LIBPNG_VER_STRING, nullptr, fail, warn);
    png_infop m_info = png_create_info_struct(m_png);
};

bool decodeJpeg(Bytes file, Picture &picture) {
    // The header is read first, because the picture needs its size before the pixels can be
    // written. The pitch of 0 means rows without gaps.
    const std::unique_ptr<void, decltype(&tjDestroy)> decoder(tjInitDecompress(), &tjDestroy);
    int width = 0;
    int height = 0;
    int subsampling = 0;
    int colors = 0;
    // A warning means missing data, which would be filled with grey.
    return tjDecompressHeader3(decoder.get(), file.data(), file.size(), &width, &height, &subsampling, &colors) == 0 &&
           picture.resize(std::size_t(width), std::size_t(height)) &&
           tjDecompress2(decoder.get(), file.data(), file.size(), picture.pixels.data(), width, 0, height, TJPF_RGBA,
                         TJFLAG_STOPONWARNING | TJFLAG_ACCURATEDCT) == 0;
}

// What libtiff reads from in place of a file.
struct TiffSource {
    Bytes bytes;
    std::size_t position = 0;

    static TiffSource &of(thandle_t handle) { return *static_cast<TiffSource *>(handle); }

    // Gives what is left when more is asked for: at 90 of 100 bytes, a request for 20 gets 10. The
    // inner min is for a position beyond the end, where the subtraction would wrap round to a huge
    // count; at 120 it gives 0.
    static tmsize_t read(thandle_t handle, void *target, tmsize_t size) {
        TiffSource &source = of(handle);
        const std::size_t count =
            std::min(std::size_t(size), source.bytes.size() - std::min(source.position, source.bytes.size()));
        if (count)
            std::memcpy(target, source.bytes.data() + source.position, count);
        source.position += count;
        return tmsize_t(count);
    }

    static tmsize_t write(thandle_t, void *, tmsize_t) { return 0; }

    // Doesn't check the position, since read copes with one past the end.
    static toff_t seek(thandle_t handle, toff_t offset, int from) {
        TiffSource &source = of(handle);
        const std::size_t base = from == SEEK_CUR ? source.position : from == SEEK_END ? source.bytes.size() : 0;
        return source.position = base + offset;
    }

    static int close(thandle_t) { return 0; }
    static toff_t size(thandle_t handle) { return of(handle).bytes.size(); }
};

// The two greys are 0, where the lowest value is white, and 1, where it is black.
bool isInterleavedGrey(TIFF *tiff) {
    std::uint16_t colours = 0;
    std::uint16_t planes = 0;
    return TIFFGetField(tiff, TIFFTAG_PHOTOMETRIC, &colours) && colours <= PHOTOMETRIC_MINISBLACK &&
           TIFFGetFieldDefaulted(tiff, TIFFTAG_PLANARCONFIG, &planes) && planes == PLANARCONFIG_CONTIG;
}

bool decodeTiff(Bytes file, Picture &picture) {
    // Damage shows in the result; libtiff would also print it.
    static const bool s_silent = (TIFFSetErrorHandler(nullptr), TIFFSetWarningHandler(nullptr), true);
    (void)s_silent;

    // Declared before the handle, so it is still there when TIFFClose calls close. The "m" in the
    // mode turns off memory mapping, which is why no mapping functions are given.
    TiffSource source{file};
    const std::unique_ptr<TIFF, decltype(&TIFFClose)> tiff(
        TIFFClientOpen("picture", "rm", &source, TiffSource::read, TiffSource::write, TiffSource::seek,
                       TiffSource::close, TiffSource::size, nullptr, nullptr),
        &TIFFClose);
    if (!tiff)
        return false;
    std::uint32_t width = 0;
    std::uint32_t height = 0;
    TIFFGetField(tiff.get(), TIFFTAG_IMAGEWIDTH, &width);
    TIFFGetField(tiff.get(), TIFFTAG_IMAGELENGTH, &height);
    // A size that the file doesn't name stays 0, which resize refuses. libtiff packs a pixel into
    // one number with red lowest, which a little-endian machine stores as R, G, B, A.
    if (!picture.resize(width, height) ||
        !TIFFReadRGBAImageOriented(tiff.get(), width, height, reinterpret_cast<std::uint32_t *>(picture.pixels.data()),
                                   ORIENTATION_TOPLEFT, 1))
        return false;

    // libtiff has multiplied the colours already, but for grey that lies beside its alpha.
    std::uint16_t count = 0;
    // Points into libtiff's own memory, and is looked at only when the tag was found with at least
    // one entry.
    std::uint16_t *kinds = nullptr;
    picture.premultiplied = TIFFGetField(tiff.get(), TIFFTAG_EXTRASAMPLES, &count, &kinds) && count > 0 &&
                            (kinds[0] == EXTRASAMPLE_ASSOCALPHA || kinds[0] == EXTRASAMPLE_UNASSALPHA);
    if (picture.premultiplied && kinds[0] == EXTRASAMPLE_UNASSALPHA && isInterleavedGrey(tiff.get()))
        premultiply(picture);
    return true;
}

} // namespace

// A refused size leaves the picture as it was. Otherwise all pixels become 0, and memory that the
// vector already has is used again, which is what the room given to decodePicture is for.
bool Picture::resize(std::size_t newWidth, std::size_t newHeight) {
    if (newWidth < 1 || newHeight < 1 || newWidth > kMaxPictureSide || newHeight > kMaxPictureSide ||
        newWidth * newHeight > kMostPixels)
        return false;
    width = int(newWidth);
    height = int(newHeight);
    pixels.assign(newWidth * newHeight * 4, 0);
    return true;
}

std::optional<Picture> decodePicture(std::span<const std::uint8_t> file, std::vector<std::uint8_t> room) {
    Picture picture{.pixels = std::move(room)};
    bool decoded = false;
    // The TIFF signatures need their length spelled out, because a plain literal would end at the
    // zero byte. II marks little-endian files, MM big-endian ones.
    if (startsWith(file, "\x89PNG"))
        decoded = PngReader(file).read(picture);
    else if (startsWith(file, "\xff\xd8"))
        decoded = decodeJpeg(file, picture);
    else if (startsWith(file, {"II*\0", 4}) || startsWith(file, {"MM\0*", 4}))
        decoded = decodeTiff(file, picture);
    if (!decoded)
        return std::nullopt;
    return picture;
}

// Works on a copy. At alpha 128 a 51 becomes 13069 / 128 = 102, though it may have come from 101:
// the rounding can't be undone. Alpha 0 is skipped, as it would divide by zero, and the min
// catches colours greater than their alpha.
bool writePng(const std::string &path, const Picture &picture) {
    std::vector<std::uint8_t> pixels = picture.pixels;
    for (std::size_t i = 0; picture.premultiplied && i < pixels.size(); i += 4) {
        const int alpha = pixels[i + 3];
        for (std::size_t channel = i; alpha && channel < i + 3; ++channel)
            pixels[channel] = std::uint8_t(std::min(255, (pixels[channel] * 255 + alpha / 2) / alpha));
    }
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(picture.width);
    image.height = png_uint_32(picture.height);
    image.format = PNG_FORMAT_RGBA;
    // The first 0 asks for no conversion to 8 bits, the second means rows without gaps.
    return png_image_write_to_file(&image, path.c_str(), 0, pixels.data(), 0, nullptr);
}

} // namespace platform
