/*
 * Turns the rows of sounds.csv into one recipe for each sound. readSounds groups the rows: one
 * with a path opens a sound, and those without a path add voices to it. A recipe keeps a copy of
 * its rows and does no synthesis until its function is called. Then make takes the loudness and,
 * for a song, tempo and chords from the first row, play adds a voice to the shared Recording for
 * each instrument row, and the path's ending chooses the format.
 */
#include "tools/pack/sounds.h"

#include "tools/pack/Arguments.h"
#include "tools/pack/Csv.h"
#include "tools/pack/files.h"
#include "tools/pack/sounding/Recording.h"
#include "tools/pack/sounding/Score.h"
#include "tools/pack/sounding/instruments.h"

#include <span>

namespace pack {

namespace {

constexpr double kEffectLoudness = -11;
constexpr double kMusicLoudness = -21.5; // 6 dB below the effects, which OpenAL plays 4.5 dB softer than they are

// The lines of one sound: a voice each. Music begins with a line of its own.
using Lines = std::vector<Row>;

Measure readSong(const Cell &kind, const Cell &chords, Arguments &arguments) {
    Measure measure;
    // Seconds in a beat: a tempo of 120 gives 0.5, and the default of 90 about 0.67.
    measure.beat = 60 / arguments.number("tempo", 90);
    measure.beats = int(arguments.number("beats", 4));
    measure.chords = readChords(chords);
    if (measure.chords.empty() || measure.beat < 0.1 || measure.beats < 1 || measure.length() > 180)
        kind.fail("a song has chords, at most 600 beats a minute, and lasts at most three minutes");
    return measure;
}

void play(Recording &recording, const Cell &name, const Cell &notes, Arguments &arguments, const Measure &measure,
          Chance chance) {
    const Instrument &play = instrument(name);
    bool isSong = !measure.chords.empty();
    std::optional<Cell> low = arguments.value("low"), until = arguments.value("until");
    // A song's times are written in beats or bars and turned into seconds here. The start counts
    // bars from 1, so bar=3 begins two bars in, while until=3 ends after three.
    Part part{.notes = notes,
              .step = arguments.number("step", isSong ? 0.5 : 0.1) * measure.beat,
              .start = arguments.number("at", 0) * measure.beat + (arguments.number("bar", 1) - 1) * measure.bar(),
              .end = until ? until->number() * measure.bar() : measure.length(),
              .low = low ? readKey(*low) : 48};
    double volume = arguments.number("volume", 1), side = arguments.number("side", 0);
    double room = arguments.number("room", isSong ? 0.2 : 0.08);
    arguments.finish();
    if (part.step < 0.005 || part.start < 0 || part.end > 180)
        name.fail("this voice has steps that are too short, or lies outside its song");
    Voice voice(measure.length());
    for (Note note : readNotes(part, measure)) {
        if (isSong) { // nobody plays like a clock
            note.start += 0.006 * (1 + chance.next());
            note.force *= 1 + 0.1 * chance.next();
        }
        voice.add(play(note, chance), note.start);
    }
    recording.add(voice, volume, side, room);
}

std::string make(const Lines &lines) {
    const Cell &path = lines[0][0];
    Measure measure;
    Recording recording;
    double loudness = kEffectLoudness;
    for (const Row &line : lines) {
        if (line.size() < 3)
            line.back().fail("a voice has an instrument and notes");
        const Cell &name = line[1], &notes = line[2];
        Arguments arguments(name, Row(line.begin() + 3, line.end()));
        if (&line == &lines[0]) {
            bool isSong = name.text == "song";
            // Asked for before play gets the same Arguments and calls finish() on them, since an
            // effect's first row is also its first voice.
            loudness = (isSong ? kMusicLoudness : kEffectLoudness) + arguments.number("loud", 0);
            if (isSong) {
                measure = readSong(name, notes, arguments);
                arguments.finish();
                continue;
            }
        }
        // The number is the row's place within its sound, so moving the whole sound elsewhere in
        // the sheet doesn't change it.
        play(recording, name, notes, arguments, measure, Chance(uint32_t(&line - &lines[0])));
    }
    recording.finish(loudness, !measure.chords.empty());
    return path.text.ends_with(".ogg") ? recording.ogg() : recording.wav();
}

} // namespace

std::vector<Recipe> readSounds(const std::filesystem::path &source) {
    std::filesystem::path list = source / "sounds.csv";
    if (!std::filesystem::exists(list))
        return {};
    std::vector<Row> rows = readCsv(list);
    if (rows.empty() || rows[0][0].text != "path")
        throw SourceError({list.string()}, "the first line must name the columns: path,instrument,notes,arguments");
    std::vector<Lines> sounds;
    for (const Row &row : std::span(rows).subspan(1)) {
        const Cell &path = row[0];
        if (!path.empty()) {
            if (!path.text.ends_with(".wav") && !path.text.ends_with(".ogg"))
                path.fail("an effect's path ends in .wav, that of music in .ogg");
            sounds.emplace_back();
        } else if (sounds.empty()) {
            path.fail("a line without a path adds to the sound above it; there is none");
        }
        sounds.back().push_back(row);
    }
    std::vector<Recipe> recipes;
    for (const Lines &lines : sounds) {
        std::string from;
        // Each cell ends in a line break, so that the cells ab, c and the cells a, bc give
        // different texts.
        for (const Row &line : lines)
            for (const Cell &cell : line)
                from += cell.text + '\n';
        // The rows are copied into the function, because sounds is gone by the time the recipe is
        // used.
        recipes.push_back({{lines[0][0].text}, lines[0][0].place, from, [lines] { return std::vector{make(lines)}; }});
    }
    return recipes;
}

} // namespace pack
