#pragma once

#include "tools/pack/Csv.h"

#include <string>
#include <string_view>
#include <vector>

namespace pack {

// One word behind a line's kind: bare, "quoted", or a value after name=.
struct Word {
    std::string name;
    Cell value;
    bool isQuoted = false;
};

// A line of a screen, with those indented below it.
struct Line {
    Cell kind;
    std::vector<Word> words;
    std::vector<Line> lines;
};

// Remarks run from a # that is followed by a blank, or begins a line, to the line's end.
std::vector<Line> parseLines(std::string_view text, const std::string &file);

} // namespace pack
