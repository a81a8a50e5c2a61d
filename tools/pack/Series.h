#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace pack {

// What makes several lines of one: name_[001-012] counts, [Heroes|Souls] names each. Elsewhere in the line, * stands
// for the number of the one that is being made.
struct Series {
    size_t begin = 0; // where the brackets stand in the text
    size_t end = 0;
    std::vector<std::string> each;
    int first = 1; // the number of the first

    void pick(std::string &text, size_t index) const { text.replace(begin, end - begin, each[index]); }
};

std::optional<Series> findSeries(std::string_view text);
void replaceStars(std::string &text, int number);

} // namespace pack
