// What a payment brings. The channel has told the server of it, so all of this comes unasked.

#include "Classes/Data/Player/CEveryDayUIData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/PaymentTables.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Messages/Reader.h"
#include "Classes/UI/Events/EventScreens.h"
#include "Classes/UI/Shops/CPayTipLayer.h"
#include "Classes/UI/Shops/CShopLayer.h"

using namespace Dunmarrow;
using Dunmarrow::Data::CPlayer;

namespace {

constexpr int kMonthCard = 1;

#pragma pack(push, 1)
struct SRechargeResult {
    std::int8_t kind; // of the month card its days follow
    std::uint32_t amount;
    std::int32_t paidDiamonds; // that count for the VIP level
    std::int32_t moneyInAll;
    std::uint16_t daysInARow;
    std::uint16_t offersTaken;
};
#pragma pack(pop)
static_assert(sizeof(SRechargeResult) == 17);

} // namespace

// The server doesn't say what was bought, nor what came on top of it. The offers must stand as they did before.
static int bonusOf(const SRechargeResult &result) {
    const CPlayer &player = CPlayer::getInstance();
    const CGameDataManager &tables = CGameDataManager::getInstance();
    const int newOffers = result.offersTaken & ~player.getFeeRewardTag();
    for (int index = 0; index < tables.GetShopRechargeDataNum(); ++index) {
        const SShopRechargeBaseData &offer = *tables.GetShopRechargeDataIndex(index);
        const bool isIt = newOffers != 0 ? newOffers >> offer.id & 1
                                         : offer.IsMonthCard() == (result.kind == kMonthCard) && !offer.IsGrowthPlan();
        if (isIt && offer.GetPayMoney() == fit<int>(result.amount))
            return offer.GetDiamondNum();
    }
    return 0;
}

static void applyRecharge(const SRechargeResult &result) {
    CPlayer &player = CPlayer::getInstance();
    player.setFeeRewardTag(result.offersTaken);
    player.SetCZSuccessionDays(result.daysInARow);
    player.AddChargeValue(fit<int>(result.amount));
    player.AddNoGiveAwayStone(result.paidDiamonds);
    player.SetRealCharge(result.moneyInAll);
    player.UpdateVipLvl();
    player.ClampAuguryLeftTime();
    CEveryDayUIData::getInstance().ReloadTasks();
}

static void showWhatWasPaidFor() {
    refreshEventsAfterRecharge();
    if (CShopLayer::isOpen())
        CShopLayer::instance()->refresh();
    RemoveNetDelayLayer();
}

static void Recv_NET_GS_SHOP_RECHARGE(Reader &reader) {
    CPlayer &player = CPlayer::getInstance();
    const SRechargeResult result = reader.PopRef<SRechargeResult>();
    const auto tagBefore = std::uint16_t(player.getFeeRewardTag());
    const int bonus = bonusOf(result);
    applyRecharge(result);
    if (result.kind == kMonthCard) {
        constexpr int kDaySeconds = 24 * 60 * 60;
        const int days = reader.PopRef<std::uint8_t>();
        player.setMonthlyCardDays(days);
        player.setMonthlyCardTime(days * kDaySeconds); // or the end of the card before it would end this one
    }
    Data::CPlayerObserver::tell(&Data::CPlayerObserver::onPlayerChanged); // the VIP level, which the diamonds preceded
    showWhatWasPaidFor();
    if (CShopLayer::isOpen())
        ShowPayTip(fit<int>(result.amount), bonus, tagBefore, result.kind == kMonthCard);
}

static void Recv_NET_GS_ACTIVITY_GROWTH_FUND(Reader &) {
    CPlayer::getInstance().setGrowUpOpenFlag(true);
    showWhatWasPaidFor();
}

static void Recv_NET_GS_ACTIVITY_EXTRA_CHARGE(Reader &reader) {
    CPlayer::getInstance().InitExtraChargeData(reader.PopPtr<GameNet::_SSCExtraCharge>());
}

static constexpr MessageHandler kHandlers[] = {
    {kRecharged, Recv_NET_GS_SHOP_RECHARGE},
    {kGrowthFundBought, Recv_NET_GS_ACTIVITY_GROWTH_FUND},
    {kExtraChargeState, Recv_NET_GS_ACTIVITY_EXTRA_CHARGE},
};
static const MessageTable s_table(kHandlers);
