// Battles that may be fought a few times each day: hunts for material, event copies and the festival.

#include "standin/Replies.h"
#include "standin/battles/Battles.h"
#include "standin/shared/Counting.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Missions.h"

namespace standin {

static void startActivity(Player &player, Fields request) {
    const TableRow &mission = table("MissionBaseData").at(request.i32(), Refusal::NoSuchBattle);
    const TableRow &activity = table("GameActivity").at(request.u16(), Refusal::ActivityNotOpen);
    // The client names both, so the mission has to be in the activity's own list; otherwise it
    // could be fought on the attempts of another activity.
    require(std::ranges::count(activity.all("missions"), mission.id()) > 0, Refusal::ActivityNotOpen);
    require(player.part<TodaysAttempts>().activities[activity.id()].used < activity["dailyChallenges"],
            Refusal::NoChallengesLeft);
    requireLevelAndStamina(player, mission);

    // Drawn here and kept with the battle, so that the flags sent now and the drops given at the
    // end come from the same draw.
    const OpenBattle battle{BattleKind::Activity, mission.id(), activity.id(), drawDrops(player, mission)};
    beginBattle(player, battle);
    count(player, isHunt(activity.id()) ? Deed::HuntBegun : Deed::EventCopyBegun);
    player.send(kActivityStart, dropFlags(battle));
}

// A hunt that is lost costs nothing. An event copy counts however it ends, and what has fallen is the player's.
static void endActivity(Player &player, Fields request) {
    // Declarators are evaluated from left to right, so their order is the order of the fields in
    // the request.
    const int mission = request.i32(), activity = request.u16(), isWon = request.u8();
    // Closed before the outcome is looked at, so that a lost hunt doesn't stay open either.
    const std::optional<OpenBattle> battle = endBattle(player, BattleKind::Activity);
    if (!isWon && isHunt(activity))
        return;
    if (!battle || battle->mission != mission || battle->subject != activity)
        return sendSpoils(player, kActivityResult);

    // Stamina and the attempt are taken only now; the start merely checks them.
    payStamina(player, staminaCostOf(battle->row()));
    sendStamina(player);
    ++player.part<TodaysAttempts>().activities[activity].used;
    count(player, Deed::WaveBeaten, battle->row()["waves"]);
    if (!isHunt(activity))
        count(player, Deed::EventCopyEnded);
    // Comes last, since sending the spoils can raise the level. A lost event copy that dropped 500
    // gold pays those 500, with no experience and no drops.
    sendSpoils(player, kActivityResult, isWon ? spoilsOf(*battle) : Spoils{.gold = battle->extraGold});
}

static void startFestival(Player &player, Fields) {
    require(player.part<TodaysAttempts>().festival < config("FestivalLimt", "ChallengeTime"),
            Refusal::NoChallengesLeft);
    const TableRow &mission = table("MissionBaseData").at(config("FestivalLimt", "ChallengeID"));
    beginBattle(player, {.kind = BattleKind::Festival, .mission = mission.id(), .drops = drawDrops(player, mission)});
    player.send(kFestivalStart);
}

static void endFestival(Player &player, Fields) {
    Rewards drops;
    if (const std::optional<OpenBattle> battle = endBattle(player, BattleKind::Festival)) {
        ++player.part<TodaysAttempts>().festival;
        drops = dropsOf(*battle);
        // Gold joins the list because this reply has no field of its own for it; sendVictory then
        // grants it with the rest.
        drops.push_back({Kind::Gold, 0, goldOf(*battle)});
    }
    sendVictory(player, drops, kFestivalResult);
}

static const Replies s_replies{{kActivityStart, startActivity},
                               {kActivityResult, endActivity},
                               {kFestivalStart, startFestival},
                               {kFestivalResult, endFestival}};

} // namespace standin
