#include "tools/pack/drawing/kinds.h"

#include "tools/pack/drawing/Arguments.h"
#include "tools/pack/drawing/cards.h"
#include "tools/pack/drawing/scenery.h"
#include "tools/pack/drawing/widgets.h"
#include "tools/pack/suggest.h"

#include <ranges>
#include <sstream>

namespace pack {

namespace {

using Draw = void (*)(Painter &painter, const Box &box, Arguments &arguments);

constexpr int kMost = 9999;     // the highest number that a picture's name can carry
constexpr double kCaption = 34; // what the caption under a round or arched button takes
constexpr double kPuppet = 190; // how high a figure stands, the highest hat and the ground below it included

Colour colourOf(Painter &painter, Arguments &arguments, const char *name, const char *otherwise) {
    std::optional<Cell> cell = arguments.value(name);
    return cell ? painter.look.colour(*cell) : painter.look.colour(otherwise);
}

// Square drawings sit in the middle of their box, as large as it allows.
void drawSquare(Painter &painter, const Box &box, double size, const std::function<void()> &draw) {
    double side = std::min(box.width, box.height);
    painter.at({box.middle().x - side / 2, box.middle().y - side / 2}, side / size, draw);
}

// The edges of icons reach a little beyond their square.
void drawLoose(Painter &painter, const Box &box, const std::function<void(double size)> &draw) {
    constexpr double kMargin = 3;
    double side = std::min(box.width, box.height) - 2 * kMargin;
    painter.at({box.middle().x - side / 2, box.middle().y - side / 2}, 1, [&] { draw(side); });
}

std::string shapeOf(Painter &painter, Arguments &arguments) {
    Cell name = arguments.word("the name of a shape");
    painter.look.shape(name);
    return name.text;
}

State stateOf(Arguments &arguments) {
    return arguments.has("pressed") ? State::Pressed : arguments.has("disabled") ? State::Disabled : State::Normal;
}

// The icon in a round or arched button.
void drawEmblem(Painter &painter, Arguments &arguments, Point middle, double size) {
    Colour accent = colourOf(painter, arguments, "accent", "coral");
    if (std::optional<Cell> icon = arguments.value("icon")) {
        painter.look.shape(*icon);
        painter.at({middle.x - size / 2, middle.y - size / 2}, 1, [&] { drawIcon(painter, icon->text, size, accent); });
    }
}

void drawCaption(Painter &painter, const Box &box, const std::string &text, const Colour &colour) {
    const Look &look = painter.look;
    TextStyle style{look.measure("text.caption"), colour};
    style.outline = look.measure("outline");
    style.outlineColour = look.colour("ink");
    painter.text(text, {box.middle().x, box.y + box.height - 8}, style);
}

void drawText(Painter &painter, const Box &box, Arguments &arguments) {
    const Look &look = painter.look;
    TextStyle style{arguments.number("size", look.measure("text.body")), colourOf(painter, arguments, "colour", "cut")};
    if (arguments.has("left")) {
        style.align = TextStyle::Align::Left;
    } else if (arguments.has("right")) {
        style.align = TextStyle::Align::Right;
    }
    if (arguments.has("outlined")) {
        style.outline = look.measure("outline");
        style.outlineColour = look.colour("ink");
    }
    painter.text(
        arguments.word("a text").text,
        {box.x + box.width * int(style.align) / 2, box.middle().y + style.size * look.measure("text.baseline")}, style);
}

void drawHillsKind(Painter &painter, const Box &box, Arguments &arguments) {
    Colour colour = painter.look.colour(arguments.word("a colour"));
    double light = arguments.number("light", 0.3);
    Cell cell = arguments.word("the points of its upper edge");
    std::istringstream numbers(cell.text);
    std::vector<Point> humps;
    for (Point point; numbers >> point.x >> point.y;) {
        humps.push_back({box.x + point.x, box.y + point.y});
    }
    if (humps.size() < 2 || !numbers.eof()) {
        cell.fail("hills run through two points or more, written 'x y x y …'");
    }
    drawHills(painter, humps, box.y + box.height, colour, light);
}

void drawPuppet(Painter &painter, const Box &box, Arguments &arguments, const char *figure,
                void (*draw)(Painter &, int, const Look::Pose &)) {
    int number = arguments.number("the figure's number", 1, kMost);
    std::optional<Cell> pose = arguments.value("pose");
    double scale = box.height / kPuppet;
    painter.at({box.middle().x, box.y + box.height - 10 * scale}, scale, [&] {
        painter.fill(Path::ellipse(0, 0, 50, 10), painter.look.colour("ink").faded(0.28));
        draw(painter, number, painter.look.pose(figure, pose.value_or(Cell{"stand", {}})));
    });
}

const std::map<std::string, Draw, std::less<>> kKinds{
    {"blank", [](Painter &, const Box &, Arguments &) {}},
    {"flat",
     [](Painter &painter, const Box &box, Arguments &arguments) {
         Colour colour = painter.look.colour(arguments.word("a colour"));
         double radius = arguments.number("radius", 0);
         painter.fill(Path::rounded(box, radius), colour.faded(arguments.number("opacity", 1)));
     }},
    {"text", drawText},

    // Cards
    {"hero",
     [](Painter &painter, const Box &box, Arguments &arguments) {
         int number = arguments.number("the hero's number", 1, kMost);
         drawSquare(painter, box, 100, [&] { drawHeroTile(painter, number); });
     }},
    {"monster",
     [](Painter &painter, const Box &box, Arguments &arguments) {
         int number = arguments.number("the monster's number", 1, kMost);
         drawSquare(painter, box, 100, [&] { drawMonsterTile(painter, number); });
     }},
    {"thing",
     [](Painter &painter, const Box &box, Arguments &arguments) {
         std::string shape = shapeOf(painter, arguments);
         Colour accent = colourOf(painter, arguments, "accent", "coral");
         Colour ground = colourOf(painter, arguments, "ground", "larder");
         drawSquare(painter, box, 100, [&] { drawIconTile(painter, shape, accent, ground); });
     }},
    {"icon",
     [](Painter &painter, const Box &box, Arguments &arguments) {
         std::string shape = shapeOf(painter, arguments);
         Colour accent = colourOf(painter, arguments, "accent", "coral");
         drawLoose(painter, box, [&](double size) { drawIcon(painter, shape, size, accent); });
     }},
    {"star",
     [](Painter &painter, const Box &box, Arguments &arguments) {
         bool isLit = !arguments.has("unlit");
         drawLoose(painter, box, [&](double size) { drawStar(painter, size, isLit); });
     }},
    {"frame",
     [](Painter &painter, const Box &box, Arguments &arguments) {
         constexpr double kAround = 12; // the pins' reach beyond the picture
         int quality = arguments.number("a quality", 1, 6);
         drawSquare(painter, box, 100 + 2 * kAround, [&] {
             painter.at({kAround, kAround}, 1, [&] { drawFrame(painter, quality); });
         });
     }},
    {"herofigure", [](Painter &painter, const Box &box,
                      Arguments &arguments) { drawPuppet(painter, box, arguments, "hero", drawHeroFigure); }},
    {"monsterfigure", [](Painter &painter, const Box &box,
                         Arguments &arguments) { drawPuppet(painter, box, arguments, "monster", drawMonsterFigure); }},

    // Widgets
    {"button",
     [](Painter &painter, const Box &box, Arguments &arguments) {
         State state = stateOf(arguments);
         Colour colour = painter.look.colour(arguments.word("a colour"));
         std::string text = arguments.text("text");
         drawButton(painter, box, colour, state, text, arguments.number("size", painter.look.measure("text.name")));
     }},
    {"round",
     [](Painter &painter, const Box &box, Arguments &arguments) {
         Colour colour = painter.look.colour(arguments.word("a colour"));
         std::string text = arguments.text("text");
         double radius = (box.height - (text.empty() ? painter.look.measure("slab") : kCaption)) / 2;
         Point middle{box.middle().x, box.y + radius};
         drawRound(painter, middle, radius, colour);
         drawEmblem(painter, arguments, middle, radius * 1.18);
         drawCaption(painter, box, text, painter.look.colour(arguments.has("here") ? "glint" : "cut"));
     }},
    {"arched",
     [](Painter &painter, const Box &box, Arguments &arguments) {
         Colour colour = painter.look.colour(arguments.word("a colour"));
         std::string text = arguments.text("text");
         double width = std::min(box.width, painter.look.measure("arched.width"));
         double slab = painter.look.measure("slab");
         Box arch{box.middle().x - width / 2, box.y, width, box.height - (text.empty() ? 0 : kCaption - slab)};
         drawArched(painter, arch, colour);
         drawEmblem(painter, arguments, {box.middle().x, box.y + (arch.height - slab) * 0.55}, width * 0.66);
         drawCaption(painter, box, text, painter.look.colour("cut"));
     }},
    {"row", [](Painter &painter, const Box &box, Arguments &) { drawRow(painter, box); }},
    {"panel",
     [](Painter &painter, const Box &box, Arguments &arguments) { drawPanel(painter, box, !arguments.has("bare")); }},
    {"title",
     [](Painter &painter, const Box &box, Arguments &arguments) {
         drawTitle(painter, box, colourOf(painter, arguments, "colour", "pine"), arguments.text("text"));
     }},
    {"tab",
     [](Painter &painter, const Box &box, Arguments &arguments) {
         bool isOpen = arguments.has("open");
         drawTab(painter, box, isOpen, arguments.text("text"));
     }},
    {"field",
     [](Painter &painter, const Box &box, Arguments &arguments) { drawField(painter, box, arguments.has("focused")); }},
    {"groove", [](Painter &painter, const Box &box, Arguments &) { drawGroove(painter, box); }},
    {"fill", [](Painter &painter, const Box &box,
                Arguments &arguments) { drawFill(painter, box, painter.look.colour(arguments.word("a colour"))); }},
    {"checkbox", [](Painter &painter, const Box &box,
                    Arguments &arguments) { drawCheckBox(painter, box, arguments.has("disabled")); }},
    {"tick",
     [](Painter &painter, const Box &box, Arguments &arguments) { drawTick(painter, box, arguments.has("disabled")); }},
    {"knob",
     [](Painter &painter, const Box &box, Arguments &) {
         double radius = (box.height - 4) / 2;
         drawKnob(painter, {box.middle().x, box.y + radius}, radius);
     }},
    {"pin",
     [](Painter &painter, const Box &box, Arguments &arguments) {
         double radius = (box.height - 1.5) / 2;
         drawPin(painter, {box.middle().x, box.y + radius}, radius, arguments.has("disabled"));
     }},
    {"news", [](Painter &painter, const Box &box, Arguments &) { drawNews(painter, box.middle()); }},
    {"digits",
     [](Painter &painter, const Box &box, Arguments &arguments) {
         Colour colour = colourOf(painter, arguments, "colour", "cut");
         double size = arguments.number("size", box.height * painter.look.measure("digit.size"));
         drawDigits(painter, box, arguments.word("its characters").text, size, colour);
     }},

    // Scenery
    {"sky",
     [](Painter &painter, const Box &box, Arguments &arguments) {
         Colour top = painter.look.colour(arguments.word("three colours"));
         Colour middle = painter.look.colour(arguments.word("three colours"));
         Colour low = painter.look.colour(arguments.word("three colours"));
         drawSky(painter, box, top, middle, low, arguments.number("middle", 0.62));
     }},
    {"nightstars",
     [](Painter &painter, const Box &box, Arguments &arguments) {
         drawNightStars(painter, box, arguments.number("their number", 1, kMost));
     }},
    {"moon", [](Painter &painter, const Box &box, Arguments &) { drawMoon(painter, box.middle(), box.height / 2); }},
    {"glow", [](Painter &painter, const Box &box, Arguments &) { drawGlow(painter, box.middle(), box.height / 2); }},
    {"hills", drawHillsKind},
    {"tree",
     [](Painter &painter, const Box &box, Arguments &arguments) {
         drawTree(painter, {box.middle().x, box.y + box.height}, box.height,
                  painter.look.colour(arguments.word("a colour")));
     }},
    {"stone",
     [](Painter &painter, const Box &box, Arguments &arguments) {
         drawStone(painter, {box.middle().x, box.y + box.height}, box.width, box.height, arguments.number("turn", 0));
     }},
    {"capstone", [](Painter &painter, const Box &box, Arguments &) { drawCapstone(painter, box); }},
    {"gate",
     [](Painter &painter, const Box &box, Arguments &) {
         drawGate(painter, {box.middle().x, box.y + box.height}, box.width, box.height);
     }},
    {"gatelight",
     [](Painter &painter, const Box &box, Arguments &) {
         drawGateLight(painter, {box.middle().x, box.y}, box.width, box.height);
     }},
    {"logo",
     [](Painter &painter, const Box &box, Arguments &) {
         drawLogo(painter, {box.x, box.y}, box.width);
     }},
};

} // namespace

void drawKind(Painter &painter, const Cell &kind, const Box &box, const Row &arguments) {
    auto found = kKinds.find(kind.text);
    if (found == kKinds.end()) {
        kind.fail(unknown("kind of picture", kind.text, std::views::keys(kKinds)));
    }
    Arguments given(kind, arguments);
    found->second(painter, box, given);
    given.finish();
}

} // namespace pack
