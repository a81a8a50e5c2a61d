/*
 * Turns each CSV table into a binary file of 4-byte numbers and length-prefixed texts. Its header
 * row is parsed into column descriptions, which then steer how the cells of the rows are encoded.
 * The file holds the number 1, the row count, the column count, one kind for each column, then the
 * cells row by row. The work sits in a closure in each recipe, so tables are parsed, encoded and
 * checked when that runs, not when the recipes are listed.
 */
#include "tools/pack/tables.h"

#include "tools/pack/Csv.h"
#include "tools/pack/files.h"
#include "tools/pack/tableRules.h"

#include <cstdint>
#include <cstring>
#include <optional>
#include <regex>

namespace pack {

namespace {

// The values 0, 1 and 2 go into the file as they are, so reordering these changes the format.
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
    // Must not be empty, as kindOf divides by its size. With "iirt", place 6 of a run gives 6 % 4
    // = 2, a real.
    std::vector<Kind> kinds; // those of a run, over and over
    bool isRun;
    size_t width;                     // columns that a run stands for
    std::optional<std::string> fixed; // what every row has there, as it stands in the file

    Kind kindOf(size_t place) const { return kinds[place % kinds.size()]; }
};

void appendCell(std::string &file, const Cell &cell, Kind kind) {
    if (kind == Kind::Text) {
        // The length counts bytes, not characters, and no terminator follows the text.
        append(file, int32_t(cell.text.size()));
        file += cell.text;
    } else if (kind == Kind::Real) {
        append(file, float(cell.number()));
    } else {
        long long value = cell.integer();
        // The cast changes a value that doesn't fit 32 bits: 2147483648 would come back as
        // -2147483648, so it is refused.
        if (value != int32_t(value))
            cell.fail(cell.text + " is too large for a table");
        append(file, int32_t(value));
    }
}

// Values missing at the end are 0 or, after "...", like the last. Texts among them are empty.
void appendRun(std::string &file, const Cell &cell, const Column &column) {
    // With five whole-number columns, "1 2" gives 1 2 0 0 0 and "1 2 ..." gives 1 2 2 2 2; "..."
    // alone gives zeros. Text places take no value from the cell: "5 2.5" fills an "irt" run of
    // three with 5, 2.5 and an empty text. Values left over are an error.
    std::vector<Cell> values = splitRun(cell);
    Cell missing{"0", cell.place};
    if (!values.empty() && values.back().text == "...") {
        values.pop_back();
        missing = values.empty() ? missing : values.back();
    }
    auto next = values.begin();
    for (size_t i = 0; i < column.width; ++i)
        if (column.kindOf(i) == Kind::Text)
            appendCell(file, {}, Kind::Text);
        else
            appendCell(file, next != values.end() ? *next++ : missing, column.kindOf(i));
    if (next != values.end())
        next->fail("there are only " + std::to_string(column.width) + " columns for these values");
}

void appendValues(std::string &file, const Cell &cell, const Column &column) {
    if (column.isRun)
        appendRun(file, cell, column);
    else
        appendCell(file, cell, column.kindOf(0));
}

// "text" and "real", or "irt" for a whole number, a real one and an empty text in turn.
std::vector<Kind> kindsOf(const std::string &name) {
    // Has to come before the loop, which would read "text" as four letters. No name at all means
    // whole numbers.
    if (name == "text")
        return {Kind::Text};
    std::vector<Kind> kinds;
    for (char letter : name.empty() ? "i" : name == "real" ? "r" : name)
        kinds.push_back(letter == 'r' ? Kind::Real : letter == 't' ? Kind::Text : Kind::Integer);
    return kinds;
}

Column columnOf(const Cell &head) {
    // Groups: 1 is the width of a run, 1 to 9999, 2 its kinds, 3 the kind of a single column, 4
    // the "=" with its value, 5 the value alone. "drop[12]:iirt=0" gives 12, iirt, nothing, =0 and
    // 0.
    static const std::regex form(R"([^:=\[\]]+(?:\[([1-9]\d{0,3})\](?::(real|[irt]+))?|:(real|text))?(=(.*))?)");
    std::smatch found;
    if (!std::regex_match(head.text, found, form)) {
        head.fail("a column is written 'name', 'name:text' or 'name:real'; 'name[3]' is a run of three, 'name=0' the "
                  "same in every row");
    }
    bool isRun = found[1].matched;
    Column column{kindsOf(found[isRun ? 2 : 3]), isRun, isRun ? std::stoul(found[1]) : 1, {}};
    // Tests group 4, not 5, so that "name:text=" still counts as fixed, with an empty text. The
    // value is encoded once here and copied into every row later.
    if (found[4].matched)
        appendValues(column.fixed.emplace(), {found[5], head.place}, column);
    return column;
}

std::vector<Row> readTable(const std::filesystem::path &path) {
    std::vector<Row> rows = readCsv(path);
    if (rows.size() < 2)
        throw SourceError({path.string()}, "a table has a line of column names and at least one row");
    return rows;
}

// Takes a copy because it removes the header row, which the caller still needs for checkTable.
std::string makeTable(std::vector<Row> rows) {
    std::vector<Column> columns;
    std::ranges::transform(rows[0], std::back_inserter(columns), columnOf);
    rows.erase(rows.begin());
    // A run counts once here but with its full width in the file: "id,name:text,drop[3],flag=0"
    // has 3 cells a row and 6 columns.
    size_t cells = std::ranges::count_if(columns, [](const Column &column) { return !column.fixed; });

    std::string kinds;
    for (const Column &column : columns)
        for (size_t i = 0; i < column.width; ++i)
            append(kinds, column.kindOf(i));
    std::string file;
    append(file, uint32_t(1));
    append(file, uint32_t(rows.size()));
    // Each kind took 4 bytes, so this is the number of columns with runs spread out.
    append(file, uint32_t(kinds.size() / 4));
    file += kinds;
    for (const Row &row : rows) {
        if (row.size() != cells) {
            row.back().fail("this row has " + std::to_string(row.size()) + " cells, the table " +
                            std::to_string(cells) + " columns; a text with a comma stands in quotes");
        }
        // Only columns without a fixed value move on to the next cell; the count checked above
        // keeps this from running past the row's end.
        for (auto cell = row.begin(); const Column &column : columns)
            if (column.fixed)
                file += *column.fixed;
            else
                appendValues(file, *cell++, column);
    }
    return file;
}

} // namespace

std::vector<Recipe> readTables(const std::filesystem::path &source) {
    std::vector<std::filesystem::path> paths = filesBelow(source / "tables", ".csv");
    std::string all; // a table is checked again when one that it names has changed
    for (const auto &path : paths)
        all += readFile(path);
    std::vector<Recipe> recipes;
    for (const auto &path : paths) {
        auto make = [path] {
            std::vector<Row> rows = readTable(path);
            std::string file = makeTable(rows);
            // Holds each table that the rules ask for, so it is read once per run of the closure.
            // References into a map stay valid as more are added, so checkTable may keep several
            // at a time.
            std::map<std::string, SourceTable> others;
            checkTable(path.stem(), SourceTable(rows), [&](const std::string &name) -> const SourceTable & {
                auto known = others.find(name);
                return known != others.end()
                           ? known->second
                           : others.emplace(name, readTable(path.parent_path() / (name + ".csv"))).first->second;
            });
            return std::vector{file};
        };
        recipes.push_back({{"data/" + path.stem().string() + ".dat"}, {path.string()}, all, make});
    }
    return recipes;
}

} // namespace pack
