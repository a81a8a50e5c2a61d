/*
 * Reduces lines to elements made of plain widgets, groups and screens. define() stores the kinds
 * in the order in which they stand, and resolve() unrolls series, sorts the words of a line by
 * what they say, and replaces a use of a kind by the kind's own line with its braces filled. That
 * line may itself use a kind, so resolving goes on until a widget, group or screen is reached. The
 * order of m_kinds matters, since a kind sees those before it and no others.
 */
#include "tools/pack/screens/Kinds.h"

#include "tools/pack/screens/patterns.h"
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
    if (!word.name.empty())
        return {word.name, word.value};
    if (word.isQuoted)
        return {"text", word.value};
    if (text.starts_with('#'))
        return {isNumber(text.substr(1)) ? "tag" : "name", {text.substr(1), word.value.place}};
    if (text.find(',') != std::string::npos)
        return {"place", word.value};
    if (text.find('/') != std::string::npos)
        return {"picture", word.value};
    if (isSize(text))
        return {"size", word.value};
    if (auto value = kValues.find(text); value != kValues.end())
        return {value->second.first, {value->second.second, word.value.place}};
    return {text, {"yes", word.value.place}};
}

Said listSaid(const Line &line) {
    Said said;
    for (const Word &word : line.words) {
        if (word.value.empty() && !word.isQuoted && word.name.empty())
            continue; // braces that a use left empty
        auto [name, value] = classify(word);
        // Words that mean the same thing clash too: 'left right' would say across twice.
        if (!said.emplace(name, value).second)
            word.value.fail("the " + name + " is said twice");
    }
    return said;
}

} // namespace

std::vector<Line> Kinds::define(std::vector<Line> lines) {
    std::vector<Line> others;
    for (Line &line : lines) {
        if (line.kind.text != "kind") {
            others.push_back(std::move(line));
            continue;
        }
        if (line.words.size() < 2)
            line.kind.fail("a kind is written 'kind NAME WIDGET', with what all of them have in common");
        // The first word is the new name, the second the widget or kind it is made of; the
        // remaining words and the lines below become its body.
        Kind kind{line.words[0].value.text,
                  {line.words[1].value, {line.words.begin() + 2, line.words.end()}, std::move(line.lines)},
                  {}};
        kind.asked = listAsked(kind.line);
        m_kinds.push_back(std::move(kind));
    }
    return others;
}

std::vector<std::string> Kinds::names() const {
    std::vector<std::string> names{kGroup, kScreen};
    for (const Widget &widget : allWidgets())
        names.emplace_back(widget.name);
    for (const Kind &kind : m_kinds)
        names.push_back(kind.name);
    return names;
}

std::vector<Element> Kinds::resolve(const std::vector<Line> &lines, size_t known) const {
    std::vector<Element> elements;
    for (const Line &line : lines)
        for (const Line &one : unroll(line))
            elements.push_back(resolve(one, known));
    return elements;
}

// `known` is how many of the kinds, from the first, this line may use.
Element Kinds::resolve(const Line &line, size_t known) const {
    Said said = listSaid(line);
    size_t count = known;
    // Searching from the back lets a later kind take the place of an earlier one, or of a widget,
    // with the same name.
    while (count > 0 && m_kinds[count - 1].name != line.kind.text)
        --count;
    if (count == 0) {
        if (!findWidget(line.kind.text) && line.kind.text != kGroup && line.kind.text != kScreen)
            line.kind.fail(unknown("kind", line.kind.text, names()));
        return {line.kind, std::move(said), resolve(line.lines, known)};
    }
    const Kind &kind = m_kinds[count - 1];
    if (kind.asked.contains("name") && !said.contains("name") && said.contains("tag")) {
        // #12 is read as a tag, yet a kind that asks for {name} would then find nothing. Said
        // under the other key, it fills the braces.
        auto tag = said.extract("tag"); // the kind passes on either
        tag.key() = "name";
        said.insert(std::move(tag));
    }
    Line filled = kind.line;
    fillAsked(filled, said, line.kind);
    // The body sees just the kinds before its own: one found with count = 3 is resolved with 2. A
    // kind can thus build on an older one of its name, and no kind can contain itself.
    Element element = resolve(filled, count - 1);
    for (const auto &[name, value] : said)
        if (!kind.asked.contains(name))
            element.said[name] = value;
    // The lines below the use come behind the kind's own, and are resolved with the kinds known
    // where the use stands.
    std::ranges::move(resolve(line.lines, known), std::back_inserter(element.elements));
    return element;
}

} // namespace pack
