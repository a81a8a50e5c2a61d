// The contests are contests: nobody wins them for having come. Fought on the real stage, at its real speed.

#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/UI/Trials/CEventWizardManager.h"
#include "rehearsal/Verdict.h"
#include "rehearsal/teams.h"
#include "standin/Tables.h"
#include "tests/journey/kit/Battles.h"

using Dunmarrow::Front::CWarFront;

namespace {

const std::string kPage = "shape_entry_page/", kList = "shape_list_popup/";

// Takes the name by value, so that the coroutine has its own copy while it waits for the taps.
Script entersDoor(Traveller &traveller, std::string name) {
    OpenInterface(EventCopyInterface);
    co_await traveller.taps("shape_doors/['" + name + "']/enter");
}

// A Script has no result of its own to give, so the time goes out through the reference. The
// caller's variable must live until the fight is over, which it does while the caller awaits this.
Script fightsTheBoss(Traveller &traveller, double &seconds) {
    co_await entersDoor(traveller, "Curtain Call");
    co_await traveller.taps(kPage + "'Challenge'");
    co_await traveller.taps(kPage + "'Fight'");
    co_await timesTheFight(traveller, seconds);
}

Script losesToTheBoss(Traveller &traveller) {
    double seconds = 0;
    co_await bringsFullTeam(traveller, LevelFunctionLimit.Open_KillBoss);
    co_await fightsTheBoss(traveller, seconds);
    const bool isWon = CWarFront::getInstance().getWarSuccessFlag();
    // Both halves must hold. A win misses even after 200 s, and so does a defeat after 100 s,
    // since the boss should wear the team down and not sweep it away.
    judge(!isWon && seconds >= 180 && seconds <= 300,
          "at level %d the boss is %s after %.0f s (lost to, in 180 to 300)", LevelFunctionLimit.Open_KillBoss,
          isWon ? "beaten" : "lost to", seconds);
}

// Brings no team, unlike the fight above, so he fights with the heroes that the journey starts him
// with.
Script beatsTheBoss(Traveller &traveller) {
    double seconds = 0;
    co_await fightsTheBoss(traveller, seconds);
    judge(CWarFront::getInstance().getWarSuccessFlag(), "the veteran's fight with him takes %.0f s (won)", seconds);
}

// Most of the others are drawn by lot, so a single place says little.
Script racesTheWizards(Traveller &traveller, int level) {
    constexpr int kTurns = 10, kContestsADay = 3;
    // The fight of a turn is over when the list with the standings is back, so this is what
    // fightsToTheEnd waits for.
    const std::function<bool()> areStandingsShown = [] { return Traveller::find(kList + "'Turn *'"); };
    // A reference and not a copy, for the rank and times are read again after each contest.
    const auto &self = Dunmarrow::CEventWizardManager::getInstance().getSelfWizardInfo();
    double places = 0, milliseconds = 0;
    co_await bringsFullTeam(traveller, level);
    for (int contest = 0; contest < kContestsADay; ++contest) {
        co_await entersDoor(traveller, "The wizard contest");
        co_await traveller.taps(kPage + "'Start'");
        for (int turn = 0; turn < kTurns; ++turn) {
            co_await traveller.taps(kList + (turn == 0 ? "'Fight'" : "'Next turn'"));
            co_await fightsToTheEnd(traveller, areStandingsShown);
        }
        // Read before 'Finish' is tapped, while the contest's standings still stand. Places 4, 5
        // and 5 add up to 14 and give 4.7 on average, which passes.
        places += self.getRank();
        milliseconds += double(self.timeOfTurns(kTurns));
        co_await traveller.taps(kList + "'Finish'");
        co_await traveller.taps(kPage + "main");
    }
    const double place = places / kContestsADay;
    judge(place >= 3 && place <= 8, "at level %d the wizards' turns take %.0f s: place %.1f on average (3 to 8)", level,
          milliseconds / kContestsADay / 1000, place);
    co_await traveller.returns(24); // when he may enter again
}

bool boss(const Run::Arguments &arguments) {
    const Journey journey{.name = "boss-fight", .seed = arguments.number(0, 1)};
    const bool isLost = rehearse(journey, losesToTheBoss);
    // The second rehearsal stands first in the condition, so that it takes place even when the
    // first has failed. Each fight has a rehearsal of its own, and the veteran doesn't inherit the
    // team brought for the defeat.
    return rehearse(journey, beatsTheBoss) && isLost;
}

bool wizards(const Run::Arguments &arguments) {
    // This lambda is a coroutine itself and must capture nothing: captures would stay in the
    // lambda and not in the coroutine's frame.
    return rehearse({.name = "wizard-race", .seed = arguments.number(0, 1)}, [](Traveller &traveller) -> Script {
        // Each match names its mission, and the level that opens the mission is at index 3 from
        // "kind", where the gates look for it too.
        for (const standin::TableRow &match : standin::table("WizardMatch").rows())
            co_await racesTheWizards(traveller, standin::table("MissionBaseData").at(match["mission"]).at("kind", 3));
    });
}

const Run s_boss("boss", "[SEED]", "the world boss, at the level that opens him and for the veteran", boss);
const Run s_wizards("wizards", "[SEED]", "each wizard contest at the level that opens it", wizards);

} // namespace
