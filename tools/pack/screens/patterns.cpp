/*
 * Handles the two ways in which a line stands for others: words in braces, which a use of a kind
 * fills, and series in brackets, which turn one line into several. Both work on copies that the
 * caller resolves further. Braces are looked for in the kind and the values of a line and all
 * those below it, but not in the names before a =.
 */
#include "tools/pack/screens/patterns.h"

#include "tools/pack/Series.h"

#include <algorithm>
#include <optional>

namespace pack {

namespace {

struct Asked {
    size_t begin = 0; // where the braces stand
    size_t end = 0;
    std::string name;
    std::optional<std::string> otherwise;
};

// How a person writes what a line lacks.
std::string howToWrite(const std::string &name) {
    static const std::map<std::string, const char *> kForms{
        {"name", "a #name"}, {"text", "a \"text\""}, {"size", "a size, such as 100x100"}, {"picture", "a picture"}};
    auto form = kForms.find(name);
    return form == kForms.end() ? name + '=' : form->second;
}

bool isSeries(const Line &line) {
    return std::ranges::any_of(line.words, [](const Word &word) { return findSeries(word.value.text).has_value(); });
}

void numberLine(Line &line, int number) {
    for (Word &word : line.words)
        replaceStars(word.value.text, number);
    // A line with a series is left out together with all below it; it is numbered when it is
    // unrolled itself.
    for (Line &below : line.lines)
        if (!isSeries(below)) // whose stars are its own numbers
            numberLine(below, number);
}

std::optional<Asked> findAsked(const Cell &cell, size_t from) {
    size_t begin = cell.text.find('{', from);
    if (begin == std::string::npos)
        return std::nullopt;
    size_t end = cell.text.find('}', begin);
    if (end == std::string::npos)
        cell.fail("'" + cell.text + "' has no closing brace");
    // `end` is one past the closing brace. '{size=84x92}' gives 0, 12, 'size' and '84x92', while
    // '{icon=}' has an empty text to fall back on, which is not the same as having none.
    Asked asked{begin, end + 1, cell.text.substr(begin + 1, end - begin - 1), std::nullopt};
    if (size_t sign = asked.name.find('='); sign != std::string::npos) {
        asked.otherwise = asked.name.substr(sign + 1);
        asked.name.resize(sign);
    }
    return asked;
}

void fillCell(Cell &cell, const Said &said, const Cell &use) {
    for (size_t at = 0; std::optional<Asked> asked = findAsked(cell, at);) {
        auto found = said.find(asked->name);
        if (found == said.end() && !asked->otherwise)
            use.fail("'" + use.text + "' needs " + howToWrite(asked->name));
        const std::string &value = found == said.end() ? *asked->otherwise : found->second.text;
        cell.text.replace(asked->begin, asked->end - asked->begin, value);
        // A later complaint about the value then points to where it was written, not into the
        // kind.
        cell.place = found == said.end() ? cell.place : found->second.place;
        // Going on behind the inserted text means that braces within it are not filled again. In
        // 'btn/door_{icon}' with the icon 'red', the search resumes at 9 + 3 = 12.
        at = asked->begin + value.size();
    }
}

// Calls `work` with all that stands in a line and those below it.
template <typename SomeLine, typename Work>
void forEachCell(SomeLine &line, const Work &work) {
    work(line.kind);
    for (auto &word : line.words)
        work(word.value);
    for (auto &below : line.lines)
        forEachCell(below, work);
}

} // namespace

std::set<std::string> listAsked(const Line &line) {
    std::set<std::string> names;
    forEachCell(line, [&names](const Cell &cell) {
        for (size_t at = 0; std::optional<Asked> asked = findAsked(cell, at); at = asked->end)
            names.insert(asked->name);
    });
    return names;
}

void fillAsked(Line &line, const Said &said, const Cell &use) {
    forEachCell(line, [&](Cell &cell) { fillCell(cell, said, use); });
}

std::vector<Line> unroll(const Line &line) {
    std::vector<Line> lines;
    int first = 1; // the first brackets count
    for (size_t at = 0; at < line.words.size(); ++at) {
        const Word &word = line.words[at];
        std::optional<Series> series = findSeries(word.value.text);
        if (!series) {
            // Brackets that form no series are allowed in quoted text but are a mistake in a bare
            // word.
            if (!word.isQuoted && word.value.text.find('[') != std::string::npos)
                word.value.fail("several at once are written [1-6] or [one|other]");
            continue;
        }
        if (lines.empty()) {
            // The first series decides how many lines there are and from where the stars count.
            // Further ones run alongside it and must be as long: two series of three give three
            // lines, not nine.
            lines.assign(series->each.size(), line);
            first = series->first;
        }
        if (series->each.size() != lines.size()) {
            word.value.fail("these are " + std::to_string(series->each.size()) + ", those before them " +
                            std::to_string(lines.size()));
        }
        for (size_t i = 0; i < lines.size(); ++i)
            series->pick(lines[i].words[at].value.text, i);
    }
    for (size_t i = 0; i < lines.size(); ++i) {
        numberLine(lines[i], first + int(i));
        // The index counts from 0 whatever the series begins with: three lines with a first of 4
        // have the stars 4, 5, 6 and the index 0, 1, 2. A line without a series gets none.
        lines[i].words.push_back({"index", {std::to_string(i), line.kind.place}});
    }
    return lines.empty() ? std::vector{line} : lines;
}

} // namespace pack
