#include "Classes/UI/Alliance/AllianceScreens.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/SignOutReset.h"
#include "Classes/Game/TipsMessage.h"

using Dunmarrow::Data::CPlayer;

static const SignOutReset s_reset([] {
    g_bAllianceOpenHome = false;
    g_bAllianceHomeIsAsked = true;
});

void enterAlliance() {
    constexpr std::uint32_t kTooEarly = 249;
    const CPlayer &player = CPlayer::getInstance();
    const int openLevel = LevelFunctionLimit.Open_AllianceEvent;
    if (player.GetLevel() < openLevel)
        return ShowTipsMessage(formatString(GetString(kTooEarly), openLevel));
    if (!player.IsBelongAlliance())
        return OpenInterface(NotAllianceMemberInterface);
    if (!HasInterface(AllianceHomeInterface)) // nobody would take the answer
        return OpenInterface(AllianceHomeInterface);
    SendRequestAndWait(kAllianceInfo);
    g_bAllianceOpenHome = true;
    g_bAllianceHomeIsAsked = true;
}
