/*
 * Builds the figure of a puppet from its drawn cards and its movements. makeActor first draws the
 * shadow and the cards as skins and gives each card a bone below its holder. Then, for each
 * movement that fits the weapon, a Scene works out how everything stands frame by frame. Loops are
 * shifted before their frames become keys, so the times of shut eyes are moved by the same count
 * beforehand.
 */
#include "tools/pack/figures/actors.h"

#include "tools/pack/drawing/cards.h"
#include "tools/pack/figures/Armature.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace pack {

namespace {

using Way = std::vector<double>; // by frame
constexpr double kRadians = std::numbers::pi / 180;

double part(const Look::Pose &pose, std::string_view name) {
    auto found = pose.find(name);
    return found == pose.end() ? 0 : found->second;
}

// One movement of one puppet, frame by frame.
class Scene {
public:
    Scene(const Puppet &puppet, const Moves &moves, const Moves::Movement &movement, double size)
        : m_puppet(puppet), m_moves(moves), m_movement(movement), m_size(size) {
        // Both ends count, so a length of 48 gives 49 poses.
        for (int frame = 0; frame <= movement.length; ++frame)
            m_poses.push_back(movement.poseAt(frame));
    }

    // Where the whole puppet goes.
    std::vector<Stance> ground() const {
        constexpr double kWaist = 60;
        return frames([this](size_t frame) {
            double tall = 1 + at("tall", frame) / 100, spin = at("spin", frame) * kRadians;
            // Moving the origin makes a spin go round a point 60 above it: at spin=180 it rises by
            // 120, as y grows downwards. The turn by "all" has no such correction and tips the
            // puppet about the origin itself.
            double x = at("x", frame) - kWaist * std::sin(spin), y = at("y", frame) - kWaist * (1 - std::cos(spin));
            return Stance{x * m_size, y * m_size, turn(frame), 1 / tall, tall, 1};
        });
    }

    // Its shadow stays on the floor, under what is above it.
    std::vector<Stance> shadow() const {
        return frames([this](size_t frame) {
            double height = std::max(0.0, -at("y", frame)), lean = std::sin(at("all", frame) * kRadians);
            // At a height of 120 the shadow is half as large and half as visible.
            double near = 1 / (1 + height / 120), wide = near * (1 + std::abs(lean) * 0.5);
            return Stance{(at("x", frame) + lean * 62) * m_size, 0, 0, wide, near, near};
        });
    }

    // A bone turns along with the one it hangs on, so its track holds only the difference between
    // both turns in the room: a card at 50 on a holder at 30 gets 20.
    std::vector<Stance> card(const PuppetCard &card) {
        const Way turn = turnOf(card.joint.name), holder = turnOf(card.joint.on);
        bool isBody = card.joint.name == "body";
        return frames([&](size_t frame) {
            Stance stance = kRest;
            stance[kTurn] = turn[frame] - holder[frame];
            stance[kHigh] = isBody ? 1 + at("chest", frame) / 100 : 1;
            return stance;
        });
    }

private:
    template <class Make>
    std::vector<Stance> frames(Make make) const {
        std::vector<Stance> stances;
        for (size_t frame = 0; frame < m_poses.size(); ++frame)
            stances.push_back(make(frame));
        return stances;
    }

    double at(std::string_view name, size_t frame) const { return part(m_poses[frame], name); }
    double turn(size_t frame) const { return at("all", frame) + at("spin", frame); }

    // How a card stands in the room, whatever it hangs on. Loose ones take their time to get there.
    const Way &turnOf(const std::string &name) {
        // Filled by recursion up the chain of holders, which must end at a name that no card has.
        // The reference stays good meanwhile, since a std::map doesn't move its entries when
        // others are added.
        Way &way = m_turns[name];
        if (!way.empty())
            return way;
        auto card = std::ranges::find(m_puppet, name, [](const PuppetCard &one) { return one.joint.name; });
        way = Way(m_poses.size());
        Way holder = card == m_puppet.end() ? Way() : turnOf(card->joint.on);
        for (size_t frame = 0; frame < way.size(); ++frame)
            way[frame] = card == m_puppet.end() ? turn(frame) : at(name, frame) + holder[frame];
        // Comes before the loose step, so that a loose back takes up the wind slowly and within
        // its limit too.
        if (name == "back")
            addWind(way);
        if (const Loose *loose = m_moves.loose(name)) {
            // After this the distance from the holder is bent to stay within most: with most=30,
            // 60 degrees become 30 * tanh(2), about 28.9, while small distances hardly change.
            way = follow(way, *loose, m_movement.loops);
            for (size_t frame = 0; frame < way.size(); ++frame)
                way[frame] = holder[frame] + loose->most * std::tanh((way[frame] - holder[frame]) / loose->most);
        }
        return m_turns[name] = way;
    }

    // What hangs on the back stays behind when the puppet leaps.
    void addWind(Way &way) const {
        constexpr double kWind = 5; // degrees for a point in a frame
        // The first frame has none before it to move from. A step of x=2 adds 10 degrees, a fall
        // of 3 takes away 15, and rising adds nothing.
        for (size_t frame = 1; frame < way.size(); ++frame) {
            double aside = at("x", frame) - at("x", frame - 1), down = at("y", frame) - at("y", frame - 1);
            way[frame] += kWind * aside - kWind * std::max(0.0, down);
        }
    }

