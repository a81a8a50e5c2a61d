/*
 * Reads a block of moves into movements, each a row of poses at rising frames, and into the
 * settings of loose cards. readMovement() takes the head of a movement and passes its lines to
 * readPose(), which builds each pose on the one before. Faults in the sources are reported at the
 * word where they stand, so the later questions, such as poseAt(), can rely on what was read: the
 * first key is at frame 0 and no two poses read share a frame.
 */
#include "tools/pack/figures/Moves.h"

#include "tools/pack/suggest.h"

#include <algorithm>
#include <iterator>

namespace pack {

namespace {

// What a pose of the look says, and what only movements say: a turn round the waist instead of the feet, and how much
// the whole puppet and its chest stretch, in hundredths.
constexpr std::string_view kParts[] = {"all",  "x",    "y",    "body",   "head", "legL", "legR",
                                       "armL", "armR", "back", "weapon", "spin", "tall", "chest"};

// The last frame itself is allowed. The range is checked before the number is narrowed to int.
int frameOf(const Cell &cell, int last) {
    long long frame = cell.integer();
    if (frame < 0 || frame > last)
        cell.fail("frame " + cell.text + " lies outside the movement, which ends at " + std::to_string(last));
    return int(frame);
}

} // namespace

// The first word names the puppet whose poses the look is asked for. A line that doesn't begin
// with 'loose' is a movement, so none can have that name.
Moves::Moves(const Look &look, const Line &line) : m_puppet(line.words[0].value.text) {
    for (const Line &below : line.lines) {
        if (below.kind.text != "loose") {
            m_movements.push_back(readMovement(look, below));
            continue;
        }
        if (below.words.size() != 4) {
            below.kind.fail(
                "a loose card is written 'loose back 2 0.3 60': its swings a second, what each of them loses, "
                "and the widest angle");
        }
        const Cell &card = below.words[0].value;
        if (std::ranges::count(kParts, card.text) == 0)
            card.fail(unknown("part of a puppet", card.text, kParts));
        Loose loose{below.words[1].value.number(), below.words[2].value.number(), below.words[3].value.number()};
        if (loose.swings < 0 || loose.loss < 0 || loose.most <= 0)
            below.kind.fail("a card can't swing less than not at all, nor within no angle");
        // A card that is named again takes the later values.
        m_loose[card.text] = loose;
    }
}

Moves::Movement Moves::readMovement(const Look &look, const Line &line) const {
    Movement movement;
    movement.name = line.kind.text;
    if (line.words.empty())
        line.kind.fail("a movement has a name and a length: 'huxi 96'");
    constexpr int kLongest = 36000;
    const Cell &length = line.words[0].value;
    // Checked before the length is stored, as frameOf() measures the lines below against it.
    if (length.integer() < 1 || length.integer() > kLongest)
        length.fail("a movement lasts 1 to " + std::to_string(kLongest) + " frames");
    movement.length = int(length.integer());
    for (const Word &word : std::span(line.words).subspan(1))
        if (word.name == "in")
            movement.comesIn = int(word.value.integer());
        else if (word.value.text == "loops")
            movement.loops = true;
        else if (std::ranges::count(look.words("wield"), word.value.text) > 0)
            movement.wielders.push_back(word.value.text);
        else
            word.value.fail("behind a movement's length stand 'loops', 'in=8' and the weapons that it is for");
    for (const Line &below : line.lines) {
        // Shut eyes stand apart from the poses, so they may come anywhere among them and needn't
        // follow their order.
        if (below.kind.text == "shut") {
            if (below.words.size() != 2)
                below.kind.fail("shut eyes are written 'shut 150 155': from when to when");
            movement.shut.emplace_back(frameOf(below.words[0].value, movement.length),
                                       frameOf(below.words[1].value, movement.length));
        } else {
            readPose(look, below, movement);
        }
    }
    // poseAt() steps back from the first later key, and without a pose at 0 there might be none to
    // step back to.
    if (movement.keys.empty() || movement.keys[0].frame != 0)
        line.kind.fail("a movement begins with a pose at frame 0");
    // Closes the loop with the first pose: 'huxi 96 loops' gets another key at 96. An ease belongs
    // to the key that it leads to, so the ease written at frame 0 shapes the way back.
    if (movement.loops)
        movement.keys.push_back({movement.length, movement.keys[0].pose, movement.keys[0].ease});
    return movement;
}

// A pose of the look, or else the one before, with what is added to it.
void Moves::readPose(const Look &look, const Line &line, Movement &movement) const {
    // Without another word for it, a pose is reached softly.
    Movement::Key key{frameOf(line.kind, movement.length), {}, findEase("soft")};
    if (!movement.keys.empty()) {
        // Equal frames are refused too, or poseAt() would divide by zero between them.
        if (key.frame <= movement.keys.back().frame)
            line.kind.fail("the poses of a movement stand in their order");
        // Additions therefore add up from pose to pose: after one with armL at 10, 'armL+20' gives
        // 30.
        key.pose = movement.keys.back().pose;
    }
    for (const Word &word : line.words) {
        const std::string &text = word.value.text;
        size_t sign = text.find_first_of("+-");
        // Eases are tried first, then words without a sign as poses. A pose of the look can't be
        // reached here if its name has a '+' or '-'.
        if (Ease ease = findEase(text)) {
            key.ease = ease;
        } else if (sign == std::string::npos) {
            // Replaces the whole pose, with any additions to the left of it, so the pose has to
            // stand before what is added to it.
            key.pose = look.pose(m_puppet, word.value);
        } else {
            std::string part = text.substr(0, sign);
            if (std::ranges::count(kParts, part) == 0)
                word.value.fail(unknown("part of a puppet", part, kParts));
            // A minus stays with the digits and a plus is dropped: 'y-3.5' adds -3.5 and 'y+3.5'
            // adds 3.5.
            size_t digits = text[sign] == '+' ? sign + 1 : sign;
            // A part not yet in the pose starts from 0. The new cell keeps the word's place, so
            // that a bad number is reported there.
            key.pose[part] += Cell{text.substr(digits), word.value.place}.number();
        }
    }
    movement.keys.push_back(std::move(key));
}

// Needs a frame of 0 or more. From the last key on, that key's pose is held and returned as it is,
// so parts that it never mentions are missing from it.
Moves::Pose Moves::Movement::poseAt(double frame) const {
    auto next = std::ranges::find_if(keys, [frame](const Key &key) { return key.frame > frame; });
    const Key &from = *std::prev(next);
    if (next == keys.end())
        return from.pose;
    // The ease is that of the key ahead. From 0 to 20, frame 5 is a quarter of the time, and
    // softly 0.146 of the way.
    double part = next->ease((frame - from.frame) / (next->frame - from.frame));
    Pose pose;
    // Goes by the list of parts and not by either pose, so a part that only one of them has moves
    // from or to 0.
    for (std::string_view name : kParts) {
        auto of = [name](const Pose &one) {
            auto found = one.find(name);
            return found == one.end() ? 0 : found->second;
        };
        pose[std::string(name)] = of(from.pose) + (of(next->pose) - of(from.pose)) * part;
    }
    return pose;
}

// Movements for other weapons are passed over. Of the same name, one made for this weapon replaces
// a general one, whichever comes first, and keeps its position; between two general ones the first
// stays. The pointers lead into this object and last no longer than it does.
std::vector<const Moves::Movement *> Moves::movementsWith(std::string_view weapon) const {
    std::vector<const Movement *> movements;
    for (const Movement &movement : m_movements) {
        bool isOwn = std::ranges::count(movement.wielders, weapon) > 0;
        if (!isOwn && !movement.wielders.empty())
            continue;
        auto same = std::ranges::find(movements, movement.name, &Movement::name);
        if (same == movements.end())
            movements.push_back(&movement);
        else if (isOwn)
            *same = &movement;
    }
    return movements;
}

// Null for a card that isn't loose; otherwise it points into this object.
const Loose *Moves::loose(std::string_view card) const {
    auto found = m_loose.find(card);
    return found == m_loose.end() ? nullptr : &found->second;
}

} // namespace pack
