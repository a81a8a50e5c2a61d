// The missions of the maps, ordinary and elite: fought, and swept.

#include "standin/shared/Missions.h"
#include "standin/Replies.h"
#include "standin/battles/Battles.h"
#include "standin/shared/Awards.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Purse.h"

namespace standin {

static constexpr int kOrdinary = 1, kElite = 2; // the first of a mission's kind
// Stored in currentElite once no chapter has a later elite mission; playableMission then lets
// every elite id through.
static constexpr int kAllEliteMissionsWon = 12657;
static constexpr int kAllStars = 3;

// The ids of both kinds rise in the order in which they open.
static const TableRow &playableMission(Player &player, int id, int rounds) {
    const TableRow &mission = table("MissionBaseData").at(id, Refusal::NoSuchBattle);
    const Missions &missions = player.part<Missions>();
    require(mission["kind"] == kOrdinary || mission["kind"] == kElite, Refusal::NoSuchBattle);
    // currentElite is 0 until the elite missions begin, and that refuses them all.
    if (mission["kind"] == kElite)
        require(id <= missions.currentElite || missions.currentElite == kAllEliteMissionsWon, Refusal::EliteNotReached);
    else
        require(id <= missions.current, Refusal::MissionNotReached);
    // With a limit of 3 and 2 used, one more round passes and two are refused.
    require(player.part<TodaysAttempts>().missions[id].used + rounds <= mission.at("costs", 1),
            Refusal::NoAttemptsLeft);
    requireLevelAndStamina(player, mission, rounds);
    return mission;
}

static void payAndCount(Player &player, const TableRow &mission, int rounds) {
    payStamina(player, rounds * staminaCostOf(mission));
    player.part<TodaysAttempts>().missions[mission.id()].used += rounds;
    count(player, mission["kind"] == kElite ? Deed::EliteWon : Deed::MissionWon, rounds);
}

// After the last ordinary mission that one stays. The elite ones begin when the first page of the map is left.
static void openMissionAfter(Missions &missions, int won) {
    const Table &chapters = table("ChapterData");
    // Only a win at the furthest mission of either kind moves that mark; repeating an earlier one
    // leaves both as they are.
    if (won == missions.currentElite) {
        const TableRow *next = chapters.find([won](const TableRow &row) { return row["eliteMission"] > won; });
        missions.currentElite = next ? (*next)["eliteMission"] : kAllEliteMissionsWon;
    } else if (won == missions.current) {
        const TableRow *next = table("MissionBaseData").find([won](const TableRow &row) {
            return row["kind"] == kOrdinary && row.id() > won;
        });
        missions.current = next ? next->id() : won;
        // The id without its last two digits is the chapter: 203 gives chapter 2. Until a chapter
        // with a bigId above 1 is reached, currentElite stays 0.
        if (missions.currentElite == 0 && chapters.at(missions.current / 100)["bigId"] > 1)
            missions.currentElite = chapters.rows().front()["eliteMission"];
    }
}

static void startMission(Player &player, Fields request) {
    const TableRow &mission = playableMission(player, request.i32(), 1);
    // contains() leaves the map alone, where [] would add an entry and so make the mission look
    // won.
    const bool isFirstWin = !player.part<Missions>().stars.contains(mission.id());
    const OpenBattle battle{
        .kind = BattleKind::Mission, .mission = mission.id(), .drops = drawDrops(player, mission, isFirstWin)};
    beginBattle(player, battle);
    player.send(kMissionStart, dropFlags(battle));
}

static void endMission(Player &player, Fields request) {
    const int id = request.i32(), isWon = request.u8(), stars = request.u8();
    // The battle is taken out before the result is judged, so a loss closes it too, without cost
    // or reply.
    const std::optional<OpenBattle> battle = endBattle(player, BattleKind::Mission);
    if (!isWon)
        return;
    if (!battle || battle->mission != id)
        return sendSpoils(player, kMissionResult);

    payAndCount(player, battle->row(), 1);
    count(player, Deed::WaveBeaten, battle->row()["waves"]);
    Missions &missions = player.part<Missions>();
    // Reported stars are forced into 1 to 3 and the best result stays: 0 counts as 1, and a 2
    // after a 3 leaves 3.
    missions.stars[id] = std::max(missions.stars[id], std::clamp(stars, 1, kAllStars));
    openMissionAfter(missions, id);
    sendSpoils(player, kMissionResult, spoilsOf(*battle));
}

static void sweepMission(Player &player, Fields request) {
    constexpr int kMostRounds = 10;
    // The request holds the rounds first and then the id, and the declarators read them in that
    // order.
    const int rounds = request.u8(), id = request.i32();
    require(rounds >= 1 && rounds <= kMostRounds, Refusal::NoAttemptsLeft);
    requireOpen(player, "Open_SaoDang");
    const TableRow &mission = playableMission(player, id, rounds);
    const std::map<int, int> &stars = player.part<Missions>().stars;
    // contains() goes first because at() throws for a mission that has no stars yet.
    require(stars.contains(id) && stars.at(id) == kAllStars, Refusal::TooFewStarsToSweep);

    payAndCount(player, mission, rounds);
    const int experience = rounds * experienceOf(mission), gold = rounds * goldOf(mission);
    addExperience(player, experience);
    gain(player, Kind::Gold, gold);
    // Each round gets its own draw and its own message. For three rounds the client receives three
    // lists of drops, then one reply with the summed experience and gold.
    for (int round = 0; round < rounds; ++round)
        player.send(kSweepRunDrops, awardList(grant(player, drawDrops(player, mission))));
    player.send(kSweepMission, Payload().i32(experience).i32(gold));
    // Left until the reply is out, the same order in which sendVictory ends a battle.
    levelUp(player);
}

static const Replies s_replies{
    {kMissionStart, startMission}, {kMissionResult, endMission}, {kSweepMission, sweepMission}};

} // namespace standin
