/*
 * Runs the summon screen: prices and free draws on the buttons, the request for a draw, and the
 * bookkeeping when it succeeds. RefreshCallInfo and SendCallRequest both take price and freeness
 * from offerFor, so what is shown and what is checked follow one rule. The sent call waits in
 * m_call until OnCallSuccess takes it, updates the player's counters and refreshes the buttons. In
 * between, UpdateFriendCardTime moves the countdown and has everything redrawn when it reaches
 * zero.
 */
#include "Classes/UI/Summon/CCallEquipLayer.h"

#include "Classes/Channel/ChannelAccount.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Data/Tables/ShopTables.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/NetDisconnectLayer.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Home/CMainBottomLayer.h"
#include "Classes/UI/Home/CMainTopLayer.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shops/ShopScreens.h"
#include "Classes/UI/Summon/CCallHeroFirstStatgeAnimationLayer.h"
#include "Classes/UI/Summon/ProbabilityLayers.h"

using namespace orvel2d;
using Dunmarrow::Data::CPlayer;

namespace Dunmarrow {

namespace {

using CallType = CCallEquipLayer::CallType;
using enum CCallEquipLayer::CallType;

const InterfaceScreen<CCallEquipLayer> s_screen(CallEquipInterface, ScreenNeeds::OnlyTheModel);

enum Tag {
    kRecharge = 4,
    kFreeForGold = 16,
    kCountdown = 24,
    kCaption = 30,
    kFirstPaidBanner,
    kGoldChances = 40,
    kDiamondChances
};

constexpr struct {
    CallType type;
    int tag;
    int guideTrigger;
} kButtons[] = {{OneForGold, 9, kOneForGoldTrigger},
                {TenForGold, 12, 0},
                {OneForDiamonds, 22, kOneForDiamondsTrigger},
                {TenForDiamonds, 23, 0}};

// CallType counts from 1, as NoCall is 0, while the table's types count from 0: OneForGold (1)
// asks for 0 and TenForDiamonds (4) for 3. NoCall would ask for -1, so it must not be passed.
const SHeroLotteryData *rowOf(CallType type) {
    return CGameDataManager::getInstance().GetLotteryDataByType(type - 1);
}

// What a press would cost now. The button shows it and the press checks it.
struct Offer {
    Currency currency;
    int price;
    bool isFree;
};

// Empty when the table has no row for the type. Only single draws can be free; the tens always
// carry their price.
std::optional<Offer> offerFor(CallType type) {
    const SHeroLotteryData *row = rowOf(type);
    if (!row)
        return {};
    const CPlayer &player = CPlayer::getInstance();
    if (type == OneForGold || type == TenForGold)
        return Offer{Currency::Gold, row->gold, type == OneForGold && player.GetFreeCallLeftTimesForGold() > 0};
    return Offer{Currency::Diamonds, row->diamonds, type == OneForDiamonds && player.IsFreeForIBCard()};
}

bool canPay(const Offer &offer) {
    return offer.isFree || (offer.currency == Currency::Gold ? canPayGold(offer.price) : canPayDiamonds(offer.price));
}

void showOffer(ui::Button *button, const std::optional<Offer> &offer) {
    constexpr std::uint32_t kFreeText = 178;
    constexpr int kFreeMark = 1;
    const bool isFree = offer && offer->isFree;
    setButtonLook(button, !offer ? ButtonLook::Grey : isFree ? ButtonLook::Gold : ButtonLook::Teal);
    findWidget(button, kFreeMark)->setVisible(isFree);
    if (offer)
        setPrice(button, offer->currency, isFree ? GetString(kFreeText) : std::to_string(offer->price));
}

} // namespace

bool CCallEquipLayer::init() {
    if (!initializeLayerFromJsonFile("json/conjure_equiplayer.json"))
        return false;
    m_lights[0].show(find("lights"), 0, kSummonCircleEffect, {196, 640});
    m_lights[1].show(find("lights"), 0, kSummonCircleEffect, {571, 640});
    // The lambda copies the type, as the loop variable is gone by the time of a tap.
    for (const auto &button : kButtons)
        markGuideTarget(onQuietTap(button.tag, [this, type = button.type] { SendCallRequest(type); }),
                        button.guideTrigger);
    onQuietTap(kRecharge, [this] { openRechargeShop(); });
    onTap(kGoldChances, [] { showProbabilityLayer(GoldSummon); });
    onTap(kDiamondChances, [] { showProbabilityLayer(DiamondSummon); });
    return true;
}

void CCallEquipLayer::onEnter() {
    CGameBaseLayer::onEnter();
    attachMainBottomLayer(this);
    AddMainTopLayer(this);
    RefreshCallInfo();
    tryShowNoviceGuide();
    PushMusicMsg(kSummonMusic);
}

void CCallEquipLayer::onExit() {
    RemoveMainTopLayer();
    detachMainBottomLayer();
    CGameBaseLayer::onExit();
    PushMusicMsg(kHomeMusic);
}

void CCallEquipLayer::RefreshCallInfo() {
    constexpr std::uint32_t kFreeNowText = 64, kUntilFreeText = 65;
    const CPlayer &player = CPlayer::getInstance();
    for (const auto &button : kButtons)
        showOffer(find<ui::Button>(button.tag), offerFor(button.type));
    find(kFirstPaidBanner)->setVisible(!player.GetFirstDiamondCostFlag());

    const bool hasFreeOnes = player.IsOpenFreeIbCallHeroMode(), isDue = player.IsFreeForIBCard();
    auto *freeForGold = find<ui::Label>(kFreeForGold), *caption = find<ui::Label>(kCaption);
    const SHeroLotteryData *row = rowOf(OneForGold);
    freeForGold->setVisible(hasFreeOnes);
    freeForGold->setText(formatString("%d/%d", player.GetFreeCallLeftTimesForGold(), row ? row->freeTimes : 0));
    caption->setVisible(hasFreeOnes);
    caption->setText(GetString(isDue ? kFreeNowText : kUntilFreeText));
    caption->setPosition({isDue ? 574.f : 625.f, 894});
    find(kCountdown)->setVisible(hasFreeOnes && !isDue);
    // Skipped when a free one is due, since UpdateFriendCardTime calls back here at 0 and the two
    // would then call each other without end.
    if (!isDue)
        UpdateFriendCardTime();
    if (CMainBottomLayer *bar = CMainBottomLayer::instance())
        bar->RefreshCallRedPoint();
}

// At 0 the whole screen is redrawn, because the diamond button may have turned free; above 0 only
// the countdown changes, and a negative time leaves it as it is.
void CCallEquipLayer::UpdateFriendCardTime() {
    if (!isRunning())
        return;
    const int left = CPlayer::getInstance().GetIBFriendCardLeftTime();
    if (left == 0)
        RefreshCallInfo();
    else if (left > 0)
        find<ui::Label>(kCountdown)->setText(clockText(left));
}

void CCallEquipLayer::openRechargeShop() {
    if (!hasLine())
        return;
    PushSoundEffectMsg(kButtonSound);
    showRechargeShopLayer(this, false);
}

void CCallEquipLayer::SendCallRequest(CallType type) {
    constexpr int kSpentOnOne = 1, kSpentOnTen = 2, kLastMinute = 60;
    if (!hasLine())
        return;
    PushSoundEffectMsg(kButtonSound);
    const std::optional<Offer> offer = offerFor(type);
    if (!offer || !canPay(*offer) || !hasRoomForEquip())
        return;
    const CPlayer &player = CPlayer::getInstance();
    const int left = player.GetIBFriendCardLeftTime();
    // A single diamond draw paid for in the last 60 seconds may turn free before the server
    // handles it. So the call keeps what the total spent would be after paying: with 500 spent and
    // a price of 280, spentIfPaid is 780.
    const bool isNearlyFree = type == OneForDiamonds && left > 0 && left <= kLastMinute;
    const Call call{type, offer->isFree, isNearlyFree ? player.GetDiamondsSpent() + offer->price : 0};
    if (m_call.send(call, kSummonHeroes, std::uint8_t{type}) && offer->currency == Currency::Diamonds && !offer->isFree)
        onDiamondConsume(type == OneForDiamonds ? kSpentOnOne : kSpentOnTen, offer->price);
}

CallType CCallEquipLayer::OnCallSuccess(const std::vector<GameNet::SNetDropLottery> &awards) {
    // With nothing pending this is a default Call of type NoCall: no counter below changes, but
    // the awards are still shown.
    const Call call = m_call.take().value_or(Call{});
    if (isGuideTriggerIn({kOneForGoldTrigger, kOneForDiamondsTrigger}))
        checkNoviceGuideClick();
    CPlayer &player = CPlayer::getInstance();
    // Free if it was sent as free, or if the total spent has stayed below what paying would have
    // made it: 500 is less than 780, so nothing was taken, while at 780 it was paid. A spentIfPaid
    // of 0 leaves the decision to isFree.
    const bool wasFree = call.isFree || player.GetDiamondsSpent() < call.spentIfPaid;
    // A free gold draw uses up one of those left, a free diamond draw starts the wait again, and a
    // paid single one sets the flag that hides the banner. This has to come before
    // RefreshCallInfo, which reads all of it.
    if (call.type == OneForGold && wasFree)
        player.AddEquipCallLeftTimesForGold(-1);
    else if (call.type == OneForDiamonds && wasFree)
        player.SetIBFriendCardLeftTime(player.GetOneSpanTimeForCall());
    else if (call.type == OneForDiamonds)
        player.SetFirstDiamondCostFlag(true);
    RefreshCallInfo();

    if (isRunning() && !awards.empty())
        if (auto *show = CCallHeroFirstStatgeAnimationLayer::getInstance())
            show->StartCallAnimation(awards);
    return call.type;
}

} // namespace Dunmarrow
