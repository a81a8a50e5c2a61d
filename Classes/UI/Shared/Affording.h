#pragma once

#include <cstdint>

// The checks before a request, in the order that a screen wants them. Each that fails has told the player why, or
// opened the way to more:
//
//     if (hasLevel(LevelFunctionLimit.Open_EquipRefine, kRefiningOpensText) && canPayGold(cost.gold) &&
//         hasItems(cost.itemId, cost.itemCount, kNoMaterialText))
//         m_refining.send(...);
//
// Nothing is paid here: the server tells what is left of gold and diamonds.

bool canPayGold(std::int64_t price);     // else gold is offered
bool canPayDiamonds(std::int64_t price); // else the way to the shop
bool canPayStamina(int price);           // else it is offered, while any can be bought today
bool hasRoomForEquip();

inline constexpr std::uint32_t kTooFewItemsText = 52, kOpensAtLevelText = 123;
bool hasItems(int itemId, int count, std::uint32_t elseText = kTooFewItemsText);
bool hasLevel(int level, std::uint32_t elseText = kOpensAtLevelText); // the text may have a place for the level

// Items and fragments are the client's to take, once the server has agreed. A pile that is used up is gone; one that
// is gone already stays so.
int itemsHeld(int itemId);
int soulsHeld(int heroId); // of any form of the line
void useUpItems(int itemId, int count);
void useUpFragments(int awardKind, int id, int count);
