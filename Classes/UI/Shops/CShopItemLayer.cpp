/*
 * Draws one offer for real money and starts the payment for it. SetItemInfo sorts the offer into
 * month card, growth plan or plain diamonds, and that decides the picture, the title, the line and
 * the button. The row keeps only its index, so RequestRecharge reads the offer and the player's
 * state afresh at the tap. Both use the table's entry without a check, so the index must be one
 * that the table has.
 */
#include "Classes/UI/Shops/CShopItemLayer.h"

#include "Classes/Channel/ChannelAccount.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/AwardTables.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/PaymentTables.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/UI/Shared/Kinds.h"

using namespace orvel2d;
using Dunmarrow::Data::CPlayer;

namespace Dunmarrow {

namespace {

enum Tag : int { kBonus = 1, kBuy = 3, kDiamonds = 8, kPicture = 10, kTitle, kLine, kFirstTime = 16 };

// Names without a number count on from the one before: kAnotherText is 80, kEachDayText 82. A name
// put in between would shift those after it, up to the next number.
enum Text : std::uint32_t {
    kDiamondsText = 8,
    kMoneyText = 79,
    kAnotherText,
    kDaysText,
    kEachDayText,
    kCardIsGoodText = 84,
    kNoPaymentsText = 254,
    kMonthCardText = 810,
    kGrowthPlanText,
    kGrowthPlanLineText,
};

// With 4 days left the card can't be bought again yet, with 3 it can.
bool isCardStillGood(const SShopRechargeBaseData &offer) {
    constexpr int kDaysToRenew = 3;
    return offer.IsMonthCard() && CPlayer::getInstance().getMonthlyCardDays() > kDaysToRenew;
}

bool isPlanBought(const SShopRechargeBaseData &offer) {
    return offer.IsGrowthPlan() && CPlayer::getInstance().getGrowUpOpenFlag();
}

// A running card tells how many days it still has. Without one the line says what the card brings
// each day, taken from the first reward of its award row, or stays empty if there is no such row.
const char *monthCardLine() {
    if (const int days = CPlayer::getInstance().getMonthlyCardDays(); days > 0)
        return formatString("%s %d %s", GetString(kAnotherText), days, GetString(kDaysText));
    const SAwardBaseData *award = CGameDataManager::getInstance().GetAwardBaseData().getMonthCardAwardData();
    return award ? formatString("%s %d %s", GetString(kEachDayText), award->rewards[0].count, GetString(kDiamondsText))
                 : "";
}

// The heap grows with the price.
const char *pictureOf(const SShopRechargeBaseData &offer) {
    if (offer.IsMonthCard() || offer.IsGrowthPlan())
        return offer.IsMonthCard() ? "json/texture/shops/card.png" : "json/texture/shops/plan.png";
    constexpr int kHeap = 30, kBag = 100, kChest = 300;
    // Each limit reached adds one: a price of 29 gives picture 1, 30 gives 2, 100 gives 3, and 300
    // or more gives 4.
    const int size = 1 + (offer.money >= kHeap) + (offer.money >= kBag) + (offer.money >= kChest);
    return formatString("json/texture/shops/diamonds_%d.png", size);
}

} // namespace

bool CShopItemLayer::init() {
    if (!initRow("json/shopitemlayer.json"))
        return false;
    onTap(kBuy, [this] { RequestRecharge(); });
    return true;
}

void CShopItemLayer::SetItemInfo(int index) {
    m_index = index;
    const SShopRechargeBaseData &offer = *CGameDataManager::getInstance().GetShopRechargeDataIndex(index);
    const bool isCard = offer.IsMonthCard(), isPlan = offer.IsGrowthPlan();
    find<ui::ImageView>(kPicture)->loadTexture(pictureOf(offer));
    find<ui::Label>(kTitle)->setText(GetString(isCard ? kMonthCardText : isPlan ? kGrowthPlanText : kDiamondsText));
    find<ui::Label>(kLine)->setText(isCard ? monthCardLine() : isPlan ? GetString(kGrowthPlanLineText) : "");
    // Only plain diamonds carry this mark, whatever the table says for a card or a plan.
    find(kFirstTime)->setVisible(!isCard && !isPlan && offer.IsFirstChargeReward());
    showDiamonds(offer);

    auto *buy = find<ui::Button>(kBuy);
    buy->setTitleText(formatString("%d %s", offer.money, GetString(kMoneyText)));
    // The button stays for a card that is still good, and RequestRecharge then explains the
    // refusal. Only a bought plan loses it, to the mark set below.
    setButtonLook(buy, isCardStillGood(offer) ? ButtonLook::Teal : ButtonLook::Gold);
    setShown(buy, !isPlanBought(offer));
    setShown(find("bought"), isPlanBought(offer));
}

void CShopItemLayer::showDiamonds(const SShopRechargeBaseData &offer) {
    constexpr float kGap = 12;
    auto *bought = find<ui::Label>(kDiamonds), *bonus = find<ui::Label>(kBonus);
    bought->setText(std::to_string(offer.GetPayMoney()));
    bonus->setText(offer.GetDiamondNum() > 0 ? formatString("+%d", offer.GetDiamondNum()) : "");
    // Placed by the width of the amount, so it has to follow the setText for that label.
    bonus->setPositionX(bought->getPositionX() + bought->getSize().width + kGap);
}

// Closed payments are told first, before anything about the offer. A plan already bought ends
// without a word, as its button is hidden anyway.
void CShopItemLayer::RequestRecharge() const {
    const SShopRechargeBaseData &offer = *CGameDataManager::getInstance().GetShopRechargeDataIndex(m_index);
    if (!g_bRechargeOpen)
        ShowTipsMessage(GetString(kNoPaymentsText));
    else if (isCardStillGood(offer))
        ShowTipsMessage(GetString(kCardIsGoodText));
    else if (!isPlanBought(offer))
        RequestPlatformPay(offer.money, fit<int>(std::int64_t{offer.GetPayMoney()} + offer.GetDiamondNum()), m_index);
}

} // namespace Dunmarrow
