#pragma once

#include "standin/Refusals.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

namespace standin {

// A row of one of the game's tables, as people write them in resources/tables. A column may hold several numbers:
//     table("ItemBaseData").at(101)["sellPrice"]
//     table("MissionBaseData").at(id, Refusal::NoSuchBattle).at("costs", 2)
// What a table doesn't have throws.
class TableRow {
public:
    TableRow(int id, std::map<std::string, std::string> cells) : m_id(id), m_cells(std::move(cells)) {}

    int id() const { return m_id; } // the first column
    const std::string &text(const std::string &column) const;
    int operator[](const std::string &column) const { return at(column, 0); }
    int at(const std::string &column, int place) const { return int(real(column, place)); } // places count from 0
    double real(const std::string &column, int place = 0) const;
    std::vector<int> all(const std::string &column) const; // those that are written down

private:
    int m_id;
    std::map<std::string, std::string> m_cells;
};

class Table {
public:
    explicit Table(const std::filesystem::path &file);

    const std::vector<TableRow> &rows() const { return m_rows; }
    bool has(int id) const { return m_places.contains(id); }
    const TableRow &at(int id) const;
    const TableRow &at(int id, Refusal otherwise) const; // for an id that the client names

    // The first row that fits, or null.
    const TableRow *find(int id) const { return has(id) ? &at(id) : nullptr; }
    const TableRow *find(const std::string &column, int value) const {
        return find([&](const TableRow &row) { return row[column] == value; });
    }
    template <class Condition>
    const TableRow *find(Condition fits) const {
        const auto found = std::ranges::find_if(m_rows, fits);
        return found == m_rows.end() ? nullptr : &*found;
    }

private:
    std::string m_name;
    std::vector<TableRow> m_rows;
    std::map<int, std::size_t> m_places;
};

// Reads all tables from beside the program, once; throws when they aren't there. A server does it at its start.
void readTables();

const Table &table(const std::string &name);
int config(const std::string &name, const std::string &inner = ""); // a number of the game's config.json

} // namespace standin
