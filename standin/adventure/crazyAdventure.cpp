// The crazy adventure: floors of three stages, each won with as many stars as the battle that he chose was hard.

#include "standin/Hooks.h"
#include "standin/Replies.h"
#include "standin/adventure/Adventure.h"
#include "standin/battles/Battles.h"
#include "standin/ranks/Ranks.h"
#include "standin/shared/Awards.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Goods.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"

#include <numeric>

namespace standin {

static constexpr int kStages = 3;    // of a floor
static constexpr int kMostStars = 3; // at a stage, which has a battle for each

// Counts stages from 0 through all floors: floor 2, stage 1 is 3.
static int stageIndex(int floor, int stage) {
    return (floor - 1) * kStages + stage - 1;
}

static const std::vector<TableRow> &battles() {
    return table("CrazyAdventureData").rows();
}

// Relies on the order of the rows, not on their ids: by floor, then stage, then stars. Floor 2,
// stage 1 with 3 stars is row 3 * 3 + 3 - 1 = 11. Stars must be 1 to 3, as 0 would hit a row of
// the stage before.
static const TableRow &battleOf(const CrazyRun &run, int stars) {
    return battles().at(stageIndex(run.floor, run.stage) * kMostStars + stars - 1);
}

static std::uint64_t floorBit(int floor) {
    return std::uint64_t{1} << (floor - 1);
}

int CrazyRun::starsWon() const {
    return std::reduce(stars.begin(), stars.end());
}

// Floor 2 has the indexes 3 to 5. Stages that aren't won yet are missing from the list and add
// nothing.
int CrazyRun::starsOfFloor(int which) const {
    int sum = 0;
    for (int index = stageIndex(which, 1); index <= stageIndex(which, kStages) && index < std::ssize(stars); ++index)
        sum += stars[index];
    return sum;
}

// A floor that falls short takes the mark from the one above it, as in the client.
static void leaveFloor(Player &player, CrazyRun &run) {
    // Must run once the last stage's stars are in the list. With 9 stars, floor 2 sets its own bit
    // 1; with 8 it clears bit 2, that of floor 3, and leaves its own alone.
    std::uint64_t &perfect = player.part<PerfectFloors>().bits;
    if (run.starsOfFloor(run.floor) == kStages * kMostStars)
        perfect |= floorBit(run.floor);
    else
        perfect &= ~floorBit(run.floor + 1);
    // Behind the last floor the floor number stays and the stage becomes 4, which runningRun()
    // turns down.
    if (run.floor == std::ssize(battles()) / (kStages * kMostStars))
        return void(++run.stage);
    ++run.floor;
    run.stage = 1;
}

// Moves the run on, so whatever is needed of the stage just won has to be read before the call.
static void winStage(Player &player, int stars) {
    CrazyRun &run = player.part<CrazyRun>();
    // Makes the list end right before this stage, so that the new entry lands at the stage's own
    // index.
    run.stars.resize(stageIndex(run.floor, run.stage));
    run.stars.push_back(stars);
    count(player, Deed::AdventureStar, stars);
    int &best = player.part<Feats>().adventureStars;
    best = std::max(best, run.starsWon());
    if (run.stage < kStages)
        ++run.stage;
    else
        leaveFloor(player, run);
}

static Payload grantCrystals(Player &player, int count) {
    const Awards awards = grant(player, {{Kind::Item, kEncoreTicket, count}});
    // The reply has a fixed place for one award, so an empty one stands in when nothing was
    // granted.
    return awardRecord(awards.empty() ? Award{} : awards.front());
}

// What it returns is the player's own run and no copy: it changes under the caller when a stage is
// won.
static CrazyRun &runningRun(Player &player) {
    requireOpen(player, "Open_Crazy");
    CrazyRun &run = player.part<CrazyRun>();
    require(!hasFlag(player, Flag::AdventureLost) && run.stage <= kStages, Refusal::NoChallengesLeft);
    return run;
}

static void startStage(Player &player, Fields request) {
    const int floor = request.u8(), stage = request.u8();
    const CrazyRun &run = runningRun(player);
    require(floor == run.floor && stage == run.stage, Refusal::NoSuchBattle);
    // The subject lets endStage() tell whether the battle was fought for the stage that the client
    // reports.
    beginBattle(player, {.kind = BattleKind::CrazyAdventure, .subject = stageIndex(floor, stage)});
    count(player, Deed::AdventureBegun);
    player.send(kCrazyAdventureStart);
}

// The reply has no place for gold, so what the fight has dropped is among the drops.
static void endStage(Player &player, Fields request) {
    const int floor = request.u8(), stage = request.u8(), stars = std::min(request.u8(), kMostStars);
    const std::optional<OpenBattle> battle = endBattle(player, BattleKind::CrazyAdventure);
    const CrazyRun &run = player.part<CrazyRun>();
    // The run must still be at the stage too. A victory reported twice finds it moved on and
    // doesn't count again.
    const bool counts =
        battle && battle->subject == stageIndex(floor, stage) && floor == run.floor && stage == run.stage;
    // A defeat gets no reply. The flag makes runningRun() refuse further stages.
    if (stars == 0)
        return counts ? setFlag(player, Flag::AdventureLost) : void();
    // The client still gets its reply, only with nothing in it.
    if (!counts)
        return sendVictory(player, {}, kCrazyAdventureResult, awardRecord({}));

    // Looked up before winStage(), after which the run points to the next stage.
    const TableRow &won = battleOf(run, stars);
    winStage(player, stars);
    gain(player, Kind::Reputation, won["reputation"]);
    Rewards drops = dropsOf(*battle);
    drops.push_back({Kind::Gold, 0, battle->extraGold});
    sendVictory(player, drops, kCrazyAdventureResult, grantCrystals(player, won["crystals"]));
}

// Of the reputation he gets only that of the last stage.
static void passFloor(Player &player, Fields) {
    const CrazyRun &run = runningRun(player);
    require(player.part<PerfectFloors>().bits & floorBit(run.floor), Refusal::RewardNotReached);
    int crystals = 0, reputation = 0;
    // winStage() moves run.stage along with this counter, but sets it back to 1 or on to 4 at the
    // end of the floor, so the loop can't go by run.stage. From stage 2 on, he gets the crystals
    // of stages 2 and 3 and the reputation of stage 3.
    for (int stage = run.stage; stage <= kStages; ++stage) {
        crystals += battleOf(run, kMostStars)["crystals"];
        reputation = battleOf(run, kMostStars)["reputation"];
        winStage(player, kMostStars);
    }
    gain(player, Kind::Reputation, reputation);
    player.send(kPassCrazyAdventureFloor, grantCrystals(player, crystals));
}

// An offer's id is also its price in stars, and its percents are listed by property. With 10 stars
// won and 6 spent, offer 3 brings the spent ones to 9 and goes through. Repeated purchases for a
// property add up.
static void buyBuff(Player &player, Fields request) {
    const TableRow &offer = table("CrazyAdventureAddBuff").at(request.u8(), Refusal::NotForSale);
    const int property = request.u8();
    CrazyRun &run = player.part<CrazyRun>();
    require(property < std::ssize(run.buffs), Refusal::NotForSale);
    run.spentStars += offer.id();
    require(run.spentStars <= run.starsWon(), Refusal::TooFewAdventureStars);
    run.buffs[property] += offer.at("percents", property);
}

static void sendRun(Player &player) {
    const CrazyRun &run = player.part<CrazyRun>();
    Payload state;
    state.u8(run.floor).u8(run.stage).u16(player.part<Feats>().adventureStars);
    state.u16(run.starsWon()).u16(run.spentStars).u8(run.resets);
    for (const int percent : run.buffs)
        state.i32(percent);
    // The stars come behind their count, as the list grows with the run; the buffs before it are
    // fixed in number and need none.
    state.u64(player.part<PerfectFloors>().bits).u8(int(run.stars.size()));
    for (const int stars : run.stars)
        state.u8(stars);
    player.send(kCrazyAdventureState, state);
}

static std::int64_t starsOfRun(Player &player) {
    return player.part<CrazyRun>().starsWon();
}

// These static objects enter the functions when the program starts; nothing else in this file
// calls them.
static const OwnValue s_ownStars(Ranking::CrazyAdventure, starsOfRun);
static const Replies s_replies{{kCrazyAdventureStart, startStage},
                               {kCrazyAdventureResult, endStage},
                               {kPassCrazyAdventureFloor, passFloor},
                               {kBuyCrazyAdventureBuff, buyBuff}};
static const OnTheWayIn s_onTheWayIn(sendRun);

} // namespace standin
