// What the maps ask for, beside battles.

#include "Classes/Battle/Results/BattleResults.h"
#include "Classes/Data/Player/CBoxDropData.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/CurrentBattle.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Game/Awards.h"
#include "Classes/Messages/Reader.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/UI/Adventure/CBattleLvRewardLayer.h"
#include "Classes/UI/Adventure/CEliteInnerLayer.h"
#include "Classes/UI/Adventure/CSaoDangEndLayer.h"

using namespace Dunmarrow;

// The drops of its runs have come before it.
static void Recv_NET_GS_BATTLE_SWEEP_RESULT(Reader &reader) {
    // The message doesn't say which mission was swept, so the id has to be taken from the layer
    // that asked.
    const int missionId = CEliteInnerLayer::takeSweptMission();
    const std::int32_t experience = reader.PopRef<std::int32_t>();
    // The experience stands first in the message and this value second, so the two reads can't
    // change places.
    g_nBattleResultValue = reader.PopRef<std::int32_t>();
    g_nBattleResultExp = experience;

    Data::CPlayer &player = Data::CPlayer::getInstance();
    // The number of runs isn't in the message either: it comes from the drops stored before. Five
    // runs of a mission that costs 6 take 30 stamina.
    const int rounds = CBoxDropData::getInstance().GetSaoDangSumTimes();
    player.AddExp(experience);
    // For an id without a table entry no stamina is taken, but the attempts and wins below are
    // still counted.
    if (const SMissionBaseData *mission = CGameDataManager::getInstance().GetBaseMissionData(missionId))
        player.SubCurTili(rounds * mission->staminaCost);
    CGmameResetBuyTimesData::getInstance().changeMissionChallengeTimes(missionId, CGmameResetBuyTimesData::Attempts,
                                                                       rounds);
    countMissionsWon(missionId, rounds);
    // Comes last, when the result values, the player and the counters are all up to date.
    showSweepResult();
}

static void Recv_NET_GS_AWARD_CHAPTER_STARS(Reader &reader) {
    ReadAwardItems(reader, true);
    CBattleLvRewardLayer::onRewardReceived();
}

static constexpr MessageHandler kHandlers[] = {{kSweepMission, Recv_NET_GS_BATTLE_SWEEP_RESULT},
                                               {kClaimStarReward, Recv_NET_GS_AWARD_CHAPTER_STARS}};
static const MessageTable s_table(kHandlers);
