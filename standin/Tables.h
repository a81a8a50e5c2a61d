#pragma once

#include <map>
#include <string>
#include <vector>

namespace standin {

// The game's tables as people write them, in resources/tables:
//     table("ItemBaseData").at(101)["sellPrice"]
// What a table doesn't have throws.
class TableRow {
public:
    explicit TableRow(std::map<std::string, std::string> cells) : m_cells(std::move(cells)) {}

    const std::string &text(const std::string &column) const { return m_cells.at(column); }
    double operator[](const std::string &column) const { return value(column, 0); }
    double value(const std::string &column, int place) const; // of several in one column, from 0

private:
    std::map<std::string, std::string> m_cells;
};

class Table {
public:
    explicit Table(const std::string &name);

    const std::vector<TableRow> &rows() const { return m_rows; }
    const TableRow &at(int id) const { return m_rows.at(m_places.at(id)); } // by the first column
    bool has(int id) const { return m_places.contains(id); }

private:
    std::vector<TableRow> m_rows;
    std::map<int, std::size_t> m_places;
};

const Table &table(const std::string &name);

} // namespace standin
