/*
 * Keeps three sums of a hero up to date: the values of the pieces worn, the bonuses of equipment
 * sets, and the percentages of collocations. SetEquipByPos takes a change of one slot through all
 * three: it stores the code, switches the collocation tied to the piece, then works out both
 * equipment sums anew. UpdateCollocation handles the bonuses that need other heroes, and a bonus
 * it begins is switched on for every hero involved and reported to the server. A hero of another
 * player is filled from a record instead, and nothing is sent.
 */
#include "Classes/Common/GameLog.h"
#include "Classes/Data/Player/CHero.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EquipTables.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/MessageNames.h"

#include <algorithm>
#include <span>
#include <utility>

// What a hero gains from the pieces worn, from sets of them, and beside certain other heroes.

namespace Dunmarrow::Data {

using enum SHeroCollocationItem::Type;

// A hero without a row gets an empty span, so callers can loop or search without a null check.
// Entries past entryCount stay out of reach.
static std::span<const SHeroCollocationItem> collocationsOf(int heroId) {
    const SHeroCollocationData *row = CGameDataManager::getInstance().GetHeroCollocationByID(heroId);
    return row ? std::span(row->entries).first(row->entryCount) : std::span<const SHeroCollocationItem>();
}

// Tells the server that a bonus begins or ceases to count for these heroes.
static void SendCollocationChange(const CHero::HeroList &heroes, int id, bool isActive) {
    std::vector<std::uint64_t> codes;
    for (const CHero *hero : heroes)
        codes.push_back(hero->GetUniqueCode());
    // The count travels in one byte, so the list must stay within 255 heroes.
    SendRequest(kCollocationChanged, static_cast<std::uint8_t>(codes.size()), std::uint8_t{isActive},
                static_cast<std::uint16_t>(id), codes);
}

bool CHero::IsCollocationActive(int id) const {
    return std::ranges::find(m_collocations, id) != m_collocations.end();
}

// Asking for the state that the bonus has already changes nothing. This keeps a percentage from
// being added or taken off twice.
void CHero::SetCollocation(const SHeroCollocationItem &bonus, bool isActive) {
    if (IsCollocationActive(bonus.id) == isActive)
        return;
    if (isActive)
        m_collocations.push_back(bonus.id);
    else
        std::erase(m_collocations, bonus.id);
    // Only these three properties have a place in m_collocationPercents; a bonus to another one is
    // listed as active but adds no percentage.
    if (bonus.property >= MaxHp && bonus.property <= Defence)
        m_collocationPercents[bonus.property] += isActive ? bonus.value : -bonus.value;
    // The rank keeps its level here. The call has to follow the change of the percentages.
    SetShengGeLvl(m_rankUpLevel);
}

// Only switches bonuses on. Each hero in the group gets the bonus, not just this one, and one
// message names them all.
void CHero::UpdateCollocation() {
    HeroList owned;
    CPlayer::getInstance().GetHeroInBag(owned, false);
    for (const SHeroCollocationItem &bonus : collocationsOf(GetID())) {
        if (bonus.type != WithHeroes || IsCollocationActive(bonus.id))
            continue;
        // A negative count is taken as 0, since the cast would otherwise turn it into a huge
        // number.
        const auto partnerCount = static_cast<std::size_t>(std::max(bonus.partnerCount, 0));
        HeroList together;
        for (CHero *hero : owned) {
            if (together.size() == partnerCount)
                break;
            // Heroes with this hero's own ID can't serve as partners, which also keeps the hero
            // itself from being counted.
            if (hero->GetID() != GetID() && bonus.IsHeroInCollocation(hero->GetID()))
                together.push_back(hero);
        }
        if (together.size() != partnerCount)
            continue;
        together.push_back(this);
        for (CHero *hero : together)
            hero->SetCollocation(bonus, true);
        SendCollocationChange(together, bonus.id, true);
    }
}

// The percentages are added to those already there, so this is meant to run once, on a fresh hero.
// The list must be filled before the second loop, which asks IsCollocationActive.
void CHero::InitPvpCollocation(const GameNet::SSCHero &record) {
    m_collocations.clear();
    for (int i = 0; i < record.kCombinations; ++i)
        if (record.combinations[i] != 0)
            m_collocations.push_back(record.combinations[i]);
    for (const SHeroCollocationItem &bonus : collocationsOf(GetID()))
        if (IsCollocationActive(bonus.id) && bonus.property >= MaxHp && bonus.property <= Defence)
            m_collocationPercents[bonus.property] += bonus.value;
}

std::uint64_t CHero::GetEquipUniqueIdByPos(int slot) const {
    if (isEquipSlot(slot))
        return m_equipCodes[slot];
    logAssert();
    return 0;
}

// The server may name a piece that another hero wears, or that belongs in another slot.
CEquip *CHero::GetEquipByPos(int slot) const {
    const std::uint64_t code = isEquipSlot(slot) ? m_equipCodes[slot] : 0;
    CEquip *equip = code != 0 ? CPlayer::getInstance().GetEquipByUniqueCode(code) : nullptr;
    return equip && equip->GetOwner() == this && equip->GetEquipType() == slot ? equip : nullptr;
}

// A code of 0, or one the player has no piece for, skips the slot and doesn't empty it.
void CHero::EquipAll(const std::uint64_t (&equipCodes)[kEquipSlots + 1]) {
    for (int slot = 1; slot <= kEquipSlots; ++slot)
        if (CEquip *equip = equipCodes[slot] ? CPlayer::getInstance().GetEquipByUniqueCode(equipCodes[slot]) : nullptr)
            equip->SetOwner(this);
}

void CHero::UnequipAll() {
    for (int slot = 1; slot <= kEquipSlots; ++slot)
        if (CEquip *equip = GetEquipByPos(slot))
            equip->SetOwner(nullptr);
}

void CHero::SetEquipByPos(int slot, std::uint64_t equipCode) {
    if (!isEquipSlot(slot))
        return;
    // The code must be stored first, because GetEquipByPos reads it. The piece counts only if it
    // names this hero as its owner by now.
    m_equipCodes[slot] = equipCode;
    const CEquip *equip = GetEquipByPos(slot);
    const SEquipBaseData *piece = equip ? equip->GetBase() : nullptr;
    // The former base is remembered here because the old code is already overwritten, and its
    // collocation has yet to be ended.
    const SEquipBaseData *before = std::exchange(m_equipBases[slot], piece);

    const auto change = [this](const SEquipBaseData &base, bool isActive) {
        const auto bonuses = collocationsOf(GetID());
        const auto bonus = std::ranges::find_if(bonuses, [&](const SHeroCollocationItem &item) {
            return item.type == WithEquip && item.partners[0] == base.id;
        });
        if (bonus == bonuses.end())
            return;
        SetCollocation(*bonus, isActive);
        SendCollocationChange({this}, bonus->id, isActive);
    };
    // The old piece's bonus ends before the new one's begins. Two pieces with the same base leave
    // the bonus on.
    if (before && before != piece)
        change(*before, false);
    if (piece)
        change(*piece, true);

    CalcEquipProp();
    CalcEquipCollocationProp();
}

float CHero::GetEquipBattlePropVal(int prop) const {
    return isProp(prop) ? m_equipProps[prop] : 0;
}

void CHero::SetEquipBattlePropVal(int prop, float value) {
    if (isProp(prop))
        m_equipProps[prop] = value;
}

void CHero::InitPvpEquipBaseData(const SEquipBaseData *base, int slot) {
    if (isEquipSlot(slot))
        m_equipBases[slot] = base;
}

// Starts from zero and reads the piece objects, so values put in by SetEquipBattlePropVal don't
// survive a call.
void CHero::CalcEquipProp() {
    m_equipProps = {};
    for (int slot = 1; slot <= kEquipSlots; ++slot) {
        const CEquip *equip = GetEquipByPos(slot);
        if (!equip)
            continue;
        const SEquipBaseData &base = *equip->GetBase();
        const auto &[value, firstRefined, secondRefined] = equip->GetAllPropValue();
        add(m_equipProps, base.propKind, value);
        add(m_equipProps, base.refineProps[0].kind, firstRefined);
        add(m_equipProps, base.refineProps[1].kind, secondRefined);
    }
}

// Works from m_equipBases and not from the codes, so it also serves heroes whose pieces are no
// objects. With sets A, B, A, A in slots 1 to 4, slot 1 counts three of A and grants the first two
// bonuses, slot 2 counts one of B and grants none, and slots 3 and 4 are skipped.
void CHero::CalcEquipCollocationProp() {
    m_setProps = {};
    for (auto piece = m_equipBases.begin(); piece != m_equipBases.end(); ++piece) {
        const SEquipCollocationData *set = *piece ? (*piece)->set : nullptr;
        const auto isOfSet = [set](const SEquipBaseData *other) { return other && other->set == set; };
        if (!set || std::any_of(m_equipBases.begin(), piece, isOfSet))
            continue; // its first piece counts for all
        const auto count = std::count_if(piece, m_equipBases.end(), isOfSet);
        if (count >= 2)
            add(m_setProps, set->bonuses[0].prop.kind, set->bonuses[0].prop.value);
        if (count >= 3)
            add(m_setProps, set->bonuses[1].prop.kind, set->bonuses[1].prop.value);
        if (count >= 4)
            for (const SEquipProp &prop : set->fullBonus.props)
                add(m_setProps, prop.kind, prop.value);
    }
}

} // namespace Dunmarrow::Data
