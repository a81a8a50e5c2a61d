/*
 * Takes the name of a new player's character and asks the server to create it. The figure chosen
 * before, in g_selectRoleIndex, stands beside the entry while the screen is up. A name may be
 * typed or drawn at random, and both go through the same checks in OnCreateButton().
 */
#include "Classes/UI/Login/CCreateNameLayer.h"

#include "Classes/Channel/ChannelAccount.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/SensitiveWords.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/PlayerLook.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/ServerConnections.h"
#include "Classes/UI/Shared/SharedTexts.h"

#include <cstring>

using namespace orvel2d;

namespace Dunmarrow {

static const InterfaceScreen<CCreateNameLayer> s_screen(CreateRoleInterface);

bool CCreateNameLayer::init() {
    if (!initializeLayerFromJsonFile("json/createnamelayer.json"))
        return false;
    m_name = findEntry(8, m_layout);
    m_name->setTouchEnabled(true);
    onQuietTap(2, [this] { m_name->setText(CGameDataManager::getInstance().GetRandRoleNameBase()); });
    onTap(3, [this] { OnCreateButton(); });
    onTap(10, [] { OpenInterface(SelectRoleInterface); });
    return true;
}

void CCreateNameLayer::onEnter() {
    CGameBaseLayer::onEnter();
    ShowRoleFigure();
}

void CCreateNameLayer::onExit() {
    // onEnter() shows the figure anew, so it is taken away with each exit.
    m_figure.remove();
    CGameBaseLayer::onExit();
}

void CCreateNameLayer::ShowRoleFigure() {
    constexpr int kInFront = 1000;
    constexpr float kScale = 0.8f;
    // The negative width mirrors the first figure; the second stands as it was drawn.
    m_figure.show(m_layout, kInFront, GetRoleFigure(g_selectRoleIndex), {384, 625},
                  g_selectRoleIndex == 0 ? -kScale : kScale, kScale);
}

void CCreateNameLayer::OnCreateButton() {
    constexpr std::size_t kShortest = 4, kLongest = 18; // in bytes: two to six Chinese characters
    constexpr std::uint32_t kForbidden = 1, kTooShort = 2, kTooLong = 3;
    const char *name = m_name->getStringValue();
    // strlen() counts bytes, not characters. In UTF-8 a single Chinese character has three and is
    // too short, six have 18 and just fit, and four plain letters are enough.
    const std::size_t length = std::strlen(name);
    if (IsContainSensitiveWord(name))
        return ShowTipsMessage(GetString(kForbidden));
    if (length < kShortest)
        return ShowTipsMessage(GetString(kTooShort));
    if (length > kLongest)
        return ShowTipsMessage(GetString(kTooLong));
    // The connection is looked at last, so a player with a bad name hears of the name first and
    // isn't sent away from this screen.
    if (!g_pGameNetManager->IsConnected()) { // the server must be entered again
        ShowTipsMessage(GetString(kConnectionLostText));
        return OpenInterface(SelectServerInterface);
    }
    // sendCreateCharacter() is given no name, so it has to be in the global before the call.
    copyStringN(g_createRoleName, name);
    sendCreateCharacter();
    AddNetDelayLayer(true); // a second press would load the role anew, and end its opening
    onRoleNameCreated("none");
    sendReportText("none");
    g_isNewRole = true;
}

} // namespace Dunmarrow
