#include "standin/heroes/Summons.h"

#include "standin/Hooks.h"
#include "standin/Tables.h"

namespace standin {

static void writeSummons(Player &player, Payload &record) {
    constexpr int kOneForGold = 0;
    const int left = table("HeroLottery").at(kOneForGold)["freeTimes"] - player.part<FreeGoldSummons>().used;
    record.at(76).i32(kDay).i32(player.secondsUntil(player.part<FreeDiamondSummon>().next)).u8(left);
}

static const RecordFields s_recordFields(writeSummons);

} // namespace standin
