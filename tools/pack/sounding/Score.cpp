/*
 * Turns the written cells of a score into numbers. Chord words become a root, a bass and half
 * tones above the root; note words become Notes with a start, a length and a pitch. `readNotes`
 * keeps a clock, asks the measure which chord lies under each step, and hands the step to a fresh
 * Reader that appends to the list. Pitches are keyboard keys until `hertz` converts them, and key
 * 0 becomes 0 Hz, which leaves the pitch to the instrument.
 */
#include "tools/pack/sounding/Score.h"

#include <charconv>
#include <cmath>
#include <map>
#include <sstream>

namespace pack {

namespace {

// The order matters: root, third, fifth, then the fourth tone, because `chordKey` picks a tone by
// its place.
const std::map<std::string, std::vector<int>, std::less<>> kKinds{
    {"", {0, 4, 7}},         {"m", {0, 3, 7}},     {"7", {0, 4, 7, 10}},  {"m7", {0, 3, 7, 10}}, {"M7", {0, 4, 7, 11}},
    {"6", {0, 4, 7, 9}},     {"m6", {0, 3, 7, 9}}, {"9", {0, 4, 7, 14}},  {"m9", {0, 3, 7, 14}}, {"sus", {0, 5, 7}},
    {"7sus", {0, 5, 7, 10}}, {"dim", {0, 3, 6}},   {"dim7", {0, 3, 6, 9}}};

// Takes "F#" from the front of the text; -1 when there is none.
int takeTone(std::string_view &text) {
    // The place in this string is the number of half tones above C, so D is 2 and F is 5. The
    // blanks stand for the black keys, hence the test for a blank in the text.
    constexpr std::string_view kTones = "C D EF G A B";
    size_t tone = text.empty() || text[0] == ' ' ? std::string_view::npos : kTones.find(text[0]);
    if (tone == std::string_view::npos)
        return -1;
    text.remove_prefix(1);
    if (!text.empty() && (text[0] == '#' || text[0] == 'b')) {
        // Eleven up is one down once the remainder is taken: Cb gives 0 + 11 = 11, a B.
        tone += text[0] == '#' ? 1 : 11;
        text.remove_prefix(1);
    }
    return int(tone % 12);
}

// The pitch at or above the lowest that lies so many half tones above some C.
int above(int lowest, int tone) {
    // The remainder of a negative number is negative, so 12 is added: from 48 to tone 9, -39 % 12
    // is -3, which becomes 9 and gives 57.
    return lowest + ((tone - lowest) % 12 + 12) % 12;
}

double hertz(int key) {
    return 440 * std::exp2((key - 69) / 12.0);
}

// Blanks and bar lines part the words.
std::vector<std::string> words(const std::string &text) {
    std::vector<std::string> found;
    std::istringstream stream(text);
    for (std::string word; stream >> word;)
        if (word != "|")
            found.push_back(word);
    return found;
}

class Reader {
public:
    Reader(const Part &part, const Chord *chord) : m_part(part), m_chord(chord) {}

    // Adds what one step plays: a note, several with + between them, or a slide with ~.
    void read(std::string word, double start, std::vector<Note> &notes) {
        m_word = word;
        Note note{.start = start, .length = m_part.step};
        // The mark for force comes off first, since the vowel must then be the last letter, as in
        // "C4:a!".
        if (word.ends_with('!') || word.ends_with('?')) {
            note.force = word.back() == '!' ? 1 : 0.45;
            word.pop_back();
        }
        if (size_t colon = word.find(':'); colon != std::string::npos) {
            if (colon + 2 != word.size() || std::string_view("aeioum").find(word.back()) == std::string::npos)
                fail();
            note.vowel = word.back();
            word.resize(colon);
        }
        std::istringstream together(word);
        for (std::string one; std::getline(together, one, '+');) {
            size_t slide = one.find('~');
            std::vector<int> keys = readKeys(one.substr(0, slide));
            // All notes of a chord slide to the same end, the first key read there. 0 means no
            // slide.
            int end = slide == std::string::npos ? 0 : readKeys(one.substr(slide + 1)).at(0);
            for (int key : keys) {
                note.hz = key == 0 ? 0 : hertz(key);
                note.hzAtEnd = end == 0 ? note.hz : hertz(end);
                notes.push_back(note);
            }
        }
    }

private:
    // Must not return: the code after each call relies on a valid word and on a chord being there.
    [[noreturn]] void fail() const {
        m_part.notes.fail("'" + m_word + "' is no note; one is written F#4, x, or with chords 1 3 5 7 8 …, 0 or c");
    }

