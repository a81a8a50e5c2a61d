/*
 * Reads the CSV tables and the JSON configuration that lie beside the running program, and answers
 * lookups in them by name. Everything sits in one shelf, which the first lookup or readTables()
 * fills and which is constant from then on. So references to tables and rows stay good while the
 * program runs. Cells are kept as text and parsed anew at each access to a number.
 */
#include "standin/Tables.h"

#include "tools/pack/Csv.h"

#include <fstream>
#include <nlohmann/json.hpp>

namespace standin {

namespace fs = std::filesystem;

// Stops at the first thing that isn't a number, so "5 10 ..." gives 5 and 10, and an empty cell
// gives nothing.
static std::vector<double> numbers(const std::string &text) {
    std::vector<double> all;
    char *end = nullptr;
    for (const char *next = text.c_str();; next = end) {
        const double number = std::strtod(next, &end);
        if (end == next)
            return all;
        all.push_back(number);
    }
}

const std::string &TableRow::text(const std::string &column) const {
    const auto cell = m_cells.find(column);
    if (cell == m_cells.end())
        throw std::out_of_range("no column " + column);
    return cell->second;
}

// "5 10 ..." goes on with 10; without the dots, what isn't there is 0.
double TableRow::real(const std::string &column, int place) const {
    // With "5 10 ...", place 1 is 10 and so is place 4. With "5 10", place 4 is 0.
    const std::vector<double> written = numbers(text(column));
    if (place < std::ssize(written))
        return written.at(place);
    return text(column).ends_with("...") ? written.at(written.size() - 1) : 0;
}

// Fractions are cut off, and trailing dots add nothing.
std::vector<int> TableRow::all(const std::string &column) const {
    const std::vector<double> written = numbers(text(column));
    return {written.begin(), written.end()};
}

// The first line holds the headings. A heading counts up to its first ':' or '[', so "costs[3]"
// becomes the column "costs". One with '=' has no cell in the rows, which is why the cell isn't
// moved on for it. A row that ends early gets empty cells for the rest.
Table::Table(const fs::path &file) : m_name(file.stem()) {
    const auto lines = pack::readCsv(file);
    for (std::size_t line = 1; line < lines.size(); ++line) {
        std::map<std::string, std::string> cells;
        auto cell = lines[line].begin();
        for (const pack::Cell &column : lines[0])
            if (column.text.find('=') == std::string::npos) // the same in every row
                cells[column.text.substr(0, column.text.find_first_of(":["))] =
                    cell == lines[line].end() ? "" : cell++->text;
        const int id = std::atoi(lines[line][0].text.c_str());
        // The size before the row is added is the row's position. If an id comes twice, both rows
        // are in rows(), but a lookup by id finds the first.
        m_places.emplace(id, m_rows.size());
        m_rows.emplace_back(id, std::move(cells));
    }
}

const TableRow &Table::at(int id) const {
    if (!has(id))
        throw std::out_of_range(m_name + " has no row " + std::to_string(id));
    return m_rows[m_places.at(id)];
}

const TableRow &Table::at(int id, Refusal otherwise) const {
    require(has(id), otherwise);
    return at(id);
}

namespace {

struct Shelf {
    std::map<std::string, Table> tables;
    nlohmann::json config;

    // The programs of the tests lie in a folder next to the stand-in's.
    Shelf() {
        const fs::path own = fs::read_symlink("/proc/self/exe").parent_path();
        // A program in build/tests without tables of its own reads those in build/standin.
        const fs::path folder = fs::exists(own / "tables") ? own : own.parent_path() / "standin";
        // Subfolders don't show in a table's name, which is the file name without its extension,
        // so names have to differ across all of them.
        for (const fs::path &file : fs::recursive_directory_iterator(folder / "tables"))
            if (file.extension() == ".csv")
                tables.emplace(file.stem(), file);
        tables.emplace("Loot", folder / "Loot.csv");
        tables.emplace("Questions", folder / "questions.csv");
        config = nlohmann::json::parse(std::ifstream(folder / "config.json"));
    }
};

const Shelf &shelf() {
    // Built at the first call, and once even if several threads ask together. If reading throws,
    // the next call tries again.
    static const Shelf s_shelf;
    return s_shelf;
}

} // namespace

void readTables() {
    shelf();
}

const Table &table(const std::string &name) {
    const auto found = shelf().tables.find(name);
    if (found == shelf().tables.end())
        throw std::out_of_range("no table " + name);
    return found->second;
}

// The entry is either the number itself or an object in which inner names the number. A name that
// isn't there throws.
int config(const std::string &name, const std::string &inner) {
    const nlohmann::json &value = shelf().config.at(name);
    return inner.empty() ? value : value.at(inner);
}

} // namespace standin
