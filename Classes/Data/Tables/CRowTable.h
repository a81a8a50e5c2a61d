#pragma once

#include "Classes/Common/GameLog.h"
#include "Classes/Data/Tables/CProperty.h"

#include <algorithm>
#include <concepts>
#include <functional>
#include <span>
#include <type_traits>
#include <utility>
#include <vector>

namespace Dunmarrow {

// Stand for columns that a table has no use for.
inline constexpr struct SkippedNumber {
} skipNumber;
inline constexpr struct SkippedText {
} skipText;

// What a look-up writes into the log when it finds nothing. The name and the number are what the line is known by.
struct MissLine {
    const char *getter = nullptr; // null: nothing is written
    int line = 0;
    bool showsValue = false;

    void write(int value) const {
        if (getter && showsValue)
            gameLog::errorValue(value, getter, line);
        else if (getter)
            gameLog::assertion(getter, line);
    }
};

constexpr MissLine assertLine(const char *getter, int line) {
    return {getter, line, false};
}
constexpr MissLine errorLine(const char *getter, int line) {
    return {getter, line, true};
}

// A table whose rows are all alike: it keeps them in file order and finds them by position or by a key. A table of
// one's own is a row structure, a description of its cells and its getters:
//
//     void CItemBaseData::readBuffer() {
//         readRows([](auto &cells, SItemBaseData &row) { cells(row.id, row.name, skipText, row.prices); },
//                  &SItemBaseData::id);
//     }
//     const SItemBaseData *GetItemBaseByID(int id) const { return findRow(id, errorLine("GetItemBaseByID", 53)); }
//
// Fields are read by their type: numbers, arrays, `const char *` (kept while the program runs), `char[N]` (cut) and
// structures that describe their own cells (see SRewardItem). What an empty text or a file cut short leaves out is
// zero.
template <class Row>
class CRowTable : public CProperty {
protected:
    enum class SameKey { FirstWins, LastWins };

    // Called with each row that was read whole, in file order, for what a table draws from its rows.
    virtual void rowRead(Row &) {}

    // `cells` is called for every row, and before the first with a row of no meaning, to learn the smallest size of
    // one.
    template <class Cells>
    void readRows(Cells cells) {
        if (readWholeRows(cells).size() < m_records.size())
            throw typename CProperty::Unreadable();
    }

    // `key` gives a row's key: a member or a function.
    template <class Cells, class Key>
    void readRows(Cells cells, Key key, SameKey sameKey = SameKey::FirstWins) {
        const std::span<Row> whole = readWholeRows(cells);
        m_index.clear();
        m_index.reserve(whole.size());
        for (const Row &row : whole)
            m_index.emplace_back(std::invoke(key, row), indexOf(row));
        sortIndex(sameKey);
        if (whole.size() < m_records.size())
            throw typename CProperty::Unreadable();
    }

    std::span<Row> rows() { return m_records; }
    std::span<const Row> rows() const { return m_records; }
    int indexOf(const Row &row) const { return static_cast<int>(&row - m_records.data()); } // from 0
    int keyCount() const { return static_cast<int>(m_index.size()); }

    const Row *findRow(int key, MissLine miss = {}) const {
        const auto found = std::ranges::lower_bound(m_index, key, {}, &IndexEntry::first);
        if (found != m_index.end() && found->first == key)
            return &m_records[found->second];
        miss.write(key);
        return nullptr;
    }
    Row *findRow(int key, MissLine miss = {}) { return const_cast<Row *>(std::as_const(*this).findRow(key, miss)); }

    // The first row has the position `first`.
    const Row *rowAt(int position, int first, MissLine miss = {}) const {
        const std::int64_t index = std::int64_t{position} - first;
        if (index >= 0 && index < std::ssize(m_records))
            return &m_records[index];
        miss.write(position);
        return nullptr;
    }
    Row *rowAt(int position, int first, MissLine miss = {}) {
        return const_cast<Row *>(std::as_const(*this).rowAt(position, first, miss));
    }

