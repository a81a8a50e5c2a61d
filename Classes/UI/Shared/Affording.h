#pragma once

#include "Classes/Data/Tables/Rewards.h"
#include "Classes/NetWork/GameNetManager.h"

#include <cstdint>

// The checks before a request, in the order that a screen wants them. Each that fails has told the player why, or
// opened the way to more:
//
//     if (hasLevel(LevelFunctionLimit.Open_EquipRefine, kRefiningOpensText) && canPayGold(cost.gold) &&
//         hasItems(cost.itemId, cost.itemCount, kNoMaterialText))
//         m_refining.send(...);
//
// Nothing is paid by them: the answer brings what it costs, and the server tells what is left of gold and diamonds.

bool canPayGold(std::int64_t price);     // else gold is offered
bool canPayDiamonds(std::int64_t price); // else the way to the shop
bool canPayStamina(int price);           // else it is offered, while any can be bought today
bool hasRoomForEquip();
bool hasRoomForEnergy(); // for a single point: what is more than that is lost

// For what is bought: the bag, a pile and a purse have an end, and the server gives all or nothing.
bool hasRoomFor(const Dunmarrow::SRewardItem &goods);
int mostThatFit(const Dunmarrow::SRewardItem &goods); // how many times

inline constexpr std::uint32_t kTooFewItemsText = 52, kOpensAtLevelText = 123;
bool hasItems(int itemId, int count, std::uint32_t elseText = kTooFewItemsText);
bool hasLevel(int level, std::uint32_t elseText = kOpensAtLevelText); // the text may have a place for the level

// What the server does without a word is shown, and paid, as the request leaves. One call checks the price, sends the
// request and pays, so that the next press meets what is left:
//
//     if (!SendRequestAndApply({.gold = *price, .skillPoints = 1}, kRaiseSkill, hero.GetUniqueCode(), slot))
//         return; // the player knows why
//     hero.SetSkillLvlByPos(slot, level + 1, false);
//
// Should the server refuse it after all, everything that the player owns comes anew. What has no price goes by the call
// of the same name in GameNetManager.h.
struct Price {
    std::int64_t gold = 0;
    int stamina = 0;
    int skillPoints = 0;
    int itemId = 0, itemCount = 0;
    std::uint32_t tooFewItemsText = kTooFewItemsText;
};
bool canPay(const Price &price);
void pay(const Price &price);

template <class... Fields>
bool SendRequestAndApply(const Price &price, MessageName message, const Fields &...fields) {
    if (!canPay(price) || !SendRequestAndApply(message, fields...))
        return false;
    pay(price);
    return true;
}

// Items and fragments are the client's to take, once the server has agreed. A pile that is used up is gone; one that
// is gone already stays so.
int itemsHeld(int itemId);
int soulsHeld(int heroId); // of any form of the line
int fragmentsHeld(int awardKind, int id);
void useUpItems(int itemId, int count);
void useUpFragments(int awardKind, int id, int count);
