/*
 * Takes a typed code, sends it in a field of fixed size, and closes once gifts change after a code
 * has gone out. The button and the text box's return both lead to redeem.
 */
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
    // Shorter codes are padded with zeros; one of exactly 16 bytes fills the field and has no
    // terminator.
    std::array<char, 16> field{};
    const std::string_view code = m_code->getText();
    if (code.size() > field.size())
        return ShowTipsMessage(GetString(kTooLongText));
    code.copy(field.data(), field.size());
    // If nothing was sent, the text stays for another try, and the popup doesn't wait for a
    // letter.
    if (code.empty() || !SendRequest(kRedeemGiftCode, field))
        return;
    m_isCodeSent = true;
    m_code->setText("");
}

void CActivateKeyLayer::onGiftsChanged() {
    if (m_isCodeSent)
        close();
}

} // namespace Dunmarrow
