#pragma once

#include "tools/pack/screens/Line.h"

#include <map>
#include <set>
#include <string>
#include <vector>

namespace pack {

// What a line says, by name.
using Said = std::map<std::string, Cell, std::less<>>;

// Lines may ask their use for words in braces: {icon}, or {icon=helm} where it may leave them out. These are the names
// that a line and those below it ask for.
std::set<std::string> listAsked(const Line &line);

// Puts what the use says there. The word then stands where the use says it, so that faults are told there.
void fillAsked(Line &line, const Said &said, const Cell &use);

// A line with brackets is several, and each knows its `index`.
std::vector<Line> unroll(const Line &line);

} // namespace pack
