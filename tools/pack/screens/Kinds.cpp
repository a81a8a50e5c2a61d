#include "tools/pack/screens/Kinds.h"

#include "tools/pack/Series.h"
#include "tools/pack/screens/widgets.h"
#include "tools/pack/suggest.h"

#include <algorithm>
#include <iterator>

namespace pack {

namespace {

// Words that stand for a value.
const std::map<std::string, std::pair<const char *, const char *>, std::less<>> kValues{
    {"left", {"across", "0"}}, {"centre", {"across", "1"}},  {"right", {"across", "2"}},
    {"top", {"upright", "0"}}, {"middle", {"upright", "1"}}, {"bottom", {"upright", "2"}},
};

bool isNumber(std::string_view text) {
    return !text.empty() && text.find_first_not_of("0123456789") == std::string::npos;
}

bool isSize(std::string_view text) {
    size_t by = text.find('x');
    return by != std::string::npos && isNumber(text.substr(0, by)) && isNumber(text.substr(by + 1));
}

// Each word tells by its form what it is for.
std::pair<std::string, Cell> classify(const Word &word) {
    const std::string &text = word.value.text;
    if (!word.name.empty()) {
        return {word.name, word.value};
    }
    if (word.isQuoted) {
        return {"text", word.value};
    }
    if (text.starts_with('#')) {
        return {isNumber(text.substr(1)) ? "tag" : "name", {text.substr(1), word.value.place}};
    }
    if (text.find(',') != std::string::npos) {
        return {"place", word.value};
    }
    if (text.find('/') != std::string::npos) {
        return {"picture", word.value};
    }
    if (isSize(text)) {
        return {"size", word.value};
    }
    if (auto value = kValues.find(text); value != kValues.end()) {
        return {value->second.first, {value->second.second, word.value.place}};
    }
    return {text, {"yes", word.value.place}};
}

Said listSaid(const Line &line) {
    Said said;
    for (const Word &word : line.words) {
        if (word.value.empty() && !word.isQuoted && word.name.empty()) {
            continue; // braces that a use left empty
        }
        auto [name, value] = classify(word);
        if (!said.emplace(name, value).second) {
            word.value.fail("the " + name + " is said twice");
        }
    }
    return said;
}

// Calls `work` with every word of the line and of those below it.
template <typename Work>
void forEachWord(Line &line, const Work &work) {
    for (Word &word : line.words) {
        work(word);
    }
    for (Line &below : line.lines) {
        forEachWord(below, work);
    }
}

// Words in braces: {icon}, or {icon=helm} where a use may leave it out.

struct Asked {
    size_t begin = 0;
    size_t end = 0;
    std::string name;
    std::optional<std::string> otherwise;
};

std::optional<Asked> findAsked(const Cell &cell, size_t from = 0) {
    size_t begin = cell.text.find('{', from);
    if (begin == std::string::npos) {
        return std::nullopt;
    }
    size_t end = cell.text.find('}', begin);
    if (end == std::string::npos) {
        cell.fail("'" + cell.text + "' has no closing brace");
    }
    Asked asked{begin, end + 1, cell.text.substr(begin + 1, end - begin - 1), std::nullopt};
    if (size_t sign = asked.name.find('='); sign != std::string::npos) {
        asked.otherwise = asked.name.substr(sign + 1);
        asked.name.resize(sign);
    }
    return asked;
}

// How a person writes what a line lacks.
std::string howToWrite(const std::string &name) {
    static const std::map<std::string, const char *> kForms{
        {"name", "a #name"}, {"text", "a \"text\""}, {"size", "a size, such as 100x100"}, {"picture", "a picture"}};
    auto form = kForms.find(name);
    return form == kForms.end() ? name + '=' : form->second;
}

// The word now stands where the use says it, so that faults are told there.
void fill(Cell &cell, const Said &said, const Cell &use) {
    for (size_t at = 0; std::optional<Asked> asked = findAsked(cell, at);) {
        auto found = said.find(asked->name);
        if (found == said.end() && !asked->otherwise) {
            use.fail("'" + use.text + "' needs " + howToWrite(asked->name));
        }
        const std::string &value = found == said.end() ? *asked->otherwise : found->second.text;
        cell.text.replace(asked->begin, asked->end - asked->begin, value);
        cell.place = found == said.end() ? cell.place : found->second.place;
        at = asked->begin + value.size();
    }
}

// Series: a line with brackets is several, each `step` further than the one before.

bool isSeries(const Line &line) {
    return std::ranges::any_of(line.words, [](const Word &word) { return findSeries(word.value.text).has_value(); });
}

void numberLine(Line &line, int number) {
    for (Word &word : line.words) {
        replaceStars(word.value.text, number);
    }
    for (Line &below : line.lines) {
        if (!isSeries(below)) { // whose stars are its own numbers
            numberLine(below, number);
        }
    }
}

std::vector<Line> unroll(const Line &line) {
    std::vector<Line> lines;
    int first = 1; // the first brackets count
    for (size_t at = 0; at < line.words.size(); ++at) {
        std::optional<Series> series = findSeries(line.words[at].value.text);
        if (!series) {
            continue;
        }
        if (lines.empty()) {
            lines.assign(series->each.size(), line);
            first = series->first;
        }
        if (series->each.size() != lines.size()) {
            line.words[at].value.fail("these are " + std::to_string(series->each.size()) + ", those before them " +
                                      std::to_string(lines.size()));
        }
        for (size_t i = 0; i < lines.size(); ++i) {
            series->pick(lines[i].words[at].value.text, i);
        }
    }
    for (size_t i = 0; i < lines.size(); ++i) {
        numberLine(lines[i], first + int(i));
        lines[i].words.push_back({"index", {std::to_string(i), line.kind.place}});
    }
    return lines.empty() ? std::vector{line} : lines;
}

} // namespace

std::vector<Line> Kinds::define(std::vector<Line> lines) {
    std::vector<Line> others;
    for (Line &line : lines) {
        if (line.kind.text != "kind") {
            others.push_back(std::move(line));
            continue;
        }
        if (line.words.size() < 2) {
            line.kind.fail("a kind is written 'kind NAME WIDGET', with what all of them have in common");
        }
        Kind kind{line.words[0].value.text,
                  {line.words[1].value, {line.words.begin() + 2, line.words.end()}, std::move(line.lines)},
                  {}};
        forEachWord(kind.line, [&kind](Word &word) {
            for (size_t at = 0; std::optional<Asked> asked = findAsked(word.value, at); at = asked->end) {
                kind.asked.insert(asked->name);
            }
        });
        m_kinds.push_back(std::move(kind));
    }
    return others;
}

std::vector<std::string> Kinds::names() const {
    std::vector<std::string> names{kGroup, kScreen};
    for (const Widget &widget : allWidgets()) {
        names.emplace_back(widget.name);
    }
    for (const Kind &kind : m_kinds) {
        names.push_back(kind.name);
    }
    return names;
}

std::vector<Element> Kinds::resolve(const std::vector<Line> &lines, size_t known) const {
    std::vector<Element> elements;
    for (const Line &line : lines) {
        for (const Line &one : unroll(line)) {
            elements.push_back(resolve(one, known));
        }
    }
    return elements;
}

Element Kinds::resolve(const Line &line, size_t known) const {
    Said said = listSaid(line);
    size_t count = known;
    while (count > 0 && m_kinds[count - 1].name != line.kind.text) {
        --count;
    }
    if (count == 0) {
        if (!findWidget(line.kind.text) && line.kind.text != kGroup && line.kind.text != kScreen) {
            line.kind.fail(unknown("kind", line.kind.text, names()));
        }
        return {line.kind, std::move(said), resolve(line.lines, known)};
    }
    const Kind &kind = m_kinds[count - 1];
    if (kind.asked.contains("name") && !said.contains("name") && said.contains("tag")) {
        auto tag = said.extract("tag"); // the kind passes on either
        tag.key() = "name";
        said.insert(std::move(tag));
    }
    Line filled = kind.line;
    forEachWord(filled, [&](Word &word) { fill(word.value, said, line.kind); });
    Element element = resolve(filled, count - 1);
    for (const auto &[name, value] : said) {
        if (!kind.asked.contains(name)) {
            element.said[name] = value;
        }
    }
    std::ranges::move(resolve(line.lines, known), std::back_inserter(element.elements));
    return element;
}

} // namespace pack
