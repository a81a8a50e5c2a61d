/*
 * Turns the elements of a screen into the JSON text of a layout. The elements are walked from the
 * root down: words are looked up, a box is worked out from the top left corner of its ground, and
 * that box is then told as an anchor's place counted from below. A widget hands its children a new
 * ground; a group prints nothing itself and hands on a shifted one, so its children land in the
 * list of the widget around it. Sprite sheets are gathered during the walk, which therefore has to
 * be over before the list of textures is written.
 */
#include "tools/pack/screens/printLayout.h"

#include "tools/pack/screens/Words.h"
#include "tools/pack/screens/widgets.h"
#include "tools/pack/suggest.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>

namespace pack {

namespace {

constexpr std::string_view kFolder = "json/"; // where layouts lie; the paths in them count from here
constexpr std::string_view kPictures = "json/texture/";

// JSON

std::string number(double value) {
    // Without a format, to_chars gives the shortest text that reads back as the same double,
    // whatever the locale: 768.0 becomes 768 and 0.5 stays 0.5. No double needs as many as 32
    // characters.
    std::array<char, 32> text{};
    return {text.data(), std::to_chars(text.begin(), text.end(), value).ptr};
}

std::string quote(std::string_view text) {
    std::string quoted = "\"";
    for (char letter : text) {
        // Quotes and backslashes get a backslash before them, and a line break becomes the two
        // characters \n, since JSON forbids a bare one within a string.
        if (letter == '"' || letter == '\\')
            quoted += '\\';
        quoted += letter == '\n' ? "\\n" : std::string(1, letter);
    }
    return quoted + '"';
}

// The items must be JSON already, as they are joined unchanged, one to a line. No items give [].
std::string list(const std::vector<std::string> &items) {
    std::string text;
    for (const std::string &item : items)
        text += (text.empty() ? "" : ",\n") + item;
    return '[' + text + ']';
}

class Object {
public:
    // The value goes in as it is, so strings have to pass through quote first. Keys keep the order
    // in which they are added, and one added twice would stand there twice.
    void add(std::string_view key, std::string_view value) { // as JSON writes it
        m_text += (m_text.empty() ? "" : ",") + quote(key) + ':' + std::string(value);
    }
    void add(std::string_view key, double value) { add(key, std::string_view(number(value))); }
    // This has a name of its own because an overload of add for bool would also catch string
    // literals: a pointer turns into bool by a built-in conversion, which wins over the one to
    // string_view.
    void addSwitch(std::string_view key, bool value) { add(key, std::string_view(value ? "true" : "false")); }
    std::string text() const { return '{' + m_text + '}'; }

private:
    std::string m_text;
};

// The names and tags in one parent, with their lines.
using Neighbours = std::map<std::string, int>;

// The box that a person sees of a parent or a group: what places count from.
struct Ground {
    Size size;
    Point origin; // of the game's coordinates, from the box's top left corner
    // Not owned. A group passes on the pointer it was given, so names inside it are checked
    // against those around it too.
    Neighbours *neighbours;
};

// A widget on its ground.
struct Placed {
    Point corner; // of the box that a person sees
    Size size;
    double left = 0, top = 0, right = 0, bottom = 0; // how far the picture reaches beyond it: shadows, thickness
    // A share of the whole picture, margins included, with y counted from below: 0,0 is the lower
    // left corner.
    Point anchor{0.5, 0.5};
    double scale = 1;
    bool isSized = false; // by its source

    Size whole() const { return {left + size.width + right, top + size.height + bottom}; }
    // Counts from the box's top left corner downwards, hence 1 - y. A box of 100x50 without
    // margins has its middle at 50,25 and its lower left corner at 0,50. A left margin of 10 makes
    // the whole 110 wide, and the middle moves to 55 - 10 = 45.
    Point anchorFromCorner() const { // before it is scaled
        return {whole().width * anchor.x - left, whole().height * (1 - anchor.y) - top};
    }
};

class Printer {
public:
    Printer(const Look &look, const PictureSizes &pictures) : m_look(look), m_pictures(pictures) {}

    std::string print(const Element &screen);

private:
    void print(const Element &element, const Ground &ground, std::vector<std::string> &widgets);
    std::string printWidget(const Element &element, const Widget &widget, const Ground &ground);
    std::string printOptions(Words &words, const Widget &widget, const Placed &placed, const Ground &ground);

    Placed place(Words &words, Widget::Extent extent, const Ground &ground) const;
    Size sizeOf(Words &words, Widget::Extent extent, const Ground &ground, const Placed &placed) const;
    Size pictureSize(const Cell &name) const;
    void add(const Property &property, Words &words, const Placed &placed, Object &options);
    void addEdges(const Property &property, Words &words, const Placed &placed, Object &options) const;
    std::string pictureRecord(const Cell &name);

