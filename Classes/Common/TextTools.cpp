/*
 * Helpers for raw buffers, formatted text, splitting and UTF-8 checks. The bounded copies also
 * serve the formatter, which hands out buffers of a ring and calls vsnprintf only after the
 * conversions of the format have been matched with the kinds of the arguments. Line reading takes
 * a whole file and cuts it up itself, and validation walks from lead byte to lead byte.
 */
#include "Classes/Common/TextTools.h"

#include "Classes/Common/GameLog.h"
#include "engine/files/CCFileUtils.h"

#include <algorithm>
#include <array>
#include <cstdarg>
#include <cstdint>
#include <cstdio>
#include <cstring>
#include <optional>
#include <string_view>
#include <unistd.h>

int sleepMs(int milliseconds) {
    // usleep counts microseconds: 5 becomes 5000. Zero and negative values return at once, since
    // the cast would turn a negative into a huge wait.
    return milliseconds > 0 ? usleep(static_cast<useconds_t>(milliseconds) * 1000) : 0;
}

void *fillMemory(void *target, int value, int length) {
    return std::memset(target, value, length);
}

char *copyStringN(char *target, const char *source, int n) {
    std::strncpy(target, source, n);
    target[n] = '\0';
    return target;
}

char *copyStringTerminated(char *target, const char *source, int n) {
    // Looking one byte past n tells a source of exactly n from a longer one. With n = 4, "abcd" is
    // copied whole with its zero at index 4, while "abcde" measures 5 and becomes "abc" with its
    // zero at index 3.
    const auto length = static_cast<int>(strnlen(source, static_cast<std::size_t>(n) + 1));
    return copyStringN(target, source, length == n ? n : std::max(n - 1, 0));
}

bool isNonEmptyString(const char *text) {
    return text && *text;
}

std::string oneLine(std::string_view text) {
    std::string line(text);
    // Taken as unsigned, the bytes of UTF-8 letters are 0x80 and above and stay as they are.
    std::ranges::replace_if(
        line, [](unsigned char letter) { return letter < ' '; }, ' ');
    // These line ends take two or three bytes in UTF-8, so each is replaced as a sequence and
    // leaves a single blank.
    for (const std::string_view lineEnd : {"\u0085", "\u2028", "\u2029"})
        for (std::size_t place = 0; (place = line.find(lineEnd, place)) != std::string::npos;)
            line.replace(place, lineEnd.size(), " ");
    return line;
}

namespace textTools {

// The kinds that a printf format reads, or nothing when it holds what we never pass.
static std::optional<std::string> kindsOf(std::string_view format) {
    std::string kinds;
    for (std::size_t i = format.find('%'); i < format.size(); i = format.find('%', i + 1)) {
        bool isLong = false;
        while (++i < format.size() && std::strchr("-+ #0123456789.*hlzjt", format[i])) {
            // 'h' doesn't count as long, because a short argument is promoted to int on its way
            // through the ellipsis.
            isLong = isLong || std::strchr("lzjt", format[i]);
            // A star reads an int of its own before the value: "%*d" gives "ii", "%-5ld" gives
            // "l".
            if (format[i] == '*')
                kinds += 'i';
        }
        switch (i < format.size() ? format[i] : '\0') {
        case '%':
            break;
        case 'd':
        case 'i':
        case 'u':
        case 'x':
        case 'X':
        case 'o':
            kinds += isLong ? 'l' : 'i';
            break;
        case 'f':
        case 'F':
        case 'e':
        case 'E':
        case 'g':
        case 'G':
            kinds += 'f';
            break;
        case 'c':
        case 's':
        case 'p':
            if (isLong) // wide letters
                return std::nullopt;
            kinds += format[i] == 'c' ? 'i' : format[i];
            break;
        default:
            return std::nullopt;
        }
    }
    return kinds;
}

// What the arguments don't all need is harmless; an argument too few or of another kind is not.
static bool fits(const char *format, std::string_view kinds) {
    const auto wanted = kindsOf(format);
    // For the kinds "is", the formats "%d" and "%d %s" fit, but "%s" doesn't, as it would read the
    // int as a pointer.
    return wanted && kinds.starts_with(*wanted);
}

const char *formatChecked(const char *format, const char *kinds, ...) {
    static std::array<std::array<char, 512>, 32> s_ring;
    static std::uint32_t s_calls = 0;
    // 32 divides the range of the counter, so the turn goes on unbroken when it wraps. A text is
    // overwritten by the 32nd call after its own.
    auto &buffer = s_ring[s_calls++ % s_ring.size()];
    if (!format)
        format = "";
    // No argument is read on this path; the format itself is copied, cut to 511 bytes.
    if (!fits(format, kinds))
        return copyStringN(buffer.data(), format, buffer.size() - 1);
    std::va_list arguments;
    va_start(arguments, kinds);
    std::vsnprintf(buffer.data(), buffer.size(), format, arguments);
    va_end(arguments);
    return buffer.data();
}

} // namespace textTools

