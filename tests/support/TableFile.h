/*
 * Gathers cells as raw bytes and puts the header before them when bytes() is called, so the count
 * of rows fits however many were added. Rows can be chained, and load() passes the result to a
 * table through a real file.
 */
#pragma once

#include "Classes/Data/Tables/CProperty.h"
#include "tests/support/TemporaryFolder.h"

#include <concepts>
#include <cstdint>
#include <cstring>
#include <string>
#include <type_traits>

// A table's file, written cell by cell: whole numbers, floats, texts, and arrays of them.
class TableFile {
public:
    // Few readers ask for the number of columns.
    explicit TableFile(int columns = 0) : m_columns(columns) {}

    template <class... Cells>
    TableFile &row(const Cells &...cells) {
        m_rows += 1;
        (append(cells), ...);
        return *this;
    }

    // Three words, then four zero bytes for each column: with three columns the cells start at
    // byte 24.
    std::string bytes() const {
        return word(1) + word(m_rows) + word(m_columns) + std::string(4 * m_columns, '\0') + m_cells;
    }

    bool load(Dunmarrow::CProperty &table) const {
        // The folder goes when this returns, so the table has to read the file within the call.
        const TemporaryFolder folder;
        return table.LoadDataFile(folder.write("table.dat", bytes()).c_str());
    }

private:
    template <class Number>
    static std::string word(Number number) {
        static_assert(sizeof(number) == 4);
        char bytes[4];
        std::memcpy(bytes, &number, 4);
        return {bytes, 4};
    }

    template <class Cell>
    void append(const Cell &cell) {
        // Texts come first, as they could also be walked like arrays. A text is its length and its
        // bytes without a closing zero, so "ab" takes six; an array is just its elements, with no
        // count.
        if constexpr (std::is_convertible_v<Cell, std::string_view>) {
            const std::string_view text = cell;
            m_cells += word(static_cast<std::int32_t>(text.size()));
            m_cells += text;
        } else if constexpr (std::floating_point<Cell>)
            m_cells += word(static_cast<float>(cell));
        else if constexpr (std::integral<Cell>)
            m_cells += word(static_cast<std::int32_t>(cell));
        else
            for (const auto &element : cell)
                append(element);
    }

    std::int32_t m_columns;
    std::int32_t m_rows = 0;
    std::string m_cells;
};