    std::vector<int> readKeys(std::string_view text) const {
        if (text == "x")
            return {0};
        std::string_view rest = text;
        if (int tone = takeTone(rest); tone >= 0) {
            int octave = 0;
            if (rest.size() != 1 || std::from_chars(rest.begin(), rest.end(), octave).ec != std::errc())
                fail();
            // F#4 gives 12 * 5 + 6 = 66.
            return {12 * (octave + 1) + tone};
        }
        if (!m_chord)
            fail();
        if (text == "c") { // the whole chord, as close together as it goes
            std::vector<int> keys;
            for (int tone : m_chord->tones)
                keys.push_back(above(m_part.low, m_chord->root + tone));
            return keys;
        }
        return {chordKey(text)};
    }

    // 1 is the root, 3 the third, 8 the root again, and so on; 0 the bass.
    int chordKey(std::string_view text) const {
        int degree = 0;
        auto [end, error] = std::from_chars(text.begin(), text.end(), degree);
        if (error != std::errc() || end != text.end() || degree < 0 || degree > 22)
            fail();
        if (degree == 0)
            return above(m_part.low, m_chord->bass);
        // Only 0, 2, 4 and 6 are chord tones. Degree 10 has place 2 and octave 1, the third an
        // octave up.
        size_t place = size_t(degree - 1) % 7;
        if (place % 2 != 0)
            fail();
        int octave = (degree - 1) / 7;
        if (place / 2 >= m_chord->tones.size()) // a seventh that the chord lacks
            return above(m_part.low, m_chord->root) + 12 * (octave + 1);
        return above(m_part.low, m_chord->root) + m_chord->tones[place / 2] + 12 * octave;
    }

    const Part &m_part;
    const Chord *m_chord;
    std::string m_word;
};

} // namespace

const Chord *Measure::chordAt(double time) const {
    if (chords.empty())
        return nullptr;
    // The small addition keeps a rounded time just before a bar line from getting the chord before
    // it. Past the last chord it starts over.
    return &chords[size_t(time / bar() + 1e-6) % chords.size()];
}

std::vector<Chord> readChords(const Cell &cell) {
    std::vector<Chord> chords;
    for (const std::string &word : words(cell.text)) {
        if (word == "-" && !chords.empty()) {
            chords.push_back(chords.back());
            continue;
        }
        std::string_view rest = word;
        int root = takeTone(rest), bass = root;
        if (size_t slash = rest.find('/'); slash != std::string_view::npos) {
            std::string_view under = rest.substr(slash + 1);
            bass = takeTone(under);
            // Anything left after the bass makes the kind "?", which the table lacks, so the word
            // fails below.
            rest = under.empty() ? rest.substr(0, slash) : "?";
        }
        auto kind = kKinds.find(rest);
        if (root < 0 || bass < 0 || kind == kKinds.end())
            cell.fail("'" + word + "' is no chord; one is written Dm, Bb7 or F/A");
        chords.push_back({root, bass, kind->second});
    }
    return chords;
}

std::vector<Note> readNotes(const Part &part, const Measure &measure) {
    std::vector<std::string> steps = words(part.notes.text);
    if (steps.empty())
        part.notes.fail("the notes are missing");
    std::vector<Note> notes;
    double time = part.start;
    size_t latest = 0; // the first note of the step that - holds on
    do {
        for (const std::string &step : steps) {
            // Half a step of tolerance absorbs rounding in the summed time. With steps of 0.5 and
            // an end of 4, nothing starts after 3.75.
            if (part.end > 0 && time > part.end - part.step / 2)
                break;
            if (step == "-") {
                for (size_t i = latest; i < notes.size(); ++i)
                    notes[i].length += part.step;
            } else {
                // Set even for a rest, so that a - after it lengthens nothing.
                latest = notes.size();
                if (step != ".")
                    Reader(part, measure.chordAt(time)).read(step, time, notes);
            }
            time += part.step;
        }
    } while (time < part.end - part.step / 2);
    return notes;
}

int readKey(const Cell &cell) {
    std::string_view rest = cell.text;
    int tone = takeTone(rest);
    if (tone < 0 || rest.size() != 1 || rest[0] < '0' || rest[0] > '9')
        cell.fail("'" + cell.text + "' is no key; one is written C4");
    return 12 * (rest[0] - '0' + 1) + tone;
}

} // namespace pack
