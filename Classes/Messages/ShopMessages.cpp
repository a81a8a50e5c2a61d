// What the player has bought.

#include "Classes/Data/Player/CKillBossData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/Counting.h"
#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/Data/Tables/ShopTables.h"
#include "Classes/Game/Awards.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Messages/Reader.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Shops/CAllShopLayer.h"
#include "Classes/UI/Shops/CMoneyProductLayer.h"
#include "Classes/UI/Shops/CPkShopLayer.h"
#include "Classes/UI/Shops/CShopLayer.h"
#include "Classes/UI/Shops/ShopGoods.h"
#include "Classes/UI/Trials/TrialScreens.h"

using namespace Dunmarrow;
using namespace Dunmarrow::Data;

// Answers to purchases are turned into changes of the player's data, and then the screens
// concerned are brought up to date. Data comes first throughout, as a shop may have been closed
// before its answer arrives: the purchase still counts, and only the refresh is left out. Goods
// and gifts come as award lists, while stamina, skill points and the boss revive follow amounts
// fixed in the client.
static void Recv_NET_GS_SHOP_BUY_RESULT(Reader &reader) {
    constexpr int kStaminaBought = 100;
    const int kind = reader.PopRef<std::uint8_t>();
    CPlayer &player = CPlayer::getInstance();
    if (kind == StaminaReset) {
        player.AddTiLiBuyTimes(1);
        // The message holds only the kind, so the amount comes from the constant: with 30 stamina,
        // 100 are added to the 30, not set in their place.
        player.AddCurTili(kStaminaBought);
        countForEvents(kStaminaPurchases, 1);
    } else if (kind == SkillPointsReset) {
        player.AddSkillPointsBuyTimes(1);
        player.AddCurSkillTips(CPlayer::kMostSkillPoints);
    }
    // Other kinds change no data above, but they too end the wait and are passed on to the
    // observers.
    RemoveNetDelayLayer();
    CPlayerObserver::tell(&CPlayerObserver::onPurchase, kind);
}

// It is paid for whether or not the shop is still open.
static void Recv_NET_GS_SHOP_GOODS_BUY(Reader &reader) {
    ReadAwardItems(reader, true);
    applyShopPurchase();
    if (CAllShopLayer *shops = CAllShopLayer::instance())
        shops->RefreshLayer();
    if (CPkShopLayer::isOpen())
        CPkShopLayer::instance()->RefreshScoreInfo();
}

static void Recv_NET_GS_SHOP_HONOUR_BUY(Reader &reader) {
    // The message is laid out like that of other goods, so the same handler reads it. It uses up
    // the reader, and only the arena's refresh is left to do.
    Recv_NET_GS_SHOP_GOODS_BUY(reader);
    refreshArena();
}

static void Recv_NET_GS_SHOP_GROCERY_INFO(Reader &reader) {
    using Slot = SGroceryShopState::Slot;
    // Starts out empty, so a slot that the message does not reach keeps its initial value instead
    // of stray memory.
    SGroceryShopState state{};
    state.refreshTimes = reader.PopRef<std::uint8_t>();
    state.refreshLeftTime = reader.PopRef<std::uint32_t>();
    state.value5 = reader.PopRef<std::uint8_t>();
    // A message may hold fewer slots than the shop has. Reading past the end would throw and lose
    // the whole offer, so each slot is read only if all its bytes are there: with bytes for two,
    // the third and later ones stay empty.
    for (Slot &slot : state.slots)
        if (reader.GetBytesLeft() >= int(sizeof(Slot)))
            slot = reader.PopRef<Slot>();
    CGroceryShopData::getInstance().SetShopInfo(state);
    onGroceryOffer();
}

static void Recv_NET_GS_SHOP_MONEY_PRODUCT(Reader &reader) {
    const int gold = reader.PopRef<std::int32_t>();
    const int multiple = reader.PopRef<std::uint8_t>();
    // The count from the server replaces the client's own. It stands after the gold and the
    // multiple, which is why those two are read into variables first.
    CPlayer::getInstance().SetMoneyProductTimes(reader.PopRef<std::uint16_t>());
    onGoldBought(gold, multiple);
}

static void Recv_NET_GS_SHOP_VIP_GIFT(Reader &reader) {
    ReadAwardItems(reader, true);
    OnVipGiftReceived();
    if (CShopLayer::isOpen())
        CShopLayer::instance()->refresh();
}

static void Recv_NET_GS_SHOP_BOSS_REVIVE(Reader &reader) {
    // The number is not used, but a message too short to hold it throws here, before anything has
    // been changed.
    reader.PopRef<std::int32_t>();
    CKillBossData::getInstance().setReviveTime(0);
    CPlayer::getInstance().AddReviveCount(1);
    refreshKillBossChallenge();
    RemoveNetDelayLayer();
}

static constexpr MessageHandler kHandlers[] = {
    {kBuyExchangeGoods, Recv_NET_GS_SHOP_GOODS_BUY}, {kBuyAgain, Recv_NET_GS_SHOP_BUY_RESULT},
    {kBuyHonourGoods, Recv_NET_GS_SHOP_HONOUR_BUY},  {kBuyBossRevive, Recv_NET_GS_SHOP_BOSS_REVIVE},
    {kBuyGroceryGoods, Recv_NET_GS_SHOP_GOODS_BUY},  {kGroceryOffer, Recv_NET_GS_SHOP_GROCERY_INFO},
    {kBuyGold, Recv_NET_GS_SHOP_MONEY_PRODUCT},      {kBuyVipGift, Recv_NET_GS_SHOP_VIP_GIFT},
};
static const MessageTable s_table(kHandlers);
