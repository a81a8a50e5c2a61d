#include "standin/Tables.h"

#include "tools/pack/Csv.h"

#include <algorithm>
#include <sstream>

namespace standin {

// "5 10 ..." goes on with 10; without the dots, what isn't there is 0.
double TableRow::value(const std::string &column, int place) const {
    std::istringstream values(text(column));
    double value = 0;
    for (int i = 0; i <= place; ++i) {
        if (double next; values >> next)
            value = next;
        else
            return text(column).ends_with("...") ? value : 0;
    }
    return value;
}

Table::Table(const std::string &name) {
    const auto lines = pack::readCsv("resources/tables/" + name + ".csv");
    for (std::size_t line = 1; line < lines.size(); ++line) {
        std::map<std::string, std::string> cells;
        auto cell = lines[line].begin();
        for (const pack::Cell &column : lines[0])
            if (column.text.find('=') == std::string::npos) // the same in every row
                cells[column.text.substr(0, column.text.find_first_of(":["))] = cell++->text;
        m_places[std::atoi(lines[line][0].text.c_str())] = m_rows.size();
        m_rows.emplace_back(std::move(cells));
    }
}

const Table &table(const std::string &name) {
    static std::map<std::string, Table> s_tables;
    return s_tables.try_emplace(name, name).first->second;
}

} // namespace standin
