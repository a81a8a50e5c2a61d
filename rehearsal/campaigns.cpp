// From a new role along the map: how long it takes, and how often he loses.

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "rehearsal/Verdict.h"
#include "standin/Tables.h"
#include "tests/journey/kit/Campaign.h"

#include <climits>
#include <set>

using Dunmarrow::Data::CHero;
using Dunmarrow::Data::CPlayer;
using Temper = Campaign::Temper;

namespace {

// The plain and keen stories take their two-hour figure when this mission is won, and the hasty
// story ends with it.
constexpr int kEndOfSecondChapter = 20109;

// Each as level, and steps of evolution.
std::string describeTeam() {
    // GetDeckHeroes fills the list from deck 0. A hero at level 12 with two steps adds " 12+2",
    // and the leading space keeps the heroes apart in the report.
    std::vector<CHero *> heroes;
    CPlayer::getInstance().GetDeckHeroes(heroes, 0);
    std::string words;
    for (const CHero *hero : heroes)
        words += " " + std::to_string(hero->GetLevel()) + "+" + std::to_string(hero->GetEvoLvl());
    return words;
}

// Relies on the battles standing in the order in which they were fought, so that the first entry
// of a mission is its first try.
void judgeFirstMissions(const Campaign &campaign) {
    constexpr int kLast = 10105;
    std::set<int> met;
    for (const Campaign::Battle &battle : campaign.battles()) {
        if (battle.mission > kLast) // he may come back to them much later
            return;
        // The insertion succeeds only once for each mission, so later tries are passed over. If he
        // loses 10103 and then wins it, the loss with its 0 stars is what gets judged, and it
        // misses.
        if (met.insert(battle.mission).second)
            judge(battle.stars > 0 && battle.seconds >= 20 && battle.seconds <= 60,
                  "%d at the first try: %d stars in %.0f s (won, in 20 to 60)", battle.mission, battle.stars,
                  battle.seconds);
    }
}

// The guide teaches all but the last, and they are what its lessons can lack.
void judgeFirstTimes(const Campaign &campaign) {
    for (const auto &[growth, first] : campaign.firstTimes()) {
        // A growth that he never tried has no number of battles. INT_MAX then makes it miss the
        // bound, while the report shows -1 in its place.
        judge(first.battlesLater.value_or(INT_MAX) <= 10, "the first %s %d battles after its opening (at most 10)",
              nameOf(growth), first.battlesLater.value_or(-1));
        if (growth != chores::Growth::breakthrough)
            judge(first.wasGuided, "the guide's %s lacks nothing", nameOf(growth));
    }
    judge(g_GuideId == kNoMoreLessonsStep, "the guide is followed to step %d (its end)", g_GuideId);
}

// Plays in two stretches, to the end of the second chapter and then to a goal that depends on the
// temper, and judges only afterwards. The callback gathers the minutes while the battles go on,
// and the rest is read from what the campaign has recorded.
Script plays(Traveller &traveller, Temper temper) {
    const CPlayer &player = CPlayer::getInstance();
    Campaign campaign(traveller, temper);
    std::map<int, double> minutesToLevel;
    campaign.onBattle = [&](const Campaign::Battle &battle) {
        // One battle can raise him by several levels, so all the levels up to the present one are
        // entered. If he goes from 3 to 5, both 4 and 5 get this battle's minute, and try_emplace
        // leaves the earlier entries as they were.
        for (int level = 1; level <= battle.level; ++level)
            minutesToLevel.try_emplace(level, campaign.minutesPlayed());
        report("%5.1f min  %d  %-3s %3.0f s  level %2d  energy %3d  diamonds %4d  power %5d %s\n",
               campaign.minutesPlayed(), battle.mission, std::string(battle.stars, '*').c_str(), battle.seconds,
               battle.level, player.GetCurTili(), player.GetCurDiamond(), player.GetDeckBattleValue(),
               describeTeam().c_str());
    };
    co_await campaign.playsUntilWon(kEndOfSecondChapter);
    // Taken here because the campaign goes on below, and its clock with it. Read after the second
    // stretch, the figure would count that too.
    const double minutes = campaign.minutesPlayed();
    const int lastMission = standin::table("ChapterData").rows().back().all("missions").back();
    if (temper == Temper::keen)
        co_await campaign.playsUntilWon(lastMission);
    else // the last of them opens with that mission
        co_await campaign.playsUntil([&] { return wasTried(chores::Growth::breakthrough); });

    judgeFirstMissions(campaign);
    judgeFirstTimes(campaign);
    const int battles = int(campaign.battles().size());
    // A battle without stars is a defeat. The projection counts them straight from the recorded
    // battles.
    const int defeats = int(std::ranges::count(campaign.battles(), 0, &Campaign::Battle::stars));
    judge(minutesToLevel[10] <= 20, "level 10 after %.0f minutes (at most 20)", minutesToLevel[10]);
    judge(minutes <= 120, "%d won after %.0f minutes (at most 120)", kEndOfSecondChapter, minutes);
    // Whole numbers avoid a division, also when there are no battles. 5 defeats in 20 pass, as 20
    // <= 20, but 6 give 24 and miss.
    judge(4 * defeats <= battles, "%d defeats in %d battles (at most 1 in 4)", defeats, battles);
    if (temper == Temper::plain)
        co_return;
    const int allOpen = standin::table("OpenNewFunction").rows().back()["level"];
    judge(minutesToLevel.contains(allOpen) && minutesToLevel[allOpen] <= 90,
          "every function open, at level %d, after %.0f minutes (at most 90)", allOpen, minutesToLevel[allOpen]);
    // For the record only, since nothing is judged here. The waiting is kept in seconds and
    // brought to minutes to match the other figure.
    report("       %d won after %.0f minutes, %.0f of them spent waiting for energy\n", lastMission,
           campaign.minutesPlayed(), campaign.secondsWaited() / 60);
}

// At most three levels above the plain player.
Script sweepsAlong(Traveller &traveller) {
    Campaign campaign(traveller, Temper::hasty);
    // Both goals belong to one campaign, so the second continues from the level and minutes that
    // the first has reached.
    for (const auto &[mission, highestLevel] : {std::pair(10109, 11), {kEndOfSecondChapter, 30}}) {
        co_await campaign.playsUntilWon(mission);
        // Playing stops at the win, so the last battle is the one that won the mission, and its
        // level is his level at that moment.
        const int level = campaign.battles().back().level;
        judge(level <= highestLevel, "%d won at level %d (at most %d), after %.0f minutes", mission, level,
              highestLevel, campaign.minutesPlayed());
    }
}

// The seed is part of the name, so that runs with different seeds have different journeys. FRAMES
// below 4 count as 4, which also keeps 0 from dividing: 2 gives steps of 0.25 s, 10 gives 0.1 s.
bool campaign(const std::string &name, const Run::Arguments &arguments, const Story &story) {
    const unsigned seed = arguments.number(0, 1);
    return rehearse({.name = name + std::to_string(seed),
                     .start = Start::guided,
                     .frame = 1.0 / std::max(arguments.number(1, 4), 4u),
                     .seed = seed},
                    story);
}

const Run s_plain("plain", "[SEED [FRAMES]]",
                  "a plain player, from a new role through two chapters, at 4 frames a second",
                  [](const Run::Arguments &arguments) {
                      // The inner lambda only hands on the coroutine that plays makes, so no
                      // capture has to outlive the call.
                      return campaign("plain", arguments, [](Traveller &plain) { return plays(plain, Temper::plain); });
                  });
const Run s_keen("keen", "[SEED [FRAMES]]", "a keen player, to the last mission", [](const Run::Arguments &arguments) {
    return campaign("keen", arguments, [](Traveller &keen) { return plays(keen, Temper::keen); });
});
const Run s_hasty("hasty", "[SEED [FRAMES]]", "a player who sweeps whatever he can, through two chapters",
                  [](const Run::Arguments &arguments) { return campaign("hasty", arguments, sweepsAlong); });

} // namespace
