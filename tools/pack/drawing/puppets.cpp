/*
 * Builds puppets as lists of cards and draws them in a pose. The look's joints give the cards and
 * their order; each card keeps a function that draws it around its own joint, so a card can be
 * drawn by itself as well as in a puppet. Drawing a puppet goes through the list from back to
 * front and, for each card, first applies the turns of all the cards it hangs on.
 */
#include "tools/pack/drawing/puppets.h"

#include "tools/pack/drawing/cards.h"

#include <algorithm>

namespace pack {

namespace {

constexpr double kMirror = 100; // heads and weapons are drawn for the other side, in a square of 100

// The parts are called like their joints, but for those on the back, and for left and right.
std::string shapeOf(const char *puppet, const std::string &joint) {
    // Left and right limbs share one shape, whatever follows "leg" or "arm" in the joint's name. A
    // "back" joint becomes "hero-cloak" for the hero and, say, "monster-tail" for the monster.
    std::string part = joint.starts_with("leg") ? "leg" : joint.starts_with("arm") ? "arm" : joint;
    if (part == "back")
        part = std::string(puppet) == "hero" ? "cloak" : "tail";
    return std::string(puppet) + '-' + part;
}

PuppetCard makeCard(const char *puppet, const Look::Joint &joint, const Cut &cut) {
    return {joint, [shape = shapeOf(puppet, joint.name), cut](Painter &painter, bool) {
                drawShape(painter, painter.look.shape(shape), cut);
                // Both arms end up with this suffix, so each gets a gold stud on its joint, over
                // the card.
                if (shape.ends_with("-arm")) {
                    painter.fill(Path::circle(0, 0, 3.2), painter.look.colour("gold"));
                    painter.line(Path::circle(0, 0, 3.2), painter.look.colour("cut"), 1);
                }
            }};
}

// Something from a square of 100, with the pivot there; its edge is as wide as that of the other cards.
template <class Draw>
PuppetCard makeSquare(const Look::Joint &joint, Point pivot, Cut cut, Draw draw) {
    // The drawing is scaled later, edge included. At a scale of 0.5 an edge of 3 is made 6 here
    // and comes out as 3 again, so the scale must not be zero.
    cut.edge /= joint.scale;
    cut.mirror = kMirror;
    return {
        joint, [scale = joint.scale, pivot, cut, draw](Painter &painter, bool isAwake) {
            painter.at({}, scale, [&] { painter.at({-pivot.x, -pivot.y}, 1, [&] { draw(painter, cut, isAwake); }); });
        }};
}

constexpr Point kNeck{50, 80}, kGrip{50, 76};

} // namespace

Puppet makeHero(const Look &look, int number) {
    Hero hero(look, number);
    Cut body = hero.cut;
    // These cards are drawn with the joint at (0, 0), so their fold is set close to it. The head
    // and the weapon keep the fold they came with.
    body.fold = {2, 0};
    Puppet puppet;
    for (const Look::Joint &joint : look.joints("hero")) {
        if (joint.name == "head") {
            puppet.push_back(makeSquare(joint, kNeck, hero.cut, [hero](Painter &painter, const Cut &cut, bool isAwake) {
                // The function may run many times, so it changes a copy, which takes the cut
                // adapted to the square.
                Hero one = hero;
                one.cut = cut;
                drawHeroHead(painter, one, isAwake);
            }));
            puppet.back().hasEyes = true;
        } else if (joint.name == "weapon") {
            puppet.push_back(
                makeSquare(joint, kGrip, hero.cut, [weapon = hero.weapon](Painter &painter, const Cut &cut, bool) {
                    drawShape(painter, painter.look.shape(weapon), cut);
                }));
        } else {
            puppet.push_back(makeCard("hero", joint, body));
        }
    }
    return puppet;
}

Puppet makeMonster(const Look &look, int number) {
    Cut cut = monsterCut(look, number), body = cut;
    body.fold = {2, 0};
    Puppet puppet;
    for (const Look::Joint &joint : look.joints("monster")) {
        if (joint.name == "head") {
            puppet.push_back(makeSquare(joint, kNeck, cut, [number](Painter &painter, const Cut &own, bool isAwake) {
                drawMonsterHead(painter, number, own, isAwake);
            }));
            puppet.back().hasEyes = true;
        } else {
            puppet.push_back(makeCard("monster", joint, body));
        }
    }
    return puppet;
}

void drawPuppet(Painter &painter, const Puppet &puppet, const Look::Pose &pose) {
    // The pose must hold an entry for each joint's name as well as for "x", "y" and "all"; a
    // missing one is not caught here.
    auto angle = [&pose](std::string_view part) { return pose.find(part)->second; };
    // Draws where the card is, by way of all that it hangs on.
    std::function<void(const Look::Joint &, const std::function<void()> &)> on = [&](const auto &joint,
                                                                                     const auto &draw) {
        // For a card that hangs on another, the holder's place and turn are applied outside its
        // own, and so on up to a joint whose `on` names no card. The chain must not loop. The
        // scale stays 1, so a holder's own scale never reaches what hangs on it.
        auto turned = [&] { painter.at(joint.place, 1, angle(joint.name), draw); };
        auto holder = std::ranges::find(puppet, joint.on, [](const PuppetCard &card) { return card.joint.name; });
        holder == puppet.end() ? turned() : on(holder->joint, turned);
    };
    painter.at({angle("x"), angle("y")}, 1, angle("all"), [&] {
        for (const PuppetCard &card : puppet)
            on(card.joint, [&] { card.draw(painter, true); });
    });
}

} // namespace pack
