#pragma once

#include "tools/pack/screens/Line.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace pack {

// What a line says, by name.
using Said = std::map<std::string, Cell, std::less<>>;

// A word in braces: {icon}, or {icon=helm} where a use may leave it out.
struct Asked {
    size_t begin = 0;
    size_t end = 0;
    std::string name;
    std::optional<std::string> otherwise;
};
std::optional<Asked> findAsked(const Cell &cell, size_t from = 0);

// Puts what a use says there. The word then stands where the use says it, so that faults are told there.
void fillAsked(Cell &cell, const Said &said, const Cell &use);

// A line with brackets is several, and each knows its `index`.
std::vector<Line> unroll(const Line &line);

} // namespace pack
