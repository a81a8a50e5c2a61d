#include "standin/events/Events.h"

#include "standin/Player.h"
#include "standin/Replies.h"
#include "standin/Tables.h"
#include "standin/shared/Role.h"

#include <algorithm>

namespace standin {

static int carnivalSeconds(Player &player) {
    return int(std::max<std::int64_t>(player.part<Role>().created + 7 * kDay - player.now(), 0));
}

// The last day of the carnival is the seventh; then it is over.
static bool hasBegun(Player &player, EventKind kind) {
    const int seconds = carnivalSeconds(player);
    const auto &tasks = table("SevenDay").rows();
    const auto task = std::ranges::find_if(tasks, [&](const TableRow &row) { return int(row["type"]) == kind; });
    return seconds > 0 && task != tasks.end() && 7 - seconds / kDay >= (*task)["day"];
}

void countForEvents(Player &player, EventKind kind, int amount) {
    Events &events = player.part<Events>();
    events.limited[kind] += amount;
    if (hasBegun(player, kind))
        events.carnival[kind] += amount;
}

static void sendCarnival(Session &session) {
    const auto &counts = session.player().part<Events>().carnival;
    Payload message;
    message.i32(carnivalSeconds(session.player())).u8(Events::kKinds - 1);
    for (int kind = 1; kind < Events::kKinds; ++kind)
        message.i32(counts[kind]);
    session.send(2, 37, message.u8(0)); // no reward received
}

// They run for a week, one after the other.
static void sendLimitedActivities(Session &session) {
    constexpr int kShown[] = {2, DiamondsSpent};
    const int secondsLeft = 7 * kDay - int(session.player().now() % (7 * kDay));
    Payload message;
    message.u8(std::size(kShown));
    for (const int kind : kShown)
        message.u8(kind).i32(session.player().part<Events>().limited[kind]).i32(secondsLeft);
    session.send(2, 39, message.u8(0));
    session.send(2, 38, Payload().i32(secondsLeft).u16(0)); // the activity for battle values
}

static void sendAdventure(Session &session) {
    session.send(2, 27, Payload(42).at(0).u8(1).u8(1)); // at the foot of the tower
}

static void sendAchievements(Session &session) {
    session.send(2, 19, Payload().u16(0)); // no reward received
}

static const Arrival s_arrivals[] = {Arrival(sendCarnival), Arrival(sendLimitedActivities), Arrival(sendAdventure),
                                     Arrival(sendAchievements, Arrival::inside)}; // which missions are won counts

} // namespace standin
