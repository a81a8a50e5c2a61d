#include "tools/pack/figures/effects.h"

#include "tools/pack/Arguments.h"
#include "tools/pack/drawing/kinds.h"
#include "tools/pack/figures/Armature.h"
#include "tools/pack/screens/Words.h"
#include "tools/pack/suggest.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>
#include <ranges>

namespace pack {

namespace {

constexpr double kRadians = std::numbers::pi / 180;
constexpr double kRock = 2 * std::numbers::pi / 28; // a step to each side takes 28 frames
constexpr double kSoft = 4;  // light has no edges: it can be drawn small, and the game makes it larger
constexpr double kRough = 4; // nobody follows a spark as closely as a face

// What a card's key says. `away` is how far it has gone the way that it points.
struct CardKey {
    int frame = 0;
    double x = 0, y = 0, away = 0, turn = 0, size = 1, wide = 1, high = 1, seen = 1;
    Ease ease = nullptr; // by which it gets there
    std::string event;
};

// One picture may be several cards, each on its own way.
struct Swarm {
    int count = 1;
    double from = 0, to = 360;    // the ways that they point, in degrees
    double later = 0;             // how many frames after the one before each begins
    double across = 0, along = 0; // the area that they begin in
    double wild = 0;              // how little they keep to all this
    double falls = 0;             // how far they have fallen at the end
    double rocks = 0;             // how far they rock to and fro
    bool isUpright = false;       // not turned the way they go
};

Row cellsOf(std::span<const Word> words) {
    Row cells;
    for (const Word &word : words)
        cells.push_back({word.name.empty() ? word.value.text : word.name + '=' + word.value.text, word.value.place});
    return cells;
}

bool isFrame(const Word &word) {
    const std::string &text = word.value.text;
    return word.name.empty() && !text.empty() && text.find_first_not_of("0123456789") == std::string::npos;
}

Box readBox(const Cell &cell) {
    constexpr double kLargest = 1024;
    const auto [width, height] = readSize(cell);
    if (!(width >= 1 && width <= kLargest && height >= 1 && height <= kLargest))
        cell.fail("a picture is 1 to 1024 wide and high");
    return {0, 0, width, height};
}

// A card that moves: 'spark*6 wild=0.4 0 away=20 12 away=90 seen=0 fast' tells how many there are and then, by frames,
// where they are.
class CardLine {
public:
    CardLine(const Line &line, int length) : m_kind(line.kind) {
        size_t star = line.kind.text.find('*');
        m_picture = {line.kind.text.substr(0, star), line.kind.place};
        auto at = std::ranges::find_if(line.words, isFrame);
        readSwarm(cellsOf({line.words.begin(), at}));
        if (star != std::string::npos) {
            constexpr int kMost = 64;
            m_swarm.count = std::clamp(int(Cell{line.kind.text.substr(star + 1), line.kind.place}.integer()), 0, kMost);
        }
        while (at != line.words.end()) {
            auto next = std::find_if(at + 1, line.words.end(), isFrame);
            readKey(at->value, cellsOf({at + 1, next}), length);
            at = next;
        }
        if (m_keys.empty())
            line.kind.fail("a card needs keys, such as '0 size=0.5 12 size=1'");
    }

    const Cell &picture() const { return m_picture; }
    int count() const { return m_swarm.count; }

