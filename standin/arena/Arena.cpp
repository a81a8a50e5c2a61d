#include "standin/arena/Arena.h"

#include "standin/Hooks.h"

namespace standin {

static void writeArena(Player &player, Payload &record) {
    const Arena &arena = player.part<Arena>();
    record.at(192).i32(arena.place);
    record.at(222).i32(player.secondsUntil(arena.nextChallenge));
}

static const RecordFields s_recordFields(writeArena);

} // namespace standin
