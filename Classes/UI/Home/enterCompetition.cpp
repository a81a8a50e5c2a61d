/*
 * Lets a player into the arena once his level suffices. The first call only opens the screen; with
 * the screen there, the call asks the server for the rankings and opponents.
 */
#include "Classes/UI/Home/enterCompetition.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/CRankListData.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/TipsMessage.h"

using namespace Dunmarrow;

void enterCompetition() {
    constexpr std::uint32_t kTooEarly = 119;
    const int openLevel = LevelFunctionLimit.Open_Arena;
    if (Data::CPlayer::getInstance().GetLevel() < openLevel)
        return ShowTipsMessage(formatString(GetString(kTooEarly), openLevel));
    if (!HasInterface(CompetitionInterface)) // nobody would take the answer
        return OpenInterface(CompetitionInterface);
    // The waiting layer comes up only if both requests were accepted.
    if (requestArenaRanks())
        AddNetDelayLayer(true);
}

bool requestArenaRanks() {
    constexpr int kArena = 3;
    // The kind of list and the screen to open later are noted before anything is sent, so that
    // they are in place when the answers arrive.
    CRankListData::getInstance().setRankListLayerType(0);
    CRankListData::getInstance().setRankType(kArena);
    CCompetitionRankData::getInstance().setOpenLaterType(CCompetitionRankData::OpenArena);
    return SendRequest(kArenaRanking) && SendRequest(kArenaOpponents);
}
