/*
 * Gathers what the .fig sources say of figures and makes a recipe for each hero, monster and
 * effect line. All sources are read first, which sorts their lines into moves, kinds and the rest;
 * only then are recipes built, so a figure may use moves or kinds from a source that is read
 * later. A recipe holds the names of its three files, its place in the sources, a text of all that
 * it depends on, and a function that makes the figure when called. These functions share the look
 * and the moves, so they still work after Figures is gone.
 */
#include "tools/pack/figures.h"

#include "tools/pack/figures/actors.h"
#include "tools/pack/figures/effects.h"
#include "tools/pack/files.h"
#include "tools/pack/screens/patterns.h"
#include "tools/pack/suggest.h"

#include <iterator>
#include <memory>
#include <ranges>

namespace pack {

namespace {

namespace fs = std::filesystem;

// Puts the parsed line and, by calling itself, all lines below it back into text for a recipe to
// depend on. A word without a name keeps its '=', so 'hero a/b look=7' becomes 'hero =a/b look=7'.
// Places are left out: a line that only moves within its source keeps its text.
std::string textOf(const Line &line) {
    std::string text = line.kind.text;
    for (const Word &word : line.words)
        text += ' ' + word.name + '=' + word.value.text;
    for (const Line &below : line.lines)
        text += '\n' + textOf(below);
    return text + '\n';
}

// Words without a name are left out. When a name is given twice, the later value replaces the
// earlier one.
Said listSaid(const Line &line) {
    Said said;
    for (const Word &word : line.words)
        if (!word.name.empty())
            said[word.name] = word.value;
    return said;
}

// The result points into `said`, which therefore has to outlive it. What follows `fail` relies on
// it not returning.
const Cell &find(const Said &said, const Cell &line, std::string_view name, const char *example) {
    auto found = said.find(name);
    if (found == said.end())
        line.fail("'" + line.text + "' needs " + std::string(name) + "=, such as " + example);
    return found->second;
}

// A line has `count` words without a name, and of the others those that somebody asks for: any more would do nothing.
void checkWords(const Line &line, long count, const std::set<std::string> &asked) {
    for (const Word &word : line.words) {
        // `count` goes down only at words without a name, since && stops before it at the others.
        // With a count of 1 the first such word passes and the second finds 0 and fails.
        if (word.name.empty() && count-- <= 0)
            word.value.fail("'" + line.kind.text + "' has no use for '" + word.value.text + "'");
        // 'index' passes even where nobody asks for it.
        if (!word.name.empty() && word.name != "index" && !asked.contains(word.name))
            word.value.fail(unknown("word for '" + line.kind.text + "'", word.name, asked));
    }
}

// All that the sources tell of figures.
class Figures {
public:
    explicit Figures(const fs::path &source) : m_look(std::make_shared<const Look>(source / "look")) {}

    void read(const fs::path &path) {
        for (Line &line : parseLines(readFile(path), path.string())) {
            if (line.words.empty())
                line.kind.fail("'" + line.kind.text + "' needs a name");
            if (line.kind.text == "moves") {
                if (line.words.size() != 2)
                    line.kind.fail("moves are written 'moves hero battle': whose they are, and their name");
                // Here the key is put together as actor() looks it up: 'moves hero battle' is kept
                // as 'hero battle', so a hero and a monster may each have moves called 'battle'.
                std::string name = line.words[0].value.text + ' ' + line.words[1].value.text;
                if (!m_moves.emplace(name, Known{std::make_shared<const Moves>(*m_look, line), textOf(line)}).second)
                    line.kind.fail("there are moves of that name already");
            } else if (line.kind.text == "kind") {
                // A copy, because the next line moves `line` away and the name is still needed for
                // the failure.
                const Cell name = line.words[0].value;
                if (!m_kinds.emplace(name.text, std::move(line)).second)
                    name.fail("there is a kind of that name already");
            } else {
                // Words such as a misspelt 'heroo' get this far too, and fail only in recipes().
                std::ranges::move(unroll(line), std::back_inserter(m_lines));
            }
        }
    }

