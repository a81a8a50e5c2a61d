/*
 * Heroes, monsters and icons are put together here from the look's named shapes, in a square of
 * 100. A number from 1 up picks shapes and colours by remainders, so with one look the same number
 * gives the same picture. The colours travel in a Cut to drawShape, which paints a shape piece by
 * piece, later pieces over earlier ones. The tile functions hand their drawing to drawTile, which
 * keeps it inside a rounded square with an arch behind it.
 */
#include "tools/pack/drawing/cards.h"

#include <algorithm>

namespace pack {

namespace {

std::string numbered(const char *name, int number) {
    return name + std::to_string(number);
}

void drawTile(Painter &painter, const Colour &ground, const std::function<void()> &draw) {
    const Look &look = painter.look;
    painter.inside(Path::rounded({0, 0, 100, 100}, look.measure("radius.picture")), [&] {
        painter.fill(Path::rounded({0, 0, 100, 100}, 0), ground);
        // The arch spans 13 to 87 across and 8 to 108 down, so its foot lies below the tile and
        // doesn't show.
        painter.fill(Path::arch({13, 8, 74, 100}), ground.towards(look.colour("cut"), 0.18));
        draw();
    });
}

} // namespace

Paint folded(const Look &look, const Colour &colour, Point through, double slant, double amount) {
    constexpr double kHalf = 0.6; // the shade sets in over a pixel, or the fold looks like a saw
    // Through 54, 50 with a slant of 0.22 the turn runs from 53.4, 49.868 to 54.6, 50.132.
    return {{through.x - kHalf, through.y - kHalf * slant},
            {through.x + kHalf, through.y + kHalf * slant},
            {{0, colour}, {1, look.shade(colour, amount)}}};
}

void drawShape(Painter &painter, const Shape &shape, const Cut &cut) {
    for (const Piece &piece : shape) {
        const Colour *letter = painter.look.letter(piece.paint);
        // This only lasts for letters other than the four below, whose colour depends on who is
        // drawn.
        Colour colour = letter ? *letter : Colour();
        switch (piece.paint) {
        case 'a':
            colour = cut.skin;
            break;
        case 'h':
            colour = cut.hair;
            break;
        case 'c':
            colour = cut.cloth;
            break;
        case 'e':
            colour = cut.accent;
            break;
        }
        Path path = cut.mirror ? piece.path.mirrored(*cut.mirror) : piece.path;
        Paint face = piece.cut ? folded(painter.look, colour, cut.fold) : Paint(colour);
        // The line is centred on the path, so half of the extra width falls on each side. The face
        // must come afterwards: it covers the inner part and leaves a rim as wide as cut.edge.
        if (piece.cut)
            painter.line(path, cut.edgeColour, piece.width + 2 * cut.edge);
        if (piece.width > 0) {
            painter.line(path, face, piece.width);
            continue;
        }
        if (piece.cut)
            painter.fill(path, cut.edgeColour);
        painter.fill(path, face);
    }
}

// Traits gain an extra step after every ten heroes: 1 and 11 both wear headgear 0, but their
// traits are 0 and 11, which gives eyes 0 and 4. The other members are worked out from index, so
// it must stay declared before them.
Hero::Hero(const Look &look, int number)
    : index(number - 1), race(index % 3), headgear(index % 10), traits(index + index / 10), cut(look) {
    cut.skin = look.pick("skin", race);
    cut.cloth = look.pick("cloth", 3 * index);
    cut.accent = look.pick("accent", traits);
    cut.hair = isHelmet() ? look.pick("metal", race) : look.pick("hair", index / 3);
    const std::vector<std::string> &weapons = look.words("wield");
    // The list must hold at least one weapon, as its size is the divisor.
    weapon = weapons[size_t(headgear) % weapons.size()];
}

void drawHeroHead(Painter &painter, const Hero &hero, bool isAwake) {
    const Look &look = painter.look;
    auto draw = [&](const Shape &shape) { drawShape(painter, shape, hero.cut); };

    std::string headgear = numbered("headgear", hero.headgear);
    // Painted from back to front: the headgear's rear part goes under the face, its front over
    // eyes and mouth.
    draw(look.shapeBehind(headgear));
    if (!hero.hidesEars())
        draw(look.shape(numbered("ears", hero.race)));
    draw(look.shape(numbered("face", hero.race)));
    if (hero.hidesFace()) {
        draw(look.shape(headgear));
        if (isAwake)
            draw(look.shape("slit"));
        return;
    }
    draw(look.shape(numbered("mouth", hero.traits % 6)));
    draw(look.shape(isAwake ? numbered("eyes", hero.traits % 7) : "eyesshut"));
    draw(look.shape(headgear));
}

void drawHeroTile(Painter &painter, int number) {
    Hero hero(painter.look, number);
    drawTile(painter, painter.look.pick("ground", hero.race), [&] {
        drawShape(painter, painter.look.shape("bust"), hero.cut);
        drawHeroHead(painter, hero);
    });
}

Cut monsterCut(const Look &look, int monster) {
    Cut cut(look);
    cut.cloth = cut.skin = look.pick("hide", 2 * (monster - 1));
    cut.accent = look.pick("spark", monster - 1);
    cut.hair = look.colour("slate");
    return cut;
}

void drawMonsterHead(Painter &painter, int monster, const Cut &cut, bool isAwake) {
    const Look &look = painter.look;
    // Kind and crest repeat after 10 and 3, so a pair returns after 30 monsters; monster 14 has
    // kind 3 and crest 1.
    int kind = (monster - 1) % 10;
    drawShape(painter, look.shape(numbered("crest", (monster - 1) % 3)), cut);
    drawShape(painter, look.shapeBehind(numbered("monster", kind)), cut);
    drawShape(painter, look.shape(numbered(isAwake ? "monster" : "monstershut", kind)), cut);
}

void drawMonsterTile(Painter &painter, int monster) {
    drawTile(painter, painter.look.colour("lair"),
             [&] { drawMonsterHead(painter, monster, monsterCut(painter.look, monster)); });
}

void drawIcon(Painter &painter, std::string_view name, double size, const Colour &accent) {
    const Shape &shape = painter.look.shape(name);
    Cut cut(painter.look);
    cut.accent = accent;
    double scale = size / 100;
    if (std::ranges::count(painter.look.words("wield"), name) == 0) {
        // The painter's scale will shrink or widen the edge too, so it is divided out first: at
        // size 50 the edge is doubled here and halved again when drawn.
        cut.edge /= scale;
        painter.at({}, scale, [&] { drawShape(painter, shape, cut); });
        return;
    }
    constexpr double kWeapon = 1.25;
    cut.edge /= scale * kWeapon;
    painter.at({size / 2, size / 2}, scale * kWeapon, 40, [&] {
        // This brings the weapon's point 50, 48 to the centre, so that it turns about its middle.
        painter.at({-50, -48}, 1, [&] { drawShape(painter, shape, cut); });
    });
}

void drawIconTile(Painter &painter, std::string_view shape, const Colour &accent, const Colour &ground) {
    drawTile(painter, ground, [&] { painter.at({11, 12}, 1, [&] { drawIcon(painter, shape, 78, accent); }); });
}

void drawStar(Painter &painter, double size, bool isLit) {
    const Look &look = painter.look;
    Cut cut(look);
    cut.edge = 2 / (size / 100);
    cut.fold = {50, 50};
    // A copy, because the unlit star gives its first piece another letter, and the look's own
    // shape must stay as it is.
    Shape star = look.shape("star");
    if (!isLit) {
        star[0].paint = 'e';
        cut.accent = look.colour("unlit");
        cut.edgeColour = look.colour("unlitcut");
    }
    painter.at({}, size / 100, [&] { drawShape(painter, star, cut); });
}

} // namespace pack
