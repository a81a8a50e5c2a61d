#include "Classes/UI/Social/CActivateKeyLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Shared/TextBox.h"

#include <array>
#include <string_view>

namespace Dunmarrow {

bool CActivateKeyLayer::init() {
    enum Tag : int { Confirm = 2, Close, Code };
    constexpr std::uint32_t kHintText = 1500;
    constexpr int kMostTyped = 120;
    if (!initializeFilterLayerFromJsonFile("json/jihuoma_layer.json", kDialoguePriority))
        return false;
    m_code = TextBox::create(find(Code), GetString(kHintText), kMostTyped);
    if (!m_code)
        return false;
    onQuietTap(Confirm, [this] { redeem(); });
    m_code->onReturn([this] { redeem(); });
    onTap(Close, [this] { close(); });
    return true;
}

void CActivateKeyLayer::redeem() {
    constexpr std::uint32_t kTooLongText = 219;
    std::array<char, 16> field{};
    const std::string_view code = m_code->getText();
    if (code.size() > field.size())
        return ShowTipsMessage(GetString(kTooLongText));
    code.copy(field.data(), field.size());
    Net::_SNetPacket *request = code.empty() ? nullptr : writeRequest(kRedeemGiftCode, field);
    m_request = request ? g_pGameNetManager->SendPacket(request, OpenRequests::Awaited) : 0;
    if (m_request != 0)
        m_code->setText("");
}

// Any other letter leaves him to his typing.
void CActivateKeyLayer::onGiftsChanged() {
    if (g_pGameNetManager->openRequests().isOpen(m_request))
        close();
}

} // namespace Dunmarrow
