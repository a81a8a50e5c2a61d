#pragma once

#include <algorithm>
#include <numeric>
#include <string>
#include <string_view>
#include <vector>

namespace pack {

// How many letters must be changed, added or taken away to turn one word into the other.
inline size_t difference(std::string_view a, std::string_view b) {
    std::vector<size_t> row(b.size() + 1);
    std::iota(row.begin(), row.end(), 0);
    for (size_t i = 1; i <= a.size(); ++i) {
        size_t corner = std::exchange(row[0], i);
        for (size_t j = 1; j <= b.size(); ++j) {
            size_t changed = corner + (a[i - 1] != b[j - 1]);
            corner = std::exchange(row[j], std::min({row[j] + 1, row[j - 1] + 1, changed}));
        }
    }
    return row.back();
}

// "no shape is named 'swrd'; did you mean 'sword'?"
template <typename Names>
std::string unknown(std::string_view what, std::string_view word, const Names &names) {
    std::string message = "no " + std::string(what) + " is named '" + std::string(word) + "'";
    std::string_view nearest;
    size_t least = std::max<size_t>(2, word.size() / 3) + 1;
    for (const auto &name : names) {
        if (size_t apart = difference(word, name); apart < least) {
            least = apart;
            nearest = name;
        }
    }
    return nearest.empty() ? message : message + "; did you mean '" + std::string(nearest) + "'?";
}

} // namespace pack
