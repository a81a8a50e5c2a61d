/*
 * Holds the easings and turns motion given frame by frame into keys for the game. Sources choose
 * from kEases by name, while keys can only use the numbered ones in kFileEases; findKeys()
 * therefore looks for stretches of frames that one of these reproduces, with goesBy() as the test.
 * Motions by 'wind', 'over' or 'drop', which have no number here, come out as several keys.
 * follow() works out how a loose card swings behind the way that it is led.
 */
#include "tools/pack/figures/Motion.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace pack {

namespace {

constexpr double kPi = std::numbers::pi;

double even(double time) {
    return time;
}
double slow(double time) {
    return time * time * time;
}
// `slow` turned round in time and in distance: half the time covers 0.875 of the way.
double fast(double time) {
    return 1 - slow(1 - time);
}
double soft(double time) {
    return (1 - std::cos(kPi * time)) / 2;
}
// Draws back before it goes, and passes its aim before it comes to rest.
double wind(double time) {
    // Below zero until about 0.63 of the time, such as -0.08 at 0.3. The factors differ by 1, so
    // that it ends at exactly 1.
    return time * time * (2.7 * time - 1.7);
}
double over(double time) {
    return 1 - wind(1 - time);
}
double drop(double time) {
    // Four parabolas, one for the fall and three for the bounces. kFall is the square of kPart, so
    // the fall reaches 1 at 1 / 2.75, and each bounce begins and ends at 1; the first dips to
    // 0.75.
    constexpr double kFall = 7.5625, kPart = 2.75;
    for (auto [until, middle, rest] :
         {std::array{1.0, 0.0, 0.0}, {2.0, 1.5, 0.75}, {2.5, 2.25, 0.9375}, {2.75, 2.625, 0.984375}}) {
        if (time <= until / kPart) {
            time -= middle / kPart;
            return kFall * time * time + rest;
        }
    }
    return 1;
}

struct NamedEase {
    std::string_view name;
    Ease ease;
};
constexpr NamedEase kEases[] = {{"soft", soft}, {"even", even}, {"slow", slow}, {"fast", fast},
                                {"wind", wind}, {"over", over}, {"drop", drop}};

// Those of the game's own easings that motions are made of, by their numbers in its files.
struct FileEase {
    int number;
    Ease ease;
};
// Their order decides between equals: findKeys() takes a later easing only if it reaches further.
constexpr FileEase kFileEases[] = {
    {0, even},
    {3, soft},
    {1, [](double time) { return 1 - std::cos(time * kPi / 2); }},
    {2, [](double time) { return std::sin(time * kPi / 2); }},
    {7, slow},
    {8, fast},
};

// What nobody sees: points, degrees, and parts of size and light.
constexpr Stance kUnseen{0.4, 0.4, 0.5, 0.006, 0.006, 0.02};

// Tests only the frames between the two, as the ends are keys and fit anyway. Each measure has its
// own limit: with `rough` at 2 a turn may be off by 1 degree.
bool goesBy(Ease ease, const std::vector<Stance> &frames, size_t from, size_t to, double rough) {
    for (size_t frame = from + 1; frame < to; ++frame) {
        double part = ease(double(frame - from) / double(to - from));
        for (size_t i = 0; i < kMeasures; ++i) {
            double shown = frames[from][i] + (frames[to][i] - frames[from][i]) * part;
            if (std::abs(shown - frames[frame][i]) > kUnseen[i] * rough)
                return false;
        }
    }
    return true;
}

} // namespace

// readPose() counts on the null to go on and try the word as a pose or an addition.
Ease findEase(std::string_view name) {
    auto found = std::ranges::find(kEases, name, &NamedEase::name);
    return found == std::end(kEases) ? nullptr : found->ease;
}

std::vector<std::string_view> easeNames() {
    std::vector<std::string_view> names;
    std::ranges::transform(kEases, std::back_inserter(names), &NamedEase::name);
    return names;
}

// From each key it goes as far as any one easing carries it, then starts again from there. Without
// frames there are no keys.
std::vector<FrameKey> findKeys(const std::vector<Stance> &frames, const std::vector<int> &stops, double rough) {
    constexpr size_t kLongest = 240;
    std::vector<FrameKey> keys;
    for (size_t from = 0; from < frames.size();) {
        size_t last = std::min(from + kLongest, frames.size() - 1);
        // The nearest stop ahead bounds the stretch, so none is ever passed over.
        for (int stop : stops)
            if (size_t(stop) > from)
                last = std::min(last, size_t(stop));
        // The next frame can always be reached, so the loop moves on even where no easing fits.
        // The last frame gets a key this way too.
        size_t next = from + 1;
        int easing = 0;
        for (const FileEase &ease : kFileEases) {
            // From the far end backwards, so the first fit is the longest; raising `next` to it
            // ends this loop.
            for (size_t to = last; to > next; --to) {
                if (goesBy(ease.ease, frames, from, to, rough)) {
                    next = to;
                    easing = ease.number;
                }
            }
        }
        keys.push_back({int(from), frames[from], easing});
        from = next;
    }
    // What stands still to the end needs no key there.
    if (keys.size() == 2 && keys[0].stance == keys[1].stance && stops.empty())
        keys.pop_back();
    return keys;
}

// A damped spring pulled towards `way`, which needs at least one frame. It starts at rest on the
// first one, and with no swings it stays there.
std::vector<double> follow(const std::vector<double> &way, const Loose &loose, bool loops) {
    constexpr int kSteps = 8; // in a frame
    constexpr double kStep = 1.0 / (60 * kSteps);
    double pull = std::pow(2 * kPi * loose.swings, 2), drag = 2 * loose.loss * 2 * kPi * loose.swings;
    std::vector<double> swung(way.size());
    double place = way[0], speed = 0;
    // A loop ends where it begins, and is the same each time once it has run in.
    for (int pass = loops ? -3 : 0; pass <= 0; ++pass) {
        swung[0] = place;
        for (size_t frame = 1; frame < way.size(); ++frame) {
            for (int step = 1; step <= kSteps; ++step) {
                double aim = way[frame - 1] + (way[frame] - way[frame - 1]) * step / kSteps;
                // The new speed is used for the place at once, which keeps the swing from growing
                // by itself as it would with the old one.
                speed += (pull * (aim - place) - drag * speed) * kStep;
                place += speed * kStep;
            }
            swung[frame] = place;
        }
    }
    return swung;
}

} // namespace pack
