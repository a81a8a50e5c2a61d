#include "tools/pack/tables.h"

#include "tools/pack/Csv.h"
#include "tools/pack/files.h"

#include <cmath>
#include <cstdint>
#include <cstring>
#include <regex>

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

struct Column {
    Kind kind;
    bool isRun;
    size_t width; // columns that a run stands for
};

Column columnOf(const Cell &head) {
    static const std::regex form(R"([^:\[\]]+(\[([1-9]\d{0,3})\])?(:real|:text)?)");
    std::smatch found;
    if (!std::regex_match(head.text, found, form) || (found[1].matched && found[3] == ":text")) {
        head.fail("a column is named 'name', 'name:text' or 'name:real', a run of columns 'name[3]' or 'name[3]:real'");
    }
    Kind kind = found[3] == ":text" ? Kind::Text : found[3] == ":real" ? Kind::Real : Kind::Integer;
    return {kind, found[1].matched, found[1].matched ? std::stoul(found[2]) : 1};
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

// The values stand with blanks between them. Those missing at the end are 0 or, after "...", like the last.
void appendRun(std::string &file, const Cell &cell, const Column &column) {
    Cell value{"0", cell.place};
    size_t written = 0;
    for (size_t at = 0; (at = cell.text.find_first_not_of(' ', at)) != std::string::npos;) {
        size_t end = std::min(cell.text.find(' ', at), cell.text.size());
        Cell next{cell.text.substr(at, end - at), cell.place};
        next.place.column += int(at);
        at = end;
        if (next.text == "..." && end == cell.text.size()) {
            break;
        }
        if (written == column.width) {
            next.fail("there are only " + std::to_string(column.width) + " columns for these values");
        }
        value = next;
        appendCell(file, value, column.kind);
        written += 1;
    }
    if (!cell.text.ends_with("...")) {
        value.text = "0";
    }
    for (; written < column.width; ++written) {
        appendCell(file, value, column.kind);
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
    std::vector<Column> columns;
    std::string kinds;
    for (const Cell &cell : head) {
        columns.push_back(columnOf(cell));
        for (size_t i = 0; i < columns.back().width; ++i) {
            append(kinds, columns.back().kind);
        }
    }
    append(file, uint32_t(kinds.size() / 4));
    file += kinds;
    for (const Row &row : rows) {
        if (row.size() != head.size()) {
            row.back().fail("this row has " + std::to_string(row.size()) + " cells, the table " +
                            std::to_string(head.size()) + " columns; a text with a comma stands in quotes");
        }
        for (size_t i = 0; i < row.size(); ++i) {
            if (columns[i].isRun) {
                appendRun(file, row[i], columns[i]);
            } else {
                appendCell(file, row[i], columns[i].kind);
            }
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
