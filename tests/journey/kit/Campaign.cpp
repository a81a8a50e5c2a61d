/*
 * Plays a campaign as a coroutine: playsUntil picks a mission, sees to the energy, fights, tends
 * the team and begins again until its condition holds. Stars, attempts and the next missions are
 * read from the server's player; level, power and energy from the client's. fights leaves its
 * result in m_battles and, after a defeat, the power in m_powerAtDefeat, which keeps chooseMission
 * away from a lost mission until the team has grown. The seconds summed up on the way feed
 * minutesPlayed.
 */
#include "tests/journey/kit/Campaign.h"

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/shorthands.h"
#include "Classes/UI/Shared/Affording.h"
#include "platform/Clock.h"
#include "standin/battles/Battles.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Missions.h"
#include "tests/journey/kit/Battles.h"
#include "tests/journey/kit/Guide.h"

#include <ranges>

using Dunmarrow::Data::CHero;
using Dunmarrow::Front::CWarFront;
using standin::table;
using standin::TableRow;

static const TableRow &rowOf(int mission) {
    return table("MissionBaseData").at(mission);
}

// In seconds; the clock counts millionths of them.
static double now() {
    return double(platform::Clock::now()) / 1e6;
}

// The condition holds this, so the campaign must outlive the script.
Script Campaign::playsUntilWon(int mission) {
    return playsUntil([this, mission] { return starsOf(mission) > 0; });
}

// isEnough is taken by value, for it must live in the coroutine's frame across the waits. It is
// asked only between battles, when the team has been seen to. The limit counts all battles of this
// campaign, those of earlier calls too.
Script Campaign::playsUntil(std::function<bool()> isEnough) {
    constexpr std::size_t kMostBattles = 400;
    constexpr double kHoursUntilTomorrow = 24;
    if (Dunmarrow::Battle::isOpeningBattle()) {
        const double begun = now();
        co_await followsTheGuide(m_traveller);
        m_secondsOfOpening = now() - begun;
    }
    co_await seesToHisTeam();
    while (!isEnough()) {
        int next = chooseMission();
        if (next == 0) { // the day's missions are used up
            co_await m_traveller.signsInAnew(kHoursUntilTomorrow);
            next = chooseMission();
        }
        // A second 0 means that even a new day offers nothing. ADD_FAILURE only records the
        // failure, so the script has to return by itself.
        if (next == 0 || m_battles.size() == kMostBattles) {
            ADD_FAILURE() << "He gives up, after " << m_battles.size() << " battles.";
            co_return;
        }
        co_await findsEnergy(standin::staminaCostOf(rowOf(next)));
        co_await fights(next);
        co_await seesToHisTeam();
    }
}

// Three battles of 40 s, with no opening and no waiting, make 3 * (40 + 20) = 180 s, which is 3
// minutes.
double Campaign::minutesPlayed() const {
    constexpr double kSecondsBetween = 20;
    double seconds = m_secondsOfOpening + m_secondsWaited;
    for (const Battle &battle : m_battles)
        seconds += battle.seconds + kSecondsBetween;
    return seconds / 60;
}

// --- Between battles

Script Campaign::seesToHisTeam() {
    using namespace chores;
    co_await goesHome(m_traveller);
    if (m_temper == Temper::hasty)
        co_await sweeps();
    // Stands between the guide's lessons in goesHome and his own chores: a growth first found here
    // counts as guided, one first found by the second call as his own.
    noteFirstTimes(true);
    co_await takesFreeSummons(m_traveller);
    if (m_temper == Temper::keen) {
        co_await claimsAchievements(m_traveller);
        co_await claimsStarRewards(m_traveller);
        co_await buysGold(m_traveller);
        co_await summonsForDiamonds(m_traveller);
    }
    for (const auto chore : {opensParcels, callsHeroesFromSouls, fillsTheTeam, dressesTheTeam})
        co_await chore(m_traveller);
    for (const Growth growth : kGrowths)
        co_await grows(m_traveller, growth);
    noteFirstTimes(false);
    // When a step has its material and lacks only gold, the chores below are left out, for they
    // would spend that gold. Refining is not saved for.
    const auto isSavedFor = [](Growth growth) { return growth != Growth::refining && lacksOnlyGold(growth); };
    if (std::ranges::any_of(kGrowths, isSavedFor))
        co_return;
    for (const auto chore : {trainsHeroes, raisesSkills, strengthensPieces})
        co_await chore(m_traveller);
}

// try_emplace keeps the first entry, so opened stays at the number of battles when the growth was
// first seen open, and battlesLater is set once. Open after 12 battles and tried after 15 gives 3.
void Campaign::noteFirstTimes(bool isAfterTheGuide) {
    const int battles = int(m_battles.size());
    for (const chores::Growth growth : chores::kGrowths | std::views::filter(chores::isOpen)) {
        FirstTime &first = m_firstTimes.try_emplace(growth, FirstTime{battles}).first->second;
        if (!first.battlesLater && wasTried(growth)) {
            first.battlesLater = battles - first.opened;
            first.wasGuided = isAfterTheGuide;
        }
    }
}

Script Campaign::sweeps() {
    constexpr int kAllStars = 3;
    while (player().GetLevel() >= LevelFunctionLimit.Open_SaoDang) {
        // Chosen anew each round, since a sweep uses up attempts. Without a mission the cost is 0,
        // so nothing is eaten and he stops.
        const int best = bestMissionWon(kAllStars), cost = best ? standin::staminaCostOf(rowOf(best)) : 0;
        co_await eats(cost);
        if (best == 0 || player().GetCurTili() < cost)
            co_return;
        co_await chores::sweeps(m_traveller, best);
    }
}

