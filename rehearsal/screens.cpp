// How long the screens take to open, and what they leave behind. The figures mean something in build/play only.

#include "rehearsal/Run.h"
#include "rehearsal/Tour.h"
#include "tests/journey/kit/World.h"
#include "tests/support/Unpainted.h"

#include <GLES2/gl2.h>
#include <ctime>
#include <malloc.h>
#include <sys/mman.h>
#include <sys/resource.h>

namespace {

constexpr double kFrame = 0.1;

Script paintsAFrame(Traveller &traveller) {
    const Unpainted painted(false);
    co_await traveller.frames(1);
    glFinish();
}

// --- Time

constexpr double kMostFrames = 3; // of the home page, that an interface may take to open

// Of all the game's threads. A busy machine stretches it less than the time of day.
double processorMilliseconds() {
    return 1000 * (double(std::clock()) / CLOCKS_PER_SEC - World::serversTime());
}

// The most that the game has ever had. Some machines take longer over handing out more than over all the rest.
double peakMegabytes() {
    rusage usage;
    getrusage(RUSAGE_SELF, &usage);
    return double(usage.ru_maxrss) / 1024;
}

struct Opening {
    double making = 1e6; // until the server's answers are handled
    double painting = 0; // the frame after that
    double megabytes = 0;

    double whole() const { return making + painting; }
};

// The best of several launches. Each is a process of its own, so this lies in memory that they share.
struct Figures {
    using Openings = std::array<Opening, 256>; // by stop

    Openings entering, first, again;
    double homeFrame = 1e6;
};

Script measures(Traveller &traveller, std::span<const Stop> stops, Figures::Openings &best) {
    for (std::size_t i = 0; i < stops.size(); ++i) {
        double start = 0, megabytes = 0;
        co_await goesTo(traveller, stops[i], [&] {
            megabytes = peakMegabytes();
            start = processorMilliseconds();
        });
        if (!stops[i].name)
            continue;
        const double made = processorMilliseconds();
        co_await paintsAFrame(traveller);
        const Opening opening{made - start, processorMilliseconds() - made, peakMegabytes() - megabytes};
        best.at(i) = std::ranges::min(best.at(i), opening, {}, &Opening::whole);
    }
}

Script opensEverything(Traveller &traveller, Figures &best) {
    constexpr int kHomeFrames = 5; // about as many tries as an opening has
    co_await traveller.glimpses("logolayer");
    co_await paintsAFrame(traveller); // the renderer's own start is no screen's
    co_await measures(traveller, wayIn(), best.entering);
    co_await measures(traveller, roundTrip(), best.first);
    const double start = processorMilliseconds();
    for (int i = 0; i < kHomeFrames; ++i)
        co_await paintsAFrame(traveller);
    best.homeFrame = std::min(best.homeFrame, (processorMilliseconds() - start) / kHomeFrames);
    co_await measures(traveller, roundTrip(), best.again);
}

// A line of the table. False for an interface that is too slow; a popup has the screen below it to paint too.
bool judge(const Stop &stop, std::initializer_list<Opening> openings, double homeFrame) {
    if (!stop.name)
        return true;
    bool isQuick = true;
    report("%-24s", stop.name);
    for (const Opening &opening : openings) {
        report("   %5.1f + %4.1f = %3.1f (%2.0f)", opening.making, opening.painting, opening.whole() / homeFrame,
               opening.megabytes);
        isQuick &= !stop.isInterface() || opening.whole() <= kMostFrames * homeFrame;
    }
    report(isQuick ? "\n" : "   too slow\n");
    return isQuick;
}

bool timesOpenings(const Run::Arguments &arguments) {
    void *shared = mmap(nullptr, sizeof(Figures), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    if (shared == MAP_FAILED)
        return false;
    Figures &best = *new (shared) Figures;
    for (unsigned left = std::max(arguments.number(0, 5), 1u); left > 0; --left)
        if (!rehearse({"open", Start::launch, kFrame},
                      std::bind(opensEverything, std::placeholders::_1, std::ref(best))))
            return false;

    report("A frame of the home page: %.1f ms of processor time.\n", best.homeFrame);
    report("Making + painting, in ms = in such frames (MB of fresh memory); the first time, and again.\n");
    bool areQuick = true;
    for (std::size_t i = 0; i < wayIn().size(); ++i)
        areQuick &= judge(wayIn()[i], {best.entering[i]}, best.homeFrame);
    for (std::size_t i = 0; i < roundTrip().size(); ++i)
        areQuick &= judge(roundTrip()[i], {best.first[i], best.again[i]}, best.homeFrame);
    return areQuick;
}

// --- Memory

struct Weight {
    double kilobytes = 0; // of the heap: the servers' and the software renderer's textures are in it
    int textures = 0;
};

Weight weigh() {
    constexpr GLuint kTextureNames = 1'000'000;
    const struct mallinfo2 heap = mallinfo2();
    Weight weight{double(heap.uordblks + heap.hblkhd) / 1024};
    for (GLuint name = 1; name < kTextureNames; ++name)
        weight.textures += glIsTexture(name);
    return weight;
}

Script goesRoundAndRound(Traveller &traveller) {
    constexpr double kLeeway = 1.005; // rounds differ in what was said, won and asked
    std::array<Weight, 10> after;
    for (std::size_t round = 0; round < after.size(); ++round) {
        for (const Stop &stop : roundTrip())
            co_await goesTo(traveller, stop);
        co_await paintsAFrame(traveller);
        after[round] = weigh();
        report("After round %2zu: %.0f kB, %d textures\n", round + 1, after[round].kilobytes, after[round].textures);
    }
    EXPECT_LE(after.back().kilobytes, after[1].kilobytes * kLeeway);
    EXPECT_LE(after.back().textures, after[1].textures * kLeeway);
}

bool weighsRounds(const Run::Arguments &) {
    return rehearse({"memory", Start::veteran, kFrame}, goesRoundAndRound);
}

const Run s_open("Screens/open", "[LAUNCHES]", "times the opening of every screen", timesOpenings);
const Run s_memory("Screens/memory", "", "goes through all screens ten times, and weighs what stays", weighsRounds);

} // namespace
