/*
 * Parses indented text into a tree of lines. Each line is checked for its encoding and for tabs,
 * then a Reader splits it into a kind and words while it keeps count of the column for error
 * messages. The lines are first collected flat with their indents; nest() afterwards hangs each
 * below the one it belongs to.
 */
#include "tools/pack/screens/Line.h"

#include <algorithm>
#include <glib.h>
#include <sstream>

namespace pack {

namespace {

// The later bytes of a character take no column.
int columns(std::string_view text) {
    // Later bytes have the form 10xxxxxx in UTF-8, so the two bytes of an é count as one column.
    return int(std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; }));
}

// Takes one line apart.
class Reader {
public:
    Reader(std::string_view text, const Place &place) : m_text(text), m_place(place) {}

    int skipBlanks() {
        int count = 0;
        for (; next() == ' '; ++count)
            take();
        return count;
    }

    // A # with a letter behind it is no remark but a word, such as #door.
    bool atEnd() const { return m_text.empty() || (m_text[0] == '#' && (m_text.size() == 1 || m_text[1] == ' ')); }

    Word word() {
        Word word;
        // Small letters right before a = are a name: size=84x92 gives 'size' and '84x92'. In
        // {size=84x92} the brace comes first, so the whole stays a bare value, to be filled later.
        size_t sign = m_text.find_first_not_of("abcdefghijklmnopqrstuvwxyz");
        if (sign != std::string::npos && sign > 0 && m_text[sign] == '=') {
            word.name = take(sign);
            take();
        }
        // Taken after the name, so that mistakes point at the value itself.
        word.value.place = m_place;
        word.isQuoted = next() == '"';
        word.value.text = word.isQuoted ? quoted(word.value) : take(std::min(m_text.find(' '), m_text.size()));
        return word;
    }

private:
    std::string quoted(const Cell &cell) {
        std::string text;
        take();
        while (next() != '"') {
            // next() gives a zero byte at the end, which is no quote either; without this check
            // the loop would never end.
            if (m_text.empty())
                cell.fail("this text has no closing quote");
            char letter = take();
            if (letter == '\\') {
                letter = next();
                if (letter != 'n' && letter != '"' && letter != '\\')
                    throw SourceError(m_place, R"(behind a \ stands n for a new line, " or \)");
                take();
                letter = letter == 'n' ? '\n' : letter;
            }
            text += letter;
        }
        take();
        if (!m_text.empty() && next() != ' ')
            throw SourceError(m_place, R"(a blank is missing behind the text; a quote inside it is written \")");
        return text;
    }

    char next() const { return m_text.empty() ? '\0' : m_text[0]; }
    char take() { return take(1)[0]; }
    // All reading goes through here, which keeps the place in step with the text that is left.
    std::string take(size_t count) {
        std::string taken(m_text.substr(0, count));
        m_place.column += columns(taken);
        m_text.remove_prefix(count);
        return taken;
    }

    std::string_view m_text;
    Place m_place;
};

struct Indented {
    int indent;
    Line line;
};

// The lines from `at` on that share an indent deeper than `above`, each with its own below it.
std::vector<Line> nest(std::vector<Indented> &all, size_t &at, int above) {
    std::vector<Line> lines;
    int indent = at < all.size() ? all[at].indent : 0;
    while (at < all.size() && all[at].indent > above) {
        // With indents 0, 4 and 2, the third line is deeper than the first but doesn't match the 4
        // of its neighbours, so it has no clear parent.
        if (all[at].indent != indent)
            all[at].line.kind.fail("this line is indented less than the one above, yet like none before");
        lines.push_back(std::move(all[at++].line));
        // `at` is shared with the deeper call, which moves it past all lines below this one.
        lines.back().lines = nest(all, at, indent);
    }
    return lines;
}

} // namespace

std::vector<Line> parseLines(std::string_view text, const std::string &file) {
    std::vector<Indented> all;
    std::istringstream source{std::string(text)};
    int number = 0;
    for (std::string content; std::getline(source, content);) {
        Place place{file, ++number, 1};
        const char *end = nullptr;
        // Comes first, as counting columns relies on whole characters. `end` is left at the first
        // bad byte, and the characters before it give the column.
        if (!g_utf8_validate_len(content.data(), content.size(), &end)) {
            place.column += columns({content.data(), end});
            throw SourceError(place, "this is not UTF-8 text");
        }
        if (content.ends_with('\r'))
            content.pop_back();
        if (size_t tab = content.find('\t'); tab != std::string::npos) {
            place.column += columns(content.substr(0, tab));
            throw SourceError(place, "lines are indented and parted by blanks, not by tabs");
        }
        Reader reader(content, place);
        int indent = reader.skipBlanks();
        // At the beginning of a line any # makes a remark, even without a blank behind it.
        if (content.substr(size_t(indent)).starts_with('#') || reader.atEnd())
            continue;
        Line line{reader.word().value, {}, {}};
        for (reader.skipBlanks(); !reader.atEnd(); reader.skipBlanks())
            line.words.push_back(reader.word());
        all.push_back({indent, std::move(line)});
    }
    size_t at = 0;
    // -1 is less than any indent, so the outermost lines are taken whatever theirs is.
    return nest(all, at, -1);
}

} // namespace pack
