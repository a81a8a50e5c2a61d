/*
 * Expands a bracketed part of a text: findSeries gives where it stands and the texts to put there,
 * so "[08-10]" yields 08, 09, 10 and "[a|b]" yields a, b. Brackets with neither form give nothing.
 * replaceStars writes a number in place of each star.
 */
#include "tools/pack/Series.h"

#include <algorithm>
#include <charconv>

namespace pack {

namespace {

// As many digits as the source gives the first one, at least.
std::vector<std::string> count(int first, int last, size_t digits) {
    std::vector<std::string> numbers;
    for (int number = first; number <= last; ++number) {
        std::string text = std::to_string(number);
        // Longer numbers stay whole: with two digits, 7 becomes "07" and 100 stays "100".
        numbers.push_back(std::string(std::max(digits, text.size()) - text.size(), '0') + text);
    }
    return numbers;
}

bool readNumber(std::string_view text, int &number) {
    auto [stop, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // from_chars accepts a minus sign, so negative numbers are turned away here.
    return error == std::errc{} && stop == text.data() + text.size() && number >= 0;
}

} // namespace

std::optional<Series> findSeries(std::string_view text) {
    Series series;
    series.begin = text.find('[');
    size_t close = text.find(']', series.begin);
    // Without '[' begin is npos, and the search from there finds nothing either, so this covers
    // both brackets.
    if (close == std::string::npos)
        return std::nullopt;
    series.end = close + 1;
    std::string_view inside = text.substr(series.begin + 1, close - series.begin - 1);
    size_t dash = inside.find('-');
    int last = 0;
    if (dash != std::string::npos && readNumber(inside.substr(0, dash), series.first) &&
        readNumber(inside.substr(dash + 1), last)) {
        // Keeps a series to 10000 numbers at most. If last is below first, it is empty and counts
        // as none.
        constexpr int kMost = 9999;
        series.each = count(series.first, std::min(last, series.first + kMost), dash);
    } else if (inside.find('|') != std::string::npos) {
        // The <= lets a closing '|' give an empty last text: "a|" yields "a" and "".
        for (size_t at = 0; at <= inside.size();) {
            size_t end = std::min(inside.find('|', at), inside.size());
            series.each.emplace_back(inside.substr(at, end - at));
            at = end + 1;
        }
    }
    return series.each.empty() ? std::nullopt : std::optional(series);
}

void replaceStars(std::string &text, int number) {
    for (size_t star = 0; (star = text.find('*', star)) != std::string::npos;)
        text.replace(star, 1, std::to_string(number));
}

} // namespace pack