Script Campaign::eats(int needed) {
    // Ends also when the last meal did not raise the energy, as happens without food. The -1 lets
    // the first meal be tried.
    for (int before = -1; player().GetCurTili() < needed && player().GetCurTili() > before;) {
        before = player().GetCurTili();
        co_await chores::eats(m_traveller);
    }
}

Script Campaign::findsEnergy(int needed) {
    co_await eats(needed);
    // Food comes first, and only the time after it counts as waiting.
    const double begun = now();
    co_await m_traveller.until(
        "energy", [needed] { return player().GetCurTili() >= needed; }, 2 * standin::kHour);
    m_secondsWaited += now() - begun;
}

// --- Battles

Script Campaign::fights(int mission) {
    const CWarFront &war = CWarFront::getInstance();
    // Taken before the fight, as isWorthATry will compare it with the power he has when he
    // chooses.
    const int power = player().GetDeckBattleValue();
    co_await entersMission(m_traveller, mission);
    double seconds = 0;
    co_await timesTheFight(m_traveller, seconds);
    const int stars = war.getWarSuccessFlag() ? war.GetWarStars() : 0;
    if (stars == 0)
        m_powerAtDefeat[mission] = power;
    // clearsTheView returns at once when nothing is shown, so one of these layers must be there
    // before it is called.
    co_await m_traveller.until("the result", [] {
        return Traveller::find("sljianglilayer") || Traveller::find("battle_faillayer") || Traveller::find("plotlayer");
    });
    co_await chores::clearsTheView(m_traveller);
    m_battles.push_back({mission, stars, seconds, player().GetLevel()});
    if (onBattle)
        onBattle(m_battles.back());
}

// --- Which one; 0 for none

// For a hero of the team who has come to the last level of his form.
static bool lacksSouls(int line) {
    const CHero *hero = player().GetHeroById(line);
    return hero && hero->IsHeroOndeck() && hero->IsReachMaxLvl() && !hero->priceOfBreakThrough();
}

// For one of the first evolutions of a hero of the team. The later ones take more than a day's missions give.
static bool lacksMaterial(int item) {
    constexpr int kLastStep = 4;
    // A hero at evolution level 3 looks for step 4, the last that counts; at level 4 he would need
    // step 5, and no mission is sought for that.
    return table("HeroEvolutionMaterial").find([item](const TableRow &step) {
        std::vector<CHero *> team;
        player().GetDeckHeroes(team, 0);
        const auto isNextFor = [&step](const CHero *hero) {
            return hero->GetRace() == step["race"] && hero->GetEvoLvl() + 1 == step["step"];
        };
        const std::vector<int> items = step.all("items"); // each with its number
        for (std::size_t i = 0; i < items.size(); i += 2)
            if (items[i] == item && itemsHeld(item) < items[i + 1])
                return step["step"] <= kLastStep && std::ranges::any_of(team, isNextFor);
        return false;
    });
}

// The next ordinary mission goes before the next elite one. The keen one then looks for souls, and
// for material only if the next mission was lost, which a power above 0 tells. The last resort is
// a mission already won.
int Campaign::chooseMission() {
    const standin::Missions &missions = m_traveller.serversPlayer().part<standin::Missions>();
    if (isWorthATry(missions.current))
        return missions.current;
    if (table("MissionBaseData").has(missions.currentElite) && isWorthATry(missions.currentElite))
        return missions.currentElite;
    int mission = 0;
    if (m_temper == Temper::keen)
        mission = missionThatGives(standin::Kind::Souls, lacksSouls);
    if (m_temper == Temper::keen && mission == 0 && m_powerAtDefeat[missions.current] > 0)
        mission = missionThatGives(standin::Kind::Item, lacksMaterial);
    if (mission == 0)
        mission = bestMissionWon();
    return mission;
}

// He comes back to a defeat when he is clearly stronger.
bool Campaign::isWorthATry(int mission) {
    // Beaten with a power of 1000, he comes back at 1080. A mission that was not lost has 0 here,
    // which doesn't hold him back.
    constexpr double kStronger = 1.08;
    return player().GetLevel() >= rowOf(mission).at("kind", 3) && hasAttemptsAt(mission) &&
           player().GetDeckBattleValue() >= m_powerAtDefeat[mission] * kStronger;
}

bool Campaign::hasAttemptsAt(int mission) {
    return m_traveller.serversPlayer().part<standin::TodaysAttempts>().missions[mission].used <
           rowOf(mission).at("costs", 1);
}

// Goes from the last row to the first, so the furthest mission wins. Rewards lie in pairs, hence
// the step of 2. Only missions already won count.
int Campaign::missionThatGives(standin::Kind kind, bool (*isWanted)(int id)) {
    for (const TableRow &mission : table("MissionBaseData").rows() | std::views::reverse) {
        const std::vector<int> rewards = mission.all("reward"); // kind and id
        for (std::size_t i = 0; i < rewards.size(); i += 2)
            if (standin::Kind(rewards[i]) == kind && isWanted(rewards[i + 1]) && starsOf(mission.id()) > 0 &&
                isWorthATry(mission.id()))
                return mission.id();
    }
    return 0;
}

// stars is the fewest he must have there: 1 for any victory, 3 for a sweep.
int Campaign::bestMissionWon(int stars) {
    constexpr int kOrdinary = 1;
    for (const TableRow &mission : table("MissionBaseData").rows() | std::views::reverse)
        if (mission["kind"] == kOrdinary && starsOf(mission.id()) >= stars && isWorthATry(mission.id()))
            return mission.id();
    return 0;
}

int Campaign::starsOf(int mission) {
    const std::map<int, int> &stars = m_traveller.serversPlayer().part<standin::Missions>().stars;
    return stars.contains(mission) ? stars.at(mission) : 0;
}