std::string clockText(int seconds) {
    // 3725 gives 1, 62 % 60 = 2 and 5. Hours aren't wrapped, so 360000 gives "100:00:00".
    return formatString("%02d:%02d:%02d", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

int splitString(const std::string &text, const char *delimiter, std::vector<std::string> &pieces) {
    const std::string_view between = delimiter;
    std::size_t start = 0;
    // An empty delimiter would be found at every place without moving on, so the text then stays
    // one piece.
    if (!between.empty())
        for (std::size_t end; (end = text.find(between, start)) != std::string::npos; start = end + between.size())
            pieces.push_back(text.substr(start, end - start));
    const std::string rest = text.substr(start);
    // "a,,b" gives "a", "" and "b"; "a," and "a,\n" give only "a". A line end behind other letters
    // stays in its piece.
    if (!rest.empty() && rest != "\n" && rest != "\r\n")
        pieces.push_back(rest);
    return static_cast<int>(pieces.size());
}

int splitCString(const char *text, const char *delimiter, std::vector<std::string> &pieces) {
    return splitString(text, delimiter, pieces);
}

int readLines(std::vector<std::string> &lines, const std::string &fileName) {
    constexpr std::size_t kByteOrderMark = 3;
    unsigned long size = 0;
    const auto bytes = orvel2d::CCFileUtils::sharedFileUtils()->getFileData(fileName, "r", &size);
    // A file that is missing or has nothing behind the first three bytes adds no line.
    if (!bytes || size <= kByteOrderMark)
        return static_cast<int>(lines.size());

    std::string_view rest(reinterpret_cast<const char *>(bytes.get()), size);
    rest.remove_prefix(kByteOrderMark);
    for (std::size_t end; (end = rest.find('\n')) != std::string_view::npos; rest.remove_prefix(end + 1)) {
        std::string line(rest.substr(0, end));
        if (line.ends_with('\r'))
            line.pop_back();
        else
            logError("Filename = [%s],[%s]", fileName.c_str(), line.c_str());
        lines.push_back(std::move(line));
    }
    // What follows the last '\n' is added even when empty, so a file that ends in a line end
    // yields a last empty line.
    lines.emplace_back(rest);
    return static_cast<int>(lines.size());
}

bool checkUtf8Trail(const char *text, int textLength, int lead, int sequenceLength) {
    const auto isTrail = [](char byte) { return (byte & 0xC0) == 0x80; };
    // The length is compared first, so that no byte behind the text is read. A sequence of one
    // byte has no trail and passes.
    return lead + sequenceLength <= textLength && std::all_of(text + lead + 1, text + lead + sequenceLength, isTrail);
}

// 0 for a byte that no sequence starts with.
static int utf8SequenceLength(unsigned char lead) {
    // The gaps are the trail bytes 0x80 to 0xBF, and 0xFE and 0xFF.
    constexpr struct {
        unsigned char first, last;
        int length;
    } kLeads[] = {{0x00, 0x7F, 1}, {0xC0, 0xDF, 2}, {0xE0, 0xEF, 3}, {0xF0, 0xF7, 4}, {0xF8, 0xFB, 5}, {0xFC, 0xFD, 6}};
    for (const auto &[first, last, length] : kLeads)
        if (lead >= first && lead <= last)
            return length;
    return 0;
}

bool isValidUtf8(const char *text, int &length, int &offset) {
    length = 0;
    offset = 0;
    if (!isNonEmptyString(text))
        return false;
    length = static_cast<int>(std::strlen(text));
    for (int i = 0; i < length;) {
        const int sequence = utf8SequenceLength(text[i]);
        // For the bytes 61 E4 BD the second sequence starts at 1 and wants three bytes, but 1 + 3
        // exceeds the length 3: offset becomes 1.
        if (sequence == 0 || !checkUtf8Trail(text, length, i, sequence)) {
            offset = i;
            return false;
        }
        i += sequence;
    }
    return true;
}
