/*
 * Keeps a piece of equipment's levels, the values that follow from them, its prices and its tie to
 * the hero who wears it. Each change of level or refine level works the values out again and has
 * the wearer do the same with his. Piece and hero know each other, the hero by the piece's unique
 * code, and SetOwner keeps both sides in step.
 */
#include "Classes/Data/Player/CEquip.h"

#include "Classes/Common/fit.h"
#include "Classes/Data/Player/CHero.h"
#include "Classes/Data/shorthands.h"

#include <algorithm>
#include <utility>

namespace Dunmarrow::Data {

// The piece has no owner yet, so setting its levels concerns no hero.
std::unique_ptr<CEquip> CEquip::CreateEquip(const GameNet::SSCEquip *record) {
    const SEquipBaseData *base = record ? tables().GetEquipBaseData(record->id) : nullptr;
    if (!base)
        return nullptr;
    auto equip = std::make_unique<CEquip>(*base);
    equip->SetUniqueCode(record->uniqueCode);
    equip->SetLevel(record->level);
    equip->SetRefineLvl(record->refineLevel);
    return equip;
}

void CEquip::SetLevel(int level) {
    m_level = static_cast<std::uint16_t>(level);
    UpdatePropValue();
}

void CEquip::SetRefineLvl(int level) {
    m_refineLevel = static_cast<std::uint16_t>(level);
    UpdatePropValue();
}

int CEquip::GetLevelUpLimit() const {
    return tables().GetEquipEhanceLvlLimt();
}

void CEquip::UpdatePropValue() {
    // The values must be new before the owner is told, as he sums up from his equipment.
    m_values = {m_base.GetBasePropValueByLvl(m_level), GetRefinePropValue(m_refineLevel, 0),
                GetRefinePropValue(m_refineLevel, 1)};
    if (m_owner)
        m_owner->CalcEquipProp();
}

// What the tables ask for a level, for pieces of that quality; null for a quality that doesn't exist.
template <class Costs>
static auto costOf(const Costs &costs, int quality) {
    // Quality counts from 1, the array from 0.
    return quality >= 1 && quality <= std::ssize(costs) ? &costs[quality - 1] : nullptr;
}

template <class Add>
static void forEachRefineCost(const CEquip &equip, Add add) {
    for (int level = 1; level <= equip.GetRefineLvl(); ++level) {
        const SEquipRefineData *row = tables().GetEquipRefineDataByRefineLvl(level);
        // The first level without a row ends the sum; a quality without a cost only adds nothing.
        if (!row)
            return;
        if (const auto *cost = costOf(row->costs, equip.GetQuality()))
            add(*cost);
    }
}

std::optional<int> CEquip::priceOfLevel(int level) const {
    const SEquipEhanceData *row = level <= GetLevelUpLimit() ? tables().GetEquipEhanceDataByLvl(level) : nullptr;
    const auto *cost = row ? costOf(row->costs, GetQuality()) : nullptr;
    return cost ? std::optional<int>(*cost) : std::nullopt;
}

bool CEquip::IsCanLevelUp() const {
    // The price matters here only for being there: without one the next level can't be reached.
    return m_level < player().GetLevel() && priceOfLevel(m_level + 1);
}

int CEquip::GetSellPrice() const {
    std::int64_t spent = 0;
    // Adds up what the levels from 1 to the present one cost. If three levels took 100, 200 and
    // 300 gold and the piece sells for 50, it brings 600 / 2 + 50 = 350 without refining.
    for (int level = std::min<int>(m_level, GetLevelUpLimit()); level >= 1; --level)
        spent += priceOfLevel(level).value_or(0);
    forEachRefineCost(*this, [&](const SEquipRefineData::Cost &cost) { spent += cost.gold; });
    return fit<int>(spent / 2 + m_base.sellPrice);
}

int CEquip::GetRefineSellValue() const {
    std::int64_t spent = 0;
    forEachRefineCost(*this, [&](const SEquipRefineData::Cost &cost) { spent += cost.itemCount; });
    return fit<int>(spent / 2 + m_base.decompose[0].baseCount);
}

void CEquip::SetOwner(CHero *hero) {
    const int slot = GetEquipType();
    if (hero == m_owner || !CHero::isEquipSlot(slot))
        return;
    // When X moves from A to B, who wears Y, the two are exchanged: Y gets A as its owner, A's
    // slot gets Y, and B's slot gets X. If X had no wearer, Y ends without one; if B wore nothing,
    // A's slot is emptied with 0.
    CHero *const previous = std::exchange(m_owner, hero);
    CEquip *replaced = hero ? hero->GetEquipByPos(slot) : nullptr;
    // The hero's slot may name this piece already. Taken as replaced, it would get its previous
    // owner back below.
    if (replaced == this) // the server had told of it before
        replaced = nullptr;
    if (replaced)
        replaced->m_owner = previous;
    if (previous)
        previous->SetEquipByPos(slot, replaced ? replaced->GetUniqueCode() : 0);
    if (hero)
        hero->SetEquipByPos(slot, GetUniqueCode());
}

void CEquip::UpdateQSortKey() {
    m_qualityKey = GetQuality() * 0x10000 + GetRefinePropSum();
}

void CEquip::UpdateAscendSortKey() {
    // Refine level and level have 8 bits each, so the order holds while both are below 256.
    // Quality 4, refine level 3 and level 20 give 262144 + 768 + 20 = 262932; being in use
    // outweighs them all.
    m_qualityKey = GetQuality() * 0x10000 + m_refineLevel * 0x100 + m_level;
    m_ascendKey = m_qualityKey + (IsEquipUsed() ? 0x1000000 : 0);
}

} // namespace Dunmarrow::Data
