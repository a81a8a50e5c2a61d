// A battle's figures, all in their own movements: forty of twelve bones.

#include "bench/measureFrames.h"
#include "engine/base/CCAutoreleasePool.h"
#include "extensions/Studio/Armature/CCArmature.h"
#include "extensions/Studio/Armature/reader/CCArmatureDataManager.h"
#include "tests/armature/Figure.h"
#include "tests/armature/writeSheet.h"
#include "tests/support/Stage.h"

using namespace orvel2d;
using namespace orvel2d::extension;

namespace {

// The benchmark names below spell out the 40, so they must change along with `kFigures`.
constexpr int kFigures = 40, kBones = 12, kMovements = 4;

// Each bone has a picture, and a key frame every tenth of a second.
Figure fighter() {
    Figure figure{.name = "fighter", .bones = {}, .movements = {}, .sheet = "fighter.plist"};
    for (int i = 0; i < kBones; ++i) {
        // Builds a tree with up to three children to a bone: bones 1 to 3 hang from bone0, 4 to 6
        // from bone1, 7 to 9 from bone2, and 10 and 11 from bone3. Only bone0 has no parent.
        const std::string parent = i == 0 ? "" : "bone" + std::to_string((i - 1) / 3);
        // The pictures repeat after four bones; their names must be among those the sheet is
        // written with in `Battle`.
        figure.bones.push_back({"bone" + std::to_string(i), parent, 8, 12, {std::to_string(i % 4) + ".png"}, i});
    }
    for (int m = 0; m < kMovements; ++m) {
        // Gives durations of 31, 37, 43 and 49 frames, each one more than a multiple of 6, so the
        // last key falls on the last frame.
        Figure::Movement movement{.name = std::to_string(m), .duration = 31 + 6 * m, .tracks = {}, .durationTo = 5};
        for (int i = 0; i < kBones; ++i) {
            Figure::Track track{figure.bones[i].name, {}};
            // The shortest movement gets six keys, at 0 to 30, and the longest nine. The last
            // value runs from -20 to 19: frame 6 of bone 1 gives 47 % 40 - 20 = -13.
            for (int frame = 0; frame < movement.duration; frame += 6)
                track.keys.push_back({frame, float(frame % 4), float(i % 3), float((frame * 7 + i * 5) % 40 - 20)});
            movement.tracks.push_back(track);
        }
        figure.movements.push_back(movement);
    }
    return figure;
}

class Battle {
public:
    Battle() {
        // The sheet is written before the armature file that names it is registered.
        writeSheet(m_folder, "fighter",
                   {{"0.png", {200, 90, 60}}, {"1.png", {60, 160, 90}}, {"2.png", {70, 110, 220}}, {"3.png", ccWHITE}});
        CCArmatureDataManager::sharedArmatureDataManager()->addArmatureFileInfo(m_file);
        for (int i = 0; i < kFigures; ++i) {
            CCArmature *figure = CCArmature::create("fighter");
            // Ten figures share each movement.
            figure->getAnimation()->playWithIndex(i % kMovements);
            // Five rows of eight: x goes from 50 to 680 and y from 150 to 1030.
            figure->setPosition(float(50 + i % 8 * 90), float(150 + i / 8 * 220));
            figure->update(float(i) / 70); // none keeps step with another
            m_stage.show(figure);
            m_figures.push_back(figure);
        }
        // Runs in the constructor, so these first frames stay out of the measurement.
        m_stage.frames(60);
    }
    // The manager is shared and outlives the battle; without this, the next benchmark would start
    // with the file still registered.
    ~Battle() { CCArmatureDataManager::sharedArmatureDataManager()->removeArmatureFileInfo(m_file); }

    void update() const {
        for (CCArmature *figure : m_figures)
            figure->update(1 / 60.0f);
    }
    void draw() const {
        for (CCArmature *figure : m_figures)
            figure->visit();
    }
    void leaveTheScreen() const {
        // Only x changes. The figures stay in the list and are still visited, so the cost of
        // handling them remains.
        for (CCArmature *figure : m_figures)
            figure->setPositionX(-1000);
    }

private:
    Stage m_stage;
    TemporaryFolder m_folder;
    // Uses `m_folder`, which must therefore be declared above it. The file is written before the
    // constructor's body registers it.
    std::string m_file = m_folder.write("fighter.json", fighter().json());
    std::vector<CCArmature *> m_figures;
};

void update(benchmark::State &state) {
    const Battle battle;
    measureFrames(state, [&](int) { battle.update(); });
}

// Unseen: what the program does for the picture, without the driver's painting.
void draw(benchmark::State &state, bool isSeen) {
    const Battle battle;
    if (!isSeen)
        battle.leaveTheScreen();
    measureFrames(state, [&](int) { battle.draw(); });
}

// One more: an effect, say.
void create(benchmark::State &state) {
    // Never drawn here, but it registers the data that `create` looks up by name.
    const Battle battle;
    measureFrames(state, [&](int) {
        // Emptied at the end of each frame, so the armature's release is measured too and the
        // figures don't pile up.
        const CCThreadAutoreleasePool pool;
        CCArmature::create("fighter");
    });
}

BENCHMARK(create)->Name("Armatures/create")->Unit(benchmark::kMicrosecond)->UseRealTime();
BENCHMARK(update)->Name("Armatures/40/update")->Unit(benchmark::kMicrosecond)->UseRealTime();
BENCHMARK_CAPTURE(draw, seen, true)->Name("Armatures/40/draw")->Unit(benchmark::kMicrosecond)->UseRealTime();
BENCHMARK_CAPTURE(draw, unseen, false)->Name("Armatures/40/draw/unseen")->Unit(benchmark::kMicrosecond)->UseRealTime();

} // namespace
