#include "tools/pack/drawing/cards.h"

#include <algorithm>

namespace pack {

namespace {

// What a hero's number decides.
struct Hero {
    Hero(const Look &look, int number) : index(number - 1), race(index % 3), headgear(index % 10), cut(look) {
        traits = index + index / 10;
        cut.skin = look.pick("skin", race);
        cut.cloth = look.pick("cloth", 3 * index);
        cut.accent = look.pick("accent", traits);
        cut.hair = isHelmet() ? look.pick("metal", race) : look.pick("hair", index / 3);
    }

    bool isHelmet() const { return headgear == 3 || headgear == 8; }
    bool hidesFace() const { return headgear == 3; }
    bool hidesEars() const { return headgear == 2 || isHelmet(); }

    int index;
    int race;
    int headgear;
    int traits; // eyes and mouth go by another count than the headgear, so that each face comes under every hat
    Cut cut;
};

Cut monsterCut(const Look &look, int monster) {
    Cut cut(look);
    cut.cloth = cut.skin = look.pick("hide", 2 * (monster - 1));
    cut.accent = look.pick("spark", monster - 1);
    cut.hair = look.colour("slate");
    return cut;
}

std::string numbered(const char *name, int number) {
    return name + std::to_string(number);
}

void drawTile(Painter &painter, const Colour &ground, const std::function<void()> &draw) {
    const Look &look = painter.look;
    painter.inside(Path::rounded({0, 0, 100, 100}, look.measure("radius.picture")), [&] {
        painter.fill(Path::rounded({0, 0, 100, 100}, 0), ground);
        painter.fill(Path::arch({13, 8, 74, 100}), ground.towards(look.colour("cut"), 0.18));
        draw();
    });
}

// The joints and parts that heroes and monsters share; how a head and a weapon are drawn is the caller's.
struct Puppet {
    Painter &painter;
    const char *kind;
    const char *back;
    Cut cut;
    const Look::Pose &pose;
    std::function<void(double scale)> head;
    std::function<void(double scale)> weapon;

    double angle(const char *part) const { return pose.find(part)->second; }
    const Look::Joint &joint(const char *name) const { return painter.look.joint(kind, name); }

    void drawPart(const char *part) const {
        drawShape(painter, painter.look.shape(std::string(kind) + '-' + part), cut);
    }

    // Places are given from the feet; all but the legs turn with the body, round its joint.
    void hang(const char *name, const std::function<void()> &draw) const {
        Point at = joint(name).place;
        Point hip = joint("body").place;
        painter.at({at.x - hip.x, at.y - hip.y}, 1, angle(name), draw);
    }

    void drawArm() const {
        drawPart("arm");
        painter.fill(Path::circle(0, 0, 3.2), painter.look.colour("gold"));
        painter.line(Path::circle(0, 0, 3.2), painter.look.colour("cut"), 1);
    }

    void draw() const {
        painter.at({angle("x"), angle("y")}, 1, angle("all"), [&] {
            painter.at(joint("body").place, 1, [&] {
                painter.at({}, 1, angle("body"), [&] { hang("back", [&] { drawPart(back); }); });
                hang("legR", [&] { drawPart("leg"); });
                hang("legL", [&] { drawPart("leg"); });
                painter.at({}, 1, angle("body"), [&] { drawUpperBody(); });
            });
        });
    }

