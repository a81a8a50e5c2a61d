/*
 * Reads the csv source of a table into rows whose cells are found by column name. readSource takes
 * the first row as the head and makes a Source of each later one. Asking for a column that isn't
 * in the head throws.
 */
#pragma once

#include "tools/pack/Csv.h"

#include <cstdlib>
#include <map>
#include <string>
#include <vector>

// A row of a table's source.
class Source {
public:
    Source(const pack::Row &head, const pack::Row &cells, int place) : place(place), line(cells[0].place.text()) {
        auto cell = cells.begin();
        for (const pack::Cell &column : head) {
            const std::string &name = column.text;
            // A head column with '=' has no cell in the rows, so the cell must not move on for it.
            // The name is cut at ':' or '['.
            if (name.find('=') == std::string::npos)
                m_cells[name.substr(0, name.find_first_of(":["))] = cell++->text;
        }
    }

    // Runs are asked for their first value.
    int operator[](const std::string &column) const { return std::atoi(m_cells.at(column).c_str()); }
    std::string text(const std::string &column) const {
        const std::string &text = m_cells.at(column);
        return text.empty() ? "0" : text;
    }

    const int place;        // from 1
    const std::string line; // of the file

private:
    std::map<std::string, std::string> m_cells;
};

inline std::vector<Source> readSource(const std::string &table) {
    const std::vector<pack::Row> cells = pack::readCsv("resources/tables/" + table + ".csv");
    std::vector<Source> rows;
    for (std::size_t place = 1; place < cells.size(); ++place)
        rows.emplace_back(cells[0], cells[place], static_cast<int>(place));
    return rows;
}
