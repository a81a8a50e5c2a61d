#include "standin/alliances/Alliances.h"

#include "standin/Hooks.h"

namespace standin {

static void writeAlliance(Player &player, Payload &record) {
    const AllianceDay &today = player.part<AllianceDay>();
    record.at(230).i32(player.part<Membership>().allianceId).u8(today.donations).u8(today.boxesOpened);
}

static const RecordFields s_recordFields(writeAlliance);

} // namespace standin
