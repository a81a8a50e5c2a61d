/*
 * Turns comma-separated text into rows of cells that know their place, and cells into numbers.
 * Reader goes through the text once, from rows to row to cell, and take is the one way forward
 * after the byte order mark, so that line, column and the UTF-8 check stay right. readCsv with
 * columns then checks the head, removes it and brings all rows to the same length. Faults in the
 * text end the reading with a SourceError.
 */
#include "tools/pack/Csv.h"

#include "tools/pack/files.h"

#include <charconv>
#include <cmath>
#include <glib.h>

namespace pack {

namespace {

template <typename Number>
Number readNumber(const Cell &cell, const char *wanted) {
    const char *end = cell.text.data() + cell.text.size();
    Number value{};
    auto [stop, error] = std::from_chars(cell.text.data(), end, value);
    // Asked before the error, which an empty text sets as well, so that a missing number gets its
    // own message.
    if (cell.empty())
        cell.fail(std::string(wanted) + " is missing");
    // The number must reach to the end: "12x" stops early and fails. So does a value too large for
    // the type, or "+5", as from_chars takes no plus sign.
    if (error != std::errc{} || stop != end || !std::isfinite(double(value))) // "inf" and "nan" are read too
        cell.fail("'" + cell.text + "' is not " + wanted);
    return value;
}

// Walks the text and keeps count of lines and columns.
class Reader {
public:
    Reader(std::string_view text, const std::string &name) : m_text(text), m_place{name, 1, 1} {
        if (m_text.starts_with("\xEF\xBB\xBF"))
            m_text.remove_prefix(3);
        // Leaves m_validEnd at the first byte that isn't valid, or at the end. It points into the
        // caller's text, which must outlive the reader.
        g_utf8_validate_len(text.data(), text.size(), &m_validEnd);
    }

    std::vector<Row> rows() {
        std::vector<Row> rows;
        while (!m_text.empty()) {
            skipBlanks();
            // Blanks are already skipped, so an indented # starts a comment too.
            if (next() == '#')
                while (!atLineEnd())
                    take();
            else if (!atLineEnd())
                rows.push_back(row());
            takeLineEnd();
        }
        return rows;
    }

private:
    Row row() {
        Row cells{cell()};
        // A comma always promises another cell: "a,b," gives three, the last one empty.
        while (next() == ',') {
            take();
            cells.push_back(cell());
        }
        return cells;
    }

    Cell cell() {
        skipBlanks();
        // The place is noted after the blanks, so that it points at the first character or the
        // opening quote.
        Cell cell{"", m_place};
        if (next() != '"') {
            while (next() != ',' && !atLineEnd())
                cell.text += take();
            // If there are only blanks, or nothing, the search gives npos, and npos + 1 is 0:
            // everything goes.
            cell.text.erase(cell.text.find_last_not_of(" \t") + 1);
            return cell;
        }
        take();
        // Ends at a quote that no second one follows. Of a doubled quote the first is dropped and
        // the second kept. At the end of the text next gives '\0', so the loop is entered and
        // reports the cell's beginning.
        while (next() != '"' || following() == '"') {
            if (m_text.empty())
                cell.fail("this text has no closing quote");
            if (next() == '"')
                take();
            cell.text += take();
        }
        take();
        skipBlanks();
        if (next() != ',' && !atLineEnd())
            throw SourceError(m_place, "a comma is missing after the closing quote; a quote inside a text is doubled");
        return cell;
    }

    // Both give '\0' past the end, so callers may look ahead without asking for the size.
    char next() const { return m_text.empty() ? '\0' : m_text[0]; }
    char following() const { return m_text.size() < 2 ? '\0' : m_text[1]; }
    bool atLineEnd() const { return m_text.empty() || next() == '\n' || (next() == '\r' && following() == '\n'); }

    char take() {
        char taken = m_text[0];
        if ((taken & 0x80) != 0 && m_text.data() >= m_validEnd)
            throw SourceError(m_place, "this is not UTF-8 text");
        m_text.remove_prefix(1);
        if (taken == '\n') {
            m_place.line += 1;
            m_place.column = 1;
        } else if ((taken & 0xC0) != 0x80) { // the later bytes of a character take no column
            m_place.column += 1;
        }
        return taken;
    }

    // Takes one line end at most, so that the next line starts with a fresh look for # and blanks.
    void takeLineEnd() {
        while (next() == '\r' || next() == '\n')
            if (take() == '\n')
                return;
    }

    void skipBlanks() {
        while (next() == ' ' || next() == '\t')
            take();
    }

    std::string_view m_text;
    const char *m_validEnd = nullptr; // where UTF-8 ends
    Place m_place;
};

} // namespace

double Cell::number() const {
    return readNumber<double>(*this, "a number");
}

long long Cell::integer() const {
    return readNumber<long long>(*this, "a whole number");
}

std::vector<Row> parseCsv(std::string_view text, const std::string &name) {
    return Reader(text, name).rows();
}

std::vector<Row> readCsv(const std::filesystem::path &path) {
    return parseCsv(readFile(path), path.string());
}

std::vector<Row> readCsv(const std::filesystem::path &path, const std::vector<std::string> &columns) {
    std::vector<Row> rows = readCsv(path);
    std::string head;
    for (const std::string &column : columns)
        head += (head.empty() ? "" : ",") + column;
    if (rows.empty())
        throw SourceError({path.string()}, "the first line must name the columns: " + head);
    // Runs to the longer of the two, so that missing and surplus columns are both found. If the
    // head has two cells and three are wanted, the fault is put on its last cell.
    for (size_t i = 0; i < std::max(columns.size(), rows[0].size()); ++i)
        if (i >= rows[0].size() || i >= columns.size() || rows[0][i].text != columns[i])
            rows[0][std::min(i, rows[0].size() - 1)].fail("the first line must name the columns: " + head);
    rows.erase(rows.begin());
    for (Row &row : rows) {
        if (row.size() > columns.size()) {
            row[columns.size()].fail("there are only " + std::to_string(columns.size()) +
                                     " columns; a text with a comma stands in quotes");
        }
        // A row has at least one cell, so back is there. A filled-in cell takes the place of the
        // last written one, where a fault can then point.
        while (row.size() < columns.size())
            row.push_back({"", row.back().place});
    }
    return rows;
}

} // namespace pack
