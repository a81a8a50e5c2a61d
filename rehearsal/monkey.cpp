// Runs that try to break the game. They are meant for the sanitizers: build/test/rehearsal/rehearse.

#include "tests/journey/kit/Monkey.h"

#include "Classes/Game/CInterfaceLayer.h"
#include "platform/Folders.h"
#include "platform/Settings.h"
#include "rehearsal/Run.h"
#include "rehearsal/corners.h"
#include "standin/Replies.h"
#include "standin/shared/Role.h"
#include "tests/journey/kit/Dealer.h"
#include "tests/journey/kit/DotFollower.h"
#include "tests/journey/kit/Liar.h"

#include <filesystem>
#include <fstream>
#include <numeric>

namespace {

constexpr unsigned kUsualActions = 2000;

// SEED is the first and SEEDS says how many follow on: "5 3" gives 5, 6 and 7. With 0 the list is
// empty and nothing is played.
std::vector<unsigned> seedsOf(const Run::Arguments &arguments) {
    std::vector<unsigned> seeds(arguments.number(1, 1));
    std::iota(seeds.begin(), seeds.end(), arguments.number(0, 1));
    return seeds;
}

// The seed says all, so that it is enough to repeat a run. Long frames get further; short ones meet what is on its way
// in or out.
Journey journeyOf(const std::string &run, unsigned seed, Start start) {
    // One seed in four gets the short frames: 3, 7, 11 and so on.
    constexpr double kFrames[] = {0.25, 0.25, 0.25, 0.08};
    return {run + "-" + std::to_string(seed), start, kFrames[seed % std::size(kFrames)], seed};
}

// Five starts against four lengths of frame have no common divisor, so twenty seeds in a row pair
// each place in this list with each length. Seed 1 is guided with long frames, and seed 3 a new
// player with short ones.
Journey anybody(const std::string &run, unsigned seed) {
    constexpr Start kStarts[] = {Start::veteran, Start::guided, Start::veteran, Start::newPlayer, Start::veteran};
    return journeyOf(run, seed, kStarts[seed % std::size(kStarts)]);
}

Journey anyRole(const std::string &run, unsigned seed) {
    constexpr Start kStarts[] = {Start::veteran, Start::levelNine, Start::newPlayer};
    return {run + "-" + std::to_string(seed), kStarts[seed % std::size(kStarts)], 0.25, seed};
}

Journey theVeteran(const std::string &run, unsigned seed) {
    return journeyOf(run, seed, Start::veteran);
}

// From which on the game looks for updates.
Journey thirdLaunch(const std::string &run, unsigned seed) {
    Journey journey = journeyOf(run, seed, Start::launch);
    // Set before the game starts, so that this launch counts as the third.
    journey.prepare = [](standin::Server &) { platform::Settings::setInteger("appNumberCount", 2); };
    return journey;
}

// The frame that the playing runs share: for each seed it makes the journey, rehearses the story
// on it and reports a line. A failure is remembered but doesn't stop the seeds after it, so one
// call shows all that fail.
bool rehearseSeeds(const std::string &run, const Run::Arguments &arguments,
                   Journey (*journeyFor)(const std::string &run, unsigned seed),
                   const std::function<Script(Traveller &, unsigned seed, int actions)> &story) {
    const int actions = int(arguments.number(2, kUsualActions));
    bool wentWell = true;
    for (const unsigned seed : seedsOf(arguments)) {
        const Journey journey = journeyFor(run, seed);
        const bool isWhole = rehearse(journey, [&](Traveller &traveller) { return story(traveller, seed, actions); });
        // Only two starts have a word of their own. The guided ones and those from the launch are
        // also reported as a new player.
        const char *player = journey.start == Start::veteran     ? "veteran"
                             : journey.start == Start::levelNine ? "level nine"
                                                                 : "new player";
        report("%s, %s: %s\n", journey.name.c_str(), player, isWhole ? "well" : "FAILED");
        wentWell &= isWhole;
    }
    return wentWell;
}

// --- What there is to meet

using Things = std::vector<std::string>;

Things interfaces() {
    Things things;
    for (int index = 1; index < kInterfaceCount; ++index) {
        // There is no way here to ask for a creator without replacing it, so it is taken out and
        // put back at once. Without the second call the game couldn't open that interface any
        // more.
        const InterfaceCreator creator = RegisterInterface(index, nullptr);
        RegisterInterface(index, creator);
        if (creator)
            things.push_back(std::to_string(index));
    }
    return things;
}

Things layouts() {
    Things things;
    for (const auto &entry : std::filesystem::directory_iterator(platform::Folders::package() + "json"))
        if (entry.path().extension() == ".json")
            things.push_back(entry.path().stem());
    // The folder is listed in no particular order, and sorting keeps the report the same from one
    // machine to another.
    std::ranges::sort(things);
    return things;
}

// Tries all 65536 pairs of type and id, and keeps those that the server has a reply for, written
// like "3/7".
Things requests() {
    constexpr int kNumbers = 256;
    Things things;
    for (int type = 0; type < kNumbers; ++type)
        for (int id = 0; id < kNumbers; ++id)
            if (standin::Replies::find({type, id}))
                things.push_back(std::to_string(type) + "/" + std::to_string(id));
    return things;
}

// Works from the logs and not from memory, so it can also tell about runs that were played by
// earlier calls, provided the seeds are the same.
bool tellWhatWasMet(const Run::Arguments &arguments) {
    std::set<std::string> met;
    for (const unsigned seed : seedsOf(arguments)) {
        for (const char *run : {"monkey", "entrance", "corners"}) {
            // The name depends on the run and the seed alone, so anybody finds the logs of the
            // other two runs as well, although their journeys start differently. A log that
            // doesn't exist gives no lines, and adds nothing.
            std::ifstream log("build/shots/" + anybody(run, seed).name + ".log");
            for (std::string line; std::getline(log, line);)
                if (line.starts_with(Monkey::kMeets))
                    met.insert(line.substr(Monkey::kMeets.size()));
        }
    }
    // The kinds must be spelt as in the logs, for the lookup joins kind and thing: interface 12 is
    // sought as "interface 12".
    for (const auto &[kind, things] :
         {std::pair{"interface", interfaces()}, {"layout", layouts()}, {"request", requests()}}) {
        std::size_t count = 0;
        std::string never;
        for (const std::string &thing : things)
            if (met.contains(kind + (" " + thing)))
                ++count;
            else
                never += " " + thing;
        report("%zu of %zu %ss met; never:%s\n", count, things.size(), kind, never.c_str());
    }
    // A report and no verdict: things never met don't make a run fail.
    return true;
}

// --- The runs

bool playAtRandom(const Run::Arguments &arguments) {
    const bool wentWell =
        rehearseSeeds("monkey", arguments, anybody, [](Traveller &traveller, unsigned seed, int actions) -> Script {
            Monkey monkey(traveller, seed);
            co_await monkey.plays(actions);
        });
    // The report comes first in the condition, so that it is given after a failure too.
    return tellWhatWasMet(arguments) && wentWell;
}

// Plays by comesAndGoes and not by plays, on journeys that begin with the launch instead of a role
// already in the game.
bool playAtTheEntrance(const Run::Arguments &arguments) {
    return rehearseSeeds("entrance", arguments, thirdLaunch,
                         [](Traveller &traveller, unsigned seed, int actions) -> Script {
                             Monkey monkey(traveller, seed);
                             co_await monkey.comesAndGoes(actions);
                         });
}

// With every third seed he is lied to there. The server then remembers lessons that he never had, and they would bar
// the way to the next corner.
Script visitsCorners(Traveller &traveller, unsigned seed, int actions) {
    constexpr int kActionsInACorner = 40;
    Monkey monkey(traveller, seed);
    // Has its own sequence from the same seed, so the choice of corners doesn't depend on how many
    // draws the monkey makes.
    Dice dice(seed);
    std::optional<Liar> liar;
    if (seed % 3 == 0)
        liar.emplace(traveller, seed);
    // Remembered before the first corner, while the server still has the true step, and put back
    // after each corner in which he was lied to.
    const int lastLesson = traveller.serversPlayer().part<standin::Role>().guideStep;
    const auto hasNoLessonsLeft = [lastLesson](standin::Player &player) {
        player.part<standin::Role>().guideStep = lastLesson;
    };
    // The last corner is always played in full. 2000 actions make 50 corners, and 100 make 3,
    // which is 120 actions.
    for (; actions > 0; actions -= kActionsInACorner) {
        co_await goesIntoACorner(traveller, dice);
        if (liar) {
            co_await monkey.playsAgainst(*liar, kActionsInACorner);
            co_await traveller.findsChanged(hasNoLessonsLeft);
        } else {
            co_await monkey.plays(kActionsInACorner);
        }
    }
}

bool playInCorners(const Run::Arguments &arguments) {
    return rehearseSeeds("corners", arguments, theVeteran, visitsCorners);
}

bool playAgainstALiar(const Run::Arguments &arguments) {
    return rehearseSeeds("liar", arguments, anybody, [](Traveller &traveller, unsigned seed, int actions) -> Script {
        Monkey monkey(traveller, seed);
        Liar liar(traveller, seed);
        co_await monkey.playsAgainst(liar, actions);
    });
}

// Differs from the liar's run only in the mode: the answers are repeated instead of garbled.
bool playWithAnEcho(const Run::Arguments &arguments) {
    return rehearseSeeds("echo", arguments, anybody, [](Traveller &traveller, unsigned seed, int actions) -> Script {
        Monkey monkey(traveller, seed);
        Liar liar(traveller, seed, Liar::Repeats);
        co_await monkey.playsAgainst(liar, actions);
    });
}

// Leaves the number of actions aside, since the handlers themselves set the length of the run.
bool feedNoise(const Run::Arguments &arguments) {
    return rehearseSeeds("noise", arguments, anybody, [](Traveller &traveller, unsigned seed, int) -> Script {
        Liar liar(traveller, seed);
        co_await liar.feedsEveryHandler();
    });
}

// Changes the server with every fourth seed: 0 to 3 get the first, 4 to 7 the second, and after
// the last it begins again.
const OtherServer &serverOf(unsigned seed) {
    return otherServers()[seed / 4 % otherServers().size()]; // so that each meets every length of frame
}

// The server is prepared by the same choice that dealAtRandom makes again from the seed. Both must
// go through serverOf, or the dealer would deal with a server that was never set up.
Journey theVeteranElsewhere(const std::string &run, unsigned seed) {
    Journey journey = theVeteran(run, seed);
    journey.prepare = serverOf(seed).prepare;
    return journey;
}

bool dealAtRandom(const Run::Arguments &arguments) {
    return rehearseSeeds("dealings", arguments, theVeteranElsewhere,
                         [](Traveller &traveller, unsigned seed, int actions) -> Script {
                             constexpr int kActionsOfADeal = 10;
                             traveller.note(std::string("deals with the server: ") + serverOf(seed).name);
                             Dealer dealer(traveller, seed, serverOf(seed));
                             // A deal is reckoned as 10 actions, so the usual 2000 make 200 deals,
                             // and fewer than 10 make none.
                             co_await dealer.deals(actions / kActionsOfADeal);
                         });
}

// Its journeys come from anyRole, which keeps to long frames for all seeds and also starts some
// players at level nine.
bool followDots(const Run::Arguments &arguments) {
    return rehearseSeeds("dots", arguments, anyRole, [](Traveller &traveller, unsigned seed, int actions) -> Script {
        constexpr int kActionsForADot = 10;
        DotFollower follower(traveller, seed);
        co_await follower.follows(actions / kActionsForADot);
    });
}

// The table is all that main needs to find a run by its name and to explain it. A new run takes a
// function above and a line here.
const Run s_runs[] = {
    {"monkey", "[SEED [SEEDS [ACTIONS]]]", "taps, drags and types at random, in a fresh game for each seed",
     playAtRandom},
    {"entrance", "[SEED [SEEDS [ACTIONS]]]", "the monkey, on the screens before the game", playAtTheEntrance},
    {"corners", "[SEED [SEEDS [ACTIONS]]]", "the monkey, led to where he hardly comes by himself", playInCorners},
    {"dealings", "[SEED [SEEDS [ACTIONS]]]", "pays, sells and claims at random on a bad line", dealAtRandom},
    {"met", "[SEED [SEEDS]]", "tells what the monkey's three runs have met with these seeds, and what never",
     tellWhatWasMet},
    {"dots", "[SEED [SEEDS [ACTIONS]]]", "goes after the red dots, and takes what they promise", followDots},
    {"liar", "[SEED [SEEDS [ACTIONS]]]", "the monkey, while the server garbles its answers", playAgainstALiar},
    {"echo", "[SEED [SEEDS [ACTIONS]]]", "the monkey, while the server says everything again, late and out of turn",
     playWithAnEcho},
    {"noise", "[SEED [SEEDS]]", "gives every handler short messages and random bytes", feedNoise},
};

} // namespace
