/*
 * Files the player's objects by kind into rows of slots, where the place in the row is the number
 * the object carries. Adding and removing keep the slot and the object's own index in step, and
 * every lookup and list goes over the same rows. The lists are built by a filter and, where
 * screens need an order, a stable sort on keys, so equals stay in the order of their numbers. The
 * bag holds plain pointers and deletes nothing.
 */
#include "Classes/Data/Player/CBag.h"

#include "Classes/Data/Player/CAllianceMember.h"
#include "Classes/Data/Player/CEquip.h"
#include "Classes/Data/Player/CFriend.h"
#include "Classes/Data/Player/CHero.h"
#include "Classes/Data/Player/CItem.h"
#include "Classes/Data/Player/Counting.h"
#include "Classes/Data/Player/ListSelections.h"
#include "Classes/Data/Tables/CGameDataManager.h"

#include <algorithm>
#include <cstring>
#include <functional>
#include <limits>

int g_HeroSortType = WeakestFirst;

namespace Dunmarrow::Data {

bool CBag::AddObject(CGameObject *object) {
    auto &[slots, freeSlots] = m_rows[object->GetType()];
    // Freed numbers go first, so a row grows only when it has no gap.
    if (!freeSlots.empty()) {
        object->SetIndex(freeSlots.front());
        freeSlots.pop_front();
        slots[object->GetIndex()] = object;
        return true;
    }
    // The index is 16 bits wide: with 32767 slots the next number is 32767, the last that fits;
    // with 32768 the row is full.
    if (slots.size() > std::numeric_limits<std::int16_t>::max())
        return false;
    object->SetIndex(static_cast<std::int16_t>(slots.size()));
    slots.push_back(object);
    return true;
}

void CBag::RemoveObject(CGameObject *object) {
    const int index = object->GetIndex();
    // An object that isn't in the bag, such as one removed before with index -1, is left alone.
    // Otherwise its stale number could free the slot of another.
    if (GetObjectByPos(index, object->GetType()) != object)
        return;
    auto &[slots, freeSlots] = m_rows[object->GetType()];
    // The slot is emptied, not erased, as erasing would shift the numbers of all objects behind
    // it.
    slots[index] = nullptr;
    freeSlots.push_back(object->GetIndex());
    // Only after the number has gone into the free list, which reads it from the object.
    object->SetIndex(-1);
}

CGameObject *CBag::GetObjectByPos(int index, EObjectKind kind) const {
    const auto &slots = m_rows[kind].slots;
    return index >= 0 && index < std::ssize(slots) ? slots[index] : nullptr;
}

CHero *CBag::GetHeroInBagByIdx(int index) const {
    // The cast holds because AddObject picks the row by the object's own type. The same goes for
    // the other typed lookups, so kind and class must match.
    return static_cast<CHero *>(GetObjectByPos(index, HeroObject));
}

CEquip *CBag::GetEquipInBagByIdx(int index) const {
    return static_cast<CEquip *>(GetObjectByPos(index, EquipObject));
}

CItem *CBag::GetItemInBagByPos(int index) const {
    return static_cast<CItem *>(GetObjectByPos(index, ItemObject));
}

// The first object of a row, in the order of its numbers, that fits; null without one.
template <class Object, class Fits>
Object *CBag::find(EObjectKind kind, Fits fits) const {
    // std::invoke takes lambdas and pointers to member functions alike. Free slots are null and
    // skipped before the cast.
    for (CGameObject *object : m_rows[kind].slots)
        if (object && std::invoke(fits, static_cast<Object &>(*object)))
            return static_cast<Object *>(object);
    return nullptr;
}

template <class Object, class Fits>
void CBag::list(EObjectKind kind, std::vector<Object *> &result, Fits fits) const {
    // Cleared first, so a caller can use one vector again and again without old entries piling up.
    result.clear();
    for (CGameObject *object : m_rows[kind].slots)
        if (object && std::invoke(fits, static_cast<Object &>(*object)))
            result.push_back(static_cast<Object *>(object));
}

static constexpr auto kAll = [](const CGameObject &) { return true; };

CHero *CBag::GetHeroById(int heroId) const {
    const SHeroBaseData *base = CGameDataManager::getInstance().GetBaseHeroData(heroId);
    if (!base)
        return nullptr;
    // Compares the primitive id instead of the hero's own, so another form of the same line is
    // found too. An id that the tables don't know ends above with null.
    return find<CHero>(HeroObject, [line = base->GetHeroPrimitiveID()](const CHero &hero) {
        return hero.GetBase()->GetHeroPrimitiveID() == line;
    });
}

CItem *CBag::GetItemInBagById(int itemId) const {
    return find<CItem>(ItemObject, [itemId](const CItem &item) { return item.GetID() == itemId; });
}

CEquip *CBag::getFirstEquipForTypeInBag(EquipPos slot) const {
    std::vector<CEquip *> equips;
    list(EquipObject, equips, [slot](CEquip &equip) {
        // The key is brought up to date while filtering, because max_element below compares only
        // the stored keys.
        equip.UpdateQSortKey();
        return !equip.IsEquipUsed() && (slot == EquipAnyPos || equip.GetEquipType() == slot);
    });
    // Among equal keys the first wins, which is the one with the lowest number. With no piece left
    // the result is end, hence the null.
    const auto best = std::ranges::max_element(equips, {}, &CEquip::GetEquipQSortKey);
    return best != equips.end() ? *best : nullptr;
}

// Heroes outside the formation first, the captain last.
static bool HeroSortCompare(const CHero *a, const CHero *b) {
    // The place in the formation decides before strength; g_HeroSortType only turns the order
    // among heroes of equal place.
    if (a->GetSortPos() != b->GetSortPos())
        return a->GetSortPos() > b->GetSortPos();
    return g_HeroSortType == StrongestFirst ? a->GetSortAttack() > b->GetSortAttack()
                                            : a->GetSortAttack() < b->GetSortAttack();
}

void CBag::GetHeroInBag(std::vector<CHero *> &heroes, bool isSorted) const {
    list(HeroObject, heroes, kAll);
    if (!isSorted)
        return;
    // Done for all heroes before the sort, so that the values compared don't change while it runs.
    std::ranges::for_each(heroes, &CHero::UpdateSortData);
    std::ranges::stable_sort(heroes, HeroSortCompare);
}

void CBag::GetHeroInBagForPro(std::vector<CHero *> &heroes, int threshold, int kind) const {
    // The threshold itself counts: 3 takes heroes of 3 and more. A kind that isn't among the four
    // gives an empty list.
    list(HeroObject, heroes, [threshold, kind](const CHero &hero) {
        switch (kind) {
        case kHeroQualityAchievement:
            return hero.GetQuality() >= threshold;
        case kEvolvedHeroesAchievement:
            return hero.GetEvoLvl() >= threshold;
        case kHeroLevelAchievement:
            return hero.GetLevel() >= threshold;
        case kPromotedHeroesAchievement:
            return hero.GetShengGeLvl() >= threshold;
        }
        return false;
    });
}

static void sortEquips(std::vector<CEquip *> &equips) {
    // The sort reads stored keys, so they are renewed first. Both equipment lists for screens come
    // through here and share one order.
    std::ranges::for_each(equips, &CEquip::UpdateAscendSortKey);
    std::ranges::stable_sort(equips, {}, &CEquip::GetEquipAscendSortKey);
}

void CBag::getEquipInBag(std::vector<CEquip *> &equips) const {
    // -1 means no slot is chosen and lets every piece through. The global is read once, when the
    // filter is made.
    list(EquipObject, equips,
         [slot = g_EquipDeckInfo.slot](const CEquip &equip) { return slot == -1 || equip.GetEquipType() == slot; });
    sortEquips(equips);
}

// A bit for each quality wanted.
static unsigned getQualityMask(const std::vector<int> &qualities) {
    // Bits 0 to 14, used when no quality is named: an empty selection means no restriction, not an
    // empty list.
    constexpr unsigned kAllQualities = 0x7FFF;
    unsigned mask = 0;
    for (const int quality : qualities)
        mask |= 1u << (quality & 31);
    return mask != 0 ? mask : kAllQualities;
}

void CBag::GetEquipNotUseInBagForQuality(std::vector<CEquip *> &equips, const std::vector<int> &qualities) const {
    list(EquipObject, equips, [mask = getQualityMask(qualities)](const CEquip &equip) {
        // With mask 20, quality 4 leaves 20 >> 4 = 1 and passes; quality 3 leaves 20 >> 3 = 2,
        // whose lowest bit is 0, and fails.
        return !equip.IsEquipUsed() && (mask >> (equip.GetQuality() & 31) & 1);
    });
    sortEquips(equips);
}

void CBag::GetEquipInBagForPro(std::vector<CEquip *> &equips, int threshold, int kind) const {
    list(EquipObject, equips, [threshold, kind](const CEquip &equip) {
        // Quality is compared for the first kind, refinement for the second; another kind matches
        // nothing.
        return kind == kPieceQualityAchievement
                   ? equip.GetQuality() >= threshold
                   : kind == kRefinedPiecesAchievement && equip.GetRefineLvl() >= threshold;
    });
}

void CBag::getItemInBag(std::vector<CItem *> &items) const {
    list(ItemObject, items, kAll);
    std::ranges::stable_sort(items, {}, &CItem::GetItemSortKey);
}

void CBag::GetFriendInBag(std::vector<CFriend *> &friends, int selection) const {
    // One branch runs, so bits don't add up: a selection of 6, friends and followers, lists only
    // friends. Without a known bit the vector is still emptied, as the other branches do through
    // list.
    if (selection & CFriend::Friends) {
        list(FriendObject, friends, &CFriend::IsClose);
        std::ranges::stable_sort(friends, {}, &CFriend::IsGiveFlagAvailable);
    } else if (selection & CFriend::Followers)
        list(FriendObject, friends, &CFriend::IsFan);
    else if (selection & CFriend::WithGift) {
        list(FriendObject, friends, &CFriend::HasTiliFriend);
        // Descending, so the highest gift flag stands first, while friends above are sorted
        // ascending by theirs.
        std::ranges::stable_sort(friends, std::greater(), &CFriend::GetFriendGiveTiLiFlag);
    } else if (selection & CFriend::WithNewMessage)
        list(FriendObject, friends, &CFriend::HasNewMessage);
    else
        friends.clear();
}

void CBag::GetAllianceMemberInBag(std::vector<CAllianceMember *> &members, bool applicants) const {
    list(AllianceMemberObject, members,
         [applicants](const CAllianceMember &member) { return member.GetcApplicantFlag() == applicants; });
    // Ascending by the key, so the leader comes last.
    std::ranges::stable_sort(members, {}, &CAllianceMember::GetMemberSortKey);
}

bool CBag::getFriendsNameInBag(const char *name) const {
    // A null or empty name is answered without a search. Names must match byte for byte, and
    // followers who aren't close don't count.
    return name && *name && find<CFriend>(FriendObject, [name](const CFriend &someone) {
               return someone.IsClose() && std::strcmp(someone.GetRoleName(), name) == 0;
           });
}

bool CBag::HasHeroUpgradeTip() const {
    return find<CHero>(HeroObject, &CHero::HasUpgradeTip);
}

bool CBag::HasFriendTip(int mask) const {
    // Here the bits do add up: mask 3 fits anyone with a new message or any follower. The search
    // ends at the first match, and mask 0 finds nobody.
    return find<CFriend>(FriendObject, [mask](const CFriend &someone) {
        return (mask & CFriend::WithNewMessage && someone.HasNewMessage()) ||
               (mask & CFriend::Followers && someone.IsFan()) ||
               (mask & CFriend::WithWaitingGift && someone.IsClose() &&
                someone.GetFriendGiveTiLiFlag() == CFriend::GiftWaits);
    });
}

} // namespace Dunmarrow::Data
