#pragma once

#include <cstdint>
#include <list>

namespace Dunmarrow {

namespace Data {
class CEquip;
class CHero;
} // namespace Data

// The hero's slot that the equipment screens are about. Whoever opens one fills it.
struct EquipDeckInfo {
    Data::CEquip *equip = nullptr; // in the slot at present
    Data::CHero *hero = nullptr;
    int slot = -1;    // 1 to 4; while it is set, the bag lists only what fits
    int opener = -1;  // 0 the equipment list, 1 the deck, 2 the hero's page
    float change = 0; // of the hero's property, once another piece is worn

    void InitData() { *this = {}; }
};

} // namespace Dunmarrow

inline Dunmarrow::EquipDeckInfo g_EquipDeckInfo;
inline std::list<std::int16_t> g_SelectIndexList; // numbers in the bag, chosen on the screen that is open
inline int g_HeroFilterKind = 0;                  // of the hero lists, 0 to 4
