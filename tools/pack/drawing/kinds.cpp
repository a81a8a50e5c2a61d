/*
 * A line of a picture list is turned into drawing here. drawKind looks up the kind's name in a
 * table, bundles painter, look, box and arguments into an Order and runs the function found, which
 * reads what it needs from the Order and calls the drawing functions of cards, flashes, widgets,
 * scenery, props or puppets. Unnamed words are read one after another, so the order of the reading
 * calls is the order in which a list has to give them. Only after the drawing are the arguments
 * finished and the painter asked whether all went well.
 */
#include "tools/pack/drawing/kinds.h"

#include "tools/pack/Arguments.h"
#include "tools/pack/drawing/cards.h"
#include "tools/pack/drawing/flashes.h"
#include "tools/pack/drawing/props.h"
#include "tools/pack/drawing/puppets.h"
#include "tools/pack/drawing/scenery.h"
#include "tools/pack/drawing/widgets.h"
#include "tools/pack/suggest.h"

#include <ranges>
#include <sstream>

namespace pack {

namespace {

constexpr int kMost = 9999;     // the highest number that a picture's name can carry
constexpr double kCaption = 34; // what the caption under a round or arched button takes

// One line of a list of pictures: where it is drawn, and what it says about it.
struct Order {
    // These are references to what drawKind holds, so an Order must not outlive that call. The
    // arguments are shared by everything that reads from the Order.
    Painter &painter;
    const Look &look;
    Box box;
    Arguments &arguments;

    Colour colour() { return look.colour(arguments.word("a colour")); }
    // For a colour given by name: the other one steps in only when the line leaves the name out.
    Colour colour(const char *name, const char *otherwise) {
        std::optional<Cell> cell = arguments.value(name);
        return cell ? look.colour(*cell) : look.colour(otherwise);
    }
    std::string shape() {
        Cell name = arguments.word("the name of a shape");
        // The result isn't needed here; the name is looked up while its cell is still at hand, as
        // the callers get only the text.
        look.shape(name);
        return name.text;
    }
    std::string text() { return arguments.text("text"); }
    bool has(const char *word) { return arguments.has(word); }

    int count() { return arguments.number("their number", 1, kMost); }
    // Without an opacity in the line the caller's default counts, which is 1 except where a kind
    // passes its own, as the rays do with 0.6.
    Colour faded(const Colour &colour, double otherwise = 1) {
        return colour.faded(arguments.number("opacity", otherwise));
    }

    // 'x y x y …', from the corner of the box.
    std::vector<Point> points() {
        Cell cell = arguments.word("the points that it runs through");
        std::istringstream numbers(cell.text);
        std::vector<Point> points;
        // In a box whose corner is at 20, 30 the text '0 40 120 10' gives the points 20, 70 and
        // 140, 40.
        for (Point point; numbers >> point.x >> point.y;)
            points.push_back({box.x + point.x, box.y + point.y});
        // Reading also stops at something that isn't a number. The stream hasn't reached its end
        // then, so '0 0 10 10 x' fails although two points were read.
        if (points.size() < 2 || !numbers.eof())
            cell.fail("it runs through two points or more, written 'x y x y …'");
        return points;
    }

    // The box itself, with round corners, or the arch or the oval in it.
    Path outline(double inset = 0) {
        // The inset is for lines, which need their path further in than the area's edge. If both
        // words are given, oval goes before arch, and the radius is asked for only when neither is
        // there.
        Box inner = box.inset(inset);
        if (has("oval"))
            return Path::ellipse(inner.middle().x, inner.middle().y, inner.width / 2, inner.height / 2);
        // The radius shrinks with the inset, so inner and outer corners keep the same centre: 12
        // with an inset of 1.5 becomes 10.5. It stops at 0 when the inset is larger.
        return has("arch") ? Path::arch(inner)
                           : Path::rounded(inner, std::max(0.0, arguments.number("radius", 0) - inset));
    }

    // Where things stand that are placed by their feet, such as figures, trees and gates: the
    // middle of the lower edge, as y grows downwards.
    Point foot() const { return {box.middle().x, box.y + box.height}; }

