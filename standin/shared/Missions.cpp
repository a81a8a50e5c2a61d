/*
 * Tells the client how far the player is on the map and how often he has tried missions and
 * activities today. The activities go out by a hook on the way in, and the arena and festival
 * counts become part of the player record.
 */
#include "standin/shared/Missions.h"

#include "standin/Hooks.h"
#include "standin/MessageNames.h"
#include "standin/Tables.h"

namespace standin {

// Looks without adding an entry: an id that wasn't tried today counts as no attempts and no
// resets.
static Attempts attemptsAt(const std::map<int, Attempts> &all, int id) {
    return all.contains(id) ? all.at(id) : Attempts();
}

void sendMissions(Player &player) {
    const Missions &missions = player.part<Missions>();
    Payload message;
    message.i32(missions.current).i32(missions.currentElite).i32(std::ssize(missions.stars));
    // Goes by the stars, so a mission with attempts but no stars isn't listed.
    for (const auto &[id, stars] : missions.stars) {
        const auto [used, resets] = attemptsAt(player.part<TodaysAttempts>().missions, id);
        message.i32(id).u8(used).u8(resets).u8(stars);
    }
    player.send(kMissionProgress, message);
}

static void sendActivities(Player &player) {
    const auto &activities = table("GameActivity").rows();
    Payload message;
    message.u8(int(activities.size()));
    // Every row of the table is sent, tried or not, and their number must fit the one byte before
    // them.
    for (const TableRow &activity : activities) {
        const auto [used, resets] = attemptsAt(player.part<TodaysAttempts>().activities, activity.id());
        message.u16(activity.id()).u8(used).u8(resets);
    }
    player.send(kActivityAttempts, message);
}

static void writeAttempts(Player &player, Payload &record) {
    const TodaysAttempts &today = player.part<TodaysAttempts>();
    record.at(105).u8(today.arena.used).u8(today.arena.resets);
    record.at(221).u8(today.festival);
}

static const OnTheWayIn s_onTheWayIn(sendActivities);
static const RecordFields s_recordFields(writeAttempts);

} // namespace standin
