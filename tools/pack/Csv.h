#pragma once

#include "tools/pack/SourceError.h"

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace pack {

// One cell of a source table. It knows its place, so that whoever finds it wrong can say where.
struct Cell {
    std::string text;
    Place place;

    bool empty() const { return text.empty(); }
    [[noreturn]] void fail(const std::string &message) const { throw SourceError(place, message); }

    // The whole text as a number; anything else fails.
    double number() const;
    long long integer() const;
};

using Row = std::vector<Cell>;

// Comma-separated values as people write them: blanks round a cell don't count, "…" keeps them and may hold commas,
// line breaks and doubled quotes; blank lines and lines that start with # are left out.
std::vector<Row> parseCsv(std::string_view text, const std::string &name);
std::vector<Row> readCsv(const std::filesystem::path &path);

// Rows under a head that must be just these columns. Every row has a cell for each; those missing at its end are empty.
std::vector<Row> readCsv(const std::filesystem::path &path, const std::vector<std::string> &columns);

} // namespace pack