    // Draws something square in the middle of the box, as large as it allows.
    void square(double size, const std::function<void()> &draw) const {
        // The drawing has its own units, from 0 to size. In a box of 200 by 150 a drawing of 100
        // is scaled by 1.5 and starts 25 from the left edge.
        double side = std::min(box.width, box.height);
        painter.at({box.middle().x - side / 2, box.middle().y - side / 2}, side / size, draw);
    }
};

void drawIconOrder(Order &order, const std::function<void(double size)> &draw) {
    constexpr double kMargin = 3; // the edges of icons reach a little beyond their square
    // A box of 64 by 64 leaves 58 for the icon. The drawing function is told this size instead of
    // being scaled to it, so it can keep the width of its edges.
    double size = std::min(order.box.width, order.box.height) - 2 * kMargin;
    // The origin goes to the middle of the box first and only then back by half the size;
    // otherwise the icon would turn about its corner.
    order.painter.at(order.box.middle(), 1, order.arguments.number("turn", 0), [&] {
        order.painter.at({-size / 2, -size / 2}, 1, [&] { draw(size); });
    });
}

// The icon in a round or arched button, and the caption below it.
void drawEmblem(Order &order, Point middle, double size, const std::string &text) {
    const Look &look = order.look;
    // The accent is read even when there is no icon to use it.
    Colour accent = order.colour("accent", "coral");
    if (std::optional<Cell> icon = order.arguments.value("icon")) {
        look.shape(*icon);
        order.painter.at({middle.x - size / 2, middle.y - size / 2}, 1,
                         [&] { drawIcon(order.painter, icon->text, size, accent); });
    }
    TextStyle style{look.measure("text.caption"), look.colour(order.has("here") ? "glint" : "cut")};
    style.outline = look.measure("outline");
    style.outlineColour = look.colour("ink");
    // The caption hangs on the box, not on the button: its baseline is 8 above the lower edge,
    // whatever the button's size.
    order.painter.text(text, {order.foot().x, order.foot().y - 8}, style);
}

void drawRoundOrder(Order &order) {
    Colour colour = order.colour();
    std::string text = order.text();
    // The height alone decides the radius. With a caption a box 134 high gives (134 - 34) / 2 =
    // 50, and the icon becomes 59 wide; without one only the slab's height is kept free below the
    // circle.
    double radius = (order.box.height - (text.empty() ? order.look.measure("slab") : kCaption)) / 2;
    Point middle{order.box.middle().x, order.box.y + radius};
    drawRound(order.painter, middle, radius, colour);
    drawEmblem(order, middle, radius * 1.18, text);
}

void drawArchedOrder(Order &order) {
    Colour colour = order.colour();
    std::string text = order.text();
    double slab = order.look.measure("slab");
    double width = std::min(order.box.width, order.look.measure("arched.width"));
    // This is the height without the slab, which is added again for drawArched. Without a caption
    // the button therefore fills the box's height; with one, its slab reaches down into the strip
    // of 34.
    double height = order.box.height - (text.empty() ? slab : kCaption);
    drawArched(order.painter, {order.box.middle().x - width / 2, order.box.y, width, height + slab}, colour);
    drawEmblem(order, {order.box.middle().x, order.box.y + height * 0.55}, width * 0.66, text);
}

void drawTextOrder(Order &order) {
    const Look &look = order.look;
    using Align = TextStyle::Align;
    TextStyle style{order.arguments.number("size", look.measure("text.body")), order.colour("colour", "cut")};
    // Left wins if both words are given, and the middle counts if neither is.
    style.align = order.has("left") ? Align::Left : order.has("right") ? Align::Right : Align::Middle;
    // A width given as a number goes before the word 'outlined', which stands for the look's usual
    // one. With neither the width is 0.
    style.outline = order.arguments.number("outline", order.has("outlined") ? look.measure("outline") : 0);
    style.outlineColour = look.colour("ink");
    // The alignment's number counts half widths: 0 is the left edge, 1 the middle and 2 the right
    // edge. The order of the values in Align matters here. The product is a double before it is
    // halved, so nothing is rounded.
    Point baseline{order.box.x + order.box.width * int(style.align) / 2,
                   order.box.middle().y + style.size * look.measure("text.baseline")};
    order.painter.text(order.arguments.word("a text").text, baseline, style);
}

void drawHillsOrder(Order &order) {
    // The colour has a statement of its own because the points are an unnamed word too, and C++
    // doesn't fix the order in which the arguments of a call are worked out.
    Colour colour = order.colour();
    drawHills(order.painter, order.points(), order.foot().y, colour, order.arguments.number("light", 0.3));
}

void drawPuppetOrder(Order &order, const char *figure, Puppet (*make)(const Look &, int)) {
    // The ground is part of the height, so a box 190 high draws at scale 1. One of 380 draws at 2,
    // with the feet 20 above its lower edge.
    constexpr double kHeight = 190, kGround = 10; // with the highest hat, and the shadow below the feet
    int number = order.arguments.number("the figure's number", 1, kMost);
    // The default pose has no place in a list, so its cell carries an empty one.
    Cell pose = order.arguments.value("pose").value_or(Cell{"stand", {}});
    double scale = order.box.height / kHeight;
    order.painter.at({order.foot().x, order.foot().y - kGround * scale}, scale, [&] {
        // The shadow is centred on the feet and reaches 10 below them, just to the box's lower
        // edge. It has to be painted before the figure that stands on it.
        if (!order.has("bare"))
            order.painter.fill(Path::ellipse(0, 0, 5 * kGround, kGround), order.look.colour("ink").faded(0.28));
        drawPuppet(order.painter, make(order.look, number), order.look.pose(figure, pose));
    });
}

void drawSkyOrder(Order &order) {
    // Declarations in one statement are worked out from left to right, so the list names the
    // colours from the top down.
    Colour top = order.colour(), middle = order.colour(), low = order.colour();
    drawSky(order.painter, order.box, top, middle, low, order.arguments.number("middle", 0.62));
}

void drawNicheOrder(Order &order) {
    bool isFar = order.has("far"); // its edge only catches the moon
    Colour colour = order.colour();
    // The edge's colour is looked for only in a near niche; a far one mixes its edge from its own
    // colour.
    drawNiche(order.painter, order.box, colour,
              isFar ? colour.towards(order.look.colour("moon"), 0.3) : order.colour("edge", "cut"));
}

using Draw = void (*)(Order &order);

// The entries are plain function pointers, so their lambdas can't capture anything and get all
// they need through the Order. The map keeps its names sorted, which is also the order in which
// drawKind passes them on for the message about an unknown kind.
const std::map<std::string, Draw, std::less<>> kKinds{
    {"blank", [](Order &) {}},
    {"flat",
     [](Order &o) {
         Path area = o.outline();
         o.painter.fill(area, o.faded(o.colour()));
     }},
    {"line",
     [](Order &o) {
         double width = o.arguments.number("width", 3);
         // The line is centred on its path. Drawn half its width further in, its outer side meets
         // the edge of the box: with a width of 3 the path lies 1.5 inside.
         Path edge = o.outline(width / 2);
         o.painter.line(edge, o.faded(o.colour()), width);
     }},
    {"inside", [](Order &o) { o.painter.keepInside(o.outline()); }},
    {"text", drawTextOrder},
    {"digits",
     [](Order &o) {
         double size = o.arguments.number("size", o.box.height * o.look.measure("digit.size"));
         Colour colour = o.colour("colour", "cut");
         drawDigits(o.painter, o.box, o.arguments.word("its characters").text, size, colour);
     }},

    // Cards
    {"hero",
     [](Order &o) {
         // Numbers start at 1 because the cards subtract 1 before they take remainders; 0 would
         // lead to negative ones.
         int number = o.arguments.number("the hero's number", 1, kMost);
         o.square(100, [&] { drawHeroTile(o.painter, number); });
     }},
    {"monster",
     [](Order &o) {
         int number = o.arguments.number("the monster's number", 1, kMost);
         o.square(100, [&] { drawMonsterTile(o.painter, number); });
     }},
    {"monsterhead",
     [](Order &o) {
         int number = o.arguments.number("the monster's number", 1, kMost);
         o.square(100, [&] { drawMonsterHead(o.painter, number, monsterCut(o.look, number)); });
     }},
    {"thing",
     [](Order &o) {
         std::string shape = o.shape();
         // Both colours are given by name, so their order in the line doesn't matter.
         Colour accent = o.colour("accent", "coral"), ground = o.colour("ground", "larder");
         o.square(100, [&] { drawIconTile(o.painter, shape, accent, ground); });
     }},
    {"icon",
     [](Order &o) {
         std::string shape = o.shape();
         Colour accent = o.colour("accent", "coral");
         drawIconOrder(o, [&](double size) { drawIcon(o.painter, shape, size, accent); });
     }},
    {"star",
     [](Order &o) {
         bool isLit = !o.has("unlit");
         drawIconOrder(o, [&](double size) { drawStar(o.painter, size, isLit); });
     }},
    {"frame",
     [](Order &o) {
         constexpr double kAround = 12; // the pins' reach beyond the picture
         int quality = o.arguments.number("a quality", 1, 6);
         // The whole is 124 wide and the picture's square begins at 12. In a box of 248 that
         // leaves 200 for the picture, centred like the box.
         o.square(100 + 2 * kAround, [&] {
             o.painter.at({kAround, kAround}, 1, [&] { drawFrame(o.painter, quality); });
         });
     }},
    {"herofigure", [](Order &o) { drawPuppetOrder(o, "hero", makeHero); }},
    {"monsterfigure", [](Order &o) { drawPuppetOrder(o, "monster", makeMonster); }},

    // Widgets
    {"button",
     [](Order &o) {
         // Pressed goes before disabled if a line has both words.
         State state = o.has("pressed") ? State::Pressed : o.has("disabled") ? State::Disabled : State::Normal;
         double size = o.arguments.number("size", o.look.measure("text.name"));
         drawButton(o.painter, o.box, o.colour(), state, o.text(), size);
     }},
    {"round", drawRoundOrder},
    {"arched", drawArchedOrder},
    {"plate", [](Order &o) { drawPlate(o.painter, o.box, o.colour()); }},
    {"row", [](Order &o) { drawRow(o.painter, o.box, o.colour("colour", "card")); }},
    {"panel", [](Order &o) { drawPanel(o.painter, o.box, !o.has("bare"), o.colour("colour", "sand")); }},
    {"title", [](Order &o) { drawTitle(o.painter, o.box, o.colour("colour", "pine"), o.text()); }},
    {"tab", [](Order &o) { drawTab(o.painter, o.box, o.has("open"), o.colour("colour", "sand"), o.text()); }},
    {"field", [](Order &o) { drawField(o.painter, o.box, o.has("focused")); }},
    {"groove", [](Order &o) { drawGroove(o.painter, o.box); }},
    {"fill", [](Order &o) { drawFill(o.painter, o.box, o.colour()); }},
    {"checkbox", [](Order &o) { drawCheckBox(o.painter, o.box, o.has("disabled")); }},
    {"tick", [](Order &o) { drawTick(o.painter, o.box, o.has("disabled")); }},
    {"knob", [](Order &o) { drawKnob(o.painter, o.box); }},
    {"pin", [](Order &o) { drawPin(o.painter, o.box.middle(), o.box.height / 2, o.has("disabled")); }},
    {"news", [](Order &o) { drawNews(o.painter, o.box.middle()); }},

    // Flashes
    {"burst", [](Order &o) { drawBurst(o.painter, o.box, o.colour(), int(o.arguments.number("points", 9))); }},
    {"spark", [](Order &o) { drawSpark(o.painter, o.box, o.colour("colour", "glint")); }},
    {"slash", [](Order &o) { drawSlash(o.painter, o.box, o.colour()); }},
    {"ring", [](Order &o) { drawRing(o.painter, o.box, o.colour(), o.arguments.number("width", 8)); }},
    {"ray", [](Order &o) { drawRay(o.painter, o.box, o.colour()); }},
    {"puff", [](Order &o) { drawPuff(o.painter, o.box, o.colour()); }},
    {"shine", [](Order &o) { drawShine(o.painter, o.box, o.colour()); }},

    // Scenery
    {"sky", drawSkyOrder},
    {"nightstars", [](Order &o) { drawNightStars(o.painter, o.box, o.count()); }},
    {"moon", [](Order &o) { drawMoon(o.painter, o.box.middle(), o.box.height / 2); }},
    {"glow",
     [](Order &o) { drawGlow(o.painter, o.box.middle(), o.box.height / 2, o.arguments.number("opacity", 0.55)); }},
    {"hills", drawHillsOrder},
    {"tree", [](Order &o) { drawTree(o.painter, o.foot(), o.box.height, o.colour()); }},
    {"stone",
     [](Order &o) { drawStone(o.painter, o.foot(), o.box.width, o.box.height, o.arguments.number("turn", 0)); }},
    {"capstone", [](Order &o) { drawCapstone(o.painter, o.box); }},
    {"gate", [](Order &o) { drawGate(o.painter, o.foot(), o.box.width, o.box.height); }},
    {"curtain",
     [](Order &o) {
         // Read before the call, so that the colour comes before the number of folds.
         Colour colour = o.colour();
         drawCurtain(o.painter, o.box, colour, o.arguments.number("the number of its folds", 1, kMost));
     }},
    {"opening", [](Order &o) { drawOpening(o.painter, o.box, o.colour()); }},
    {"lights", [](Order &o) { drawLights(o.painter, o.box, o.count()); }},
    {"gatelight", [](Order &o) { drawGateLight(o.painter, o.box, o.colour("ground", "lake")); }},
    {"logo",
     [](Order &o) {
         // Only the corner and the width are passed on; the box's height has no say here.
         drawLogo(o.painter, {o.box.x, o.box.y}, o.box.width);
     }},

    // Props
    {"niche", drawNicheOrder},
    {"podium", [](Order &o) { drawPodium(o.painter, o.box, o.colour()); }},
    {"valance",
     [](Order &o) {
         // Two unnamed colours and then a count, taken in this order.
         Colour first = o.colour(), second = o.colour();
         drawValance(o.painter, o.box, first, second, o.count());
     }},
    {"beam", [](Order &o) { drawBeam(o.painter, o.box, o.arguments.number("lean", 0), o.has("fading")); }},
    {"rays",
     [](Order &o) {
         Colour colour = o.faded(o.colour(), 0.6);
         drawRays(o.painter, o.box.middle(), o.box.height / 2, colour, o.count());
     }},
    {"trail", [](Order &o) { drawTrail(o.painter, o.points(), o.colour("colour", "linen")); }},
    {"lamp", [](Order &o) { drawLamp(o.painter, o.box.middle()); }},
    {"seats", [](Order &o) { drawSeats(o.painter, o.box); }},
};

} // namespace

void drawKind(Painter &painter, const Cell &kind, const Box &box, const Row &arguments) {
    auto found = kKinds.find(kind.text);
    // The code below uses what was found, so it relies on fail not returning.
    if (found == kKinds.end())
        kind.fail(unknown("kind of picture", kind.text, std::views::keys(kKinds)));
    Arguments given(kind, arguments);
    Order order{painter, painter.look, box, given};
    // The sum of the box's left and right edges makes it turn over in place: for a box from 20 to
    // 120 it is 140, and the two edges change places.
    if (given.has("mirrored"))
        painter.mirrored(2 * box.middle().x, [&] { found->second(order); });
    else
        found->second(order);
    // This has to wait until the drawing is done, because the kinds read their arguments while
    // they draw.
    given.finish();
    // The painter is asked once, after everything is drawn, so a failure is reported for the kind
    // as a whole and not for a single step.
    if (!painter.isSound())
        kind.fail("'" + kind.text + "' doesn't fit into this size");
}

} // namespace pack
