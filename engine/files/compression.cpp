#include "engine/files/compression.h"

#include "engine/files/CCFileUtils.h"
#include "platform/WholeFile.h"

#include <zlib.h>

namespace orvel2d {

// More than any picture or map unpacks to; what claims to be larger is damaged or hostile.
static constexpr std::size_t kMostBytes = 1 << 30;

int ZipUtils::inflateMemory(std::span<const std::uint8_t> input, Bytes &output) {
    return inflateMemoryWithHint(input, output, 256 * 1024);
}

int ZipUtils::inflateMemoryWithHint(std::span<const std::uint8_t> input, Bytes &output, std::size_t sizeHint) {
    if (inflateMemoryRaw(input, output, sizeHint) != Z_OK)
        output.clear();
    return static_cast<int>(output.size());
}

// The first stream of the input, which is left with what follows it.
static int inflateFirst(std::span<const std::uint8_t> &input, ZipUtils::Bytes &output, std::size_t sizeHint) {
    output.clear();
    z_stream stream{};
    stream.next_in = const_cast<Bytef *>(input.data());
    stream.avail_in = static_cast<uInt>(input.size());
    int status = inflateInit2(&stream, MAX_WBITS + 32); // 32: tells zlib and gzip headers apart

    // Little packs better than 64 to 1, so a hint beyond that is doubted; the buffer grows if it was right.
    output.resize(std::clamp<std::size_t>(sizeHint, 64, std::min(64 + 64 * input.size(), kMostBytes)));
    while (status == Z_OK) {
        if (stream.total_out == kMostBytes) {
            status = Z_MEM_ERROR;
            break;
        }
        if (stream.total_out == output.size())
            output.resize(std::min(2 * output.size(), kMostBytes));
        stream.next_out = output.data() + stream.total_out;
        stream.avail_out = static_cast<uInt>(output.size() - stream.total_out);
        status = inflate(&stream, Z_NO_FLUSH);
    }
    output.resize(stream.total_out);
    input = input.last(stream.avail_in);
    inflateEnd(&stream);

    if (status == Z_STREAM_END)
        return Z_OK;
    // No progress without more input: the stream was cut short.
    return status == Z_BUF_ERROR || status == Z_NEED_DICT ? Z_DATA_ERROR : status;
}

int ZipUtils::inflateMemoryRaw(std::span<const std::uint8_t> input, Bytes &output, std::size_t sizeHint) {
    return inflateFirst(input, output, sizeHint);
}

// A file may be several packed ones in a row. zlib's own reader of files can miss that the last is cut short.
int ZipUtils::inflateGZipFile(const char *path, Bytes &output) {
    constexpr std::uint8_t kMark[] = {0x1f, 0x8b}; // a packed file begins with it
    output.clear();
    std::size_t size = 0;
    const auto file = platform::readWholeFile(path, size);
    if (!file)
        return -1;
    std::span<const std::uint8_t> rest(file.get(), size);
    if (size < std::size(kMark) || std::memcmp(file.get(), kMark, std::size(kMark)) != 0) {
        if (size > kMostBytes)
            return -1;
        output.assign(rest.begin(), rest.end());
        return static_cast<int>(size);
    }
    Bytes part;
    do {
        if (inflateFirst(rest, part, 64 * 1024) != Z_OK || output.size() + part.size() > kMostBytes) {
            output.clear();
            return -1;
        }
        output.insert(output.end(), part.begin(), part.end());
    } while (!rest.empty() && rest.front() == kMark[0]); // anything else behind a packed file is padding
    return static_cast<int>(output.size());
}

int ZipUtils::inflateCCZFile(const char *fileName, Bytes &output) {
    output.clear();
    unsigned long size = 0;
    const auto file = CCFileUtils::sharedFileUtils()->getFileData(fileName, "rb", &size);
    const std::span<const std::uint8_t> bytes(file.get(), file ? size : 0);

    // "CCZ!", compression type 0, version up to 2, 4 reserved bytes, the unpacked length, a zlib stream; high bytes
    // first. The enciphered form "CCZp" isn't read.
    constexpr std::size_t kHeader = 16;
    if (bytes.size() < kHeader || std::memcmp(bytes.data(), "CCZ!", 4) != 0)
        return -1;
    const auto number = [&](std::size_t offset, std::size_t width) {
        std::size_t value = 0;
        for (const std::uint8_t byte : bytes.subspan(offset, width))
            value = value << 8 | byte;
        return value;
    };
    const std::size_t compressionType = number(4, 2), version = number(6, 2), length = number(12, 4);
    if (compressionType != 0 || version > 2)
        return -1;

    if (inflateMemoryRaw(bytes.subspan(kHeader), output, length) != Z_OK || output.size() != length) {
        output.clear();
        return -1;
    }
    return static_cast<int>(length);
}

} // namespace orvel2d
