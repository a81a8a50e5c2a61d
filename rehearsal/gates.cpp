// Every mission at the level that opens it: neither a wall nor a walk.

#include "rehearsal/Verdict.h"
#include "rehearsal/sparring.h"
#include "rehearsal/teams.h"
#include "standin/Tables.h"

#include <ranges>

using standin::table;
using standin::TableRow;

namespace {

constexpr int kFights = 20, kLevelsBelow = 5, kFirstOfSecondChapter = 20101, kLastWithGuidesHero = 10105;

int gateOf(const TableRow &mission) {
    return mission.at("kind", 3);
}

// Relies on the kinds up to 2 being the ones on a map. The missions of higher kinds have to be
// found in another table to count as winnable.
bool isOnAMap(const TableRow &mission) {
    constexpr int kElite = 2;
    return mission["kind"] <= kElite;
}

bool isFestival(const TableRow &mission) {
    return mission.id() == standin::config("FestivalLimt", "ChallengeID");
}

// Not the contests, which go on until the player fails, nor the opening.
bool isMeantToBeWon(const TableRow &mission) {
    const auto isFoughtIn = [&](const TableRow &copy) {
        return std::ranges::count(copy.all("missions"), mission.id());
    };
    return isOnAMap(mission) || table("GameActivity").find(isFoughtIn) ||
           table("Baoku").find("mission", mission.id()) || isFestival(mission);
}

// Fights with the team that the player has at present, so the caller must bring it to the right
// level first. 16 wins of 20 pass, as 80 >= 80, and 15 give 75 and miss.
void judgeAtGate(const TableRow &mission) {
    const auto [fights, wins, flawless, seconds] = spar(mission.id(), kFights);
    judge(5 * wins >= 4 * fights && seconds >= 20 && seconds <= 75,
          "%d at level %2d: %2d of %d won, %2d with three stars, in %.0f s (4 in 5, in 20 to 75)", mission.id(),
          gateOf(mission), wins, fights, flawless, seconds);
}

// Winning is allowed here. Only a victory with three stars misses, for it would mean that the
// level hardly matters.
void judgeBelowGate(const TableRow &mission) {
    const auto [fights, wins, flawless, seconds] = spar(mission.id(), kFights);
    judge(flawless == 0, "%d at level %2d: %2d of %d won, %2d with three stars (none)", mission.id(),
          gateOf(mission) - kLevelsBelow, wins, fights, flawless);
}

void judgeWithGuidesHero(const TableRow &mission) {
    const auto [fights, wins, flawless, seconds] = spar(mission.id(), kFights);
    judge(wins == fights && seconds >= 20 && seconds <= 60,
          "%d with the guide's hero: %2d of %d won, in %.0f s (all, in 20 to 60)", mission.id(), wins, fights, seconds);
}

// Goes through the missions once to collect the trials by level, then brings one full team for
// each level and runs all that wait for it. This saves a new team for every mission.
Script triesEveryGate(Traveller &traveller) {
    const std::vector<TableRow> &missions = table("MissionBaseData").rows();
    std::map<int, std::vector<std::function<void()>>> trials; // by levels
    for (const TableRow &mission : missions | std::views::filter(isMeantToBeWon)) {
        // The reference is to the row in the table's own list, not to the loop's variable, so it
        // still holds when the trial runs later.
        trials[gateOf(mission)].push_back([&mission] { judgeAtGate(mission); });
        // A mission that opens at level 25 is thus fought at 25 and also at 20, each time among
        // the other trials of that level.
        if (isOnAMap(mission) && mission.id() >= kFirstOfSecondChapter)
            trials[gateOf(mission) - kLevelsBelow].push_back([&mission] { judgeBelowGate(mission); });
        if (mission.id() <= kLastWithGuidesHero || isFestival(mission)) {
            // Judged at once and not put off, since the guide's team is needed now, and the full
            // teams are brought only after this loop.
            co_await bringsGuidesTeam(traveller, gateOf(mission));
            judgeWithGuidesHero(mission);
        }
    }
    for (const auto &[level, judges] : trials) {
        co_await bringsFullTeam(traveller, level);
        for (const auto &judgeOne : judges)
            judgeOne();
    }
}

bool gates(const Run::Arguments &arguments) {
    return rehearse({.name = "gates", .frame = 0.25, .seed = arguments.number(0, 1)}, triesEveryGate);
}

const Run s_gates("gates", "[SEED]", "a full team fights every mission at its level, and five levels below", gates);

} // namespace
