#include "tools/pack/tables.h"

#include "tools/pack/Csv.h"
#include "tools/pack/files.h"

#include <cmath>
#include <cstdint>
#include <cstring>
#include <optional>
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
    std::vector<Kind> kinds; // those of a run, over and over
    bool isRun;
    size_t width;                     // columns that a run stands for
    std::optional<std::string> fixed; // what every row has there, as it stands in the file

    Kind kindOf(size_t place) const { return kinds[place % kinds.size()]; }
};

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

// The values stand with blanks between them. Those missing at the end are 0 or, after "...", like the last. Texts among
// them are empty.
void appendRun(std::string &file, const Cell &cell, const Column &column) {
    Cell value{"0", cell.place};
    size_t written = 0;
    const auto passTexts = [&] {
        for (; written < column.width && column.kindOf(written) == Kind::Text; ++written) {
            appendCell(file, {}, Kind::Text);
        }
    };
    passTexts();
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
        appendCell(file, value, column.kindOf(written));
        written += 1;
        passTexts();
    }
    if (!cell.text.ends_with("...")) {
        value.text = "0";
    }
    while (written < column.width) {
        appendCell(file, value, column.kindOf(written));
        written += 1;
        passTexts();
    }
}

void appendValues(std::string &file, const Cell &cell, const Column &column) {
    if (column.isRun) {
        appendRun(file, cell, column);
    } else {
        appendCell(file, cell, column.kindOf(0));
    }
}

// "text" and "real", or "irt" for a whole number, a real one and an empty text in turn.
std::vector<Kind> kindsOf(const std::string &name) {
    if (name == "text") {
        return {Kind::Text};
    }
    std::vector<Kind> kinds;
    for (char letter : name.empty() ? "i" : name == "real" ? "r" : name) {
        kinds.push_back(letter == 'r' ? Kind::Real : letter == 't' ? Kind::Text : Kind::Integer);
    }
    return kinds;
}

Column columnOf(const Cell &head) {
    static const std::regex form(R"([^:=\[\]]+(?:\[([1-9]\d{0,3})\](?::(real|[irt]+))?|:(real|text))?(=(.*))?)");
    std::smatch found;
    if (!std::regex_match(head.text, found, form)) {
        head.fail("a column is written 'name', 'name:text' or 'name:real'; 'name[3]' is a run of three, 'name=0' the "
                  "same in every row");
    }
    bool isRun = found[1].matched;
    Column column{kindsOf(found[isRun ? 2 : 3]), isRun, isRun ? std::stoul(found[1]) : 1, {}};
    if (found[4].matched) {
        appendValues(column.fixed.emplace(), {found[5], head.place}, column);
    }
    return column;
}

std::string makeTable(const std::filesystem::path &path) {
    std::vector<Row> rows = readCsv(path);
    if (rows.size() < 2) {
        throw SourceError({path.string()}, "a table has a line of column names and at least one row");
    }
    std::vector<Column> columns;
    std::ranges::transform(rows[0], std::back_inserter(columns), columnOf);
    rows.erase(rows.begin());
    size_t cells = std::ranges::count_if(columns, [](const Column &column) { return !column.fixed; });

    std::string kinds;
    for (const Column &column : columns) {
        for (size_t i = 0; i < column.width; ++i) {
            append(kinds, column.kindOf(i));
        }
    }
    std::string file;
    append(file, uint32_t(1));
    append(file, uint32_t(rows.size()));
    append(file, uint32_t(kinds.size() / 4));
    file += kinds;
    for (const Row &row : rows) {
        if (row.size() != cells) {
            row.back().fail("this row has " + std::to_string(row.size()) + " cells, the table " +
                            std::to_string(cells) + " columns; a text with a comma stands in quotes");
        }
        for (auto cell = row.begin(); const Column &column : columns) {
            if (column.fixed) {
                file += *column.fixed;
            } else {
                appendValues(file, *cell++, column);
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