    std::vector<FrameKey> keys(int card, int length, bool loops) const {
        // Each card is wild in its own way, and the same each time.
        std::mt19937 random(unsigned(card) + 1);
        auto strays = [&] { return m_swarm.wild * (double(random() % 2048) / 1024 - 1); };
        // Neighbours don't follow each other.
        const double part = m_swarm.count > 1 ? std::fmod((card + 0.5) * std::numbers::phi, 1) : 0.5;
        const bool isRound = m_swarm.to - m_swarm.from == 360;
        const double step = (m_swarm.to - m_swarm.from) / std::max(1, isRound ? m_swarm.count : m_swarm.count - 1);
        const double way = m_swarm.from + step * (card + strays() / 2);
        const double far = 1 + strays() / 2, large = 1 + strays() / 3,
                     turned = m_swarm.isUpright ? 0 : way + 90 * strays();
        const double x = m_swarm.across * (part - 0.5 + strays() / 8), y = m_swarm.along * strays() / 2;
        const int later = int(std::lround(m_swarm.later * (card + strays())));

        std::vector<Stance> frames;
        for (int frame = 0; frame <= length; ++frame) {
            int own = loops ? ((frame - later) % length + length) % length : frame - later;
            CardKey key = at(own);
            double fallen =
                double(own - m_keys.front().frame) / std::max(1, m_keys.back().frame - m_keys.front().frame);
            double fall = m_swarm.falls * std::pow(std::clamp(fallen, 0.0, 1.0), 2);
            frames.push_back({x + key.x + far * key.away * std::sin(way * kRadians),
                              y + key.y - far * key.away * std::cos(way * kRadians) + fall,
                              key.turn + turned + m_swarm.rocks * std::sin(own * kRock), large * key.size * key.wide,
                              large * key.size * key.high, std::clamp(key.seen, 0.0, 1.0)});
        }
        std::vector<int> stops;
        for (const CardKey &key : m_keys)
            stops.push_back(loops ? (key.frame + later) % length : key.frame + later);
        if (loops) {
            frames.back() = frames.front();
            return findKeys(frames, stops, kRough);
        }
        return onceKeys(frames, stops, later);
    }

private:
    void readSwarm(const Row &cells) {
        Arguments arguments(m_kind, cells);
        m_swarm.from = arguments.number("from", 0);
        m_swarm.to = arguments.number("to", m_swarm.from + 360);
        m_swarm.later = arguments.number("later", 0);
        m_swarm.across = arguments.number("across", 0);
        m_swarm.along = arguments.number("along", 0);
        m_swarm.wild = arguments.number("wild", 0);
        m_swarm.falls = arguments.number("falls", 0);
        m_swarm.rocks = arguments.number("rocks", 0);
        m_swarm.isUpright = arguments.has("upright");
        arguments.finish();
    }

    // What a key doesn't say stays as it was.
    void readKey(const Cell &frame, const Row &cells, int length) {
        CardKey key = m_keys.empty() ? CardKey() : m_keys.back();
        key.frame = int(std::min<long long>(frame.integer(), length + 1));
        if (key.frame > length || (!m_keys.empty() && key.frame <= m_keys.back().frame))
            frame.fail("keys stand in their order and within the movement's " + std::to_string(length) + " frames");
        key.ease = findEase("soft");
        Row values;
        for (const Cell &cell : cells)
            if (Ease ease = findEase(cell.text))
                key.ease = ease;
            else
                values.push_back(cell);
        Arguments arguments(m_kind, values);
        for (auto [name, value] : {std::pair{"x", &key.x},
                                   {"y", &key.y},
                                   {"away", &key.away},
                                   {"turn", &key.turn},
                                   {"size", &key.size},
                                   {"wide", &key.wide},
                                   {"high", &key.high},
                                   {"seen", &key.seen}}) {
            *value = arguments.number(name, *value);
        }
        key.event = arguments.text("event");
        arguments.finish();
        m_keys.push_back(key);
    }

    CardKey at(int frame) const {
        auto next = std::ranges::find_if(m_keys, [frame](const CardKey &key) { return key.frame > frame; });
        if (next == m_keys.begin() || next == m_keys.end())
            return next == m_keys.end() ? m_keys.back() : m_keys.front();
        const CardKey &from = *(next - 1), &to = *next;
        double part = to.ease(double(frame - from.frame) / (to.frame - from.frame));
        CardKey key;
        for (double CardKey::*value : {&CardKey::x, &CardKey::y, &CardKey::away, &CardKey::turn, &CardKey::size,
                                       &CardKey::wide, &CardKey::high, &CardKey::seen}) {
            key.*value = from.*value + (to.*value - from.*value) * part;
        }
        return key;
    }

    // It isn't there before its first key, nor behind the last one once it has faded. The game doesn't move a card
    // towards a key at which it isn't there, so the one before that is close to it.
    std::vector<FrameKey> onceKeys(const std::vector<Stance> &frames, std::vector<int> stops, int later) const {
        int last = int(frames.size()) - 1;
        int begin = std::clamp(m_keys.front().frame + later, 0, last), end = last + 1;
        if (m_keys.back().seen <= 0)
            end = std::clamp(m_keys.back().frame + later, begin, last);
        stops.insert(stops.end(), {begin, end - 1, end});
        std::vector<FrameKey> keys = findKeys(frames, stops, kRough);
        for (FrameKey &key : keys) {
            key.display = key.frame < begin || key.frame >= end ? -1 : 0;
            auto own = std::ranges::find(m_keys, key.frame - later, &CardKey::frame);
            if (own != m_keys.end())
                key.event = own->event;
        }
        return keys;
    }

