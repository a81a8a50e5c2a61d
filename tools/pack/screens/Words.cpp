/*
 * Reads the values that stand in words, and keeps track of which words a widget has asked for.
 * Whoever uses Words asks for all that the widget understands and calls finish() last, which
 * refuses the first word left over.
 */
#include "tools/pack/screens/Words.h"

#include "tools/pack/suggest.h"

namespace pack {

Size readSize(const Cell &cell) {
    size_t by = cell.text.find('x');
    if (by == std::string::npos)
        cell.fail("'" + cell.text + "' is not a size; one is written 100x100");
    return {Cell{cell.text.substr(0, by), cell.place}.number(), Cell{cell.text.substr(by + 1), cell.place}.number()};
}

bool readSwitch(const Cell &cell) {
    if (cell.text != "yes" && cell.text != "no")
        cell.fail("'" + cell.text + "' is neither yes nor no");
    return cell.text == "yes";
}

std::vector<Cell> readParts(const Cell &cell, size_t count, const char *form) {
    std::vector<Cell> parts(1, {"", cell.place});
    for (size_t i = 0; i < cell.text.size(); ++i)
        if (cell.text[i] == ',')
            parts.push_back({"", {cell.place.file, cell.place.line, cell.place.column + int(i) + 1}});
        else
            parts.back().text += cell.text[i];
    if (parts.size() != count)
        cell.fail("'" + cell.text + "' is not written " + form);
    return parts;
}

double readCoordinate(const Cell &cell, double whole, double own) {
    bool isMiddle = cell.text.starts_with("mid");
    if (!isMiddle && !cell.text.starts_with("end"))
        return cell.number();
    // With a whole of 640 and an own size of 100, mid is 270, mid-40 is 230 and end-40 is 500.
    double start = isMiddle ? (whole - own) / 2 : whole - own;
    std::string further = cell.text.substr(3);
    if (further.starts_with('+'))
        further.erase(0, 1);
    return further.empty() ? start : start + Cell{further, cell.place}.number();
}

const Cell *Words::find(std::string_view name) {
    // Noted even where nothing is said, so that finish() can offer the name as a suggestion.
    m_asked.emplace(name);
    auto found = m_said.find(name);
    return found == m_said.end() ? nullptr : &found->second;
}

double Words::number(std::string_view name, double otherwise) {
    const Cell *cell = find(name);
    return cell ? cell->number() : otherwise;
}

void Words::addDefault(std::string_view name, const char *value) {
    // Keeps what was said already. A default counts as said, so it too must be asked for before
    // finish().
    m_said.try_emplace(std::string(name), Cell{value, m_kind.place});
}

void Words::finish() const {
    for (const auto &[name, value] : m_said)
        if (!m_asked.contains(name))
            value.fail(unknown("word for '" + m_kind.text + "'", name, m_asked));
}

} // namespace pack
