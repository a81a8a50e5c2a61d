/*
 * Makes the samples of every instrument the scores can name. Five builders, for struck, plucked,
 * blown, sung and airy sounds, each return a function that keeps its settings by value and turns a
 * Note and a source of chance into a Wave. Filters, phases and levels are created anew in each
 * call, so notes share nothing but the chance they draw from. Each function first calls
 * `withPitch`, because the later steps divide by the pitch or scale with it. `instrument` finds
 * the finished function by name.
 */
#include "tools/pack/sounding/instruments.h"

#include "tools/pack/sounding/Filter.h"
#include "tools/pack/suggest.h"

#include <algorithm>
#include <map>
#include <ranges>

namespace pack {

namespace {

constexpr double kHighest = 15000; // nobody misses what is above
// `air` reckons its fading and its odds from this, so they keep their speed when it changes; the
// wobble in `voice` does not.
constexpr int kStep = 32;          // samples between two looks at what changes slowly

double seconds(size_t samples) {
    return double(samples) / kRate;
}

// A negative length becomes 0, as it would otherwise turn into a huge unsigned number.
size_t samples(double seconds) {
    return size_t(std::fmax(seconds, 0) * kRate);
}

// Where the pitch is after a part of the note's length.
double pitchAt(const Note &note, double time) {
    // Equal times give equal intervals: from 220 to 880 Hz the middle is 440. After the note's
    // length the end pitch stays, and a note without length has it at once.
    double part = note.length > 0 ? std::fmin(time / note.length, 1) : 1;
    return note.hz * std::pow(note.hzAtEnd / note.hz, part);
}

// A pitch of 0 is what "x" in a score leaves. The end pitch is replaced too, so such a note does
// not slide.
Note withPitch(Note note, double natural) {
    if (note.hz == 0)
        note.hz = note.hzAtEnd = natural;
    return note;
}

// A sine that costs four multiplications a sample.
class Sine {
public:
    // Changes only the angle of each turn and not the point reached, so the pitch can move in
    // mid-sound without a click.
    void tune(double hz) {
        double w = 2 * std::numbers::pi * hz / kRate;
        m_cos = float(std::cos(w));
        m_sin = float(std::sin(w));
    }
    float next() {
        // Turns the point (m_x, m_y) by one angle. The new x waits in a variable because m_y still
        // needs the old one.
        float x = m_x * m_cos - m_y * m_sin;
        m_y = m_x * m_sin + m_y * m_cos;
        m_x = x;
        return m_y;
    }

private:
    float m_x = 1, m_y = 0, m_cos = 1, m_sin = 0;
};

// --- Struck: bars, bells, coins, skins. Each part of the sound has a pitch, a loudness and a decay of its own.

struct Mode {
    // Times the pitch of the note; 1 is the note itself.
    double ratio;
    double gain;
    double decay; // seconds until a thousandth is left, at 440 Hz; lower notes ring longer
};

// How the blow sounds, apart from what it sets ringing. `soft` is the time in seconds in which the
// ringing sets in; a larger one rounds the beginning.
struct Mallet {
    double knock = 0; // of the blow itself
    double knockHz = 1800;
    double bend = 0; // skins start higher, by this part
    double soft = 0.0008;
};

// The modes are added up one by one, then softened at the start, and the noise of the blow comes
// last. How long it rings follows from the decays; the note's length only sets the pace of a
// slide.
Instrument struck(double natural, const std::vector<Mode> &modes, Mallet mallet = {}) {
    return [=](const Note &given, Chance &chance) {
        Note note = withPitch(given, natural);
        // At 880 Hz the decays shrink to 0.66; at 110 Hz they would grow to 2.3 but stop at 1.4.
        double stretch = std::fmin(std::pow(440 / note.hz, 0.6), 1.4);
        Wave wave;
        for (const Mode &mode : modes) {
            double hz = note.hz * mode.ratio;
            if (hz > kHighest)
                continue;
            // A harder blow is louder, and brighter.
            double gain = mode.gain * std::pow(note.force / 0.7, mode.ratio < 1.5 ? 1 : 1.5);
            double decay = mode.decay * stretch;
            size_t length = samples(decay);
            // Only ever grows, so the mode that rings longest sets the length and the order of
            // modes does not matter.
            wave.resize(std::max(wave.size(), length));
            Sine sine;
            // Multiplied in once a sample, `fall` leaves a thousandth after `decay` seconds, and
            // about 0.03 after half of that.
            float level = float(gain), fall = float(std::pow(0.001, 1 / (decay * kRate)));
            for (size_t i = 0; i < length; ++i) {
                // A steady pitch is tuned once; only a bend or a slide needs more.
                if (i % kStep == 0 && (i == 0 || mallet.bend > 0 || note.hz != note.hzAtEnd)) {
                    // With a bend of 0.35 a skin starts 1.35 times too high, is at 1.13 after 0.03
                    // s and close to its pitch after 0.1 s.
                    double bend = 1 + mallet.bend * std::exp(-seconds(i) / 0.03);
                    sine.tune(pitchAt(note, seconds(i)) * mode.ratio * bend);
                }
                wave[i] += level * sine.next();
                level *= fall;
            }
        }
        Filter knock(Filter::Kind::Band, mallet.knockHz, 0.8);
        // Leaves room for the knock even when the modes are shorter or all too high.
        wave.resize(std::max(wave.size(), samples(0.03)));
        for (size_t i = 0; i < wave.size(); ++i) {
            double time = seconds(i);
            // Without this the modes could start with a tick. It comes before the knock is added,
            // which has to stay hard. After 0.03 s the knock is below a thousandth and is dropped.
            wave[i] *= float(1 - std::exp(-time / mallet.soft));
            if (time < 0.03)
                wave[i] += knock.next(chance.next()) * float(mallet.knock * note.force * std::exp(-time / 0.004));
        }
        return wave;
    };
}

// --- Plucked: a string is a wave that runs round in a loop and loses a little each time.

struct String {
    double edge;  // 0 a soft finger, 1 a quill
    // Must lie between 0 and 1 without reaching either, since the shape of the string divides by
    // it and by what is left.
    double place; // where it is plucked, as a part of its length
    double decay; // seconds at 220 Hz
    double dull;  // how much faster the high part fades, 0 to 0.5
    double body;  // how much the box answers
};

// Each sample read from the ring `line` is damped, delayed by a fraction of a sample and written
// back for the next round. Only the starting pitch counts: neither a slide nor the note's length
// has an effect here.
Instrument plucked(String string) {
    return [=](const Note &given, Chance &chance) {
        Note note = withPitch(given, 220);
        // A string at 55 Hz rings twice as long as one at 220.
        double decay = string.decay * std::pow(220 / note.hz, 0.5);
        // The damping below delays the wave by about `dull` samples, which would make the string
        // too low if it were not taken off.
        double period = kRate / note.hz - string.dull;
        // Leaves a rest from 0.3 to 1.3 samples for the all-pass. A period of 100.1 gives a length
        // of 99 and a rest of 1.1.
        size_t length = size_t(period - 0.3);
        double rest = period - double(length); // what is left is made up by an all-pass
        float allpass = float((1 - rest) / (1 + rest));
        // The loss of one round. At 220 Hz and 2 s there are 440 rounds, so each keeps 0.984 and a
        // thousandth is left at the end.
        float keep = float(std::pow(0.001, 1 / (note.hz * decay))), dull = float(string.dull);

        // The string at rest, drawn aside at one place.
        Wave line(length);
        // A harder pluck has more edge: 0.75 becomes 0.9 at full force.
        double edge = std::fmin(string.edge * (0.5 + note.force * 0.7), 1), sum = 0;
        for (size_t i = 0; i < length; ++i) {
            double at = double(i) / double(length), place = string.place;
            // `bent` is a triangle with its tip at the place of plucking, `sharp` a jump between
            // two levels that cancel out over the whole string. `edge` blends from the first to
            // the second.
            double bent = at < place ? at / place : (1 - at) / (1 - place);
            double sharp = at < place ? 1 - place : -place;
            line[i] = float((1 - edge) * (bent - 0.5) * 1.6 + edge * sharp + 0.04 * edge * chance.next());
            sum += line[i];
        }
        // A constant offset would pass the damping almost whole and go round for as long as the
        // note, so the mean is taken out.
        for (float &sample : line)
            sample -= float(sum / double(length));
        Filter finger(Filter::Kind::Low, 1500 + 7000 * edge, 0.7);
        for (float sample : line) // a first round, so that the second has no beginning
            finger.next(sample);
        for (float &sample : line)
            sample = finger.next(sample);

        Wave wave(samples(std::fmin(decay, 5)));
        Filter low(Filter::Kind::Band, 190, 2.5), high(Filter::Kind::Band, 410, 3);
        // The round before this one, or its seam would tick.
        float last = line.back(), allpassOut = last;
        // What the loop would have left behind after the last sample of the round before. It reads
        // the last two samples, so the string needs at least two.
        float allpassIn = keep * ((1 - dull) * last + dull * line[length - 2]);
        size_t at = 0;
        for (float &sample : wave) {
            float in = line[at];
            // Mixing in the sample before weakens the high part a little more each round.
            float damped = keep * ((1 - dull) * in + dull * last);
            last = in;
            // The all-pass delays by `rest` samples without changing the loudness of any overtone,
            // so the string is in tune between whole samples.
            float out = allpass * (damped - allpassOut) + allpassIn;
            allpassIn = damped;
            allpassOut = out;
            line[at] = out;
            at = at + 1 == length ? 0 : at + 1;
            // The box is heard but not written back, so it colours the sound without changing how
            // the string rings.
            sample = float(note.force) * (in + float(string.body) * (low.next(in) + 0.7f * high.next(in)));
        }
        const size_t attack = std::min(samples(0.001), wave.size()); // a string drawn aside would begin with a tick
        for (size_t i = 0; i < attack; ++i)
            wave[i] *= float(i) / float(attack);
        return wave;
    };
}

// --- Held: pipes, reeds and bows. One period, drawn from its overtones, is read over and over.

struct Pipe {
    // Loudness of each, beginning with the note itself.
    std::vector<double> overtones;
    double attack = 0.05;
    double release = 0.08;
    double vibrato = 8; // cents
    double breath = 0;
    double apart = 0; // cents between two of them that play together
};

constexpr size_t kPeriod = 2048;

// Overtones above what can be heard are left out; `mellow` weakens the higher ones.
Wave drawPeriod(const std::vector<double> &overtones, double hz, double mellow) {
    // One more than a period: the last point repeats the first, so `readPeriod` may look one
    // ahead.
    Wave period(kPeriod + 1);
    // The note itself is n = 1. At 440 Hz no more than 34 are drawn, since the 35th would be at
    // 15400.
    for (size_t n = 1; n <= overtones.size() && double(n) * hz < kHighest; ++n) {
        double gain = overtones[n - 1] * std::pow(double(n), -mellow);
        for (size_t i = 0; i <= kPeriod; ++i)
            period[i] += float(gain * std::sin(2 * std::numbers::pi * double(n * i % kPeriod) / kPeriod));
    }
    return period;
}

// The phase must be at least 0 and below 1. Phase 0.1 lies at 204.8, which takes a fifth of point
// 204 and four fifths of 205.
float readPeriod(const Wave &period, double phase) {
    double at = phase * kPeriod;
    size_t i = size_t(at);
    float part = float(at - double(i));
    return period[i] * (1 - part) + period[i + 1] * part;
}

// Rises, stays while the note is held, and goes.
double held(const Note &note, double time, double attack, double release) {
    // `fall` counts releases since the note's end. The sound is down to 0.009 after one and silent
    // after two, so a wave has to last two releases longer than its note. A note shorter than the
    // attack fades before it is at its loudest.
    double rise = std::fmin(time / attack, 1), fall = std::fmax(time - note.length, 0) / release;
    return rise * rise * (3 - 2 * rise) * std::exp(-4 * fall) * std::fmax(1 - fall / 2, 0);
}

// The settings are copied into the function, though they come by reference; the ones in the table
// below are gone once it is built.
Instrument blown(const Pipe &pipe) {
    return [=](const Note &given, Chance &chance) {
        Note note = withPitch(given, 440);
        // Drawn for the higher end of a slide, so that no overtone climbs over the limit on the
        // way.
        Wave bright = drawPeriod(pipe.overtones, std::max(note.hz, note.hzAtEnd), 0);
        Wave mellow = drawPeriod(pipe.overtones, std::max(note.hz, note.hzAtEnd), 1);
        Wave wave(samples(note.length + 2 * pipe.release));
        Filter breath(Filter::Kind::Band, note.hz * 2, 1.5);
        // The second pipe starts elsewhere in the period, so the two do not begin as one.
        double phases[2] = {0, 0.37}, steps[2] = {}, level = 0;
        // Drawn once for the whole note, which puts each a few cents off.
        double drift = chance.next();
        for (size_t i = 0; i < wave.size(); ++i) {
            if (i % kStep == 0) {
                double time = seconds(i);
                // The vibrato waits 0.15 s and then takes 0.25 s to reach its full width, so short
                // notes stay straight.
                double sway = std::fmin(std::fmax(time - 0.15, 0) * 4, 1) * std::sin(2 * std::numbers::pi * 5.1 * time);
                double cents = pipe.vibrato * sway + 3 * drift;
                level = held(note, time, pipe.attack, pipe.release);
                for (int side : {0, 1}) {
                    // Half to each side: 11 cents apart is 5.5 down and 5.5 up, which leaves the
                    // middle in tune.
                    double detune = pipe.apart * (side - 0.5);
                    steps[side] = pitchAt(note, time) * std::exp2((cents + detune) / 1200) / kRate;
                }
            }
            double colour = level * note.force; // louder is brighter
            float sum = 0;
            for (int side : {0, 1}) {
                if (side == 1 && pipe.apart == 0)
                    break;
                sum += float(colour) * readPeriod(bright, phases[side]) +
                       float(1 - colour) * readPeriod(mellow, phases[side]);
                phases[side] += steps[side];
                // Back into 0 to 1, as `readPeriod` needs.
                phases[side] -= std::floor(phases[side]);
            }
            sum += float(pipe.breath) * breath.next(chance.next());
            wave[i] = float(level * note.force) * sum;
        }
        return wave;
    };
}

// --- Voices: a reed in the throat, and the mouth as two or three resonances.

const std::map<char, std::array<double, 3>> kVowels{{'a', {800, 1250, 2800}}, {'e', {460, 1900, 2600}},
                                                    {'i', {310, 2200, 3000}}, {'o', {480, 850, 2700}},
                                                    {'u', {340, 720, 2500}},  {'m', {250, 900, 2200}}};

// `mouth` moves all resonances together, a larger one making them higher; `hoarse` is the share of
// noise in the reed.
Instrument voice(double mouth, double hoarse) {
    return [=](const Note &given, Chance &chance) {
        Note note = withPitch(given, 220);
        std::vector<double> overtones;
        for (int n = 1; n <= 40; ++n)
            overtones.push_back(std::pow(n, -1.15));
        Wave period = drawPeriod(overtones, std::max(note.hz, note.hzAtEnd), 0);
        // A letter missing from the table throws here. The marks that a score accepts after a
        // colon are just its six.
        const auto &vowel = kVowels.at(note.vowel), &closed = kVowels.at('m');
        std::vector<Filter> mouths;
        for (double hz : closed)
            mouths.emplace_back(Filter::Kind::Band, hz * mouth, 6);
        constexpr std::array<float, 3> kGains{1, 0.6f, 0.25f};
        // Two releases of 0.06 s, which is when `held` has come to silence.
        Wave wave(samples(note.length + 0.12));
        double phase = 0, step = 0, level = 0;
        float wobble = 0;
        for (size_t i = 0; i < wave.size(); ++i) {
            if (i % kStep == 0) {
                double time = seconds(i), open = std::fmin(time / 0.07, 1);
                // Goes a twentieth of the way to a new random value each time, so the pitch
                // wanders slowly and does not jitter.
                wobble += 0.05f * (chance.next() - wobble);
                step = pitchAt(note, time) * (1 + 0.03 * wobble) / kRate;
                level = held(note, time, 0.025, 0.06);
                // Each note opens from a closed "m" to its vowel in 0.07 s. For "a" the first
                // resonance goes from 250 over 525 at half time to 800, all times `mouth`.
                for (size_t f = 0; f < mouths.size(); ++f)
                    mouths[f].tune(std::lerp(closed[f], vowel[f], open * open * (3 - 2 * open)) * mouth);
            }
            // The noise joins before the resonances, so the breath takes on the vowel too.
            float reed = readPeriod(period, phase) + float(hoarse) * chance.next();
            phase += step;
            phase -= std::floor(phase);
            // A little of the reed goes past the mouth, so what lies between the resonances is not
            // lost.
            float sum = 0.12f * reed;
            for (size_t f = 0; f < mouths.size(); ++f)
                sum += kGains[f] * mouths[f].next(reed);
            wave[i] = float(level * note.force) * sum;
        }
        return wave;
    };
}

// --- Noises: air, paper, fire. The note's pitch is where most of it lies.

struct Air {
    double sharpness;
    // Must lie between 0 and 1 without reaching either, as both slopes divide by it or by what is
    // left.
    double rise;       // the part of its length in which it grows
    double grain = 0;  // how much it comes in pieces, 0 to 1
    double pieces = 0; // of them in a second
    double after = 0;  // seconds that it needs to go
};

// The swell is stretched over the note's length and `after` together, so the sound is already on
// its way down when the note ends, unless `rise` is late.
Instrument air(double natural, Air kind) {
    return [=](const Note &given, Chance &chance) {
        Note note = withPitch(given, natural);
        Filter first(Filter::Kind::Band, note.hz, kind.sharpness), second(Filter::Kind::Band, note.hz, kind.sharpness);
        Wave wave(samples(note.length + kind.after));
        double piece = 1, level = 0;
        for (size_t i = 0; i < wave.size(); ++i) {
            if (i % kStep == 0) {
                double time = seconds(i), part = time / (note.length + kind.after);
                double hz = pitchAt(note, time);
                first.tune(hz);
                // A second band a little higher widens the noise. It follows the slide along with
                // the first.
                second.tune(hz * 1.3);
                // With a rise of 0.3, `grows` is 0.5 at 0.15 on the way up and again at 0.65 on
                // the way down; squared, that is a quarter of the loudness.
                double grows = part < kind.rise ? part / kind.rise : (1 - part) / (1 - kind.rise);
                level = grows * grows;
                // Each piece dies away faster the more there are: at 45 a second it is down to
                // about a third after 11 ms.
                piece *= std::exp(-kStep * kind.pieces * 2 / kRate);
                // The factor 2 suits a chance spread evenly from -1 to 1: a new piece then starts
                // `pieces` times a second on average, at irregular moments.
                if (chance.next() > 1 - 2 * kind.pieces * kStep / kRate)
                    piece = 0.5 + 0.5 * chance.next();
            }
            float noise = chance.next();
            // Without grain the pieces have no effect. The root makes up for a sharper band
            // letting less of the noise through.
            double volume = level * std::lerp(1, piece, kind.grain) * note.force * 2 * std::sqrt(kind.sharpness + 1);
            wave[i] = float(volume) * (first.next(noise) + second.next(noise));
        }
        return wave;
    };
}

// Built once, before any lookup. The first number of the struck and airy ones is the pitch they
// take when the note has none. Settings left out keep their defaults, and those given must stand
// in the order in which the struct declares them.
const std::map<std::string, Instrument, std::less<>> kInstruments{
    {"marimba", struck(262, {{1, 1, 0.9}, {3.93, 0.2, 0.28}, {9.2, 0.05, 0.1}}, {.knock = 0.25, .knockHz = 900})},
    {"kalimba", struck(392, {{1, 1, 1.5}, {2.01, 0.06, 0.9}, {5.4, 0.1, 0.25}, {9.1, 0.03, 0.1}},
                       {.knock = 0.3, .knockHz = 1500})},
    {"celesta",
     struck(523, {{1, 1, 2.2}, {2.0, 0.1, 1.4}, {4.02, 0.1, 0.7}, {6.9, 0.03, 0.3}}, {.knock = 0.1, .knockHz = 2500})},
    {"glocken", struck(1047, {{1, 1, 2.6}, {2.76, 0.22, 1.2}, {5.4, 0.08, 0.5}}, {.knock = 0.08, .knockHz = 4000})},
    {"bell", struck(523,
                    {{0.5, 0.2, 2.2},
                     {1, 1, 2.4},
                     {1.19, 0.25, 1.8},
                     {2, 0.45, 1.5},
                     {2.74, 0.2, 1},
                     {3.76, 0.12, 0.7},
                     {5.3, 0.06, 0.4}},
                    {.knock = 0.1, .knockHz = 2500})},
    {"coin", struck(2400, {{1, 1, 0.9}, {1.47, 0.5, 0.7}, {2.09, 0.35, 0.5}, {2.56, 0.2, 0.4}},
                    {.knock = 0.15, .knockHz = 5000})},
    {"clasp", struck(900, {{1, 1, 0.14}, {2.32, 0.6, 0.12}, {4.25, 0.35, 0.1}, {6.63, 0.2, 0.07}},
                     {.knock = 0.8, .knockHz = 3000})},
    {"wood", struck(620, {{1, 1, 0.14}, {2.42, 0.35, 0.07}, {3.9, 0.12, 0.05}}, {.knock = 0.5, .knockHz = 1400})},
    {"drum", struck(120, {{1, 1, 0.28}, {1.59, 0.45, 0.16}, {2.14, 0.25, 0.12}, {2.9, 0.12, 0.08}},
                    {.knock = 0.6, .knockHz = 500, .bend = 0.35, .soft = 0.002})},
    {"tambour", struck(180, {{1, 1, 0.3}, {1.59, 0.5, 0.2}, {2.3, 0.35, 0.15}, {3.2, 0.2, 0.1}},
                       {.knock = 1.2, .knockHz = 1300, .bend = 0.15, .soft = 0.001})},

    {"harp", plucked({.edge = 0.4, .place = 0.35, .decay = 2.8, .dull = 0.15, .body = 0.4})},
    {"lute", plucked({.edge = 0.75, .place = 0.2, .decay = 2, .dull = 0.18, .body = 0.6})},
    {"bass", plucked({.edge = 0.2, .place = 0.35, .decay = 2.2, .dull = 0.4, .body = 0.6})},
    {"pizzicato", plucked({.edge = 0.45, .place = 0.25, .decay = 0.5, .dull = 0.3, .body = 0.9})},

    {"flute", blown({.overtones = {1, 0.4, 0.2, 0.08, 0.05, 0.02}, .attack = 0.06, .vibrato = 9, .breath = 0.12})},
    {"clarinet", blown({.overtones = {1, 0.05, 0.5, 0.07, 0.3, 0.08, 0.18, 0.08, 0.1, 0.06, 0.05, 0.03},
                        .vibrato = 4,
                        .breath = 0.02})},
    {"bassoon", blown({.overtones = {0.5, 0.9, 1, 0.5, 0.4, 0.2, 0.15, 0.1, 0.06}, .attack = 0.035, .vibrato = 4})},
    {"horn", blown({.overtones = {1, 0.85, 0.65, 0.48, 0.36, 0.26, 0.18, 0.13, 0.09, 0.06, 0.04, 0.03},
                    .attack = 0.07,
                    .vibrato = 3})},
    {"squeezebox",
     blown({.overtones = {1, 0.6, 0.55, 0.4, 0.35, 0.25, 0.2, 0.17, 0.13, 0.11, 0.09, 0.07, 0.06, 0.05, 0.04, 0.03},
            .attack = 0.05,
            .release = 0.07,
            .vibrato = 0,
            .apart = 11})},
    {"strings", blown({.overtones = {1, 0.6, 0.45, 0.35, 0.28, 0.22, 0.18, 0.14, 0.11, 0.09, 0.07, 0.055, 0.04, 0.03},
                       .attack = 0.35,
                       .release = 0.5,
                       .vibrato = 7,
                       .breath = 0.01,
                       .apart = 9})},

    {"man", voice(1.05, 0.12)},
    {"woman", voice(1.25, 0.1)},

    {"wind", air(700, {.sharpness = 1.5, .rise = 0.45})},
    {"whoosh", air(900, {.sharpness = 0.9, .rise = 0.6})},
    {"card", air(3200, {.sharpness = 0.6, .rise = 0.08, .after = 0.03})},
    {"shuffle", air(2600, {.sharpness = 0.7, .rise = 0.3, .grain = 0.9, .pieces = 45})},
    {"tear", air(1800, {.sharpness = 0.6, .rise = 0.25, .grain = 0.7, .pieces = 160})},
    {"fire", air(900, {.sharpness = 0.5, .rise = 0.2, .grain = 0.6, .pieces = 60})},
    {"rumble", air(150, {.sharpness = 0.7, .rise = 0.15, .grain = 0.4, .pieces = 25})},
    {"shaker", air(6500, {.sharpness = 0.8, .rise = 0.3, .after = 0.05})},
    {"brush", air(3800, {.sharpness = 0.5, .rise = 0.05, .after = 0.12})},
};

} // namespace

// The reference stays valid as long as the table, which never changes. Going on to `found->second`
// relies on `fail` not returning.
const Instrument &instrument(const Cell &name) {
    auto found = kInstruments.find(name.text);
    if (found == kInstruments.end())
        name.fail(unknown("instrument", name.text, std::views::keys(kInstruments)));
    return found->second;
}

} // namespace pack
