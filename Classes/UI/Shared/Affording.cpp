/*
 * Checks what the player can afford or hold, and takes from the client's own counts what a request
 * costs. A check that passes is silent; one that fails shows a text or opens an offer before it
 * returns false, so a caller only has to stop. canPay joins such checks for a whole Price, and pay
 * then takes the same amounts without checking again. Counts come from the player's piles, where a
 * missing pile is simply 0.
 */
#include "Classes/UI/Shared/Affording.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/say.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/PlayerRecords.h"
#include "Classes/UI/Home/PurchaseTips.h"
#include "Classes/UI/Shops/ShopScreens.h"

#include <algorithm>
#include <limits>

using namespace Dunmarrow;
using namespace Dunmarrow::Data;

bool canPayGold(std::int64_t price) {
    if (player().GetCurGold() >= price)
        return true;
    showMoneyProductLayer();
    return false;
}

bool canPayDiamonds(std::int64_t price) {
    if (player().GetCurDiamond() >= price)
        return true;
    AddBuyDiamondTipsLayer();
    return false;
}

bool canPayStamina(int price) {
    constexpr std::uint32_t kNoStaminaText = 221;
    if (player().GetCurTili() >= price)
        return true;
    // The text is the fallback: it appears only if the layer reports that it could not be offered.
    if (!AddTiLiTipsLayer())
        ShowTipsMessage(GetString(kNoStaminaText));
    return false;
}

bool hasRoomForEquip() {
    constexpr std::uint32_t kBagIsFullText = 66;
    if (!player().IsEquipBagFull())
        return true;
    ShowTipsMessage(GetString(kBagIsFullText));
    return false;
}

bool hasRoomForEnergy() {
    constexpr std::uint32_t kTooMuchEnergyText = 222;
    if (player().GetCurTili() < CPlayer::kMostStamina)
        return true;
    ShowTipsMessage(GetString(kTooMuchEnergyText));
    return false;
}

bool hasRoomFor(const SRewardItem &goods) {
    constexpr std::uint32_t kTooManyText = 223;
    // Equipment has to be asked about first: mostThatFit sets no limit for it, and would let it
    // into a full bag.
    if (goods.kind == GameNet::AwardEquip)
        return hasRoomForEquip();
    if (mostThatFit(goods) > 0)
        return true;
    ShowTipsMessage(GetString(kTooManyText));
    return false;
}

// Whole purchases only, as the division drops the rest: with 65000 in a pile and 100 to a
// purchase, 535 are free and 5 fit. The result is 0 or less when nothing fits, so compare it with
// > 0.
int mostThatFit(const SRewardItem &goods) {
    constexpr int kMostInPile = 65535, kMostInPurse = std::numeric_limits<int>::max();
    // A count of 0 is taken as 1, which avoids a division by zero. A negative holding is taken as
    // 0, so that the subtraction can't overflow.
    const auto fit = [&goods](int most, int held) { return (most - std::max(held, 0)) / std::max(goods.count, 1); };
    switch (goods.kind) {
    case GameNet::AwardItem:
        return fit(kMostInPile, itemsHeld(goods.id));
    case GameNet::AwardHeroDebris:
    case GameNet::AwardEquipDebris:
        return fit(kMostInPile, fragmentsHeld(goods.kind, goods.id));
    case GameNet::AwardGold:
        return fit(kMostInPurse, player().GetCurGold());
    case GameNet::AwardDiamonds:
        return fit(kMostInPurse, player().GetCurDiamond());
    default:
        // Kinds without a pile or purse here, equipment among them, count as unlimited.
        return kMostInPurse;
    }
}

bool hasItems(int itemId, int count, std::uint32_t elseText) {
    if (itemsHeld(itemId) >= count)
        return true;
    ShowTipsMessage(GetString(elseText));
    return false;
}

bool hasLevel(int level, std::uint32_t elseText) {
    if (player().GetLevel() >= level)
        return true;
    ShowTipsMessage(say(elseText, level).c_str());
    return false;
}

static bool hasSkillPoints(int count) {
    constexpr std::uint32_t kNoPointsText = 129;
    if (player().GetCurSkillTips() >= count)
        return true;
    ShowTipsMessage(GetString(kNoPointsText));
    return false;
}

// It stops at the first thing lacking, so the player gets one message and not four. Parts of the
// price left at 0 ask for nothing.
bool canPay(const Price &price) {
    return canPayGold(price.gold) && canPayStamina(price.stamina) && hasSkillPoints(price.skillPoints) &&
           hasItems(price.itemId, price.itemCount, price.tooFewItemsText);
}

// To be called only after canPay has agreed to the same price, since nothing is compared here.
void pay(const Price &price) {
    if (price.gold > 0)
        player().PayGold(int(price.gold));
    player().SubCurTili(price.stamina);
    if (price.skillPoints > 0)
        player().AddCurSkillTips(-price.skillPoints);
    useUpItems(price.itemId, price.itemCount);
}

int itemsHeld(int itemId) {
    const CItem *pile = player().GetItemInBagById(itemId);
    return pile ? pile->GetPileNum() : 0;
}

int soulsHeld(int heroId) {
    return fragmentsHeld(GameNet::AwardHeroDebris, heroId);
}

int fragmentsHeld(int awardKind, int id) {
    const CDebrisItem *pile = player().GetDebrisById(awardKind, id);
    return pile ? pile->GetDebrisPileNum() : 0;
}

// The count should be checked with hasItems beforehand, as it is subtracted whatever the pile
// holds: 5 less 3 leaves 2. Without a pile nothing happens.
void useUpItems(int itemId, int count) {
    if (CItem *pile = player().GetItemInBagById(itemId))
        pile->SetPileNum(pile->GetPileNum() - count);
}

void useUpFragments(int awardKind, int id, int count) {
    if (CDebrisItem *pile = player().GetDebrisById(awardKind, id))
        pile->SetDebrisPileNum(pile->GetDebrisPileNum() - count);
}