    const Puppet &m_puppet;
    const Moves &m_moves;
    const Moves::Movement &m_movement;
    double m_size;
    std::vector<Moves::Pose> m_poses;
    // Turns in the room by card, in degrees. They hold for one movement, so each movement needs
    // its own Scene.
    std::map<std::string, Way> m_turns;
};

// No two puppets breathe in time: each begins a movement that goes on and on at another place.
void shift(std::vector<Stance> &frames, int by) {
    // The last frame of a loop is the first again, so it comes off before the turning and is made
    // anew from the new first: 0 1 2 0 shifted by 1 becomes 1 2 0 1.
    frames.pop_back();
    std::ranges::rotate(frames, frames.begin() + by);
    frames.push_back(frames[0]);
}

// Shows the second picture from the first to the last frame of each time.
std::vector<FrameKey> blink(const std::vector<Stance> &frames, const std::vector<std::pair<int, int>> &shut) {
    std::vector<int> stops;
    // Keys are needed at the first shut frame and at the first open one after it: 150 to 155 gives
    // stops at 150 and 156.
    for (auto [from, to] : shut)
        stops.insert(stops.end(), {from, to + 1});
    std::vector<FrameKey> keys = findKeys(frames, stops);
    for (FrameKey &key : keys) {
        key.display = std::ranges::any_of(
            shut, [&key](const auto &time) { return key.frame >= time.first && key.frame <= time.second; });
    }
    return keys;
}

Skin drawCard(const Look &look, const std::string &name, double size, const std::function<void(Painter &)> &draw) {
    constexpr double kReach = 115; // no card is larger
    double middle = std::ceil(kReach * size);
    Painter painter(look, int(2 * middle), int(2 * middle));
    painter.at({middle, middle}, size, [&] { draw(painter); });
    return trimSkin(name, painter.bitmap(), {middle, middle});
}

} // namespace

std::vector<std::string> makeActor(const Look &look, const std::string &name, const Actor &actor) {
    const Puppet puppet = (actor.isHero ? makeHero : makeMonster)(look, actor.number);
    const std::string weapon = actor.isHero ? Hero(look, actor.number).weapon : "";
    const double size = actor.size;

    std::vector<Skin> skins{drawCard(look, "shadow", size, [&look](Painter &painter) {
        painter.fill(Path::ellipse(0, 0, 44, 9), look.colour("ink").faded(0.28));
    })};
    Armature armature{name, {{"shadow", "", kRest, 0, {0}}, {"all"}}};
    for (const PuppetCard &card : puppet) {
        const auto &[joint, draw, hasEyes] = card;
        Armature::Bone bone{joint.name, joint.on.empty() ? "all" : joint.on, kRest, int(armature.bones.size())};
        bone.rest[kRight] = joint.place.x * size;
        bone.rest[kDown] = joint.place.y * size;
        // Open eyes come first and shut ones second, as blink picks them by 0 and 1.
        for (bool isAwake : hasEyes ? std::vector{true, false} : std::vector{true}) {
            Skin skin = drawCard(look, isAwake ? joint.name : joint.name + "shut", size,
                                 [&](Painter &painter) { draw(painter, isAwake); });
            // Both arms are one picture, and both legs.
            auto same = std::ranges::find(skins, skin.bitmap.pixels,
                                          [](const Skin &one) -> const auto & { return one.bitmap.pixels; });
            bone.pictures.push_back(size_t(same - skins.begin()));
            if (same == skins.end())
                skins.push_back(std::move(skin));
        }
        armature.bones.push_back(bone);
    }

    for (const auto &moves : actor.moves) {
        for (const Moves::Movement *movement : moves->movementsWith(weapon)) {
            // In a loop of 192 frames, number 1 begins at 89, number 2 at 178 and number 3 at 75.
            int length = movement->length, begin = movement->loops ? actor.number * 89 % length : 0;
            std::vector<std::pair<int, int>> shut;
            for (auto [from, to] : movement->shut) {
                // Where the time lies after the shift: 150 to 155 with begin=89 gives 61 to 66.
                // What would run past the end is cut off there, not carried on at the beginning.
                int first = (from - begin + length) % length;
                shut.emplace_back(first, std::min(first + to - from, length));
            }
            Scene scene(puppet, *moves, *movement, size);
            Armature::Movement made{movement->name, length + 1, movement->loops, movement->comesIn};
            auto add = [&](const std::string &bone, std::vector<Stance> frames, bool hasEyes = false) {
                if (movement->loops)
                    shift(frames, begin);
                made.tracks.push_back({bone, hasEyes ? blink(frames, shut) : findKeys(frames)});
            };
            add("shadow", scene.shadow());
            add("all", scene.ground());
            for (const PuppetCard &card : puppet)
                add(card.joint.name, scene.card(card), card.hasEyes);
            armature.movements.push_back(std::move(made));
        }
    }
    return printFigure(name, {armature}, skins);
}

} // namespace pack
