/*
 * Tells the player that a payment has come in, with the diamonds and the bonus it brought.
 * ShowPayTip creates the popup, fills it and only then adds it to the scene. A tagBefore of 0
 * marks the first payment, which keeps the gift's text and button from the layout. setTipsInfo is
 * meant for one call on each tip, as it moves lines from where they stand.
 */
#include "Classes/UI/Shops/CPayTipLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/closeIfOpen.h"
#include "Classes/UI/Shops/CMoneyProductLayer.h"
#include "Classes/UI/Shops/CShopLayer.h"
#include "Classes/UI/Social/SocialScreens.h"

using namespace Dunmarrow;
using namespace orvel2d;

void ShowPayTip(int amount, int bonus, std::uint16_t tagBefore, bool isMonthCard) {
    if (CPayTipLayer *tip = CPayTipLayer::create()) {
        tip->setTipsInfo(amount, bonus, tagBefore, isMonthCard);
        Game::CRootScene::getInstance()->Add1stNodeChild(tip);
    }
}

namespace Dunmarrow {

bool CPayTipLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/chongzhi_tips_layer.json", kPaymentTipPriority))
        return false;
    onTap("Button_close", [this] { close(); });
    onTap("Button_help", [this] { goToGift(); });
    return true;
}

void CPayTipLayer::setTipsInfo(int amount, int bonus, std::uint16_t tagBefore, bool isMonthCard) {
    constexpr int kCaption = 7;
    constexpr float kLowerAlone = 40, kGap = 12;
    auto *bought = find<ui::Label>("Label_Num"), *extra = find<ui::Label>("bonus");
    bought->setText(std::to_string(amount));
    extra->setText(bonus > 0 ? formatString("+%d", bonus) : "");
    // Needs the amount's text to be set already, since its right edge depends on it.
    extra->setPositionX(bought->getRightInParent() + kGap);
    if (isMonthCard)
        find<ui::ImageView>("subject", find("arch"))->loadTexture("json/texture/shops/card.png");
    if (tagBefore == 0)
        return;
    setShown(find("Label_GiftTips"), false);
    setShown(find("Button_help"), false);
    find("Button_close")->setPositionX(m_layout->getSize().width / 2);
    // The casts give the list one type, which the loop needs. Each line goes down by 40 from its
    // place, say from 300 to 260, so a second call would lower it again.
    for (ui::Widget *line : {find(kCaption), static_cast<ui::Widget *>(bought), static_cast<ui::Widget *>(extra)})
        line->setPositionY(line->getPositionY() - kLowerAlone);
}

void CPayTipLayer::goToGift() {
    close();
    // Either popup may be closed already, as the tip can appear over other screens.
    closeIfOpen<CMoneyProductLayer>();
    closeIfOpen<CShopLayer>();
    openGiftLayer();
}

} // namespace Dunmarrow