    template <class Condition>
    const Row *firstRow(Condition condition, MissLine miss = {}) const {
        const auto found = std::ranges::find_if(m_records, condition);
        if (found != m_records.end())
            return &*found;
        miss.write(0);
        return nullptr;
    }

private:
    using IndexEntry = std::pair<int, std::uint32_t>; // key and row

    // The least that a row takes in the file.
    struct SmallestSize {
        std::size_t bytes = 0;

        template <class... Fields>
        void operator()(Fields &&...fields) {
            ((bytes += sizeOf(fields)), ...);
        }
        template <class Field>
        static std::size_t sizeOf(Field &field) {
            if constexpr (std::is_array_v<Field> && !std::same_as<std::remove_extent_t<Field>, char>)
                return std::extent_v<Field> * sizeOf(field[0]);
            else if constexpr (requires(SmallestSize size) { field.readCells(size); }) {
                SmallestSize size;
                field.readCells(size);
                return size.bytes;
            } else
                return 4;
        }
    };

    struct Reader {
        CRowTable &table;

        template <class... Fields>
        void operator()(Fields &&...fields) {
            (table.read(fields), ...);
        }
    };

    template <class Field>
    void read(Field &field) {
        using Value = std::remove_cv_t<Field>;
        if constexpr (std::same_as<Value, SkippedText>)
            this->stepOverText();
        else if constexpr (std::same_as<Value, const char *>)
            this->ccReadString2Charbuffer(field);
        else if constexpr (std::is_array_v<Value> && std::same_as<std::remove_extent_t<Value>, char>)
            this->ccReadString2Addr(field, sizeof(field));
        else if constexpr (std::is_array_v<Value>)
            for (auto &element : field)
                read(element);
        else if constexpr (requires(Reader reader) { field.readCells(reader); }) {
            Reader reader{*this};
            field.readCells(reader);
        } else if constexpr (std::same_as<Value, float>)
            this->ReadInteger(field);
        else {
            int value;
            this->ReadInteger(value);
            if constexpr (!std::same_as<Value, SkippedNumber>)
                field = static_cast<Value>(value);
        }
    }

    // The count of a damaged file must not decide how much memory is taken: there are no more rows than have room in
    // the file, and one that is cut short.
    template <class Cells>
    void makeRows(Cells &cells) {
        SmallestSize smallest;
        Row any{};
        cells(smallest, any);
        const std::size_t most = this->bytesLeft() / smallest.bytes + 1;
        const std::size_t count = std::min<std::size_t>(static_cast<std::uint32_t>(this->GetBaseDataNum()), most);
        this->setBaseDataNum(0);
        m_records = std::vector<Row>(count);
        this->setBaseDataNum(count);
    }

    // Up to the one that the file cuts short.
    template <class Cells>
    std::span<Row> readWholeRows(Cells &cells) {
        makeRows(cells);
        Reader reader{*this};
        for (Row &row : m_records) {
            try {
                cells(reader, row);
            } catch (...) {
                row = {};
                return {m_records.data(), &row};
            }
            rowRead(row);
        }
        return m_records;
    }

    void sortIndex(SameKey sameKey) {
        const auto firstOutOfOrder = std::ranges::adjacent_find(m_index, std::greater_equal(), &IndexEntry::first);
        if (firstOutOfOrder == m_index.end())
            return; // as in most files
        if (sameKey == SameKey::LastWins)
            std::ranges::reverse(m_index);
        std::ranges::stable_sort(m_index, {}, &IndexEntry::first);
        const auto repeated = std::ranges::unique(m_index, {}, &IndexEntry::first);
        m_index.erase(repeated.begin(), repeated.end());
    }

    std::vector<Row> m_records;
    std::vector<IndexEntry> m_index;
};

} // namespace Dunmarrow
