/*
 * Paints the controls of the user interface, each as a few filled shapes from back to front:
 * shadow or slab, dark edge, face, then pins and text. Sizes and colours mostly come from the look
 * by name, so controls stay alike when it changes. Many take the height of the slab off their box
 * first, so that the face and what lies under it together fill the box they were given. Nothing is
 * remembered between calls; a control's state comes in as arguments.
 */
#include "tools/pack/drawing/widgets.h"

#include "tools/pack/drawing/cards.h"

#include <glib.h>

namespace pack {

namespace {

// The baseline of a text that looks centred in the box.
Point centred(const Look &look, const Box &box, double size) {
    Point middle = box.middle();
    return {middle.x, middle.y + size * look.measure("text.baseline")};
}

// Paints the same shape again, lower by the slab's height. Callers shorten the box beforehand, or
// the slab would stick out below it, and paint the face afterwards.
void drawSlab(Painter &painter, const Box &box, double radius) {
    painter.fill(Path::rounded(box.moved(0, painter.look.measure("slab")), radius), painter.look.colour("slab"));
}

} // namespace

void drawPlate(Painter &painter, const Box &box, const Colour &colour) {
    const Look &look = painter.look;
    double radius = look.measure("radius.button"), edge = look.measure("cut.button");
    // The inner corners are rounder by less, the radius minus the edge, which keeps the edge
    // equally wide round the corner: with a radius of 20 and an edge of 4 it is 16.
    Box face = box.inset(edge);
    // The fold keeps a fixed distance from the right end, however wide the plate is.
    Point fold{face.x + face.width - look.measure("fold.before"), face.middle().y};
    painter.fill(Path::rounded(box, radius), look.colour("cut"));
    painter.fill(Path::rounded(face, radius - edge), folded(look, colour, fold, 0.3, 0.5));
}

void drawButton(Painter &painter, Box box, const Colour &colour, State state, const std::string &text, double size) {
    const Look &look = painter.look;
    double radius = look.measure("radius.button"), slab = look.measure("slab"), edge = look.measure("cut.button");
    Colour letters = look.colour(colour.isLight() ? "ink" : "cut");
    // The box holds face and slab. With a height of 80 and a slab of 6 the face is 74 high in
    // every state.
    box.height -= slab;
    if (state == State::Normal) {
        drawSlab(painter, box, radius);
        drawPlate(painter, box, colour);
    }
    if (state == State::Pressed) {
        // The face sinks to where the slab was, so its lower edge meets that of the box. The pins
        // and the text use the same box and sink with it.
        box.y += slab;
        drawPlate(painter, box, look.shade(colour, 0.8));
    }
    if (state == State::Disabled) { // flat, but where it was: what the game writes on it stays in the middle
        painter.fill(Path::rounded(box, radius), look.colour("idlecut"));
        painter.fill(Path::rounded(box.inset(edge), radius - edge), look.colour("idle"));
        letters = look.colour("faint");
    }
    // This tests the colour asked for, not the one painted, so a disabled gold button keeps its
    // pins, in their pale form. Low buttons have none.
    if (colour == look.colour("gold") && box.height >= look.measure("button.pinned")) {
        double before = look.measure("pin.before");
        drawPin(painter, {box.x + before, box.middle().y}, 5, state == State::Disabled);
        drawPin(painter, {box.x + box.width - before, box.middle().y}, 5, state == State::Disabled);
    }
    painter.text(text, centred(look, box, size), {size, letters});
}

void drawRow(Painter &painter, Box box, const Colour &colour) {
    double radius = painter.look.measure("radius.button");
    box.height -= painter.look.measure("slab");
    drawSlab(painter, box, radius);
    painter.fill(Path::rounded(box, radius), colour);
}

void drawPanel(Painter &painter, Box box, bool hasShadow, const Colour &colour) {
    const Look &look = painter.look;
    double radius = look.measure("radius.panel"), edge = look.measure("cut.panel");
    if (hasShadow) {
        constexpr int kLayers = 6;
        double size = look.measure("shadow.size"), drop = look.measure("shadow.drop");
        // Makes room for the shadow, which spreads by `size` on each side and falls by `drop`. The
        // largest layer, grown by `size` and moved down again, fills exactly the box that was
        // passed in.
        box = box.inset(size).moved(0, -drop);
        // The layers overlap, so the shadow is darkest beside the panel: six of them at 0.07 add
        // up to 1 - 0.93^6, about 0.35. The radius grows with each layer to keep the corners
        // concentric.
        for (int i = kLayers; i > 0; --i) {
            double grown = size * i / kLayers;
            painter.fill(Path::rounded(box.inset(-grown).moved(0, drop), radius + grown),
                         look.colour("ink").faded(0.07));
        }
    } else {
        box.height -= look.measure("slab");
    }
    drawSlab(painter, box, radius);
    painter.fill(Path::rounded(box, radius), look.colour("cut"));
    painter.fill(Path::rounded(box.inset(edge), radius - edge), colour);
}

void drawTitle(Painter &painter, Box box, const Colour &colour, const std::string &text) {
    const Look &look = painter.look;
    constexpr double kShadow = 7, kPin = 26;
    double size = look.measure("text.title");
    // The soft shadow below takes the place of a slab here, and its height comes off the box in
    // the same way.
    box.height -= kShadow;
    painter.fill(Path::rounded(box.moved(0, kShadow), look.measure("radius.button")), look.colour("ink").faded(0.25));
    drawPlate(painter, box, colour);
    drawPin(painter, {box.x + kPin, box.middle().y}, look.measure("pin"));
    drawPin(painter, {box.x + box.width - kPin, box.middle().y}, look.measure("pin"));
    painter.text(text, centred(look, box, size), {size, look.colour("cut")});
}

void drawTab(Painter &painter, Box box, bool isOpen, const Colour &panel, const std::string &text) {
    const Look &look = painter.look;
    constexpr double kReach = 8; // how far an open tab runs into the panel below
    // Only the upper corners are round; the lower ones are square, to stand flush on the panel.
    auto outline = [](const Box &b, double radius) {
        double bottom = b.y + b.height, right = b.x + b.width;
        Path path;
        path.move(b.x, bottom).line(b.x, b.y + radius).bend({b.x, b.y}, {b.x + radius, b.y});
        path.line(right - radius, b.y).bend({right, b.y}, {right, b.y + radius});
        return path.line(right, bottom).close();
    };
    // The edge and the label go by this shorter box, so the text is at the same height whether the
    // tab is open or closed.
    Box tab{box.x, box.y, box.width, box.height - kReach};
    painter.fill(outline(tab, 22), look.colour(isOpen ? "cut" : "pine"));
    if (isOpen) {
        double edge = look.measure("cut.panel");
        // Unlike the dark outline this runs to the bottom of the full box, kReach further. It
        // hides the panel's upper edge there if the panel has been painted before the tab.
        painter.fill(outline({box.x + edge, box.y + edge, box.width - 2 * edge, box.height - edge}, 18), panel);
    }
    Point middle = tab.middle();
    painter.text(text, {middle.x, middle.y + 14}, {look.measure("text.name"), look.colour(isOpen ? "ink" : "closed")});
}

void drawField(Painter &painter, Box box, bool hasFocus) {
    const Look &look = painter.look;
    double radius = look.measure("radius.button"), edge = look.measure("cut.button");
    Box inner = box.inset(edge);
    painter.fill(Path::rounded(box, radius), look.colour(hasFocus ? "gold" : "slab"));
    painter.fill(Path::rounded(inner, radius - edge), look.colour("white"));
    // A faint strip along the top, over the white, makes the field look sunken.
    painter.fill(Path::rounded({inner.x, inner.y, inner.width, 6}, 3), look.colour("ink").faded(0.05));
}

void drawRound(Painter &painter, Point middle, double radius, const Colour &colour) {
    const Look &look = painter.look;
    auto [x, y] = middle;
    // The shadow reaches below the circle by the slab's height. The radius is not reduced for it,
    // so the caller has to leave that room.
    painter.fill(Path::circle(x, y + look.measure("slab"), radius), look.colour("ink").faded(0.35));
    painter.fill(Path::circle(x, y, radius), look.colour("cut"));
    painter.fill(Path::circle(x, y, radius - look.measure("cut.button")),
                 folded(look, colour, {x + radius * 0.1, y}, 0.22, 0.5));
}

void drawArched(Painter &painter, Box box, const Colour &colour) {
    const Look &look = painter.look;
    double slab = look.measure("slab");
    box.height -= slab;
    Point middle = box.middle();
    painter.fill(Path::arch(box.moved(0, slab)), look.colour("ink").faded(0.3));
    painter.fill(Path::arch(box), look.colour("cut"));
    painter.fill(Path::arch(box.inset(look.measure("cut.button"))),
                 folded(look, colour, {middle.x + box.width * 0.1, middle.y}, 0.22, 0.5));
}

void drawGroove(Painter &painter, Box box) {
    painter.fill(Path::rounded(box, box.height / 2), painter.look.colour("cut").faded(0.95));
    painter.fill(Path::rounded(box.inset(2), box.height / 2), painter.look.colour("ink"));
}

void drawFill(Painter &painter, Box box, const Colour &colour) {
    // The height of the groove around the fill, which is taken to be 3 wider on each side. The
    // shine is placed by it: for a fill 24 high the groove is 30, and the shine starts 9 from each
    // end and is 4.2 high.
    double groove = box.height + 6;
    painter.fill(Path::rounded(box, box.height / 2), colour);
    painter.fill(Path::rounded({box.x + groove * 0.3, box.y - 3 + groove * 0.26,
                                std::max(0.0, box.width - groove * 0.6), groove * 0.14},
                               groove * 0.07),
                 painter.look.colour("white").faded(0.4));
}

void drawCheckBox(Painter &painter, Box box, bool isDisabled) {
    const Look &look = painter.look;
    double edge = look.measure("cut.button");
    Colour rim = look.colour(isDisabled ? "idlecut" : "slab");
    painter.fill(Path::rounded(box, 14), rim);
    painter.fill(Path::rounded(box.inset(edge), 14 - edge),
                 isDisabled ? rim.towards(look.colour("card"), 0.4) : look.colour("card"));
}

void drawTick(Painter &painter, Box box, bool isDisabled) {
    const Look &look = painter.look;
    Colour colour = isDisabled ? look.colour("faint").towards(look.colour("idlecut"), 0.5) : look.colour("teal");
    // The tick is laid out for a box 52 wide and its stroke scales too: in a box of 26 the line is
    // 4.5 thick.
    painter.at({box.x, box.y}, box.width / 52,
               [&] { painter.line(Path().move(13, 27).line(23, 38).line(41, 14), colour, 9); });
}

void drawKnob(Painter &painter, Box box) {
    const Look &look = painter.look;
    constexpr double kRadius = 22, kShadow = 4;
    // The disc and the shadow below it are 48 units high together, and the box's height sets the
    // scale. At 96 that is 2: the disc's centre lies 44 down and the shadow ends at 96, level with
    // the box. The box's width only centres the knob.
    double scale = box.height / (2 * kRadius + kShadow);
    painter.at({box.middle().x, box.y + kRadius * scale}, scale, [&] {
        painter.fill(Path::circle(0, kShadow, kRadius), look.colour("ink").faded(0.2));
        painter.fill(Path::circle(0, 0, kRadius), look.colour("cut"));
        painter.fill(Path::circle(0, 0, 17), look.colour("brass"));
        painter.fill(Path::circle(-2, -3, 12), look.colour("glint"));
    });
}

void drawPin(Painter &painter, Point middle, double radius, bool isDisabled) {
    const Look &look = painter.look;
    auto [x, y] = middle;
    Colour pin = look.colour("brass"), light = look.colour("glint");
    if (isDisabled) {
        pin = look.colour("faint").towards(look.colour("idlecut"), 0.45);
        light = look.colour("faint").towards(look.colour("idlecut"), 0.75);
    }
    painter.fill(Path::circle(x, y + 1.5, radius), look.colour("ink").faded(0.25));
    painter.fill(Path::circle(x, y, radius), pin);
    // The shine sits up and to the left. Its far side reaches about 0.94 of the radius, so it
    // stays on the pin.
    painter.fill(Path::circle(x - radius * 0.2, y - radius * 0.25, radius * 0.62), light);
}

void drawNews(Painter &painter, Point middle) {
    painter.fill(Path::circle(middle.x, middle.y, 14), painter.look.colour("cut"));
    painter.fill(Path::circle(middle.x, middle.y, 10.5), painter.look.colour("coral"));
}

void drawFrame(Painter &painter, int quality) {
    const Look &look = painter.look;
    // Quality counts from 1, the list of colours from 0.
    const Colour &colour = look.pick("grade", quality - 1);
    const Colour &cut = look.colour("cut");
    constexpr Box kPicture{0, 0, 100, 100};
    double line = look.measure("frame.line");
    // Only rings are filled, so the picture in the middle stays visible. The dark ring is wider
    // than the coloured one by 2 outside and 1 inside, which leaves a thin edge on both sides.
    painter.fillBetween(Path::rounded(kPicture.inset(-line - 2), 16), Path::rounded(kPicture.inset(1), 9), cut);
    painter.fillBetween(Path::rounded(kPicture.inset(-line), 14), Path::rounded(kPicture, 10),
                        folded(look, colour, {54, 50}));

    // The order matters, since lower qualities take only the first few: quality 2 gets two
    // opposite corners, 3 and above all four.
    constexpr Point kCorners[] = {{0, 0}, {100, 100}, {100, 0}, {0, 100}};
    int corners = quality == 1 ? 0 : quality == 2 ? 2 : 4;
    for (auto [cornerX, cornerY] : std::span(kCorners, corners)) {
        // Measures from the corner towards the middle of the picture, so one path serves all four
        // corners; negative distances lie outside it, on the frame.
        auto at = [&, x = cornerX, y = cornerY](double in, double down) {
            return Point{x + (x == 0 ? in : -in), y + (y == 0 ? down : -down)};
        };
        Path path;
        path.move(at(2, -line).x, at(2, -line).y).line(at(24, -line).x, at(24, -line).y);
        path.line(at(-line, 24).x, at(-line, 24).y).line(at(-line, 2).x, at(-line, 2).y);
        path.bend(at(-line, -line), at(2, -line)).close();
        painter.fill(path, colour);
        painter.line(path, cut, 2);
    }

    constexpr Point kPins[] = {{50, -3}, {50, 103}, {-3, 50}, {103, 50}};
    // Quality 4 has one pin, at the top, 5 adds the one at the bottom and 6 has all four.
    int pins = quality < 4 ? 0 : quality == 6 ? 4 : quality - 3;
    for (Point pin : std::span(kPins, pins)) {
        painter.fill(Path::circle(pin.x, pin.y, 8), cut);
        drawPin(painter, pin, look.measure("pin"));
    }
}

void drawDigits(Painter &painter, Box box, const std::string &text, double size, const Colour &colour) {
    const Look &look = painter.look;
    double middle = box.middle().y;
    double height = size / look.measure("digit.size");
    // The two stops lie close together just below the middle, so the digits are plain above and
    // shaded below with an almost sharp line between, like a fold.
    TextStyle style{
        size, Paint({0, middle + height * 0.03}, {0, middle + height * 0.05}, {{0, colour}, {1, look.shade(colour)}})};
    style.outline = height * look.measure("digit.outline");
    style.outlineColour = look.colour("ink");

    // Every character gets a cell of the same width, so the others stay put when one changes. Four
    // characters in a box 120 wide get 30 each, centred at 15, 45, 75 and 105. Characters are
    // counted, not bytes, so the text must be valid UTF-8. An empty text never enters the loop and
    // draws nothing.
    double cell = box.width / double(g_utf8_strlen(text.c_str(), -1));
    double x = box.x + cell / 2;
    for (const char *at = text.c_str(), *next; *at; at = next) {
        next = g_utf8_next_char(at);
        painter.text({at, next}, {x, middle + size * 0.365}, style);
        x += cell;
    }
}

} // namespace pack
