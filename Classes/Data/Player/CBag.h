#pragma once

#include "Classes/Data/Player/CGameObject.h"

#include <array>
#include <cstdint>
#include <deque>
#include <vector>

// How GetHeroInBag orders the heroes of equal rank in the formation.
enum HeroSortType : int { WeakestFirst = 5, StrongestFirst };
extern int g_HeroSortType;

namespace Dunmarrow {

enum EquipPos { EquipAnyPos = 5 }; // else the slot, 1 to 4

namespace Data {

class CAllianceMember;
class CEquip;
class CFriend;
class CHero;
class CItem;

// Numbers the player's objects, a row for each kind, and answers the lists that screens show. An object keeps its
// number for as long as the player has it; numbers that became free are given again, the oldest first. The objects
// belong to the player, and the lists are good until one of them goes.
class CBag {
public:
    bool AddObject(CGameObject *object); // false when all numbers are given
    void RemoveObject(CGameObject *object);

    // Null for a number that is not given.
    CGameObject *GetObjectByPos(int index, EObjectKind kind) const;
    CHero *GetHeroInBagByIdx(int index) const;
    CEquip *GetEquipInBagByIdx(int index) const;
    CItem *GetItemInBagByPos(int index) const;

    // By the ids of the tables. A hero is found by any form of its line.
    CHero *GetHeroById(int heroId) const;
    bool IsTheHeroExistById(int heroId) const { return GetHeroById(heroId); }
    CItem *GetItemInBagById(int itemId) const;
    CEquip *getFirstEquipForTypeInBag(EquipPos slot) const; // the best that nobody wears

    // Lists replace what stood in the vector. The ...ForPro ones take the kinds of achievements.
    void GetHeroInBag(std::vector<CHero *> &heroes, bool isSorted) const;
    void GetHeroInBagForPro(std::vector<CHero *> &heroes, int threshold, int kind) const;
    void getEquipInBag(std::vector<CEquip *> &equips) const; // only for the slot in g_EquipDeckInfo, if one is set
    void GetEquipNotUseInBagForQuality(std::vector<CEquip *> &equips, const std::vector<int> &qualities) const;
    void GetEquipInBagForPro(std::vector<CEquip *> &equips, int threshold, int kind) const;
    void getItemInBag(std::vector<CItem *> &items) const;
    // 4 friends, 2 followers, 16 friends who sent stamina, 1 friends with a new message; the first of these that is in
    // the selection counts.
    void GetFriendInBag(std::vector<CFriend *> &friends, int selection) const;
    void GetAllianceMemberInBag(std::vector<CAllianceMember *> &members, bool applicants) const;

    bool getFriendsNameInBag(const char *name) const; // whether a friend has it
    bool HasHeroUpgradeTip() const;
    bool HasFriendTip(int mask) const; // 1 a new message, 2 a follower, 8 a gift of stamina waits

private:
    template <class Object, class Fits>
    Object *find(EObjectKind kind, Fits fits) const;
    template <class Object, class Fits>
    void list(EObjectKind kind, std::vector<Object *> &result, Fits fits) const;

    struct Row {
        std::vector<CGameObject *> slots; // null: free
        std::deque<std::int16_t> freeSlots;
    };

    std::array<Row, ObjectKindCount> m_rows;
};

} // namespace Data
} // namespace Dunmarrow