    // Call it after the last read(), since names of moves and kinds are looked up here. The
    // recipes come in the order of the lines.
    std::vector<Recipe> recipes() const {
        std::vector<Recipe> recipes;
        for (const Line &line : m_lines)
            if (line.kind.text == "hero" || line.kind.text == "monster")
                recipes.push_back(actor(line));
            else if (line.kind.text == "effect")
                recipes.push_back(effect(line));
            else
                line.kind.fail("here stand 'moves', 'hero', 'monster', 'kind' and 'effect'");
        return recipes;
    }

private:
    // Parsed moves beside the text that they came from, which goes into the recipe of each actor
    // that uses them.
    struct Known {
        std::shared_ptr<const Moves> moves;
        std::string text;
    };

    // hero PATH look=7 size=1.8 moves=battle,captain
    Recipe actor(const Line &line) const {
        checkWords(line, 1, {"look", "size", "moves"});
        const Said said = listSaid(line);
        const Cell &number = find(said, line.kind, "look", "look=7");
        Actor actor{
            line.kind.text == "hero", int(number.integer()), find(said, line.kind, "size", "size=1.8").number(), {}};
        if (actor.number < 1 || actor.size <= 0 || actor.size > 5)
            number.fail("looks count from 1, and sizes go up to 5");
        // Grows below by the text of each list of moves, so that a change to the moves also
        // changes the recipe of those who use them.
        std::string from = m_look->fingerprint() + textOf(line);
        const Cell &moves = find(said, line.kind, "moves", "moves=battle");
        for (auto part : std::views::split(moves.text, ',')) {
            // For a hero, 'battle,captain' looks up 'hero battle' and then 'hero captain', and
            // their moves are kept in that order.
            std::string name = line.kind.text + ' ' + std::string(part.begin(), part.end());
            auto found = m_moves.find(name);
            if (found == m_moves.end())
                moves.fail(unknown("list of moves", name, std::views::keys(m_moves)));
            actor.moves.push_back(found->second.moves);
            from += found->second.text;
        }
        return recipe(line, from,
                      [look = m_look, actor](const std::string &name) { return makeActor(*look, name, actor); });
    }

    // effect PATH, with its own lines below; or effect PATH KIND, with those of the kind before them.
    Recipe effect(const Line &line) const {
        Line whole = line;
        // Without a second word that lacks a name there is no kind, and then checkWords() accepts
        // no named word but 'index'.
        if (line.words.size() < 2 || !line.words[1].name.empty()) {
            checkWords(line, 1, {});
        } else {
            const Cell &name = line.words[1].value;
            auto kind = m_kinds.find(name.text);
            if (kind == m_kinds.end())
                name.fail(unknown("kind of effect", name.text, std::views::keys(m_kinds)));
            checkWords(line, 2, listAsked(kind->second));
            // Filled in as a copy, so that the kind keeps its open places for the next effect.
            Line filled = kind->second;
            fillAsked(filled, listSaid(line), line.kind);
            whole.lines = std::move(filled.lines);
            whole.lines.insert(whole.lines.end(), line.lines.begin(), line.lines.end());
        }
        // Takes the text of `whole` and not of `line`, so a change to a kind reaches the effects
        // made from it.
        return recipe(line, m_look->fingerprint() + textOf(whole),
                      [look = m_look, whole](const std::string &name) { return makeEffect(*look, name, whole); });
    }

    static Recipe recipe(const Line &line, const std::string &from,
                         const std::function<std::vector<std::string>(const std::string &)> &make) {
        const Cell &path = line.words[0].value;
        // The files are named in the order in which printFigure() returns their contents: text,
        // property list, picture.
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

// Without any .fig file it returns before the look is read.
std::vector<Recipe> readFigures(const fs::path &source) {
    std::vector<fs::path> paths = filesBelow(source / "figures", ".fig");
    if (paths.empty())
        return {};
    Figures figures(source);
    for (const fs::path &path : paths)
        figures.read(path);
    return figures.recipes();
}

} // namespace pack
