#include "tools/pack/tables.h"

#include "tools/pack/Csv.h"
#include "tools/pack/files.h"

#include <cmath>
#include <cstdint>
#include <cstring>
#include <limits>

namespace pack {

namespace {

enum class Kind : uint32_t { Integer, Real, Text };

// All numbers of a table file are little-endian, as this machine's are.
template <typename Number>
void append(std::string &file, Number number) {
    static_assert(sizeof(number) == 4);
    char bytes[4];
    std::memcpy(bytes, &number, 4);
    file.append(bytes, 4);
}

Kind kindOf(const Cell &column) {
    size_t colon = column.text.find(':');
    std::string kind = colon == std::string::npos ? "" : column.text.substr(colon + 1);
    if (kind == "text") {
        return Kind::Text;
    }
    if (kind == "real") {
        return Kind::Real;
    }
    if (column.empty() || colon != std::string::npos) {
        column.fail("a column is named 'name', 'name:text' or 'name:real'");
    }
    return Kind::Integer;
}

void appendCell(std::string &file, const Cell &cell, Kind kind) {
    if (kind == Kind::Text) {
        append(file, int32_t(cell.text.size()));
        file += cell.text;
    } else if (kind == Kind::Real) {
        append(file, float(cell.number()));
    } else {
        long long value = cell.integer();
        if (value != int32_t(value)) {
            cell.fail(cell.text + " is too large for a table");
        }
        append(file, int32_t(value));
    }
}

std::string makeTable(const std::filesystem::path &path) {
    std::vector<Row> rows = readCsv(path);
    if (rows.size() < 2) {
        throw SourceError({path.string()}, "a table has a line of column names and at least one row");
    }
    Row head = rows[0];
    rows.erase(rows.begin());
    std::string file;
    append(file, uint32_t(1));
    append(file, uint32_t(rows.size()));
    append(file, uint32_t(head.size()));
    std::vector<Kind> kinds;
    for (const Cell &column : head) {
        kinds.push_back(kindOf(column));
        append(file, kinds.back());
    }
    for (const Row &row : rows) {
        if (row.size() != head.size()) {
            row.back().fail("this row has " + std::to_string(row.size()) + " cells, the table " +
                            std::to_string(head.size()) + " columns; a text with a comma stands in quotes");
        }
        for (size_t i = 0; i < row.size(); ++i) {
            appendCell(file, row[i], kinds[i]);
        }
    }
    return file;
}

} // namespace

std::vector<Recipe> readTables(const std::filesystem::path &source) {
    std::vector<Recipe> recipes;
    for (const auto &path : filesBelow(source / "tables", ".csv")) {
        recipes.push_back({{"data/" + path.stem().string() + ".dat"}, {path.string()}, readFile(path), [path] {
                               return std::vector{makeTable(path)};
                           }});
    }
    return recipes;
}

} // namespace pack
