#include "tools/pack/figures.h"

#include "tools/pack/Series.h"
#include "tools/pack/figures/actors.h"
#include "tools/pack/figures/effects.h"
#include "tools/pack/files.h"
#include "tools/pack/suggest.h"

#include <iterator>
#include <memory>
#include <ranges>

namespace pack {

namespace {

namespace fs = std::filesystem;

std::string textOf(const Line &line) {
    std::string text = line.kind.text;
    for (const Word &word : line.words) {
        text += ' ' + word.name + '=' + word.value.text;
    }
    for (const Line &below : line.lines) {
        text += '\n' + textOf(below);
    }
    return text + '\n';
}

// What is said of a puppet behind its path.
struct Said {
    const Line &line;

    const Cell &cell(std::string_view name, const char *example) const {
        auto word = std::ranges::find(line.words, name, &Word::name);
        if (word == line.words.end()) {
            line.kind.fail("'" + line.kind.text + "' needs " + std::string(name) + "=, such as " + example);
        }
        return word->value;
    }
};

// A line with brackets is several, one for each that they name.
std::vector<Line> unroll(const Line &line) {
    std::vector<Line> lines;
    for (size_t at = 0; at < line.words.size(); ++at) {
        std::optional<Series> series = findSeries(line.words[at].value.text);
        if (!series) {
            continue;
        }
        if (lines.empty()) {
            lines.assign(series->each.size(), line);
            for (size_t i = 0; i < lines.size(); ++i) {
                std::ranges::for_each(lines[i].words, [number = series->first + int(i)](Word &word) {
                    replaceStars(word.value.text, number);
                });
            }
        }
        if (series->each.size() != lines.size()) {
            line.words[at].value.fail("these are " + std::to_string(series->each.size()) + ", those before them " +
                                      std::to_string(lines.size()));
        }
        for (size_t i = 0; i < lines.size(); ++i) {
            series->pick(lines[i].words[at].value.text, i);
        }
    }
    return lines.empty() ? std::vector{line} : lines;
}

// Puts what a use says where the kind's lines ask for it: {colour}, or {colour=gold} where the use may leave it out.
void fillBraces(Line &line, const Line &use) {
    auto fill = [&use](Cell &cell) {
        for (size_t begin = 0; (begin = cell.text.find('{', begin)) != std::string::npos;) {
            size_t end = cell.text.find('}', begin);
            if (end == std::string::npos) {
                cell.fail("'" + cell.text + "' has no closing brace");
            }
            std::string name = cell.text.substr(begin + 1, end - begin - 1);
            size_t sign = name.find('=');
            auto said = std::ranges::find(use.words, name.substr(0, sign), &Word::name);
            if (said == use.words.end() && sign == std::string::npos) {
                use.kind.fail("'" + use.kind.text + "' needs " + name + "=");
            }
            const std::string value = said == use.words.end() ? name.substr(sign + 1) : said->value.text;
            cell.text.replace(begin, end + 1 - begin, value);
            begin += value.size();
        }
    };
    fill(line.kind);
    for (Word &word : line.words) {
        fill(word.value);
    }
    for (Line &below : line.lines) {
        fillBraces(below, use);
    }
}

// All that the sources tell of figures.
class Figures {
public:
    explicit Figures(const fs::path &source) : m_look(std::make_shared<const Look>(source / "look")) {}

    void read(const fs::path &path) {
        for (Line &line : parseLines(readFile(path), path.string())) {
            if (line.words.empty()) {
                line.kind.fail("'" + line.kind.text + "' needs a name");
            }
            if (line.kind.text == "moves") {
                if (line.words.size() != 2) {
                    line.kind.fail("moves are written 'moves hero battle': whose they are, and their name");
                }
                std::string name = line.words[0].value.text + ' ' + line.words[1].value.text;
                if (!m_moves.emplace(name, Known{std::make_shared<const Moves>(*m_look, line), textOf(line)}).second) {
                    line.kind.fail("there are moves of that name already");
                }
            } else if (line.kind.text == "kind") {
                m_kinds[line.words[0].value.text] = std::move(line);
            } else {
                std::ranges::move(unroll(line), std::back_inserter(m_lines));
            }
        }
    }

    std::vector<Recipe> recipes() const {
        std::vector<Recipe> recipes;
        for (const Line &line : m_lines) {
            if (line.kind.text == "hero" || line.kind.text == "monster") {
                recipes.push_back(actor(line));
            } else if (line.kind.text == "effect") {
                recipes.push_back(effect(line));
            } else {
                line.kind.fail("here stand 'moves', 'hero', 'monster', 'kind' and 'effect'");
            }
        }
        return recipes;
    }

private:
    struct Known {
        std::shared_ptr<const Moves> moves;
        std::string text;
    };

    // hero PATH look=7 size=1.8 moves=battle,captain
    Recipe actor(const Line &line) const {
        const Said said{line};
        const Cell &number = said.cell("look", "look=7");
        Actor actor{line.kind.text == "hero", int(number.integer()), said.cell("size", "size=1.8").number(), {}};
        if (actor.number < 1 || actor.size <= 0 || actor.size > 5) {
            number.fail("looks count from 1, and sizes go up to 5");
        }
        std::string from = m_look->fingerprint() + textOf(line);
        const Cell &moves = said.cell("moves", "moves=battle");
        for (auto part : std::views::split(moves.text, ',')) {
            std::string name = line.kind.text + ' ' + std::string(part.begin(), part.end());
            auto found = m_moves.find(name);
            if (found == m_moves.end()) {
                moves.fail(unknown("list of moves", name, std::views::keys(m_moves)));
            }
            actor.moves.push_back(found->second.moves);
            from += found->second.text;
        }
        return recipe(line, from,
                      [look = m_look, actor](const std::string &name) { return makeActor(*look, name, actor); });
    }

    // effect PATH, with its own lines below; or effect PATH KIND, with those of the kind before them.
    Recipe effect(const Line &line) const {
        Line whole = line;
        if (line.words.size() > 1) {
            const Cell &name = line.words[1].value;
            auto kind = m_kinds.find(name.text);
            if (kind == m_kinds.end()) {
                name.fail(unknown("kind of effect", name.text, std::views::keys(m_kinds)));
            }
            whole.lines = kind->second.lines;
            for (Line &below : whole.lines) {
                fillBraces(below, line);
            }
            whole.lines.insert(whole.lines.end(), line.lines.begin(), line.lines.end());
        }
        return recipe(line, m_look->fingerprint() + textOf(whole),
                      [look = m_look, whole](const std::string &name) { return makeEffect(*look, name, whole); });
    }

    static Recipe recipe(const Line &line, const std::string &from,
                         const std::function<std::vector<std::string>(const std::string &)> &make) {
        const Cell &path = line.words[0].value;
        return {{path.text + ".ExportJson", path.text + ".plist", path.text + ".png"},
                path.place,
                from,
                [make, name = fs::path(path.text).filename().string()] { return make(name); }};
    }

    std::shared_ptr<const Look> m_look;
    std::map<std::string, Known, std::less<>> m_moves;
    std::map<std::string, Line, std::less<>> m_kinds;
    std::vector<Line> m_lines;
};

} // namespace

std::vector<Recipe> readFigures(const fs::path &source) {
    std::vector<fs::path> paths = filesBelow(source / "figures", ".fig");
    if (paths.empty()) {
        return {};
    }
    Figures figures(source);
    for (const fs::path &path : paths) {
        figures.read(path);
    }
    return figures.recipes();
}

} // namespace pack
