/*
 * Signs the player in, either through a channel's own login or with an account typed here. init()
 * sets up both panels, and RefreshLoginPanels() leaves one of them enabled according to
 * g_nPlatformId. The typed account is checked on the client before it is stored and the login
 * server is called.
 */
#include "Classes/UI/Login/CLoginLayer.h"

#include "Classes/Channel/ChannelAccount.h"
#include "Classes/Channel/PlatformSdkBridge.h"
#include "Classes/Common/ClientSettings.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/LoginInfo.h"
#include "Classes/NetWork/ServerConnections.h"

#include <algorithm>
#include <string_view>

using namespace orvel2d;

namespace Dunmarrow {

static const InterfaceScreen<CLoginLayer> s_screen(LoginInterface);

bool CLoginLayer::init() {
    if (!initializeLayerFromJsonFile("json/loginlayer_1.json"))
        return false;
    m_accountPanel = find<ui::ImageView>(2);
    m_channelPanel = find<ui::ImageView>(5);
    onTap(find<ui::Button>(3, m_accountPanel), [this] { OnAccountLoginButton(); });
    m_account = findEntry(8, m_accountPanel);
    m_password = findEntry(6, m_accountPanel);
    onQuietTap(find<ui::Button>(1, m_channelPanel), PlatformLogin);

    // Where the game is published under several names, the screen says under which.
    auto *platformName = find<ui::Label>(4);
    platformName->setVisible(MultiPlatformKey);
    platformName->setText(PlatformName);
    find<ui::Button>(3)->setEnabled(MultiPlatformKey);

    auto *version = find<ui::Label>("Label_version");
    // The label's text from the layout serves as the format, so it must have places for exactly
    // these three numbers.
    version->setText(formatString(version->getStringValue(), BinaryVersion[0], BinaryVersion[1], BinaryVersion[2]));
    // Whoever has signed in before finds his last entries filled in.
    if (HasLastLoginInfo != NoLastLogin) {
        m_account->setText(LoginAccountRecord);
        m_password->setText(LoginAccountText);
    }
    RefreshLoginPanels();
    return true;
}

void CLoginLayer::RefreshLoginPanels() {
    const bool isOnChannel = g_nPlatformId != 0; // without one, the server wants what the player types
    m_accountPanel->setEnabled(!isOnChannel);
    m_channelPanel->setEnabled(isOnChannel);
}

bool CLoginLayer::IsValidAccountString(const char *text) {
    // The unsigned type matters: isalnum() is undefined for negative values, which bytes of
    // Chinese text may be as plain char. Testing for 128 first also keeps out letters that a
    // locale might add. So a.b_1@c passes and a-b doesn't, while an empty text passes, and the
    // caller has to refuse it beforehand.
    return std::ranges::all_of(std::string_view(text), [](unsigned char character) {
        return character < 128 && (std::isalnum(character) || character == '_' || character == '.' || character == '@');
    });
}

void CLoginLayer::OnAccountLoginButton() {
    // The texts count on from the numbers given: 5 and 6 follow 4, and 184 follows 183. A new
    // entry in between would shift those after it.
    enum Text : std::uint32_t { kNothingTyped = 4, kNoAccount, kNoPassword, kWrongLetters = 183, kWrongLength };
    constexpr std::size_t kShortest = 4, kLongest = 24;
    const std::string_view account = m_account->getStringValue(), password = m_password->getStringValue();
    const auto refuse = [](std::uint32_t text) { ShowTipsMessage(GetString(text)); };
    if (account.empty())
        return refuse(password.empty() ? kNothingTyped : kNoAccount);
    if (password.empty())
        return refuse(kNoPassword);
    // Both limits are allowed lengths. They hold for the account alone; of the password only an
    // empty one is refused.
    if (account.size() < kShortest || account.size() > kLongest)
        return refuse(kWrongLength);
    // data() can be passed as a C string here because the view covers a whole one, up to its
    // closing zero.
    if (!IsValidAccountString(account.data()))
        return refuse(kWrongLetters);
    SetLoginAccount(account.data(), password.data());
    connectLoginServer();
}

} // namespace Dunmarrow
