#pragma once

#include <algorithm>
#include <concepts>
#include <cstddef>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

int sleepMs(int milliseconds);
void *fillMemory(void *target, int value, int length);

// Copies at most n bytes, fills up to n with zeros and writes a zero at index n: the target holds n + 1 bytes.
char *copyStringN(char *target, const char *source, int n);
// Fills a field of fixed size, its terminator included; what is too long is cut.
template <std::size_t N>
void copyStringN(char (&field)[N], const char *source) {
    copyStringN(field, source, static_cast<int>(N) - 1);
}
// The same, but a source shorter than n needs only n bytes, and one longer than n is cut to n - 1. A source of exactly
// n bytes stays whole, with its zero at index n.
char *copyStringTerminated(char *target, const char *source, int n);

// The text of a field that it may fill to the last byte, without a terminator, as in messages.
template <std::size_t N>
std::string fieldText(const char (&field)[N]) {
    return std::string(field, std::find(field, field + N, '\0'));
}

bool isNonEmptyString(const char *text);

// A name or a line that somebody else has written, wherever it is shown: line ends of every kind and their like become
// blanks, or he could begin a line that seems to be another's.
std::string oneLine(std::string_view text);

namespace textTools {

// What a printf conversion may read: 'i' int, 'l' long, 'f' double, 's' text, 'p' any other pointer.
template <class T>
constexpr char argumentKind() {
    using Value = std::decay_t<T>;
    if constexpr (std::floating_point<Value>)
        return 'f';
    else if constexpr (std::is_pointer_v<Value>)
        return std::same_as<std::remove_cv_t<std::remove_pointer_t<Value>>, char> ? 's' : 'p';
    else {
        static_assert(std::integral<Value> || std::is_convertible_v<Value, int>, "printf cannot take this");
        return sizeof(Value) > sizeof(int) ? 'l' : 'i';
    }
}

// What is handed to printf: the value itself, and "" for a text that is missing.
template <class T>
T printable(T value) {
    if constexpr (argumentKind<T>() == 's') {
        static char s_none[] = "";
        return value ? value : s_none;
    }
    return value;
}

const char *formatChecked(const char *format, const char *kinds, ...);

} // namespace textTools

#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wgcc-compat"
// printf into one of 32 buffers in turn, cut after 511 bytes: use the text at once or copy it. Main thread only.
// The format may be a text of the package, which a patch can replace: when its conversions don't fit the arguments, it
// is given back as it stands. Null counts as "".
template <class... Arguments>
__attribute__((format(printf, 1, 2))) const char *formatString(const char *format, Arguments... arguments) {
    static constexpr char kKinds[] = {textTools::argumentKind<Arguments>()..., '\0'};
    return textTools::formatChecked(format, kKinds, textTools::printable(arguments)...);
}
#pragma clang diagnostic pop

std::string clockText(int seconds); // "01:02:05"

// Append the pieces between the delimiters, also empty ones, and give the new number of pieces. A line end that is all
// that stands behind the last delimiter is no piece.
int splitString(const std::string &text, const char *delimiter, std::vector<std::string> &pieces);
int splitCString(const char *text, const char *delimiter, std::vector<std::string> &pieces);

// Appends the lines of a file of the package and gives the new number of lines. The first three bytes, the place of a
// byte-order mark, are skipped. Lines should end in "\r\n"; one that ends in "\n" is taken and reported.
int readLines(std::vector<std::string> &lines, const std::string &fileName);

// Whether the text is made of whole UTF-8 sequences; an empty one is not. Gives the length in bytes, and on failure the
// place of the sequence that is broken.
bool isValidUtf8(const char *text, int &length, int &offset);
bool checkUtf8Trail(const char *text, int textLength, int lead, int sequenceLength);
