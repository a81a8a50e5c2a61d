#pragma once

// Equipment and items, as other screens reach them. Their lists are EquipListInterface and ItemListInterface.

namespace Dunmarrow::Data {
class CEquip;
class CHero;
} // namespace Dunmarrow::Data

// Who opens a popup about a piece, and is refreshed when it changes: g_EquipDeckInfo.opener.
enum EquipOpener { OpenedByEquipList, OpenedByDeck, OpenedByHeroInfo };

// All about a piece of the player's, with the ways to enhance, refine and replace it. Fill g_EquipDeckInfo first.
void showEquipInfoLayer(Dunmarrow::Data::CEquip *equip);

// The player chooses the piece for the slot of g_EquipDeckInfo.
enum EquipSelectMode { SelectToSell, SelectToWear, SelectToDecompose };
void showEquipSelectListLayer(EquipSelectMode mode);

// A tap on one of a hero's slots: all about the piece in it, or the choice of one.
void openEquipSlot(Dunmarrow::Data::CHero &hero, int slot, EquipOpener opener);

// The open list points at a function that is new to the player.
void pointAtEquipFunction(int x, int y);
