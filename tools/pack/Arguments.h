#pragma once

#include "tools/pack/Csv.h"

#include <optional>

namespace pack {

// What a person wrote behind a kind of picture: words in order, and values as name=value. Whoever draws takes what it
// knows; what nobody took is an error, since it would do nothing.
class Arguments {
public:
    Arguments(const Cell &kind, const Row &cells);

    // The next word; fails when there is none.
    Cell word(const char *what);
    double number(const char *what) { return word(what).number(); }
    int number(const char *what, int least, int most);

    // Whether the word stands among them.
    bool has(std::string_view word);

    std::optional<Cell> value(std::string_view name);
    double number(std::string_view name, double otherwise);
    std::string text(std::string_view name);

    void finish() const;

private:
    struct Argument {
        std::string name; // empty for a word
        Cell value;
    };
    Cell take(std::vector<Argument>::iterator argument);

    Cell m_kind;
    std::vector<Argument> m_left;
};

} // namespace pack
