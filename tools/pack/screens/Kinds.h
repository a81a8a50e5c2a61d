#pragma once

#include "tools/pack/screens/patterns.h"

#include <set>
#include <string>
#include <vector>

namespace pack {

// Two kinds that are no widgets of their own: lines placed together, and the screen itself.
constexpr char kGroup[] = "group";
constexpr char kScreen[] = "screen";

// A widget once all kinds, series and words in braces are resolved.
struct Element {
    Cell kind; // one of the widgets themselves, kGroup or kScreen
    Said said; // places, sizes, texts and pictures by those names, the others by their own
    std::vector<Element> elements;
};

// The kinds of widget that the sources define:
//     kind door button {size=84x92} btn/door_{icon}
//       caption mid,96 "{text}"
// A use of such a kind is its widget and all below it. What the use says is added to that widget, or goes where the
// lines ask for it in braces. A kind is made of those that stand before it.
class Kinds {
public:
    // Takes the definitions out of the lines and gives the others.
    std::vector<Line> define(std::vector<Line> lines);
    std::vector<Element> resolve(const std::vector<Line> &lines) const { return resolve(lines, m_kinds.size()); }

private:
    struct Kind {
        std::string name;
        Line line;
        std::set<std::string> asked; // in braces
    };

    std::vector<std::string> names() const;
    std::vector<Element> resolve(const std::vector<Line> &lines, size_t known) const;
    Element resolve(const Line &line, size_t known) const;

    std::vector<Kind> m_kinds;
};

} // namespace pack
