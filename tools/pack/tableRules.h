#pragma once

#include "tools/pack/Csv.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace pack {

// A table as people write it.
class SourceTable {
public:
    explicit SourceTable(std::vector<Row> rows); // the first names the columns

    const std::vector<Row> &rows() const { return m_rows; }
    // What a row has in a column, each with its place: several values for a run, otherwise one.
    std::vector<Cell> values(const Row &row, const std::string &column) const;
    const Cell &cell(const Row &row, const std::string &column) const;
    long long number(const Row &row, const std::string &column) const { return cell(row, column).integer(); }

private:
    std::map<std::string, size_t> m_columns; // those with cells
    std::vector<Row> m_rows;
    Cell m_head;
};

// The values of a run stand with blanks between them.
std::vector<Cell> splitRun(const Cell &cell);

// Gives another table by its name.
using FindTable = std::function<const SourceTable &(const std::string &name)>;

// What rows must keep to so that the game finds them: their order, and that what they name is there.
void checkTable(const std::string &name, const SourceTable &table, const FindTable &others);

} // namespace pack