    void drawUpperBody() const {
        hang("armR", [&] { drawArm(); });
        drawPart("body");
        hang("head", [&] { painter.at({}, joint("head").scale, [&] { head(joint("head").scale); }); });
        hang("armL", [&] {
            if (weapon) {
                const auto &[hand, scale] = joint("weapon");
                painter.at(hand, scale, angle("weapon"), [&, size = scale] { weapon(size); });
            }
            drawArm();
        });
    }
};

} // namespace

Paint folded(const Look &look, const Colour &colour, Point through, double slant, double amount) {
    constexpr double kHalf = 0.6; // the shade sets in over a pixel, or the fold looks like a saw
    return {{through.x - kHalf, through.y - kHalf * slant},
            {through.x + kHalf, through.y + kHalf * slant},
            {{0, colour}, {1, look.shade(colour, amount)}}};
}

void drawShape(Painter &painter, const Shape &shape, const Cut &cut) {
    for (const Piece &piece : shape) {
        const Colour *letter = painter.look.letter(piece.paint);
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
        if (piece.cut) {
            painter.line(path, cut.edgeColour, piece.width + 2 * cut.edge);
        }
        if (piece.width > 0) {
            painter.line(path, face, piece.width);
            continue;
        }
        if (piece.cut) {
            painter.fill(path, cut.edgeColour);
        }
        painter.fill(path, face);
    }
}

void drawHeroHead(Painter &painter, int number, double edge, std::optional<double> mirror) {
    const Look &look = painter.look;
    Hero hero(look, number);
    hero.cut.edge = edge;
    hero.cut.mirror = mirror;
    auto draw = [&](const Shape &shape) { drawShape(painter, shape, hero.cut); };

    std::string headgear = numbered("headgear", hero.headgear);
    draw(look.shapeBehind(headgear));
    if (!hero.hidesEars()) {
        draw(look.shape(numbered("ears", hero.race)));
    }
    draw(look.shape(numbered("face", hero.race)));
    if (hero.hidesFace()) {
        draw(look.shape(headgear));
        draw(look.shape("slit"));
        return;
    }
    draw(look.shape(numbered("mouth", hero.traits % 6)));
    draw(look.shape(numbered("eyes", hero.traits % 7)));
    draw(look.shape(headgear));
}

void drawHeroTile(Painter &painter, int number) {
    Hero hero(painter.look, number);
    drawTile(painter, painter.look.pick("ground", hero.race), [&] {
        drawShape(painter, painter.look.shape("bust"), hero.cut);
        drawHeroHead(painter, number, hero.cut.edge);
    });
}

void drawMonsterHead(Painter &painter, int monster, double edge, std::optional<double> mirror) {
    Cut cut = monsterCut(painter.look, monster);
    cut.edge = edge;
    cut.mirror = mirror;
    drawShape(painter, painter.look.shape(numbered("crest", (monster - 1) % 3)), cut);
    drawShape(painter, painter.look.shape(numbered("monster", (monster - 1) % 10)), cut);
}

void drawMonsterTile(Painter &painter, int monster) {
    drawTile(painter, painter.look.colour("lair"),
             [&] { drawMonsterHead(painter, monster, painter.look.measure("cut.picture")); });
}

void drawIcon(Painter &painter, std::string_view name, double size, const Colour &accent) {
    const Shape &shape = painter.look.shape(name);
    Cut cut(painter.look);
    cut.accent = accent;
    double scale = size / 100;
    if (std::ranges::count(painter.look.words("wield"), name) == 0) {
        cut.edge /= scale;
        painter.at({}, scale, [&] { drawShape(painter, shape, cut); });
        return;
    }
    constexpr double kWeapon = 1.25;
    cut.edge /= scale * kWeapon;
    painter.at({size / 2, size / 2}, scale * kWeapon, 40, [&] {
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
    Shape star = look.shape("star");
    if (!isLit) {
        star[0].paint = 'e';
        cut.accent = look.colour("unlit");
        cut.edgeColour = look.colour("unlitcut");
    }
    painter.at({}, size / 100, [&] { drawShape(painter, star, cut); });
}

void drawHeroFigure(Painter &painter, int number, const Look::Pose &pose) {
    Hero hero(painter.look, number);
    hero.cut.fold = {2, 0};
    auto head = [&](double scale) {
        painter.at({-50, -80}, 1, [&] { drawHeroHead(painter, number, hero.cut.edge / scale, 100); });
    };
    auto weapon = [&](double scale) {
        Cut cut = hero.cut;
        cut.edge /= scale;
        cut.fold = Cut(painter.look).fold;
        cut.mirror = 100;
        const std::vector<std::string> &weapons = painter.look.words("wield");
        const Shape &shape = painter.look.shape(weapons[size_t(hero.headgear) % weapons.size()]);
        painter.at({-50, -76}, 1, [&] { drawShape(painter, shape, cut); });
    };
    Puppet{painter, "hero", "cloak", hero.cut, pose, head, weapon}.draw();
}

void drawMonsterFigure(Painter &painter, int monster, const Look::Pose &pose) {
    Cut cut = monsterCut(painter.look, monster);
    cut.fold = {2, 0};
    auto head = [&](double scale) {
        painter.at({-50, -80}, 1, [&] { drawMonsterHead(painter, monster, cut.edge / scale, 100); });
    };
    Puppet{painter, "monster", "tail", cut, pose, head, {}}.draw();
}

} // namespace pack
