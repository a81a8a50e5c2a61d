#pragma once

#include "tools/pack/drawing/Path.h"
#include "tools/pack/screens/Kinds.h"

#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace pack {

struct Size {
    double width = 0;
    double height = 0;
};

Size readSize(const Cell &cell);                                               // 100x100
bool readSwitch(const Cell &cell);                                             // yes or no
std::vector<Cell> readParts(const Cell &cell, size_t count, const char *form); // between commas
// 40 from the start; mid, mid+40 and mid-40 round the middle; end and end-40 before the end.
double readCoordinate(const Cell &cell, double whole, double own);

// What is said about one widget. What nobody has asked for at the end is a mistake, since it would do nothing.
class Words {
public:
    explicit Words(const Element &element) : m_kind(element.kind), m_said(element.said) {}

    const Cell &kind() const { return m_kind; }
    const Cell *find(std::string_view name); // null where nothing is said of it
    double number(std::string_view name, double otherwise);
    void addDefault(std::string_view name, const char *value);
    void finish() const;

private:
    Cell m_kind;
    Said m_said;
    std::set<std::string> m_asked;
};

} // namespace pack
