/*
 * Sorts the cells behind a kind of picture into bare words and named values, and hands them out on
 * request. All calls share m_left, and whatever is handed out leaves it. So word moves on through
 * the words in their written order, and finish, called last, can name the first argument that
 * nobody took.
 */
#include "tools/pack/Arguments.h"

#include <algorithm>

namespace pack {

Arguments::Arguments(const Cell &kind, const Row &cells) : m_kind(kind) {
    for (const Cell &cell : cells) {
        // Only lower-case letters make a name: "width=20" gives sign 5 and is split, while "=20"
        // or "a1=2" stays a word.
        size_t sign = cell.text.find_first_not_of("abcdefghijklmnopqrstuvwxyz");
        if (cell.empty())
            continue;
        if (sign == std::string::npos || sign == 0 || cell.text[sign] != '=') {
            m_left.push_back({"", cell});
        } else {
            // A fault in the value should point at the value: for "width=20" in column 10 that is
            // 10 + 5 + 1 = 16.
            Place place{cell.place.file, cell.place.line, cell.place.column + int(sign) + 1};
            m_left.push_back({cell.text.substr(0, sign), {cell.text.substr(sign + 1), place}});
        }
    }
}

Cell Arguments::take(std::vector<Argument>::iterator argument) {
    // Moved out first, because erase destroys the argument.
    Cell value = std::move(argument->value);
    m_left.erase(argument);
    return value;
}

Cell Arguments::word(const char *what) {
    auto found = std::ranges::find(m_left, "", &Argument::name);
    if (found == m_left.end())
        m_kind.fail("'" + m_kind.text + "' needs " + what);
    return take(found);
}

int Arguments::number(const char *what, int least, int most) {
    Cell cell = word(what);
    long long value = cell.integer();
    // Both limits are allowed. The check is made on the long long, before int could cut it.
    if (value < least || value > most)
        cell.fail(std::string(what) + " lies between " + std::to_string(least) + " and " + std::to_string(most));
    return int(value);
}

bool Arguments::has(std::string_view word) {
    auto found = std::ranges::find_if(
        m_left, [word](const Argument &argument) { return argument.name.empty() && argument.value.text == word; });
    if (found == m_left.end())
        return false;
    m_left.erase(found);
    return true;
}

std::optional<Cell> Arguments::value(std::string_view name) {
    // Takes the first of that name; a second one stays behind for finish to report.
    auto found = std::ranges::find(m_left, name, &Argument::name);
    return found == m_left.end() ? std::nullopt : std::optional(take(found));
}

double Arguments::number(std::string_view name, double otherwise) {
    std::optional<Cell> cell = value(name);
    // The default is for a name that isn't there. "width=" with nothing behind it is there, and
    // fails as a missing number.
    return cell ? cell->number() : otherwise;
}

std::string Arguments::text(std::string_view name) {
    std::optional<Cell> cell = value(name);
    return cell ? cell->text : "";
}

void Arguments::finish() const {
    if (!m_left.empty()) {
        const auto &[name, value] = m_left[0];
        value.fail("'" + m_kind.text + "' has no use for '" + (name.empty() ? value.text : name + "=") + "'");
    }
}

} // namespace pack
