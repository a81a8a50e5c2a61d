/*
 * Decides where a player who wants to see the alliances goes, by level and membership, and keeps
 * the last ranking for other screens. Signing out empties that ranking.
 */
#include "Classes/UI/Alliance/AllianceScreens.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/SignOutReset.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/MessageNames.h"

using Dunmarrow::Data::CPlayer;
using Dunmarrow::GameNet::_SSCGuildListData;

static std::vector<_SSCGuildListData> s_ranking;

static const SignOutReset s_reset([] {
    s_ranking.clear();
    g_bAllianceHomeIsAsked = true;
});

void enterAlliance() {
    constexpr std::uint32_t kTooEarly = 249;
    const CPlayer &player = CPlayer::getInstance();
    const int openLevel = LevelFunctionLimit.Open_AllianceEvent;
    if (player.GetLevel() < openLevel)
        return ShowTipsMessage(say(kTooEarly, openLevel).c_str());
    if (!player.IsBelongAlliance())
        return OpenInterface(NotAllianceMemberInterface);
    // The flag is set only when the request has left. The home screen then skips its own request
    // once; after a failure it still asks for itself.
    if (askForAllianceHome(kAllianceInfo))
        g_bAllianceHomeIsAsked = true;
}

std::span<const _SSCGuildListData> getAllianceRanking() {
    return s_ranking;
}

void setAllianceRanking(std::vector<_SSCGuildListData> alliances) {
    s_ranking = std::move(alliances);
}