    Cell m_kind;
    Cell m_picture;
    Swarm m_swarm;
    std::vector<CardKey> m_keys;
};

class EffectMaker {
public:
    explicit EffectMaker(const Look &look) : m_look(look) {}

    // picture NAME KIND SIZE …     what cards show
    // empty NAME                   a card that gets its picture from the game
    // figure NAME                  another figure in the same file, with its movements below
    // NAME LENGTH loops            a movement, with its cards below, from back to front
    void read(const Line &figure, const std::string &name) {
        size_t own = m_armatures.size();
        m_armatures.push_back({name});
        for (const Line &line : figure.lines) {
            if (line.words.empty())
                line.kind.fail("'" + line.kind.text + "' needs a length or a name");
            const Cell &first = line.words[0].value;
            if (line.kind.text == "picture")
                readPicture(line);
            else if (line.kind.text == "empty")
                m_armatures[own].bones.push_back({first.text});
            else if (line.kind.text == "figure")
                read(line, first.text);
            else
                readMovement(line, m_armatures[own]);
        }
        if (m_armatures[own].movements.empty())
            figure.kind.fail("a figure needs a movement, such as 'play 30' with its cards below");
    }

    std::vector<std::string> files(const std::string &name) const { return printFigure(name, m_armatures, m_skins); }

private:
    void readPicture(const Line &line) {
        if (line.words.size() < 3) {
            line.kind.fail(
                "a picture is written 'picture NAME KIND SIZE', and then what a list of pictures says behind them");
        }
        const Cell &name = line.words[0].value;
        if (find(name.text) < m_skins.size())
            name.fail("there is a picture of that name already");
        Row cells = cellsOf(std::span(line.words).subspan(3));
        bool stands = std::erase_if(cells, [](const Cell &cell) { return cell.text == "standing"; }) > 0;
        const std::string &kind = line.words[1].value.text;
        const double scale = kind == "shine" || kind == "glow" ? kSoft : 1;
        Box box = readBox(line.words[2].value);
        Painter painter(m_look, int(std::ceil(box.width / scale)), int(std::ceil(box.height / scale)));
        painter.at({}, 1 / scale, [&] { drawKind(painter, line.words[1].value, box, cells); });
        Point pivot{box.width / 2 / scale, (stands ? box.height : box.height / 2) / scale};
        m_skins.push_back(trimSkin(name.text, painter.bitmap(), pivot));
        m_skins.back().scale = scale;
    }

    size_t find(const std::string &picture) const {
        return size_t(std::ranges::find(m_skins, picture, &Skin::name) - m_skins.begin());
    }

    void readMovement(const Line &line, Armature &armature) {
        constexpr int kLongest = 3600;
        Arguments arguments(line.kind, cellsOf(line.words));
        int length = arguments.number("its length in frames", 1, kLongest);
        Armature::Movement movement{line.kind.text, length + 1, arguments.has("loops")};
        arguments.finish();
        std::map<std::string, int> used;
        for (const Line &below : line.lines) {
            CardLine card(below, length);
            for (int i = 0; i < card.count(); ++i) {
                int number = used[card.picture().text]++;
                const std::string &bone = findBone(armature, card.picture(), number);
                movement.tracks.push_back({bone, card.keys(i, length, movement.loops), int(movement.tracks.size())});
            }
        }
        armature.movements.push_back(std::move(movement));
    }

    // The cards of all movements share their bones.
    const std::string &findBone(Armature &armature, const Cell &picture, int number) const {
        std::string name = number == 0 ? picture.text : picture.text + std::to_string(number + 1);
        auto bone = std::ranges::find(armature.bones, name, &Armature::Bone::name);
        if (bone != armature.bones.end())
            return bone->name;
        size_t skin = find(picture.text);
        if (skin == m_skins.size())
            picture.fail(unknown("picture", picture.text, m_skins | std::views::transform(&Skin::name)));
        armature.bones.push_back({name, "", kRest, 0, {skin}});
        return armature.bones.back().name;
    }

    const Look &m_look;
    std::vector<Skin> m_skins;
    std::vector<Armature> m_armatures;
};

} // namespace

std::vector<std::string> makeEffect(const Look &look, const std::string &name, const Line &line) {
    EffectMaker maker(look);
    maker.read(line, name);
    return maker.files(name);
}

} // namespace pack