    // Both are references, so what they refer to must outlive the printer.
    const Look &m_look;
    const PictureSizes &m_pictures;
    // Quoted paths of the sheets, in the order of their first use and without repeats.
    std::vector<std::string> m_sheets;
};

std::string Printer::print(const Element &screen) {
    auto size = screen.said.find("size");
    Size whole = size == screen.said.end() ? Size{768, 1280} : readSize(size->second);
    Neighbours none;
    Object file;
    // This comes before the textures are added, because printing the tree is what fills m_sheets.
    // The ground's origin is its lower left corner, so a screen without a place of its own comes
    // out at x 0 and y 1280 - 0 - 1280 = 0.
    std::string tree = printWidget(screen, *findWidget("panel"), {whole, {0, whole.height}, &none});
    file.add("version", "\"1.2.0.0\"");
    file.add("designWidth", 768.0);
    file.add("designHeight", 1280.0);
    file.add("textures", list(m_sheets));
    file.add("animation", R"({"actionlist":[]})");
    file.add("widgetTree", tree);
    return file.text() + '\n';
}

void Printer::print(const Element &element, const Ground &ground, std::vector<std::string> &widgets) {
    if (element.kind.text == kScreen)
        element.kind.fail("only the first line can tell of the screen itself");
    // A kind that is no group has to be the name of a widget here: findWidget gives null for other
    // names, and its result is used directly.
    if (element.kind.text != kGroup) {
        widgets.push_back(printWidget(element, *findWidget(element.kind.text), ground));
        return;
    }
    Words words(element);
    Placed group = place(words, Widget::Parent, ground);
    words.finish();
    // Moves the origin so that places in the group come out in the parent's coordinates. With the
    // parent's origin at 0,400 and the group's corner at 30,100 it becomes -30,300; a point at the
    // group's corner is then printed as x 0 + 30 = 30 and y 300 - 0 = 300, which is 400 - 100.
    Point origin{ground.origin.x - group.corner.x, ground.origin.y - group.corner.y};
    for (const Element &each : element.elements)
        print(each, {group.size, origin, ground.neighbours}, widgets);
}

std::string Printer::printWidget(const Element &element, const Widget &widget, const Ground &ground) {
    Words words(element);
    // The box comes first: the options are worked out from it, and so is the ground of the
    // children.
    Placed placed = place(words, widget.extent, ground);
    Object object;
    object.add("classname", quote(widget.className));
    object.add("options", printOptions(words, widget, placed, ground));
    words.finish();

    Neighbours neighbours;
    // Children count from the widget's anchor. For a container that is the lower left corner: in a
    // panel of 200x100 the origin is 0,100, and a child of 40x20 at 10,10 with its anchor in the
    // middle gets x 10 + 20 = 30 and y 100 - 10 - 10 = 80. The size is the one before scaling.
    Ground inside{placed.size, placed.anchorFromCorner(), &neighbours};
    // What scrolls lies in an area with its own size, so places and sizes of the children refer to
    // that area and count from its lower left corner, not from the visible box.
    if (auto inner = element.said.find("inner"); inner != element.said.end()) {
        inside.size = readSize(inner->second);
        inside.origin = {0, inside.size.height};
    }
    std::vector<std::string> children;
    for (const Element &each : element.elements)
        print(each, inside, children);
    object.add("children", list(children));
    return object.text();
}

std::string Printer::printOptions(Words &words, const Widget &widget, const Placed &placed, const Ground &ground) {
    // The key goes in front of the text, so that a name "5" and a tag 5 don't clash. As emplace
    // leaves an earlier entry alone, the message can tell the line that came first.
    for (const char *key : {"name", "tag"}) {
        const Cell *cell = words.find(key);
        if (cell && !ground.neighbours->emplace(key + cell->text, cell->place.line).second) {
            cell->fail("#" + cell->text + " stands in line " + std::to_string(ground.neighbours->at(key + cell->text)) +
                       " already; of two in one parent the game finds only the first");
        }
    }
    Point anchor = placed.anchorFromCorner();
    Object options;
    // The scale works around the anchor, so the way from corner to anchor is scaled too. A box of
    // 100x50 at 20,30 with scale 2, on a ground with its origin at 0,400, gives x 20 + 50 * 2 =
    // 120 and y 400 - 30 - 25 * 2 = 320.
    options.add("x", placed.corner.x + anchor.x * placed.scale - ground.origin.x);
    options.add("y", ground.origin.y - placed.corner.y - anchor.y * placed.scale);
    // Width and height are those of the whole picture before scaling; the scale is written apart,
    // and left out when it is 1.
    options.add("width", placed.whole().width);
    options.add("height", placed.whole().height);
    options.add("anchorPointX", placed.anchor.x);
    options.add("anchorPointY", placed.anchor.y);
    if (widget.extent != Widget::Parent)
        options.addSwitch("ignoreSize", !placed.isSized);
    if (placed.scale != 1) {
        options.add("scaleX", placed.scale);
        options.add("scaleY", placed.scale);
    }
    const Cell *touch = words.find("touch");
    options.addSwitch("touchAble", touch ? readSwitch(*touch) : widget.takesTouches);
    // Unused places in the widget's array are empty spans and add nothing. The order of the tables
    // is the order of the keys.
    for (std::span<const Property> properties : widget.properties)
        for (const Property &property : properties)
            add(property, words, placed, options);
    return options.text();
}

// Places and sizes

Placed Printer::place(Words &words, Widget::Extent extent, const Ground &ground) const {
    Placed placed;
    if (const Cell *around = words.find("around")) {
        std::vector<Cell> sides = readParts(*around, 4, "around=LEFT,TOP,RIGHT,BOTTOM");
        placed.left = sides[0].number();
        placed.top = sides[1].number();
        placed.right = sides[2].number();
        placed.bottom = sides[3].number();
    }
    placed.isSized = words.find("size");
    placed.size = sizeOf(words, extent, ground, placed);
    placed.scale = words.number("scale", 1);

    // The defaults are set before the lookups, whose results are used without a check for null.
    words.addDefault("place", "0,0");
    std::vector<Cell> place = readParts(*words.find("place"), 2, "X,Y");
    placed.corner = {readCoordinate(place[0], ground.size.width, placed.size.width * placed.scale),
                     readCoordinate(place[1], ground.size.height, placed.size.height * placed.scale)};
    words.addDefault("index", "0");
    words.addDefault("step", "0,0");
    words.addDefault("columns", "0");
    std::vector<Cell> step = readParts(*words.find("step"), 2, "step=RIGHT,DOWN");
    long long index = words.find("index")->integer(), columns = words.find("columns")->integer();
    // With columns, the index runs along a row and then starts the next: index 5 with 3 columns
    // and a step of 100,80 moves 200 right and 80 down. Without columns both parts of the step are
    // taken index times, which gives a row, a column or a slanting line.
    placed.corner.x += step[0].number() * double(columns > 0 ? index % columns : index);
    placed.corner.y += step[1].number() * double(columns > 0 ? index / columns : index);

    if (extent == Widget::Parent) {
        placed.anchor = {0, 0};
    } else if (extent == Widget::Text && !placed.isSized) {
        // The line grows from where its place holds it.
        words.addDefault("across", place[0].text.starts_with("mid")   ? "1"
                                   : place[0].text.starts_with("end") ? "2"
                                                                      : "0");
        // Across 0, 1 or 2 becomes an anchor at 0, 0.5 or 1, so the text grows to the right, to
        // both sides or to the left. The default stays in words, and a label's hAlignment is later
        // written from it.
        placed.anchor.x = words.find("across")->number() / 2;
    }
    return placed;
}

// A given size wins, then the picture's. What fills its ground does so only when it has neither.
Size Printer::sizeOf(Words &words, Widget::Extent extent, const Ground &ground, const Placed &placed) const {
    if (const Cell *size = words.find("size"))
        return readSize(*size);
    if (extent == Widget::Text)
        return {};
    if (const Cell *picture = words.find("picture")) {
        Size size = pictureSize(*picture);
        // The margins are part of the picture: one of 120x90 with around=10,5,10,15 leaves a box
        // of 100x70. Placed::whole adds them again and comes back to 120x90.
        return {size.width - placed.left - placed.right, size.height - placed.top - placed.bottom};
    }
    if (extent != Widget::Parent)
        words.kind().fail("'" + words.kind().text + "' needs a size, such as 100x100, or a picture");
    return ground.size;
}

Size Printer::pictureSize(const Cell &name) const {
    std::string path = std::string(kPictures) + name.text + ".png";
    auto found = m_pictures.find(path);
    if (found == m_pictures.end()) {
        // Gathers the known pictures as sources would write them, without the folder and the four
        // characters of the extension, for the message to draw on.
        std::vector<std::string> names;
        for (const auto &[known, size] : m_pictures)
            if (known.starts_with(kPictures))
                names.push_back(known.substr(kPictures.size(), known.size() - kPictures.size() - 4));
        name.fail(unknown("picture", name.text, names));
    }
    return {double(found->second.width), double(found->second.height)};
}

// Properties

void Printer::add(const Property &property, Words &words, const Placed &placed, Object &options) {
    const Cell *cell = words.find(property.word);
    if (!cell) {
        // The default goes out as it stands in the table, so it has to be JSON there. An empty one
        // leaves the key out.
        if (!property.otherwise.empty())
            options.add(property.key, property.otherwise);
        return;
    }
    // One word fills two keys that differ in their ending: "inner" becomes innerWidth and
    // innerHeight.
    auto addBoth = [&](const char *first, double one, const char *second, double other) {
        options.add(std::string(property.key) + first, one);
        options.add(std::string(property.key) + second, other);
    };
    switch (property.form) {
    case Form::Text:
        return options.add(property.key, quote(cell->text));
    case Form::Whole:
        return options.add(property.key, double(cell->integer()));
    case Form::Number:
        return options.add(property.key, cell->number());
    // A part of 0.5 is 127.5 of 255 and is rounded to 128.
    case Form::Part:
        if (cell->number() < 0 || cell->number() > 1)
            cell->fail(std::string(property.word) + " lies between 0 and 1");
        return options.add(property.key, std::round(cell->number() * 255));
    case Form::Switch:
        return options.addSwitch(property.key, readSwitch(*cell));
    // Any text but "no" counts as yes, so a word with a value of its own, such as a colour, can
    // switch something on as well.
    case Form::Fixed:
        return options.add(property.key, cell->text == "no" ? property.otherwise : property.fixed);
    case Form::Picture:
        return options.add(property.key, pictureRecord(*cell));
    case Form::Size:
        return addBoth("Width", readSize(*cell).width, "Height", readSize(*cell).height);
    // The ten digits stand side by side in equal cells; rounding down keeps a cell from reaching
    // beyond its share. A picture of 235x30 gives cells of 23x30.
    case Form::Digits:
        return addBoth("Width", std::floor(pictureSize(*cell).width / 10), "Height", pictureSize(*cell).height);
    case Form::Edges:
        return addEdges(property, words, placed, options);
    case Form::Colour: {
        Colour colour = m_look.colour(*cell);
        addBoth("R", std::round(colour.red * 255), "G", std::round(colour.green * 255));
        return options.add(std::string(property.key) + "B", std::round(colour.blue * 255));
    }
    }
}

// A picture that has the widget's size already needs no slices; but a bar shrinks, and keeps its round end by them.
void Printer::addEdges(const Property &property, Words &words, const Placed &placed, Object &options) const {
    std::vector<Cell> edges = readParts(*words.find("edges"), 4, "edges=LEFT,TOP,RIGHT,BOTTOM");
    const Cell *picture = words.find("picture");
    if (!picture)
        words.find("edges")->fail("edges are those of a picture; there is none");
    Size size = pictureSize(*picture), whole = placed.whole();
    if (size.width == whole.width && size.height == whole.height && words.kind().text != "bar")
        return;
    options.addSwitch(property.key, true);
    options.add("scale9Width", whole.width);
    options.add("scale9Height", whole.height);
    // The insets tell the stretchable middle in the picture's own measure, not the widget's. A
    // picture of 60x40 with edges=20,10,20,10 has its middle at 20,10 with a size of 20x20.
    options.add("capInsetsX", edges[0].number());
    options.add("capInsetsY", edges[1].number());
    options.add("capInsetsWidth", size.width - edges[0].number() - edges[2].number());
    options.add("capInsetsHeight", size.height - edges[1].number() - edges[3].number());
}

std::string Printer::pictureRecord(const Cell &name) {
    pictureSize(name); // fails where there is no such picture
    std::string path = std::string(kPictures.substr(kFolder.size())) + name.text + ".png";
    // A folder ending in .plist stands for a sprite sheet. From texture/ui.plist/icon.png the
    // sheet is texture/ui.plist, the first frame + 6 characters, and the path in the record is
    // icon.png, from frame + 7 on, past the slash.
    size_t frame = path.find(".plist/");
    Object record;
    record.add("resourceType", frame == std::string::npos ? 0.0 : 1.0);
    if (frame != std::string::npos) {
        std::string sheet = quote(path.substr(0, frame + 6));
        if (std::ranges::find(m_sheets, sheet) == m_sheets.end())
            m_sheets.push_back(sheet);
        path = path.substr(frame + 7);
    }
    record.add("path", quote(path));
    return record.text();
}

} // namespace

std::string printLayout(std::vector<Element> elements, const Look &look, const PictureSizes &pictures) {
    Element screen{{kScreen, {}}, {}, {}};
    // A leading screen element becomes the root and keeps its own children, with the remaining
    // elements put after them. Without one, an empty screen takes that part, and the defaults for
    // size and place apply.
    if (!elements.empty() && elements[0].kind.text == kScreen) {
        screen = std::move(elements[0]);
        elements.erase(elements.begin());
    }
    std::ranges::move(elements, std::back_inserter(screen.elements));
    return Printer(look, pictures).print(screen);
}

} // namespace pack
