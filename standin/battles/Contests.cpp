/*
 * Puts today's boss and wizard counters into the player record, one byte each, at the offsets
 * given here.
 */
#include "standin/battles/Contests.h"

#include "standin/Hooks.h"

namespace standin {

static void writeContests(Player &player, Payload &record) {
    const Contests &contests = player.part<Contests>();
    record.at(144).u8(contests.bossAttacks).u8(contests.bossRevives);
    record.at(196).u8(contests.wizardEntries);
}

static const RecordFields s_recordFields(writeContests);

} // namespace standin
