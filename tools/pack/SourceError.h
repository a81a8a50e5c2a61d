#pragma once

#include <stdexcept>
#include <string>

namespace pack {

// A place in a source file, as editors count: lines and columns from 1. A line of 0 means the file as a whole.
struct Place {
    std::string file;
    int line = 0;
    int column = 0;

    std::string text() const {
        return line == 0 ? file : file + ":" + std::to_string(line) + ":" + std::to_string(column);
    }
};

// Something in the sources that a person has to put right.
class SourceError : public std::runtime_error {
public:
    SourceError(const Place &place, const std::string &message) : runtime_error(place.text() + ": " + message) {}
};

} // namespace pack
