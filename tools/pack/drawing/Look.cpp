/*
 * Loads the tables and the kit from the look's folder into maps and answers questions from them.
 * The constructor does all the reading; afterwards the look doesn't change, so the references it
 * hands out stay good as long as it lives. Colours have to be read before the kit, because
 * parseShape checks each piece's letter against them. Lookups go through find, which reports an
 * unknown name either as an error of the look or at the cell where a person wrote it.
 */
#include "tools/pack/drawing/Look.h"

#include "tools/pack/files.h"
#include "tools/pack/suggest.h"

#include <cctype>
#include <charconv>
#include <functional>
#include <ranges>
#include <sstream>

namespace pack {

namespace {

// All six digits must be read, so from_chars has to stop at the very end; #12G456 stops at the G
// and is refused. #FF8000 becomes 1, 128 / 255 and 0.
Colour parseColour(std::string_view text, const Place &place) {
    unsigned value = 0;
    const char *end = text.data() + text.size();
    if (text.size() != 7 || text[0] != '#' || std::from_chars(text.data() + 1, end, value, 16).ptr != end)
        throw SourceError(place, "'" + std::string(text) + "' is not a colour; one is written #RRGGBB");
    return {(value >> 16) / 255.0, (value >> 8 & 255) / 255.0, (value & 255) / 255.0};
}

template <typename Table>
const auto &find(const Table &table, std::string_view what, std::string_view name) {
    auto found = table.find(name);
    if (found == table.end())
        throw std::runtime_error("resources/look: " + unknown(what, name, std::views::keys(table)));
    return found->second;
}

// The same for a name that a person wrote outside the look.
template <typename Table>
const auto &find(const Table &table, std::string_view what, const Cell &name) {
    if (!table.contains(name.text))
        name.fail(unknown(what, name.text, std::views::keys(table)));
    return table.find(name.text)->second;
}

} // namespace

// A part of 0 gives this colour and 1 the other; from 0.2 towards 0.6, a part of 0.25 gives 0.3.
// Opacity is mixed as well.
Colour Colour::towards(const Colour &other, double part) const {
    auto mix = [part](double from, double to) { return from + (to - from) * part; };
    return {mix(red, other.red), mix(green, other.green), mix(blue, other.blue), mix(opacity, other.opacity)};
}

// The weights add up to 1, so white counts 1 and pure green 0.59, which is not yet light. Opacity
// plays no role.
bool Colour::isLight() const {
    return 0.3 * red + 0.59 * green + 0.11 * blue > 0.6;
}

Look::Look(const std::filesystem::path &folder) {
    // Names go in beside the contents, so renaming a file changes the fingerprint too.
    for (const auto &path : filesBelow(folder))
        m_fingerprint += path.filename().string() + '\n' + readFile(path);
    m_fingerprint = std::to_string(std::hash<std::string>()(m_fingerprint));

    for (const Row &row : readCsv(folder / "colours.csv", {"name", "colour", "letter", "shade", "for"})) {
        Colour colour = parseColour(row[1].text, row[1].place);
        m_colours[row[0].text] = colour;
        // Only the first character of the letter column counts.
        if (!row[2].empty())
            m_letters[row[2].text[0]] = colour;
        if (!row[3].empty())
            m_shades.emplace_back(colour, parseColour(row[3].text, row[3].place));
    }
    for (const Row &row : readCsv(folder / "measures.csv", {"name", "value", "for"}))
        m_measures[row[0].text] = row[1].number();
    // Joints keep the order of their lines, which is therefore the order from back to front.
    for (const Row &row : readCsv(folder / "joints.csv", {"figure", "joint", "on", "x", "y", "scale"})) {
        m_joints[row[0].text].push_back(
            {row[1].text, row[2].text, {row[3].number(), row[4].number()}, row[5].number()});
    }
    // These names serve twice, as the columns to read and as the keys of a pose: the value in
    // column i is stored under poseColumns[i]. The first two columns form the key of the pose
    // itself, joined by a dot just as pose() joins them.
    const std::vector<std::string> poseColumns{"figure", "pose", "all",  "x",    "y",      "body", "head",
                                               "legL",   "legR", "armL", "armR", "weapon", "back"};
    for (const Row &row : readCsv(folder / "poses.csv", poseColumns)) {
        Pose &pose = m_poses[row[0].text + '.' + row[1].text];
        for (size_t i = 2; i < row.size(); ++i)
            pose[poseColumns[i]] = row[i].number();
    }
    readKit(folder / "kit.txt");
}

// name = piece; piece …      name = piece … | piece …      name: #RRGGBB … or words
void Look::readKit(const std::filesystem::path &path) {
    std::istringstream text(readFile(path));
    Place place{path.string(), 0, 1};
    for (std::string line; std::getline(text, line);) {
        // Counted before anything is skipped, so that blank lines and remarks don't shift the
        // place of an error.
        place.line += 1;
        if (line.empty() || line[0] == '#')
            continue;
        size_t sign = line.find_first_of("=:");
        if (sign == std::string::npos)
            throw SourceError(place, "a line of the kit is 'name = pieces' or 'name: values'");
        std::string name = line.substr(0, line.find_last_not_of(' ', sign - 1) + 1);
        // One name can't be given twice, not even once as a shape and once as a list.
        if (m_shapes.contains(name) || m_palettes.contains(name) || m_words.contains(name))
            throw SourceError(place, "'" + name + "' stands in the kit already");
        std::string_view rest = std::string_view(line).substr(sign + 1);
        // Columns count from 1 and the rest starts after the sign: in 'sword = …' the sign has
        // index 6, so the rest begins in column 8.
        Place at{place.file, place.line, int(sign) + 2};
        if (line[sign] == '=') {
            size_t bar = rest.find('|');
            if (bar == std::string_view::npos) {
                m_shapes[name].front = parseShape(rest, at);
            } else {
                m_shapes[name].behind = parseShape(rest.substr(0, bar), at);
                m_shapes[name].front = parseShape(rest.substr(bar + 1), {at.file, at.line, at.column + int(bar) + 1});
            }
            continue;
        }
        // A list may hold colours and words together; each kind goes to its own table, and a name
        // without values enters neither.
        std::istringstream values{std::string(rest)};
        for (std::string value; values >> value;)
            if (value[0] == '#')
                m_palettes[name].push_back(parseColour(value, at));
            else
                m_words[name].push_back(value);
    }
}

Shape Look::parseShape(std::string_view text, Place place) const {
    Shape shape;
    int start = place.column;
    for (size_t at = 0; at < text.size();) {
        if (text[at] == ' ' || text[at] == ';') {
            ++at;
            continue;
        }
        // A blank ends a piece just as a semicolon does, so a path is written without blanks.
        size_t end = std::min(text.find_first_of("; ", at), text.size());
        place.column = start + int(at);
        Piece piece;
        // Capitals come before small letters in ASCII, so this tells a cut piece from a flat one
        // before the letter is made small.
        piece.cut = text[at] >= 'a';
        piece.paint = char(text[at] | 0x20); // its small letter
        if (!m_letters.contains(piece.paint) && std::string_view("ahce").find(piece.paint) == std::string_view::npos)
            throw SourceError(place, std::string("no colour has the letter '") + text[at] + "'");
        ++at;
        if (at < end && std::isdigit(text[at]))
            at = std::from_chars(text.data() + at, text.data() + end, piece.width).ptr - text.data();
        // Path::parse counts from the column it is given, so this must be where the path begins,
        // after letter and width.
        place.column = start + int(at);
        piece.path = Path::parse(text.substr(at, end - at), place);
        shape.push_back(std::move(piece));
        at = end;
    }
    return shape;
}

const Colour &Look::colour(std::string_view name) const {
    return find(m_colours, "colour", name);
}

// Returns null for a letter without a colour instead of throwing.
const Colour *Look::letter(char letter) const {
    auto found = m_letters.find(letter);
    return found == m_letters.end() ? nullptr : &found->second;
}

Colour Look::colour(const Cell &cell) const {
    return cell.text.starts_with('#') ? parseColour(cell.text, cell.place) : find(m_colours, "colour", cell);
}

Colour Look::shade(const Colour &colour, double amount) const {
    // A pair from colours.csv goes first, but only if all four numbers are equal, opacity
    // included. The amount counts only for the computed shade: red 0.8 darkens to 0.68, and with
    // an amount of 0.5 to 0.74.
    for (const auto &[light, dark] : m_shades)
        if (light == colour)
            return dark;
    Colour dark{colour.red * 0.85, colour.green * 0.80, colour.blue * 0.87, colour.opacity};
    return colour.towards(dark, amount);
}

double Look::measure(std::string_view name) const {
    return find(m_measures, "measure", name);
}

const Shape &Look::shape(std::string_view name) const {
    return find(m_shapes, "shape", name).front;
}

// Empty for a shape whose line in the kit has no bar.
const Shape &Look::shapeBehind(std::string_view name) const {
    return find(m_shapes, "shape", name).behind;
}

const Shape &Look::shape(const Cell &cell) const {
    return find(m_shapes, "shape", cell).front;
}

const Colour &Look::pick(std::string_view list, int number) const {
    const std::vector<Colour> &colours = find(m_palettes, "list of colours", list);
    // The list is never empty, because readKit creates it only by adding a colour. Numbers count
    // from 0: in a list of 3, number 7 gives entry 1.
    return colours[size_t(number) % colours.size()];
}

const std::vector<std::string> &Look::words(std::string_view list) const {
    return find(m_words, "list", list);
}

const std::vector<Look::Joint> &Look::joints(std::string_view figure) const {
    return find(m_joints, "puppet", figure);
}

const Look::Pose &Look::pose(std::string_view figure, const Cell &name) const {
    // The joined name keeps the cell's place, so an unknown pose is reported where it was written.
    return find(m_poses, "pose", Cell{std::string(figure) + '.' + name.text, name.place});
}

} // namespace pack
